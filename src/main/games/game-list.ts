import { createHash, randomBytes } from 'node:crypto';
import { existsSync, readFileSync, renameSync } from 'node:fs';
import { homedir, hostname } from 'node:os';
import { join } from 'node:path';
import { cut } from '../../common/cut';
import type { RemixCredit } from '../../common/games/my-games';
import { messageOf } from '../../common/message-of';
import { isRecord } from '../../common/record';
import type { GameEngine } from '../../common/settings';
import { writeWhole } from '../whole-file';

/** One game on this computer's list. Older entries may lack every field but the id. */
export interface MyGamesEntry {
  id: string;
  engine?: GameEngine;
  /** The game's name on this computer: "godot:" or "web:" and its folder, or its Roblox place. */
  key?: string;
  /** Its folder; a Roblox place has none. */
  root?: string | null;
  name?: string;
  /** Milliseconds. */
  updated?: number;
  /** SHA-1 of what was saved to the account last. */
  sig?: string | null;
  /** When that was. */
  saved?: number | null;
  /** Taken out of My games by the player; its files stay. */
  deleted?: boolean;
  /** It came with an id of its own: from the account, a remix or a ready-to-play game. */
  adopted?: boolean;
  remix?: RemixCredit | null;
  /** The id that it had until now, while its versions are on the way to the new one. */
  was?: string;
}

interface ListState {
  /** Games are saved to the account after each Build. */
  auto: boolean;
  games: Record<string, MyGamesEntry>;
}

/** A game as it is registered: it may be open, or one of the list. */
export interface GameToList {
  engine: string;
  key: string;
  root?: string | null;
  name?: string;
}

interface GameListOptions {
  file: string;
  versionsDir: string;
  now(): number;
  log(line: string): void;
}

export const NAME_MAX = 80;
export const UNNAMED = 'My game';

/**
 * The list of the games on this computer. Each operation reads the file anew and writes it back at
 * once, so nothing that another one has written meanwhile is lost.
 */
export class GameList {
  /** The list was damaged, and a new one was begun. */
  isNew = false;

  constructor(private readonly options: GameListOptions) {}

  load(): ListState {
    return this.read() ?? empty();
  }

  /** False while the list is there but cannot be read: then nobody knows which game is which. */
  get readable(): boolean {
    return this.read() !== null;
  }

  setAuto(on: boolean): boolean {
    this.change((state) => {
      state.auto = on;
    });
    return on;
  }

  entry(id: string): MyGamesEntry | null {
    const { games } = this.load();
    return Object.hasOwn(games, id) ? games[id]! : null;
  }

  /** The game's folder while it is there. */
  folderOf(id: string): string | null {
    return folderIn(this.entry(id));
  }

  idForKey(key: string): string {
    return idIn(this.load(), key);
  }

  nameOf(key: string): string | undefined {
    return Object.values(this.load().games).find((entry) => entry.key === key)?.name;
  }

  /** Lists a game of this computer, or notes that it was touched. */
  register({ engine, key, root, name }: GameToList): string {
    return this.change((state) => {
      const id = idIn(state, key);
      const old = entryIn(state, id);
      state.games[id] = {
        ...old,
        id,
        engine: engineOf(engine),
        key,
        root: root ?? old?.root ?? null,
        name: cutName(name || old?.name),
        updated: this.options.now(),
      };
      return id;
    });
  }

  /**
   * A game begins in this folder. One that an account may hold has lost it to somebody's hand, and keeps
   * its id there: the new one gets another, or its first save would take the old one's place.
   */
  begin({ engine, key, root }: GameToList): void {
    this.change((state) => {
      const before = Object.values(state.games).filter((entry) => root && entry.root === root);
      if (!before.some(({ saved, adopted, deleted }) => saved || adopted || deleted)) return;
      loseFolder(state, root!);
      const id = newId();
      state.games[id] = { id, engine: engineOf(engine), key, root };
    });
  }

  /** Gives a game that has an id of its own a folder on this computer, which no other has from then on. */
  adopt(id: string, root: string, name?: string, engine = 'godot'): string {
    return this.change((state) => {
      loseFolder(state, root);
      state.games[id] = {
        ...entryIn(state, id),
        deleted: false,
        id,
        engine: engineOf(engine),
        key: `${engine === 'web' ? 'web' : 'godot'}:${root}`,
        root,
        name: cutName(name),
        updated: this.options.now(),
        adopted: true,
      };
      return id;
    });
  }

  setRemix(id: string, credit: RemixCredit | null | undefined): void {
    this.edit(id, { remix: credit ?? null });
  }

  rename(id: string, name: string): boolean {
    return this.edit(id, { name: cutName(name), updated: this.options.now() });
  }

  undelete(id: string): void {
    if (this.entry(id)?.deleted) this.edit(id, { deleted: false });
  }

  /** Changes a game that is on the list; false when it is not. */
  edit(id: string, changes: Partial<MyGamesEntry>): boolean {
    return this.change((state) => {
      const entry = entryIn(state, id);
      if (entry) state.games[id] = { ...entry, ...changes };
      return entry !== undefined;
    });
  }

  /** Puts what was saved to the account on the list, whatever has happened to the entry meanwhile. */
  noteSaved(entry: MyGamesEntry): void {
    this.change((state) => {
      state.games[entry.id] = { ...entryIn(state, entry.id), ...entry };
    });
  }

  /**
   * Gives a game another id, and its versions with it: another computer has its own game under the
   * old one. The list says so first, so that a crash in between is made good at the next look.
   */
  renew(id: string, fresh = newId()): string {
    this.change((state) => {
      const entry = entryIn(state, id);
      if (!entry) return;
      delete state.games[id];
      state.games[fresh] = { ...entry, id: fresh, was: id };
    });
    this.load();
    return fresh;
  }

  private change<Result>(work: (state: ListState) => Result): Result {
    const state = this.read();
    const result = work(state ?? empty());
    if (state) this.store(state);
    else this.options.log('my games: the list cannot be read now, so it was not changed');
    return result;
  }

  store(state: ListState): void {
    try {
      writeWhole(this.options.file, JSON.stringify(state, null, 1));
    } catch (error) {
      this.options.log(`my games: ${messageOf(error)}`);
    }
  }

  /** Null while the file is there but cannot be read. */
  private read(): ListState | null {
    let text: string;
    try {
      text = readFileSync(this.options.file, 'utf8');
    } catch (error) {
      return (error as NodeJS.ErrnoException).code === 'ENOENT' ? empty() : null;
    }
    let value: unknown;
    try {
      value = JSON.parse(text);
    } catch {
      return this.setAside() ? empty() : null;
    }
    const state = isRecord(value) ? value : {};
    const games = isRecord(state.games) ? (state.games as ListState['games']) : {};
    return this.moveVersions({ auto: state.auto !== false, games });
  }

  /** What nobody can read today may still be mended. */
  private setAside(): boolean {
    const { file, log, now } = this.options;
    try {
      renameSync(file, `${file}.${now()}.bad`);
      this.isNew = true;
      log('my games: the list was damaged; it was set aside and a new one begun');
      return true;
    } catch {
      return false;
    }
  }

  private moveVersions(state: ListState): ListState {
    const moving = Object.values(state.games).filter((entry) => entry.was);
    if (moving.length === 0) return state;
    const { versionsDir } = this.options;
    for (const entry of moving) {
      const from = join(versionsDir, entry.was!);
      const to = join(versionsDir, entry.id);
      try {
        if (existsSync(from)) {
          // Of a game that lies here no more.
          if (existsSync(to)) renameSync(to, join(versionsDir, newId()));
          renameSync(from, to);
        }
        delete entry.was;
      } catch (error) {
        this.options.log(`versions: ${messageOf(error)}`);
      }
    }
    this.store(state);
    return state;
  }
}

/** Of a game that is made on this computer; it stays the same for the same folder. */
export function idFor(key: string): string {
  return `pc${createHash('sha1').update(key).digest('hex').slice(0, 14)}`;
}

export function newId(): string {
  return `pc${randomBytes(7).toString('hex')}`;
}

export function folderIn(entry: MyGamesEntry | null | undefined): string | null {
  const { engine, root } = entry ?? {};
  return engine !== 'roblox' && root && existsSync(root) ? root : null;
}

export function engineOf(engine: unknown): GameEngine {
  return engine === 'web' || engine === 'roblox' ? engine : 'godot';
}

export function cutName(name: string | undefined): string {
  return cut(name || UNNAMED, NAME_MAX);
}

/** What lay there stays on the list, for the sake of its id. */
function loseFolder({ games }: ListState, root: string): void {
  for (const entry of Object.values(games)) {
    if (entry.root !== root) continue;
    games[entry.id] = { ...entry, key: undefined, root: null, deleted: true };
  }
}

function idIn({ games }: ListState, key: string): string {
  const known = Object.values(games).find(
    // An older list may have no more of a game than its id.
    ({ id, key: at, deleted }) => at === key || (!at && !deleted && id === idFor(key)),
  );
  // A family's computers often have the same folders. What lies elsewhere may be on a stick that all of them use.
  let id = known?.id ?? idFor(key.includes(homedir()) ? hostname() + key : key);
  // The game that had it here lies elsewhere by now, or on the account alone.
  while (!known && Object.hasOwn(games, id)) id = idFor(id);
  return id;
}

function entryIn({ games }: ListState, id: string): MyGamesEntry | undefined {
  return Object.hasOwn(games, id) ? games[id] : undefined;
}

function empty(): ListState {
  return { auto: true, games: {} };
}
