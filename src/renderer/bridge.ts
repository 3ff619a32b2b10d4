import type { Bridge } from '../common/bridge';
import { withComing } from './requests';

declare global {
  interface Window {
    /** There from before the page's first script; absent in every other frame. */
    bvl: Bridge;
  }
}

export const bvl = withComing(window.bvl);
