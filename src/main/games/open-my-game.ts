import { basename, dirname, resolve } from 'node:path';
import type { Send } from '../../common/bridge';
import { BUSY } from '../../common/build';
import type { OpenGameReply } from '../../common/games/my-games';
import { messageOf } from '../../common/message-of';
import { folderGame, type GameContext, rememberCopy } from '../build';
import {
  type EngineManager,
  type GameChange,
  isGameFolder,
  isWebFolder,
  nextGodotGameFolder,
  type WebMode,
  type WebSession,
} from '../engines';
import type { GameKeeper } from './game-keeper';
import type { MyGamesEntry } from './game-list';
import type { GameLibrary } from './library';

interface CatchUpServices {
  library: GameLibrary;
  keeper: Pick<GameKeeper, 'saveToAccount'>;
}

export interface OpenServices extends CatchUpServices, GameChange {
  engines: Pick<
    EngineManager,
    | 'engine'
    | 'godotFolder'
    | 'godotRoot'
    | 'newGodotGame'
    | 'setEngine'
    | 'setGodotFolder'
    | 'state'
  >;
  web: Pick<WebMode<WebSession>, 'cur' | 'enter' | 'rename'>;
  /** Tells the AI what has happened to the open game. */
  noteForAi(text: string): void;
  isBuilding(): boolean;
}

/** Makes a game of My games the open one; one that only the account has is brought here first. */
export async function openMyGame(services: OpenServices, wanted: string): Promise<OpenGameReply> {
  const { library, engines, web, isBuilding } = services;
  const { games, account } = library;
  if (isBuilding()) return BUSY;
  if (games.entry(wanted)?.engine === 'roblox') {
    return {
      ok: false,
      roblox: true,
      text: 'That is a Roblox game. Open the place in Roblox Studio to keep building it.',
    };
  }
  const { id, taken, lost } = await account.catchUp(wanted, { waits: true });
  const fetched = await account.fetchToFolder(id, () => nextGodotGameFolder(engines.godotFolder));
  if (!fetched.ok) return fetched;
  // The account may have taken its time.
  if (isBuilding()) return BUSY;
  if (lost) void sendAgain(services, id);

  const { root } = fetched;
  const name = games.entry(id)?.name || fetched.name || basename(root);
  const isWeb = isWebFolder(root);
  if (fetched.engine) {
    // Also without a memory: its name must not become that of its new folder.
    try {
      rememberCopy(folderGame(isWeb ? 'web' : 'godot', root, name), fetched.memory ?? null);
    } catch (error) {
      library.log(`game memory: ${messageOf(error)}`);
    }
  }
  const state = () => services.connInfo(engines.state());
  if (isWeb) {
    if (!web.cur || !isSame(web.cur.root, root)) web.enter(root, name);
    else {
      web.rename(name);
      if (taken) noteNewState(services);
    }
    return { ok: true, web: true, root, name, state: state() };
  }

  services.leaveWeb();
  const isOpen = isSame(engines.godotRoot(), root);
  if (!isOpen) {
    const isInGamesFolder =
      resolve(dirname(root)).toLowerCase() === resolve(engines.godotFolder).toLowerCase();
    if (isInGamesFolder) engines.newGodotGame(() => root);
    else engines.setGodotFolder(root);
  }
  // After it: the page says which game is open as soon as the engine is there.
  if (engines.engine !== 'godot') await engines.setEngine('godot');
  if (!isOpen) services.newConversation();
  else if (taken) noteNewState(services);
  return { ok: true, root, name, state: state() };
}

/** Brings the open game up to date from the account. */
export async function catchUpOpenGame(
  services: CatchUpServices & {
    send: Send;
    noteForAi: OpenServices['noteForAi'];
    engines: Pick<EngineManager, 'engine' | 'godotRoot'>;
    web: Pick<WebMode<WebSession>, 'cur' | 'rename'>;
    /** A Build waits for it, and has changed nothing yet. */
    isHeld?: boolean;
  },
): Promise<void> {
  const { library, engines, web } = services;
  const page = web.cur;
  if (!page && engines.engine !== 'godot') return;
  const root = page?.root ?? engines.godotRoot();
  // Undo may have emptied it. Whoever wants the game back opens it from My games.
  if (!isGameFolder(root)) return;
  const key = `${page ? 'web' : 'godot'}:${root}`;
  const known = library.games.idForKey(key);
  const how = services.isHeld ? { waits: true, isBuilding: () => false } : {};
  const { id, taken, lost } = await library.account.catchUp(known, how);
  if (lost) void sendAgain(services, id);
  if (page && page === web.cur) web.rename(library.games.entry(id)?.name || page.name);
  if (taken) noteNewState(services);
  // It may have another name by now.
  services.send('mygames-changed', { id });
}

/** Sends what was built here without a line, or right before the power went. */
export async function sendUnsent(services: CatchUpServices): Promise<void> {
  const { account } = services.library;
  for (const unsent of account.unsent()) {
    // It may have gone on elsewhere since.
    const { id, lost } = await account.catchUp(unsent);
    if (lost) await sendAgain(services, id);
  }
}

async function sendAgain({ library, keeper }: CatchUpServices, id: string): Promise<void> {
  const { games } = library;
  const game = contextOf(games.entry(id), games.folderOf(id));
  if (game) await keeper.saveToAccount(game);
}

/** A game of the list as if it were open; null when its folder is not there. */
export function contextOf(entry: MyGamesEntry | null, root: string | null): GameContext | null {
  return entry && root
    ? folderGame(entry.engine === 'web' ? 'web' : 'godot', root, entry.name)
    : null;
}

function noteNewState({ noteForAi }: Pick<OpenServices, 'noteForAi'>): void {
  noteForAi(
    "The game's files were replaced by a newer state from the user's account. Read a file again before you change it.",
  );
}

function isSame(a: string, b: string): boolean {
  return resolve(a) === resolve(b);
}
