import type { Send } from '../../common/bridge';
import type { BuildFinished } from '../../common/build';
import type { BuildState } from './build-state';
import type { GameContext, OpenGame } from './game-context';

interface AfterBuildServices {
  state: Pick<BuildState, 'building'>;
  game: Pick<OpenGame, 'gameCtx'>;
  send: Send;
  /** Keeps the open game's files as a version in My games. */
  saveVersion(label: string): Promise<unknown>;
  /** Saves a game to the account, if it has changed. */
  saveToAccount(game: GameContext): Promise<unknown>;
}

export type BuildFinishedCall = (event: BuildFinished, release: () => void) => Promise<void>;

const SAVE_DELAY_MS = 400;

/**
 * What happens after every finished Build, build list and phone job. `release` lets the next one in:
 * not before the version is kept, or it would hold half of that one, and before the page is told.
 */
export function afterBuild(services: AfterBuildServices): BuildFinishedCall {
  const { state, game, send, saveVersion, saveToAccount } = services;
  return async (event, release) => {
    // Asked while it is open for certain: by the time of the save, another one may be.
    const built = game.gameCtx();
    await saveVersion(event.label || 'Build').catch(() => {});
    release();
    send('build-finished', event);
    setTimeout(async () => {
      const game = await built;
      if (game && !state.building) saveToAccount(game).catch(() => {});
    }, SAVE_DELAY_MS).unref();
  };
}
