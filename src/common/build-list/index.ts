// The build list's rules and texts, and what is said beforehand of any Build: plain functions of their
// arguments. Other hosts load them too, as `window.BvlList`.
export {
  type BuildEstimate,
  DEFAULT_COST,
  estimateBasis,
  estimateLine,
  singleEstimate,
  usd,
} from './cost';
export {
  type BatchControl,
  type BatchItem,
  type BatchItemView,
  type BatchReply,
  type BatchStatus,
  type BatchView,
  MAX_ITEMS,
  parseList,
  STATUS_WORDS,
} from './list';
export { isQuickFix, QUICK_FIX_STEPS, suggestFast } from './request-kind';
export { bubbleText, progress, shareText, toastText } from './texts';
