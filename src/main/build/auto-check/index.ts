export {
  type AutoCheckOptions,
  type AutoCheckResult,
  autoCheck,
  checkRecord,
} from './auto-check';
export { FixMyGame, type FixMyGameServices, fixMyGameHandlers } from './fix-my-game';
export type { RunFix } from './fix-round';
export type { OutputLine } from './studio-output';
export { snapshot } from './verify';
