import type { BuildResult } from '../../common/build';
import { AiJob, type AiJobServices } from './ai-job';
import { type BuildStepOptions, GameBuild, type GameBuildServices } from './game-build';
import { buildWebGame, type WebBuildServices } from './web-build';

export type BuildRoadServices = AiJobServices & GameBuildServices & WebBuildServices;

/**
 * Turns one request into one guarded run of the AI on the open game, and one answer. Typed Builds,
 * Continue Build (an empty prompt), the items of a list and jobs from the phone all come this way.
 * Whoever calls it holds the Build state.
 */
export type BuildStep = (prompt: string, options?: BuildStepOptions) => Promise<BuildResult>;

export function buildRoad(services: BuildRoadServices): BuildStep {
  return (prompt, options = {}) => {
    const text = prompt.trim();
    const job = new AiJob(services);
    return services.game.webGame()
      ? buildWebGame(services, job, text, options)
      : new GameBuild(services, job, text, options).run();
  };
}
