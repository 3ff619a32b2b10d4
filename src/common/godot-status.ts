export interface GodotDownloadProgress {
  phase: 'start' | 'checksums' | 'download' | 'unzip' | 'done';
  /** Bytes so far. */
  received: number;
  total: number;
  /** 0 to 100. */
  percent: number;
}

/** The Godot program as the page shows it: the player's own, or the release that the application downloads. */
export interface GodotProgram {
  installed: boolean;
  /** The player picked a program; it may have gone since. */
  custom: boolean;
  exe: string | null;
  /** Why there is none. */
  message: string | null;
  /** The release that would be downloaded. */
  version: string;
  /** There is a download for this computer, or the player picked a program. */
  supported: boolean;
  downloadBytes: number;
  consentText: string;
  downloading: boolean;
  progress: GodotDownloadProgress | null;
  licenseUrl: string;
}

export interface GodotStatus extends GodotProgram {
  /** The AI may take pictures of the running game. */
  screenshots: boolean;
  /** A game plays in a window of its own. */
  playing: boolean;
}

export type GodotDownloadReply =
  | { ok: true; text: string; status: GodotStatus }
  | { ok: false; code: string | null; text: string; status: GodotStatus };

/** No text: the player closed the dialog without a choice. */
export type ChooseGodotReply =
  { ok: true; text: string; status: GodotStatus } | { ok: false; text?: string };
