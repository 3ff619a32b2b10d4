export { autoCheck } from './auto-check';
export { FixMyGame, fixMyGameHandlers } from './fix-my-game';
export { snapshot, type VerifyOptions } from './verify';
