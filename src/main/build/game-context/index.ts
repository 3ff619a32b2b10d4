export { BuildUndo } from './build-undo';
export {
  folderGame,
  gameName,
  isNamed,
  memoryOf,
  nameGame,
  rememberCopy,
  rememberWebGame,
} from './folder-game';
export {
  type GameContext,
  godotHasGame,
  OpenGame,
  type TurnMemory,
  type TurnResult,
} from './open-game';
