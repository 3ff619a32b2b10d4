export { type AfterBuildServices, afterBuild, type BuildFinishedCall } from './after-build';
export { AiJob, type AiJobServices, guardPlayer } from './ai-job';
export { FixMyGame, type FixMyGameServices, fixMyGameHandlers } from './auto-check';
export { buildHandlers } from './build-handlers';
export { BuildList } from './build-list';
export { type BuildStep, type BuildStepOptions, buildRoad } from './build-road';
export { BuildShots, type BuildShotsServices, imageDataUrl } from './build-shots';
export { BuildState } from './build-state';
export {
  BuildUndo,
  type BuildUndoServices,
  type GameContext,
  OpenGame,
  type OpenGameServices,
} from './game-context';
export * as gameMemory from './game-memory';
export { type GameMemoryServices, gameMemoryHandlers } from './game-memory-handlers';
export { sessionHandlers } from './session-handlers';
export { StudioGate } from './studio-gate';
