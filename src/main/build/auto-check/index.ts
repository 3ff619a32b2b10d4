export { autoCheck } from './auto-check';
export { FixMyGame, fixMyGameHandlers } from './fix-my-game';
export type { OutputLine } from './studio-output';
export { snapshot } from './verify';
