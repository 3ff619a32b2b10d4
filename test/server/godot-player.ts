import { join } from 'node:path';
import { BuildSession, runBuild, runFastBuild } from '../../src/main/ai';
import { createServerClient } from '../../src/main/app';
import {
  ensureKitOnDisk,
  guardConn,
  KIT_NOTE_2D,
  kindFor,
  readKitFiles,
  SEED_NOTE,
  seedForPrompt,
  withRecipeTool,
} from '../../src/main/content';
import { createLibrary, type RecipeSource } from '../../src/main/content/recipes/library';
import { FileSandbox, GodotConn, GodotRunner, resultText } from '../../src/main/engines';
import { createKitConnection } from '../../src/main/kit';
import type { ServerOptions } from '../../src/server';
import { newFolder } from '../helpers/folder';
import { realGodot } from '../helpers/godot';
import { localServer } from './local-server';

const NO_RECIPES: RecipeSource = { name: 'none', recipes: () => [] };

/** A child at the computer: types wishes, and the local server's builder makes them in a real project. */
export async function godotPlayer(
  { blenderExe = null, ...options }: Partial<ServerOptions> & { blenderExe?: string | null } = {},
  recipes = NO_RECIPES,
) {
  const server = await localServer(options);
  const folder = newFolder();
  const root = join(folder, 'game');
  const sandbox = new FileSandbox(root);
  const runner = new GodotRunner({ resolveExe: () => realGodot });
  const guarded = guardConn(new GodotConn(sandbox, { runner, shotDir: folder }), () =>
    readKitFiles(sandbox),
  );
  const library = createLibrary([recipes]);
  await server.register('Mia');
  const token = (await server.login('Mia')).j.token;
  const session = new BuildSession('godot');
  const conn = createKitConnection(withRecipeTool(guarded, 'godot', { sandbox, library }), {
    api: createServerClient(server.url(), '1.0.0'),
    token,
    sandbox,
    blenderExe,
    outputRoot: folder,
    stateOwner: session,
  });
  let run = 0;

  return {
    root,
    async balance(): Promise<number> {
      const headers = { Authorization: `Bearer ${token}` };
      return (await server.call('GET', '/wallet', undefined, headers)).j.balance_usd;
    },
    server,
    session,
    /** Plays the game for a moment and answers what Godot says. */
    play: async () => resultText(await conn.callTool('run_game', { seconds: 1 })),
    /** Builds as the application does, and answers what the builder said and did. */
    async build(
      wish: string,
      { fast = false, maxSteps = 15, stopAt = 0, stopWhen = (): boolean => false } = {},
    ) {
      const seed = seedForPrompt(wish);
      const written = seed(sandbox);
      const kind = kindFor(seed.starterId, wish);
      if (written && kind) ensureKitOnDisk(sandbox, kind);
      const note = written ? `\n\n${SEED_NOTE(written, seed.starterId)}` : '';
      const said: string[] = [];
      const result = await (fast ? runFastBuild : runBuild)({
        apiKey: token,
        server: true,
        baseUrl: server.url(),
        path: '/build',
        conn,
        session,
        runId: `p${++run}`,
        prompt: wish && `${wish}${note}${kind === '2d' && written ? `\n${KIT_NOTE_2D}` : ''}`,
        asChange: !written && session.hasRun,
        maxSteps,
        shouldStop: () => stopWhen() || (stopAt > 0 && said.length >= stopAt),
        onProgress: (event) => {
          if (event.say) said.push(event.say);
        },
      });
      ensureKitOnDisk(sandbox);
      return { result, said, texts: result.toolTexts ?? [] };
    },
    async close() {
      await server.close();
    },
  };
}
