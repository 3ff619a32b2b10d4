export { godotFacts, type PlaceScan, recipesFrom, robloxScan } from './facts';
export {
  blank,
  clip,
  type GameMemory,
  isEmpty,
  normalize,
  type Turn,
  type TurnKind,
  VERSION,
} from './memory';
export { HEADER, INJECT_MAX, memoryText } from './memory-text';
export { applyEdit, viewOf } from './panel';
export { godotFile, load, remove, robloxFile, robloxKey, save } from './store';
export { compact, type GameFacts, histLine, parseMemoryLine, record } from './turns';
