/*
 * Offers ready-made Godot games and turns the chosen one into a project of the player's own. A
 * start holds Builds off, makes all files in memory, writes them into a new folder, and only then
 * switches the application over to it. What can fail for the player thus comes before the open
 * game is left. The first version and the save to the account follow after the answer.
 */
import { randomInt } from 'node:crypto';
import type { Handlers, Send } from '../../common/bridge';
import { BUSY } from '../../common/build';
import type { StarterReply } from '../../common/games/starter-games';
import { messageOf } from '../../common/message-of';
import { isRecord } from '../../common/record';
import type { Account } from '../app';
import { folderGame, rememberCopy } from '../build';
import { cards, FIRST_GAME, newStarterGame, type ProjectFiles, starterGame } from '../content';
import {
  type EngineManager,
  fillNewGame,
  folderTrouble,
  type GameChange,
  hasProject,
  nextGodotGameFolder,
} from '../engines';
import type { GameKeeper } from './game-keeper';
import type { GameLibrary } from './library';
import { writeTexts } from './put-texts';

interface StarterServices extends GameChange {
  library: GameLibrary;
  keeper: Pick<GameKeeper, 'keepVersion' | 'saveToAccount'>;
  engines: Pick<EngineManager, 'engine' | 'godotFolder' | 'godotRoot' | 'newGodotGame'>;
  account: Pick<Account, 'call'>;
  /** Keeps Builds out until the answer is called; null when one runs. */
  holdBuilds(): (() => void) | null;
  send: Send;
}

/**
 * The start waits for the player's look, so this is also about the longest that a slow server can
 * hold it up.
 */
const LOOK_MS = 5000;
const ID_LETTERS = 'abcdefghijklmnopqrstuvwxyz0123456789';

/** Games that are there at once: no AI, nothing to pay, no wait. */
export function starterHandlers(services: StarterServices) {
  const { library, engines } = services;
  return {
    'starter-info': () => ({
      engine: engines.engine,
      empty: engines.engine === 'godot' && !hasProject(engines.godotRoot()),
      games: Object.keys(library.games.load().games).length,
      first: FIRST_GAME,
      cards: cards(),
    }),

    'starter-start': async (id): Promise<StarterReply> => {
      const release = services.holdBuilds();
      if (!release) return BUSY;
      try {
        return await startGame(services, String(id));
      } finally {
        // Also when the start raises; otherwise no Build could run any more.
        release();
      }
    },
  } satisfies Partial<Handlers>;
}

/**
 * Every refusal comes before the first file is written, so a wrong pick, another engine or a
 * missing folder leaves nothing behind.
 */
async function startGame(services: StarterServices, wanted: string): Promise<StarterReply> {
  const { library, keeper, engines, account, send } = services;
  const game = starterGame(wanted);
  if (!game) return { ok: false, text: 'That game is not here any more.' };
  if (engines.engine !== 'godot') {
    return {
      ok: false,
      text: 'Ready-to-play games are Godot games. Switch to Godot (top bar), then pick one.',
    };
  }
  if (!engines.godotFolder) {
    return { ok: false, text: 'Pick a folder for your games first (Start New Game).' };
  }
  const { label, blurb } = game;
  // The same id goes into the project's files and onto the list of games.
  const id = newId();
  let files: ProjectFiles;
  try {
    // Made before a folder is chosen, so a failure here leaves no empty one. The cause goes to the
    // log, and the player gets a general text.
    files = newStarterGame(wanted, { projectId: id, avatar: await lookOf(account) });
  } catch (error) {
    library.log(`starter game: ${messageOf(error)}`);
    return { ok: false, text: 'Could not make that game. Please try another one.' };
  }

  let root: string;
  try {
    root = nextGodotGameFolder(engines.godotFolder);
    fillNewGame(root, () => writeTexts(root, files));
  } catch (error) {
    return { ok: false, text: `Could not make that game: ${folderTrouble(error)}` };
  }
  // Only now that the folder is filled is the open game left. A failure further up keeps the
  // player where they were.
  services.leaveWeb();
  library.games.adopt(id, root, label);
  // Without a name of its own it goes by its project's title, which a wish may change.
  const made = folderGame('godot', root);
  try {
    rememberCopy(made, { summary: blurb });
  } catch {
    // The game plays without it, and the next Build writes a new one.
  }
  // The engine gets the folder that was filled above as the place of its new game.
  const state = services.connInfo(engines.newGodotGame(() => root));
  services.newConversation();
  // The page has its answer first, and the game its start.
  setImmediate(() => {
    keeper.keepVersion(made, 'Ready-to-play game');
    void keeper.saveToAccount(made, true);
  });
  send('mygames-changed', { id });
  // Not waited for, and a failure is dropped: the game starts whether or not the mark arrives.
  account.call('/funnel/mark', { method: 'POST', body: { event: 'starter' } }).catch(() => {});
  return {
    ok: true,
    root,
    name: label,
    state,
    id,
    text: `🎉 ${label} is YOUR game now (it’s in My games). Press ▶ Play, then tell me what to change, like “make it night time” or “add a dragon”, and press Build.`,
  };
}

/** The colours that the player has chosen for their character; null without an account or a choice. */
async function lookOf(account: StarterServices['account']) {
  // A failed call counts as no look at all, so the game can also be made offline.
  const reply = await account.call('/social/me', { timeoutMs: LOOK_MS }).catch(() => null);
  const avatar = reply?.ok ? reply.j.avatar : null;
  return isRecord(avatar) ? avatar.body3d : null;
}

/**
 * The time in base 36 and four random characters. A clock of 1767000000000 gives 8 digits, so the
 * id has 15 characters; two ids of the same millisecond still differ by their tail, one of 36^4 =
 * 1679616.
 */
function newId(): string {
  const tail = Array.from({ length: 4 }, () => ID_LETTERS[randomInt(ID_LETTERS.length)]).join('');
  return `pcs${Date.now().toString(36)}${tail}`;
}
