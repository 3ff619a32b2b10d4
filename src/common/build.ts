import type { Engine } from './settings';
import type { UndoInfo } from './undo';

export interface BuildOptions {
  /** A quick small edit; used only with typed text. */
  fast?: boolean;
  /** False asks for a full Build, even when the request looks like a quick fix. */
  quick?: boolean;
}

/** The answer to whatever has to wait for the running Build. */
export const BUSY = { ok: false, text: 'Please wait until the build finishes.' } as const;

/** The answer to whatever would change or start a game while the import from Roblox writes it. */
export const IMPORTING = {
  ok: false,
  text: 'This game is just coming over from Roblox. Please wait until the import has ended.',
} as const;

/** What the free check after a Build found. */
export interface BuildCheck {
  clean: boolean;
  fixed: boolean;
  text: string;
  /** Mistakes that are still there. */
  left: number;
}

/** The answer of a Build, a chat turn or a fix. A failure is one of these too, never an exception. */
export interface BuildResult {
  ok: boolean;
  /** The AI ended by itself: no stop, pause or cut-off. */
  done?: boolean;
  /** Stop ended it, or the check that followed. */
  stopped?: boolean;
  /** How it was built; absent of a web game. */
  fast?: boolean;
  quick?: boolean;
  /** For the player. */
  text: string;
  /** Why it failed, in a word: `out_of_credits`, `signed_out`, `studio_not_ready` and others. */
  code?: string | null;
  /** With `studio_not_ready`: what Studio lacks. With `build_failed`: "failed". */
  reason?: string;
  /** US dollars. */
  charged?: number;
  /**
   * It ended after the AI had begun: Continue Build goes on from there, and asks for nothing twice. Absent, it
   * is so unless the Build failed.
   */
  halfBuilt?: boolean;
  /** Continue Build has something to go on with. Absent where nobody looked. */
  canContinue?: boolean;
  /** Null when no check ran. */
  check?: BuildCheck | null;
  undo?: UndoInfo;
  /** True once: the account's first finished Build. */
  celebrate?: boolean;
  /** Null when no picture was taken. */
  shots?: ShotPair | null;
  /** A chat answer that was given beside a running Build. */
  side?: boolean;
  /** A Build of the open web game. */
  web?: boolean;
}

/** Continue Build goes on with it: the same request would do once more what is there already. */
export function isHalfBuilt({ ok, done, halfBuilt = ok }: BuildResult): boolean {
  return !done && halfBuilt;
}

/** What to do about a Build that broke off, where its own text does not say so; empty for others. */
export function wayOn({ halfBuilt, text }: BuildResult): string {
  const isNews = halfBuilt && !text.includes('Continue Build');
  return isNews ? 'Continue Build goes on where it broke off.' : '';
}

/** Pushed when a Build, a build list or a phone job has ended well. */
export type BuildFinished =
  | { kind: 'build'; label: string; fast: boolean; remote?: boolean }
  | {
      kind: 'list';
      label: string;
      /** Items that were built, of `total`. */
      ok: number;
      total: number;
      cancelled: boolean;
      note: string;
      celebrate: boolean;
      undo?: UndoInfo;
      canContinue?: boolean;
    };

/** Small pictures of the game before and after a Build, as data addresses. */
export interface ShotPair {
  engine: Engine;
  before?: string | null;
  after?: string | null;
}

/** A Build that was sent from the player's phone and runs on this computer. */
export type RemoteJobEvent =
  | { type: 'start'; prompt: string; project: string }
  | {
      type: 'finish';
      ok: boolean;
      done: boolean;
      text: string;
      undo?: UndoInfo;
      /** A stopped one can be continued here. */
      canContinue?: boolean;
    }
  /** The phone has the result. */
  | { type: 'sent' }
  | { type: 'stop' }
  | { type: 'unlinked' };

/** The free check of Fix my game. */
export interface FixCheckReply {
  ok: boolean;
  text: string;
  /** The game was looked at. */
  ran?: boolean;
  clean?: boolean;
  count?: number;
  costNote?: string;
}

export interface FixRunReply extends BuildResult {
  fixed?: boolean;
  /** Mistakes that are still there. */
  left?: number;
}
