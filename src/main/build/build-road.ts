import type { BuildResult } from '../../common/build';
import { AiJob, type AiJobServices } from './ai-job';
import { type BuildStepOptions, GameBuild, type GameBuildServices } from './game-build';
import { buildWebGame, type WebBuildServices } from './web-build';

export type BuildRoadServices = AiJobServices &
  GameBuildServices &
  WebBuildServices & {
    /** A game from Roblox is just being written into this folder. */
    isImporting(root: string): boolean;
  };

const IMPORTING =
  'This game is just coming over from Roblox. Please wait until the import has ended.';

/**
 * Turns one request into one guarded run of the AI on the open game, and one answer. Typed Builds,
 * Continue Build (an empty prompt), the items of a list and jobs from the phone all come this way.
 * Whoever calls it holds the Build state.
 */
export type BuildStep = (prompt: string, options?: BuildStepOptions) => Promise<BuildResult>;

export function buildRoad(services: BuildRoadServices): BuildStep {
  return async (prompt, options = {}) => {
    const { game, isImporting } = services;
    const text = prompt.trim();
    const job = new AiJob(services);
    if (game.webGame()) return buildWebGame(services, job, text, options);
    const sandbox = game.godotSandbox();
    if (sandbox && isImporting(sandbox.root)) return { ok: false, text: IMPORTING };
    return new GameBuild(services, job, text, options).run();
  };
}
