import type { Handlers } from '../../../common/bridge';
import { BUSY, IMPORTING } from '../../../common/build';
import type { GodotRunResult } from '../../../common/godot-run';
import { messageOf } from '../../../common/message-of';
import type { EngineManager } from '../engine-manager';
import type { FileSandbox } from '../sandbox/file-sandbox';
import { hasProject } from './project-file';
import { type GodotRunner, NOTHING_YET } from './runner';

interface GodotPlayServices {
  engines: Pick<EngineManager, 'engine' | 'sandbox'>;
  runner: GodotRunner;
  isBuilding(): boolean;
  /** The import from Roblox is just writing the open game. */
  isImporting(): boolean;
  /** Puts the built-in player back into the open game. */
  restoreKit(sandbox: FileSandbox): unknown;
  /** The pictures and sounds of a game that are not on this computer. */
  missingMedia(root: string): string[];
}

const NO_FOLDER: GodotRunResult = { ok: false, text: 'The project folder is not ready.' };
const STOPPED: GodotRunResult = { ok: false, text: 'Stopped.' };

export function godotPlayHandlers(services: GodotPlayServices) {
  const { engines, runner, isBuilding, isImporting, restoreKit, missingMedia } = services;
  /** A second press while the game is made ready must not start it twice; another game takes its place. */
  let starting: { root: string; reply: Promise<GodotRunResult> } | null = null;

  const play = async (sandbox: FileSandbox, root: string): Promise<GodotRunResult> => {
    try {
      if (!hasProject(root)) return NOTHING_YET;
      await ignoringFailure(() => restoreKit(sandbox));
      const refusal = await runner.precheck(root);
      if (refusal) return { ok: false, text: refusal };
      if (starting?.root !== root) return STOPPED;
      const imported = await ignoringFailure(() => runner.importChanges(root));
      if (imported?.stopped) return STOPPED;
      const started = await runner.play(root);
      const [missing] = started.ok ? missingMedia(root) : [];
      if (!missing) return started;
      // Many a whole game names a file that it never opens.
      const why = `If none opens, it lacks pictures or sounds that are not on this computer, such as ${missing}.`;
      return { ...started, text: `${started.text} ${why}` };
    } catch (error) {
      return { ok: false, text: `Could not start Godot: ${messageOf(error)}` };
    }
  };

  return {
    'godot-play': async () => {
      if (isBuilding()) return BUSY;
      const root = openGodotRoot(engines);
      if (!root) return NO_FOLDER;
      if (isImporting()) return IMPORTING;
      if (starting?.root !== root) {
        const sandbox = engines.sandbox!;
        const before = starting?.reply;
        if (before) runner.stop();
        const reply = Promise.resolve(before)
          .then(() => play(sandbox, root))
          .finally(() => {
            if (starting?.reply === reply) starting = null;
          });
        starting = { root, reply };
      }
      return starting.reply;
    },

    'godot-editor': async () => {
      const root = openGodotRoot(engines);
      if (!root) return NO_FOLDER;
      if (isImporting()) return IMPORTING;
      try {
        return await runner.openEditor(root);
      } catch (error) {
        return {
          ok: false,
          text: `Could not open the Godot editor: ${messageOf(error)}`,
        };
      }
    },

    'godot-stop-play': () => runner.stop(),
  } satisfies Partial<Handlers>;
}

/** The folder of the open Godot game, made when it is missing; null while there is none. */
function openGodotRoot(engines: Pick<EngineManager, 'engine' | 'sandbox'>): string | null {
  return engines.engine === 'godot' && engines.sandbox ? engines.sandbox.ensureRoot() : null;
}

async function ignoringFailure<T>(work: () => T | Promise<T>): Promise<T | null> {
  try {
    return await work();
  } catch {
    return null;
  }
}
