export type { StorePatch } from './patch';
export type { BuildKind } from './record';
export { type PhoneLink, Settings } from './store';
