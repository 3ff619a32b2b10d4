export * from './auto-check';
export * from './build-shots';
export * from './game-context';
export * as gameMemory from './game-memory';
export { type GameMemoryServices, gameMemoryHandlers } from './game-memory-handlers';
