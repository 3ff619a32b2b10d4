export type { StorePatch } from './patch';
export type { BuildKind } from './record';
export { Settings } from './store';
