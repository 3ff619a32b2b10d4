export { afterBuild, keepBuilt } from './after-build';
export { AiJob, type AiJobServices } from './ai-job';
export { FixMyGame, fixMyGameHandlers } from './auto-check';
export { buildHandlers } from './build-handlers';
export { BuildList } from './build-list';
export { buildRoad } from './build-road';
export { BuildShots, imageDataUrl } from './build-shots';
export { BuildState } from './build-state';
export {
  BuildUndo,
  folderGame,
  type GameContext,
  gameName,
  isNamed,
  memoryOf,
  nameGame,
  OpenGame,
  rememberCopy,
  rememberWebGame,
} from './game-context';
export { gameMemoryHandlers } from './game-memory-handlers';
export { BuildTap, PhoneRemote } from './phone';
export { imageHandlers, visionHandlers } from './pictures';
export { sessionHandlers } from './session-handlers';
export { StudioGate } from './studio-gate';
export { templateHandlers } from './templates/template-handlers';
