import type { Bridge } from '../common/bridge';
import type { Coming } from './requests';

declare global {
  interface Window {
    /** There from before the page's first script; absent in every other frame. */
    bvl: Bridge;
  }
}

export const bvl: Bridge & Coming = window.bvl;
