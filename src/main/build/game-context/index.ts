export { BuildUndo } from './build-undo';
export {
  type GameContext,
  godotHasGame,
  OpenGame,
  rememberWebGame,
  type TurnMemory,
} from './open-game';
