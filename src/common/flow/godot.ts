import type { GodotDownloadProgress, GodotProgram } from '../godot-status';

type GodotCard =
  | { show: false }
  | { show: true; view: 'progress' }
  | { show: true; view: 'error'; text: string }
  | { show: true; view: 'ask'; title: string; canDownload: boolean };

type Status = Partial<
  Pick<GodotProgram, 'installed' | 'downloading' | 'consentText' | 'supported' | 'downloadBytes'>
>;

/** What the card about the Godot program shows. */
export function godotCard(
  status: Status | null | undefined,
  page: { engine: string; declined?: boolean; downloading?: boolean; error?: string | null },
): GodotCard {
  if (!status || page.engine !== 'godot') return { show: false };
  if (page.downloading || status.downloading) return { show: true, view: 'progress' };
  if (page.error) return { show: true, view: 'error', text: page.error };
  if (status.installed || page.declined) return { show: false };
  return {
    show: true,
    view: 'ask',
    title: status.consentText || 'Download Godot 4 (free, about 86 MB)?',
    canDownload: status.supported !== false && Boolean(status.downloadBytes),
  };
}

export function godotProgressText(progress?: Partial<GodotDownloadProgress> | null): string {
  if (!progress) return 'Starting…';
  const megabytes = (bytes = 0) => Math.round(bytes / 1e6);
  switch (progress.phase) {
    case 'start':
    case 'checksums':
      return 'Getting the official safety checksums…';
    case 'download':
      return `Downloading Godot… ${progress.percent ?? 0}% (${megabytes(progress.received)} of ${megabytes(progress.total)} MB)`;
    case 'unzip':
      return 'Checked! Unpacking Godot…';
    case 'done':
      return 'Godot is ready!';
    default:
      return 'Working…';
  }
}

export function godotReadyText(
  status?: Partial<Pick<GodotProgram, 'installed' | 'custom' | 'version'>> | null,
): string {
  if (!status) return '';
  if (!status.installed) return 'Godot not downloaded yet';
  if (status.custom) return 'Using your own Godot ✅';
  return `Godot ${(status.version ?? '').replace('-stable', '')} ready ✅`;
}
