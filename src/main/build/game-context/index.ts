export { BuildUndo } from './build-undo';
export { type GameContext, godotHasGame, OpenGame, type TurnMemory } from './open-game';
