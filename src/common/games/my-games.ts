import type { ConnInfo } from '../connection';
import type { GameEngine } from '../settings';

/** Names a game, on this computer and on the account. */
export const ID_RE = /^[A-Za-z0-9_-]{4,80}$/;

/** Credits the creator of a game that was built on; made by the server. */
export interface RemixCredit {
  username?: string;
  title?: string;
}

/** One game of My games: of this computer, of the account, or of both. */
export interface MyGamesCard {
  id: string;
  name: string;
  /** An account may hold kinds that this application does not know. */
  engine: string;
  /** Where it was made. */
  from: 'pc' | 'phone';
  /** Milliseconds; the newest stands first. */
  updated: number;
  /** The account holds it. */
  saved: boolean;
  /** This computer holds it. */
  here: boolean;
  /** A Roblox version was asked for on the phone. */
  robloxAsked: boolean;
  remix: RemixCredit | null;
  /** Its creator lets nobody build on it. */
  remixOff: boolean;
  /** The server said so: only then the switch can be shown. */
  remixKnown: boolean;
  /** Made from a Roblox game. */
  imported?: boolean;
}

export interface MyGamesList {
  ok: true;
  signedIn: boolean;
  /** Games are saved to the account after each Build. */
  auto: boolean;
  /** For the player; empty when there is nothing to say. */
  note: string;
  games: MyGamesCard[];
}

export type MyGamesReply =
  | (MyGamesList & {
      /** The open game. */
      current: string | null;
      engine: 'roblox' | 'godot';
      /** Roblox games can be imported. */
      robloxImport: boolean;
    })
  | { ok: false; text: string };

export type OpenGameName =
  { ok: true; id: string; engine: GameEngine; name: string } | { ok: false };

export type RenameReply =
  | { ok: true; id: string; name: string; synced: number; links: number; text: string }
  | { ok: false; text: string; code?: string };

export type SaveReply =
  | { ok: true; id?: string; big?: boolean; unchanged?: true; text?: string }
  | { ok: false; code?: string; status?: number; text?: string };

export type DeleteReply = { ok: true; folder: string | null } | { ok: false; text: string };

export type OpenGameReply =
  | { ok: true; root: string; name: string; state: ConnInfo; web?: true }
  | { ok: false; text: string; roblox?: true };

/** How playing a game, or opening its editor, went. */
export interface PlayReply {
  ok: boolean;
  text: string;
  state?: ConnInfo;
  web?: true;
  notInstalled?: boolean;
}

export type RobloxPromptReply =
  { ok: true; name: string; prompt: string } | { ok: false; text: string; code?: string };

/** What a game is shared with. */
export interface ShareTarget {
  name: string;
  /** Of the published game. */
  gameId: string | null;
}

/** An earlier state of a game, kept on this computer. */
export interface GameVersion {
  v: string;
  /** Milliseconds. */
  at: number;
  /** What made it. */
  label: string;
  /** How many files it holds. */
  files: number;
}

export type VersionsReply =
  { ok: true; here: boolean; versions: GameVersion[]; text?: string } | { ok: false; text: string };

export type RestoreReply =
  { ok: true; at: number; label: string; text: string } | { ok: false; text: string };

/** One game of the account, as its list names it. */
export interface AccountGameSummary {
  id: string;
  name?: string;
  engine?: string;
  summary?: string;
  /** Milliseconds. */
  updated_at?: number;
  /** When the player asked on the phone for a Roblox version. */
  roblox_asked_at?: number | null;
}

export type PhoneGamesReply =
  { ok: true; games: AccountGameSummary[] } | { ok: false; text: string; code?: string };

export type RemixOffReply =
  { ok: true; off: boolean; text: string } | { ok: false; code: string; text: string };

export type RemixReply =
  | {
      ok: true;
      id: string;
      root: string;
      name: string;
      state: ConnInfo;
      web?: true;
      credit: RemixCredit | null;
      text: string;
    }
  | { ok: false; text: string; code?: string };

/** Something about My games has changed; at most one flag says what. */
export interface MyGamesChanged {
  id: string;
  saved?: true;
  imported?: true;
  restored?: true;
  deleted?: true;
}

export function creditLine(credit: RemixCredit | null | undefined): string {
  return credit?.username ? `🔁 Remixed from @${credit.username}` : '';
}
