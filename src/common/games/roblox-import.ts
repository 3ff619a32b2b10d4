/** One of the player's own games on Roblox. */
export interface RobloxGame {
  universeId: string;
  name: string;
  rootPlaceId: string;
  visibility: string;
}

export interface RobloxImportStatus {
  ok: true;
  /** This build knows who it is to Roblox. */
  setUp: boolean;
  signedIn: boolean;
  user: { name: string; displayName: string } | null;
  games: RobloxGame[];
  running: boolean;
  /** The sign-in outlasts the application. */
  keepsSignIn: boolean;
}

/** A step of an import, with what there is to tell of it. */
export interface ImportStep {
  /** The universe's id. */
  game: string;
  step: string;
  done?: number;
  of?: number;
  assets?: number;
  placeholders?: number;
  failed?: number;
  error?: string;
  reason?: string;
}

export type ImportProgress = ImportStep & { name: string };

/** How the import of one game ended. */
export interface ImportedGame {
  universeId: string;
  name: string;
  ok: boolean;
  /** Its place in My games. */
  id: string | null;
  dir: string | null;
  assets: number;
  placeholders: number;
  failed: number;
  /** It was there already: what its player had changed is kept as a version. */
  again: boolean;
  /** Why it was not imported. */
  text: string;
}

export interface ImportDone {
  results: ImportedGame[];
  stopped: boolean;
}

export interface ImportRefusal {
  ok: false;
  text: string;
}

export type ImportStatusReply = RobloxImportStatus | ImportRefusal;
export type ImportStartReply = { ok: true; started: number } | ImportRefusal;
export type ExportReply =
  | { ok: true; text: string }
  | { ok: false; cancelled: true; text?: undefined }
  | (ImportRefusal & { cancelled?: undefined });
