import type { Handlers } from '../../common/bridge';
import { BUSY } from '../../common/build';
import { type NewGameReply, WELCOME } from '../../common/games/new-game';
import { messageOf } from '../../common/message-of';
import type { UndoInfo } from '../../common/undo';
import type { EngineManager } from './engine-manager';
import { folderTrouble } from './folder-trouble';
import type { GameChange } from './game-change';
import type { NewPlaceGate } from './new-game';
import { nextGodotGameFolder } from './new-game-folder';
import { resultText, type ToolConnection, type ToolResult } from './tool-connection';

interface NewGameServices extends GameChange {
  engines: EngineManager;
  studio: ToolConnection;
  newPlace: NewPlaceGate;
  isBuilding(): boolean;
  /** Keeps Builds out until the answer is called; null when one runs. */
  holdBuilds(): (() => void) | null;
  /** An unpublished place is known by its name only: what an earlier one left there is not its memory. */
  blankStudioMemory?(): Promise<unknown>;
  undoInfo(): UndoInfo;
  /** Puts the open game into My games. */
  keepGame(): Promise<unknown>;
  /** Puts the red test part into the connected place. */
  testPart(): Promise<{ tool: string; result: ToolResult }>;
}

export function newGameHandlers(services: NewGameServices) {
  const { engines, newPlace } = services;
  return {
    'new-game': async () => {
      const release = services.holdBuilds();
      if (!release) return BUSY;
      services.leaveWeb();
      const reply = await newGame(services).finally(release);
      // The page has its answer first.
      if (reply.ok) setImmediate(() => services.keepGame().catch(() => {}));
      return reply;
    },

    'test-part': async () => {
      const refusal = newPlace.refusal(engines.engine);
      if (refusal) return refusal;
      if (engines.engine !== 'roblox') {
        return { ok: false, text: 'The test part is for Roblox Studio.' };
      }
      try {
        const { tool, result } = await services.testPart();
        return { ok: !result.isError, tool, text: resultText(result) };
      } catch (error) {
        return { ok: false, text: messageOf(error) };
      }
    },
  } satisfies Partial<Handlers>;
}

async function newGame(services: NewGameServices): Promise<NewGameReply> {
  const isRoblox = services.engines.engine === 'roblox';
  const made = isRoblox ? await services.newPlace.check(services.studio) : newGodotGame(services);
  if (!made.ok) return made;
  services.newConversation();
  if (isRoblox) await services.blankStudioMemory?.().catch(() => {});
  return { ...made, welcome: WELCOME, undo: services.undoInfo() };
}

function newGodotGame({ engines, connInfo }: NewGameServices): NewGameReply {
  try {
    const state = engines.newGodotGame(nextGodotGameFolder);
    const ok = state.state === 'connected';
    const text = ok ? `New game folder: ${state.folder}` : state.message;
    return { ok, text, state: connInfo(state) };
  } catch (error) {
    return { ok: false, text: `Could not make a new game folder: ${folderTrouble(error)}` };
  }
}
