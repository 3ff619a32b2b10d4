import type { Bridge } from '../common/bridge';

declare global {
  interface Window {
    /** There from before the page's first script; absent in every other frame. */
    bvl: Bridge;
  }
}

export const bvl: Bridge = window.bvl;
