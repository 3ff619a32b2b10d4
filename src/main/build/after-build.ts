import type { Send } from '../../common/bridge';
import type { BuildFinished } from '../../common/build';
import type { BuildState } from './build-state';

export interface AfterBuildServices {
  state: Pick<BuildState, 'building'>;
  send: Send;
  /** Keeps the game's files as a version in My games. */
  saveVersion?(label: string): Promise<unknown>;
  /** Saves the game to the account, if it has changed. */
  saveToAccount?(): Promise<unknown>;
}

export type BuildFinishedCall = (event: BuildFinished, release: () => void) => Promise<void>;

const SAVE_DELAY_MS = 400;

/**
 * What happens after every finished Build, build list and phone job. `release` lets the next one in:
 * not before the version is kept, or it would hold half of that one, and before the page is told.
 */
export function afterBuild(services: AfterBuildServices): BuildFinishedCall {
  const { state, send, saveVersion, saveToAccount } = services;
  return async (event, release) => {
    await saveVersion?.(event.label || 'Build').catch(() => {});
    release();
    send('build-finished', event);
    setTimeout(() => {
      if (!state.building) saveToAccount?.().catch(() => {});
    }, SAVE_DELAY_MS).unref();
  };
}
