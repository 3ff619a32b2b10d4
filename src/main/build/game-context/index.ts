export { BuildUndo, type BuildUndoServices, type UndoStep } from './build-undo';
export {
  type GameContext,
  godotHasGame,
  OpenGame,
  type OpenGameServices,
  type RememberedTurn,
  type TurnMemory,
  type TurnResult,
} from './open-game';
