export type { StorePatch } from './patch';
export type { BuildCosts, BuildKind, LoadedSettings } from './record';
export { type PhoneLink, Settings } from './store';
