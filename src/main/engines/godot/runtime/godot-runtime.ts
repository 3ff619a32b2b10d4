import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { GodotDownloadProgress, GodotProgram } from '../../../../common/godot-status';
import { DownloadError, downloadGodot } from './download';
import { type GodotPin, type GodotPins, LICENSE_URL, PINS, RELEASE_URL, VERSION } from './pins';

export interface GodotRuntimeOptions {
  /** Where the downloaded program lives. */
  baseDir: string;
  /** The program that the player picked in Settings, asked anew each time. */
  getCustomExe(): string | null | undefined;
  /** A program of this computer that serves until the player has picked or downloaded one. */
  spareExe?: string;
  platform?: string;
  arch?: string;
  fetchImpl?: typeof fetch;
  pins?: GodotPins;
  releaseUrl?: string;
}

export type ResolvedGodot =
  | {
      ok: true;
      custom: boolean;
      exe: string;
      /** The program whose output can be read, for runs without a window. */
      consoleExe: string | null;
      version?: string;
    }
  | { ok: false; custom: boolean; message: string };

interface RunningDownload {
  cancel: AbortController;
  progress: GodotDownloadProgress;
}

/** Which Godot program runs the games: the player's own, or the one release that is downloaded on request. */
export class GodotRuntime {
  readonly installDir: string;
  private readonly platform: string;
  private readonly pin: GodotPin | undefined;
  private readonly pins: GodotPins;
  private job: RunningDownload | null = null;

  constructor(private readonly options: GodotRuntimeOptions) {
    this.platform = options.platform ?? process.platform;
    this.pins = options.pins ?? PINS;
    this.pin = this.pins[`${this.platform}-${options.arch ?? process.arch}`];
    this.installDir = join(options.baseDir, VERSION);
  }

  get downloadSize(): number {
    return this.pin?.size ?? 0;
  }

  consentText(): string {
    const size = this.downloadSize || (this.pins['win32-x64']?.size ?? 0);
    return `Download Godot 4 (free, about ${Math.round(size / 1_000_000)} MB)?`;
  }

  installedExes(): { exe: string; consoleExe: string | null } | null {
    const { pin } = this;
    if (!pin || !this.recorded(pin)) return null;
    const exe = join(this.installDir, pin.exe);
    if (!existsSync(exe)) return null;
    const consoleExe = pin.consoleExe && join(this.installDir, pin.consoleExe);
    return { exe, consoleExe: consoleExe && existsSync(consoleExe) ? consoleExe : null };
  }

  resolve(): ResolvedGodot {
    const picked = this.options.getCustomExe();
    if (picked) {
      return existsSync(picked)
        ? { ok: true, custom: true, ...this.withTwin(picked) }
        : {
            ok: false,
            custom: true,
            message: `The Godot program you picked in Settings is missing: ${picked}`,
          };
    }
    const installed = this.installedExes();
    if (installed) return { ok: true, custom: false, ...installed, version: VERSION };
    const spare = this.options.spareExe;
    return spare && existsSync(spare)
      ? { ok: true, custom: true, ...this.withTwin(spare) }
      : { ok: false, custom: false, message: 'Godot is not downloaded yet.' };
  }

  status(): GodotProgram {
    const found = this.resolve();
    return {
      installed: found.ok,
      custom: found.custom,
      exe: found.ok ? found.exe : null,
      message: found.ok ? null : found.message,
      version: VERSION,
      supported: Boolean(this.pin) || found.custom,
      downloadBytes: this.downloadSize,
      consentText: this.consentText(),
      downloading: this.job !== null,
      progress: this.job?.progress ?? null,
      licenseUrl: LICENSE_URL,
    };
  }

  /** False when nothing is being downloaded. */
  cancel(): boolean {
    this.job?.cancel.abort();
    return this.job !== null;
  }

  /** Raises a `DownloadError`; it may be called again after one. */
  async download({
    onProgress,
  }: {
    onProgress?(progress: GodotDownloadProgress): void;
  } = {}): Promise<ResolvedGodot> {
    const { pin } = this;
    if (!pin) {
      throw new DownloadError(
        'unsupported',
        'Automatic download is only available on Windows (64-bit). Pick your own Godot 4 program in Settings instead.',
      );
    }
    if (this.job) throw new DownloadError('busy', 'Godot is already downloading.');

    const job: RunningDownload = {
      cancel: new AbortController(),
      progress: { phase: 'start', received: 0, total: pin.size, percent: 0 },
    };
    this.job = job;
    try {
      await downloadGodot({
        pin,
        releaseUrl: this.options.releaseUrl ?? RELEASE_URL,
        fetch: this.options.fetchImpl ?? fetch,
        signal: job.cancel.signal,
        baseDir: this.options.baseDir,
        installDir: this.installDir,
        platform: this.platform,
        report: (progress) => {
          job.progress = { ...job.progress, ...progress };
          onProgress?.(job.progress);
        },
      });
    } finally {
      this.job = null;
    }
    return this.resolve();
  }

  /** The release on disk is the pinned one; any other is simply downloaded again. */
  private recorded(pin: GodotPin): boolean {
    try {
      const record = JSON.parse(readFileSync(join(this.installDir, 'installed.json'), 'utf8'));
      return record.version === VERSION && record.sha512 === pin.sha512;
    } catch {
      return false;
    }
  }

  /** Windows has two builds side by side: one for windows, and one whose output can be read. */
  private withTwin(picked: string): { exe: string; consoleExe: string | null } {
    if (/_console\.exe$/i.test(picked)) {
      const twin = picked.replace(/_console(\.exe)$/i, '$1');
      return { exe: existsSync(twin) ? twin : picked, consoleExe: picked };
    }
    const twin = picked.replace(/\.exe$/i, '_console.exe');
    const found = this.platform === 'win32' && twin !== picked && existsSync(twin);
    return { exe: picked, consoleExe: found ? twin : null };
  }
}
