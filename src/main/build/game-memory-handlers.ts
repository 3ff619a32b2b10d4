import type { Handlers } from '../../common/bridge';
import { BUSY } from '../../common/build';
import type { MemoryEdit, MemoryReply } from '../../common/games/game-memory';
import { messageOf } from '../../common/message-of';
import { type GameContext, gameName, type OpenGame } from './game-context';
import { applyEdit, type GameMemory, save, viewOf } from './game-memory';

interface GameMemoryServices {
  game: Pick<OpenGame, 'gameCtx' | 'curEngine' | 'loadMem' | 'clearMemory'>;
  isBuilding(): boolean;
}

/** The memory panel. It changes what the AI is told, never the game. */
export function gameMemoryHandlers({ game, isBuilding }: GameMemoryServices) {
  /** Changes the memory of the game that the panel shows; a panel may have been open for long. */
  const change = async (
    key: string,
    done: string,
    edit: (ctx: GameContext) => GameMemory,
  ): Promise<MemoryReply> => {
    if (isBuilding()) return BUSY;
    const ctx = await game.gameCtx();
    if (!ctx) return noGame(game.curEngine());
    if (ctx.key !== key) {
      return { ok: false, text: 'Another game is open now. Open Game memory again.' };
    }
    try {
      return { ...reply(ctx, edit(ctx)), text: done };
    } catch (error) {
      return {
        ok: false,
        text: `Could not save the game memory: ${messageOf(error)}`,
      };
    }
  };

  return {
    'memory-get': async (): Promise<MemoryReply> => {
      const ctx = await game.gameCtx();
      return ctx ? reply(ctx, game.loadMem(ctx)) : noGame(game.curEngine());
    },

    'memory-save': ({ key, ...fields }: MemoryEdit): Promise<MemoryReply> =>
      change(key, 'Game memory saved.', (ctx) => {
        const memory = applyEdit(game.loadMem(ctx), fields);
        save(ctx.file, memory);
        return memory;
      }),

    'memory-clear': (key: string): Promise<MemoryReply> =>
      change(key, 'Game memory cleared.', (ctx) => game.clearMemory(ctx)),
  } satisfies Partial<Handlers>;
}

function noGame(engine: string): MemoryReply {
  return {
    ok: false,
    text:
      engine === 'godot'
        ? 'Open a project folder first.'
        : 'Connect to Studio first, so I know which game is open.',
  };
}

function reply(game: GameContext, memory: GameMemory) {
  const { key, engine, root } = game;
  const where = root
    ? 'Saved in your project folder (.bvl/memory.json).'
    : 'Saved on this computer for this place.';
  const name = gameName(game, memory);
  return { ok: true as const, key, name, engine, where, view: viewOf(memory) };
}
