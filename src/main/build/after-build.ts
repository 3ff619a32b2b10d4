import type { Send } from '../../common/bridge';
import type { BuildFinished } from '../../common/build';
import type { BuildState } from './build-state';
import type { GameContext, OpenGame } from './game-context';

interface KeepServices {
  state: Pick<BuildState, 'building'>;
  game: Pick<OpenGame, 'gameCtx'>;
  /** Keeps the open game's files as a version in My games. */
  saveVersion(label: string): Promise<unknown>;
  /** Saves a game to the account, if it has changed. */
  saveToAccount(game: GameContext): Promise<unknown>;
}

/**
 * Keeps what was just built. `release` lets the next Build in: not before the version is there, or it
 * would hold half of that one.
 */
export type KeepBuilt = (label: string, release: () => void) => Promise<void>;
export type BuildFinishedCall = (event: BuildFinished, release: () => void) => Promise<void>;

const SAVE_DELAY_MS = 400;

export function keepBuilt(services: KeepServices): KeepBuilt {
  const { state, game, saveVersion, saveToAccount } = services;
  return async (label, release) => {
    // Asked while it is open for certain: by the time of the save, another one may be.
    const built = game.gameCtx();
    await saveVersion(label).catch(() => {});
    release();
    setTimeout(async () => {
      const game = await built;
      if (game && !state.building) saveToAccount(game).catch(() => {});
    }, SAVE_DELAY_MS).unref();
  };
}

/** What happens after every finished Build, build list and phone job. The page may start the next at once. */
export function afterBuild(keep: KeepBuilt, send: Send): BuildFinishedCall {
  return async (event, release) => {
    await keep(event.label || 'Build', release);
    send('build-finished', event);
  };
}
