import type { Handlers, Send } from '../../common/bridge';
import { BUSY, IMPORTING } from '../../common/build';
import { cut } from '../../common/cut';
import type { PlayReply, RestoreReply, ShareTarget } from '../../common/games/my-games';
import type { WebPlayReply } from '../../common/games/web-game';
import type { GodotRunResult } from '../../common/godot-run';
import { messageOf } from '../../common/message-of';
import { folderGame, gameName, memoryOf, type OpenGame } from '../build';
import { cameFromRoblox, gameTexts, nextGodotGameFolder } from '../engines';
import type { GameKeeper } from './game-keeper';
import { contextOf, type OpenServices, openMyGame } from './open-my-game';
import { listPhoneGames, phoneRobloxPrompt } from './phone-games';
import { checkRemixes, remix, switchRemix } from './remix';
import { robloxPrompt } from './roblox-prompt';
import { listedRobloxId, publishedId } from './share-target';
import { takeName } from './take-name';

interface LibraryHandlerServices extends OpenServices {
  keeper: GameKeeper;
  game: Pick<OpenGame, 'gameCtx' | 'webGame'>;
  /** The road of the builder's own buttons, with all that it checks before. */
  playGodot(): Promise<GodotRunResult>;
  openEditor(): Promise<GodotRunResult>;
  playWeb(): Promise<WebPlayReply>;
  /** Roblox games can be brought over. */
  canImport: boolean;
  /** The import from Roblox writes into this folder, or soon will. */
  isImportingTo(root: string | null): boolean;
  userData: string;
  send: Send;
}

const SHARED_NAME_MAX = 60;

/** What the page asks of My games. Whatever goes wrong is an answer with a text. */
export function libraryHandlers(services: LibraryHandlerServices) {
  const { library, keeper, game, engines, isBuilding, send } = services;
  const { games, account, versions } = library;
  const open = (id: string) => openMyGame(services, id);
  const openId = async () => {
    const now = await game.gameCtx();
    return now && games.idForKey(now.key);
  };

  return {
    'mygames-list': orText(async () => {
      const now = await keeper.listOpenGame().catch(() => null);
      const list = await account.list();
      return {
        ...list,
        games: list.games.map((card) => {
          const folder = games.folderOf(card.id);
          const imported = folder !== null && cameFromRoblox(folder);
          return imported ? { ...card, imported } : card;
        }),
        current: now && games.idForKey(now.key),
        engine: engines.engine,
        robloxImport: services.canImport,
      };
    }),

    'mygames-current': async () => {
      const now = await game.gameCtx();
      if (!now) return { ok: false };
      const id = games.idForKey(now.key);
      const name = gameName(now) || games.entry(id)?.name || 'My game';
      return { ok: true, id, engine: now.engine, name };
    },

    'mygames-rename': orText(async (id, name) => {
      const reply = await account.renameGame(String(id), String(name ?? ''));
      if (!reply.ok) return reply;
      const now = await game.gameCtx();
      const named =
        now && games.idForKey(now.key) === id
          ? now
          : contextOf(games.entry(id), games.folderOf(id));
      if (named) takeName(named, reply.name);
      // From another computer it is to be published under this name, too.
      if (named && publishedId(named.root)) void keeper.saveToAccount(named);
      if (named && named === now) services.web.rename(reply.name);
      send('mygames-changed', { id });
      return reply;
    }),

    'mygames-auto': (on) => ({ ok: true, auto: games.setAuto(on === true) }),

    'mygames-save': orText(async (id) => {
      if (!id || id === (await openId())) return keeper.saveOpenGame();
      const entry = games.entry(id);
      if (!entry) return { ok: true, text: 'It is already in My Games.' };
      if (entry.engine === 'roblox') {
        return { ok: false, text: 'Open that place in Roblox Studio, then press Save.' };
      }
      const named = contextOf(entry, games.folderOf(id));
      if (!named) return { ok: false, text: 'The game folder is not on this PC.' };
      return keeper.saveToAccount(named, true);
    }),

    'mygames-delete': orText(async (id) => {
      if (isBuilding()) return BUSY;
      const reply = await account.remove(String(id));
      if (reply.ok) send('mygames-changed', { id, deleted: true });
      return reply;
    }),

    'mygames-open': orText(open),

    'mygames-play': orText(async (id): Promise<PlayReply> => {
      const opened = await open(id);
      if (!opened.ok) return opened;
      const { state, web } = opened;
      return web
        ? { ...(await services.playWeb()), web, state }
        : { ...(await services.playGodot()), state };
    }),

    'mygames-editor': orText(async (id): Promise<PlayReply> => {
      const opened = await open(id);
      if (!opened.ok) return opened;
      const { state, web } = opened;
      if (!web) return { ...(await services.openEditor()), state };
      const text = 'Web games have no Godot editor. Change it with Build (it is open there now).';
      return { ok: false, web, text, state };
    }),

    'mygames-roblox': orText(async (id) => {
      const root = games.folderOf(id);
      if (!root) return phoneRobloxPrompt(library, String(id));
      const { files } = gameTexts(root);
      if (files['project.godot'] === undefined) {
        return { ok: false, text: 'Build the game first, then make a Roblox version of it.' };
      }
      const name = games.entry(id)?.name ?? '';
      const memory = memoryOf(folderGame('godot', root, name));
      return { ok: true, name, prompt: robloxPrompt({ name, memory, files, from: 'Godot' }) };
    }),

    'mygames-versions': orText(async (id) => {
      if (games.entry(id)?.engine === 'roblox') {
        return {
          ok: false,
          text: 'Roblox keeps the versions of this game: open it in Roblox Studio, then choose File > Version History, or look on create.roblox.com.',
        };
      }
      if (games.folderOf(id)) return { ok: true, here: true, versions: versions.versions(id) };
      const text =
        'Open this game on this PC once (Continue Build or Play), then its versions are kept here.';
      return { ok: true, here: false, versions: [], text };
    }),

    'mygames-restore': orText(async (id, v): Promise<RestoreReply> => {
      const now = await game.gameCtx();
      if (isBuilding()) return BUSY;
      if (services.isImportingTo(games.folderOf(id))) return IMPORTING;
      const name = games.entry(id)?.name ?? '';
      let isDone = () => {};
      const reply = versions.restore(String(id), String(v), games.folderOf(id), () => {
        isDone = library.underWay.begin({ kind: 'restore', name, id, v });
      });
      isDone();
      if (!reply.ok) return reply;
      games.edit(id, { sig: null, updated: Date.now() });
      send('mygames-changed', { id, restored: true });
      const isOpen = now !== null && games.idForKey(now.key) === id;
      if (isOpen) {
        services.noteForAi(
          'The user put an earlier version of the game back. Read a file again before you change it, and do not assume that later changes still exist.',
        );
      }
      const restored = isOpen ? now : contextOf(games.entry(id), games.folderOf(id));
      if (restored) void keeper.saveToAccount(restored);
      return reply;
    }),

    // Told once: the page may be loaded again.
    'mygames-left-undone': () => library.leftUndone.splice(0),

    'mygames-share-target': async (id): Promise<ShareTarget> => ({
      name: cut(games.entry(id)?.name ?? '', SHARED_NAME_MAX),
      gameId: publishedId(games.folderOf(id)),
    }),

    'share-target': async (): Promise<ShareTarget> => {
      const now = await game.gameCtx();
      const name = cut(now ? gameName(now) : '', SHARED_NAME_MAX);
      // The game behind an open web game is another one.
      if (game.webGame()) return { name, gameId: null };
      const isGodot = engines.engine === 'godot';
      const gameId = isGodot
        ? publishedId(now?.root ?? null)
        : listedRobloxId(services.userData, now?.key);
      return { name, gameId };
    },

    'phone-games': () => listPhoneGames(library),
    'phone-roblox': orText((id) => phoneRobloxPrompt(library, String(id))),

    'remix-check': (ids) => checkRemixes(library, ids),
    'remix-off': (id, off) => switchRemix(library, String(id), off === true),
    'remix-feed': orText(async (published) => {
      if (isBuilding()) return BUSY;
      const newFolder = () => nextGodotGameFolder(engines.godotFolder);
      const reply = await remix(
        { library, keeper, newFolder, openMyGame: open },
        String(published),
      );
      if (reply.ok) send('mygames-changed', { id: reply.id });
      return reply;
    }),
  } satisfies Partial<Handlers>;
}

/** A request that fails outright answers as one that was refused. */
function orText<Args extends unknown[], Reply>(work: (...args: Args) => Promise<Reply>) {
  return (...args: Args): Promise<Reply | { ok: false; text: string }> =>
    work(...args).catch((error) => ({ ok: false as const, text: messageOf(error) }));
}
