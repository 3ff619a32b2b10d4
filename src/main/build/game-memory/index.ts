export { godotFacts, type PlaceScan, recipesFrom, robloxScan } from './facts';
export { blank, type GameMemory, isEmpty, normalize, type TurnKind } from './memory';
export { memoryText } from './memory-text';
export { applyEdit, viewOf } from './panel';
export { fitMemory, holdsBuild } from './place-memory';
export { godotFile, load, robloxFile, robloxKey, save } from './store';
export { type GameFacts, parseMemoryLine, record } from './turns';
