export { BuildUndo } from './build-undo';
export {
  type GameContext,
  godotHasGame,
  OpenGame,
  rememberWebGame,
  type TurnMemory,
  type TurnResult,
} from './open-game';
