import { existsSync } from 'node:fs';
import { join, resolve } from 'node:path';
import type { Send } from '../../common/bridge';
import type {
  ImportedGame,
  ImportRefusal,
  RobloxGame,
  RobloxImportStatus,
} from '../../common/games/roblox-import';
import { messageOf } from '../../common/message-of';
import type { SecretStore } from '../desktop';
import { cameFromRoblox } from '../engines';
import {
  authorizeUrl,
  catchRedirect,
  createClient,
  createQueue,
  exchangeCode,
  grantedResources,
  isSetUp,
  makePkce,
  newState,
  ownClientId,
  REDIRECT_URI,
  type RedirectCatcher,
  userInfo,
} from './cloud';
import { exportGame } from './export-game';
import { friendly } from './friendly';
import type { Kit } from './godot-project';
import { type ImportOptions, importFolder } from './import-game';
import { type GameResult, importGames, listGames } from './import-games';
import { Session } from './session';

export interface RobloxImportOptions {
  /** Where the sign-in is kept. */
  file: string;
  secrets: SecretStore;
  openExternal(url: string): Promise<unknown>;
  /** The folder of the player's Godot games. */
  gamesDir(): string | null;
  /** Lists an imported game in My games; answers its id there. */
  register(game: { root: string; name: string }): string;
  beforeChange?: ImportOptions['beforeChange'];
  /** Notes that a game is coming over; answers what to call when that has ended. */
  begin?(name: string): () => void;
  send: Send;
  log?: (text: string) => void;
  fetch?: typeof fetch;
  kit?: Kit;
  steps?: ImportOptions['steps'];
  now?: () => number;
  catchRedirect?: typeof catchRedirect;
}

type StatusReply = Promise<RobloxImportStatus | ImportRefusal>;

const PORT_TAKEN = 'Another program is using the sign-in port (53682). Close it and try again.';

export type RobloxImport = ReturnType<typeof createRobloxImport>;

/** Whether a folder holds a game that came from Roblox. */
export function isImported(root: string | null): boolean {
  return root !== null && cameFromRoblox(root) && existsSync(join(root, 'game.json'));
}

/** "Import from Roblox": the sign-in, the games that the player shares, and the import under way. */
export function createRobloxImport(options: RobloxImportOptions) {
  const { send, log = () => {}, now = Date.now, kit, steps } = options;
  const { fetch: ask = fetch, catchRedirect: waitForBrowser = catchRedirect } = options;
  const session = new Session({ ...options, fetch: ask, now, log });
  let games: RobloxGame[] = [];
  let signingIn: RedirectCatcher | null = null;
  let running: Promise<void> | null = null;
  /** The folders that are written, or will be: a Build that began before its turn would be overrun. */
  const writing = new Set<string>();
  let stopped = false;

  const newClient = () =>
    createClient({ fetch: ask, getToken: session.getToken, queue: createQueue() });

  function status(): RobloxImportStatus {
    const { user } = session.signedIn ?? {};
    return {
      ok: true,
      setUp: isSetUp(),
      signedIn: session.signedIn !== null,
      user: user ? { name: user.name, displayName: user.displayName } : null,
      games,
      running: running !== null,
      keepsSignIn: options.secrets.available(),
    };
  }

  async function signIn(): StatusReply {
    if (!isSetUp()) return refuse('Import from Roblox is not set up in this build yet.');
    if (signingIn) return refuse('The Roblox sign-in page is already open in your browser.');
    const { verifier, challenge } = makePkce();
    const state = newState();
    const catcher = waitForBrowser({ state });
    signingIn = catcher;
    try {
      await catcher.ready.catch((error) => {
        if (signingIn !== catcher) throw error;
        if (error.code === 'EADDRINUSE') throw new Error(PORT_TAKEN);
        throw new Error(`Could not start the sign-in: ${messageOf(error)}`);
      });
      const client = { clientId: ownClientId(), redirectUri: REDIRECT_URI };
      await options.openExternal(authorizeUrl({ ...client, state, challenge }));
      const { code } = await catcher.result;
      const tokens = session.stamp(await exchangeCode(ask, { ...client, code, verifier }));
      try {
        const user = await userInfo(ask, tokens.access_token);
        if (signingIn !== catcher) throw new Error('Roblox sign-in was cancelled.');
        session.signedIn = { tokens, user, owner: null };
      } catch (error) {
        await session.revoke(tokens);
        throw error;
      }
      await loadGames();
      return status();
    } catch (error) {
      log(`roblox sign-in: ${messageOf(error)}`);
      return refuse(friendly(error));
    } finally {
      catcher.close();
      if (signingIn === catcher) signingIn = null;
    }
  }

  async function loadGames(): Promise<void> {
    const accessToken = await session.getToken();
    const { groupIds, universeIds } = await grantedResources(ask, {
      clientId: ownClientId(),
      accessToken,
    });
    const { signedIn } = session;
    if (!signedIn) throw new Error('not signed in to Roblox');
    signedIn.owner = { userId: signedIn.user.userId, groupIds };
    session.persist();
    const found = await listGames(newClient(), universeIds);
    // They belong to whoever is signed in now.
    if (session.signedIn === signedIn) games = found;
  }

  async function refreshGames(): StatusReply {
    if (!session.signedIn) return refuse('Sign in to Roblox first.');
    try {
      await loadGames();
      return status();
    } catch (error) {
      return refuse(friendly(error));
    }
  }

  function run(universeIds: string[]): { ok: true; started: number } | ImportRefusal {
    if (running) return refuse('An import is already running.');
    const picked = games.filter((game) => universeIds.includes(game.universeId));
    if (picked.length === 0) return refuse('Tick at least one game.');
    const gamesDir = options.gamesDir();
    if (!gamesDir) return refuse('Pick a folder for your games first (Start New Game).');
    stopped = false;
    running = importAll(picked, gamesDir).finally(() => {
      running = null;
    });
    return { ok: true, started: picked.length };
  }

  async function importAll(picked: RobloxGame[], gamesDir: string): Promise<void> {
    const results: ImportedGame[] = [];
    const changed = new Set<string>();
    const folderOf = (game: RobloxGame) => resolve(gamesDir, importFolder(game));
    for (const game of picked) writing.add(folderOf(game));
    const ends = new Map(picked.map((game) => [game, options.begin?.(game.name)]));
    await importGames({
      games: picked,
      gamesDir,
      newClient,
      steps,
      ...(kit && { kit }),
      owner: session.signedIn?.owner ?? null,
      shouldStop: () => stopped,
      beforeChange: (dir) => {
        options.beforeChange?.(dir);
        changed.add(dir);
      },
      onProgress: (event) => send('roblox-import-progress', { name: nameOf(event.game), ...event }),
      before: (game) => {
        send('roblox-import-progress', { game: game.universeId, name: game.name, step: 'start' });
      },
      after: (result) => {
        writing.delete(folderOf(result.game));
        ends.get(result.game)?.();
        results.push({ ...resultOf(result), again: changed.has(result.dir ?? '') });
      },
    });
    // A stopped import leaves some out.
    writing.clear();
    for (const end of ends.values()) end?.();
    running = null;
    send('roblox-import-done', { results, stopped });

    function nameOf(universeId: string): string {
      return picked.find((game) => game.universeId === universeId)?.name ?? '';
    }
  }

  function resultOf(result: GameResult): Omit<ImportedGame, 'again'> {
    const { universeId, name } = result.game;
    const { ok, dir } = result;
    const game = { universeId, name, ok, dir };
    if (!result.ok) {
      const reason = result.error ?? result.reason;
      log(`roblox import ${universeId}: ${reason}`);
      const text = friendly(reason || 'failed');
      return { ...game, id: null, assets: 0, placeholders: 0, failed: 0, text };
    }
    const { owned: assets, placeholders, failed } = result;
    let id: string | null = null;
    try {
      id = options.register({ root: result.dir, name });
    } catch (error) {
      log(`roblox import register: ${messageOf(error)}`);
    }
    log(`roblox import ${universeId}: ok, ${assets} assets, ${placeholders} placeholders`);
    return { ...game, id, assets, placeholders, failed, text: '' };
  }

  return {
    status,
    signIn,
    cancelSignIn: (): { ok: true } => {
      const catcher = signingIn;
      signingIn = null;
      catcher?.close();
      return { ok: true };
    },
    refreshGames,
    run,
    stop: (): { ok: true } => {
      stopped = true;
      return { ok: true };
    },
    exportTo: async (gameDir: string, toDir: string) => ({
      ok: true as const,
      dir: await exportGame(gameDir, toDir),
    }),
    signOut: async (): Promise<RobloxImportStatus> => {
      const { signedIn } = session;
      session.signedIn = null;
      games = [];
      if (signedIn) await session.revoke(signedIn.tokens);
      return status();
    },
    /** An import writes into this folder, or will soon: nobody else may change it. */
    isWriting: (root: string | null) => root !== null && writing.has(resolve(root)),
    /** The import under way, to wait for its end. */
    _wait: () => running,
  };
}

function refuse(text: string): ImportRefusal {
  return { ok: false, text };
}
