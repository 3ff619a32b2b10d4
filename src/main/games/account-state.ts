import { readdirSync, readFileSync, rmSync } from 'node:fs';
import { dirname, join, parse } from 'node:path';
import { messageOf } from '../../common/message-of';
import { writeWhole } from '../whole-file';
import { digest } from './versions';

/** A game as its account and this computer last agreed on it. */
export interface AccountState {
  /** When the account says that it got this state; null when it did not say so yet. */
  updated: number | null;
  /** The times of the states before it, the newest last. */
  before?: number[];
  /** What the game is called there. */
  name?: string;
  /** When this computer sent it. */
  rev?: number;
  /** Of the texts in the account, and of those in the folder here; empty when the account has lost those. */
  there: string;
  here: string;
  /** The texts in the account. */
  paths: string[];
  /** Whoever noted it knew of all texts, and not only of those that are always kept. */
  all?: boolean;
  /** Of all that was sent. */
  sig?: string;
  /** Texts that are on their way: after a crash nobody knows whether they have arrived. */
  sent?: string;
  /** What the player has built here since may not have reached the account. */
  unsent?: boolean;
  /** Its id on the account, while another account's game has that one here. */
  as?: string;
}

const NOTHING: AccountState = { updated: null, there: '', here: '', paths: [] };
const MOST_BEFORE = 100;

interface AccountStatesOptions {
  dir: string;
  log(line: string): void;
}

/**
 * Tells who changed a game since it was last the same here and on the account. Brothers and sisters
 * share a computer, so each account has its own. Without such a note nothing is ever written over.
 */
export class AccountStates {
  constructor(private readonly options: AccountStatesOptions) {}

  read(player: string, id: string): AccountState | null {
    try {
      return JSON.parse(readFileSync(this.file(player, id), 'utf8'));
    } catch {
      return null;
    }
  }

  /** Before a save: what comes back later in its place is this computer's own. */
  noteSent(player: string, id: string, sent: string): void {
    const { sig: _sig, ...known } = this.read(player, id) ?? NOTHING;
    this.write(player, id, { ...known, sent });
  }

  noteUnsent(player: string, id: string, unsent: boolean): void {
    const known = this.read(player, id) ?? NOTHING;
    if ((known.unsent ?? false) !== unsent) this.write(player, id, { ...known, unsent });
  }

  /**
   * The known state, held against the time that the account gives. An earlier time means that the account has
   * lost what came later, by a power cut or an old backup: that is no news from elsewhere, and is noted here.
   */
  readAt(player: string, id: string, updated: number | null): AccountState | null {
    const known = this.read(player, id);
    if (!updated || !known?.before?.includes(updated) || updated === timeOf(known)) return known;
    const { there, paths, all } = known;
    const lost = { updated, there, here: '', paths, all };
    this.write(player, id, lost);
    return lost;
  }

  write(player: string, id: string, state: AccountState): void {
    const last = this.read(player, id);
    const time = timeOf(last);
    const before = last?.before ?? [];
    if (time && time !== timeOf(state)) before.push(time);
    try {
      const text = JSON.stringify({ ...state, before: before.slice(-MOST_BEFORE) });
      writeWhole(this.file(player, id), text);
    } catch (error) {
      this.options.log(`my games: ${messageOf(error)}`);
    }
  }

  /** The games of which this account has a note. */
  ids(player: string): string[] {
    return entriesOf(dirname(this.file(player, ''))).map((name) => parse(name).name);
  }

  /** A game comes here from this player's account. What others had under its id lies here no more. */
  leaveTo(player: string, id: string): void {
    const own = this.file(player, id);
    for (const other of entriesOf(this.options.dir)) {
      const file = this.file(other, id);
      if (file !== own) rmSync(file, { force: true });
    }
  }

  /** The game has another id here from now on. What the accounts agreed on goes with it. */
  move(from: string, to: string): void {
    for (const player of entriesOf(this.options.dir)) this.moveNote(player, from, to);
  }

  moveNote(player: string, from: string, to: string): void {
    const state = this.read(player, from);
    if (!state) return;
    const { as = state.there ? from : to, ...known } = state;
    try {
      const text = JSON.stringify(as === to ? known : { ...known, as });
      writeWhole(this.file(player, to), text);
    } catch (error) {
      this.options.log(`my games: ${messageOf(error)}`);
    }
    // It would be taken for a note of the game that gets this id next.
    rmSync(this.file(player, from), { force: true });
  }

  private file(player: string, id: string): string {
    return join(this.options.dir, player.toLowerCase().replace(/\W/g, '_'), `${id}.json`);
  }
}

function entriesOf(folder: string): string[] {
  try {
    return readdirSync(folder);
  } catch {
    return [];
  }
}

/** Some accounts take the time of whoever sent it. */
function timeOf(state: AccountState | null): number | undefined {
  return state?.updated ?? state?.rev;
}

/** The same for the same texts, in whatever order an account gives them back. */
export function textsDigest(files: Record<string, string>): string {
  return digest(JSON.stringify(Object.entries(files).sort(([a], [b]) => (a < b ? -1 : 1))));
}
