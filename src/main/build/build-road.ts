import { type BuildResult, IMPORTING } from '../../common/build';
import { AiJob, type AiJobServices } from './ai-job';
import { type BuildStepOptions, GameBuild, type GameBuildServices } from './game-build';
import { buildWebGame, type WebBuildServices } from './web-build';

type BuildRoadServices = AiJobServices &
  GameBuildServices &
  WebBuildServices & {
    /** The import from Roblox is just writing the open game. */
    isImporting(): boolean;
  };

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
    if (isImporting()) return IMPORTING;
    return new GameBuild(services, job, text, options).run();
  };
}
