// The rules and texts of the builder screen: plain functions of their arguments. Other hosts load
// them too, as `window.BvlFlow`.
export { type AiState, checklist, NEEDS_KEY, ready } from './access';
export { type Banner, configBanners } from './banners';
export { chatAsBuild, extractBuildPrompt, suggestedPrompt } from './build-prompt';
export { buildHint, setupCardVisible } from './connection';
export { godotCard, godotProgressText, godotReadyText } from './godot';
export { createKeyGate } from './key-gate';
export {
  busyPlaceholder,
  enterAction,
  MODES,
  type Mode,
  modeInfo,
  primaryAction,
  primaryEnabled,
} from './modes';
export { newGameConfirm, startsNewProject } from './new-project';
export { createShelves, propsEnabled, propsHint, shelfLabel } from './shelves';
export { continueText, ENGINE_LABELS, FINISH, finishText, isContinueWord } from './texts';
