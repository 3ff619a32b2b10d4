import type { Bridge } from '../common/bridge';

/** Not every host of this page pushes these events; the page does without. */
type Optional =
  'onPlanInfo' | 'onProgress' | 'onBuildShots' | 'onKitPreview' | 'onRemoteJob' | 'onGameService';

type PageBridge = Omit<Bridge, Optional> & Partial<Pick<Bridge, Optional>>;

declare global {
  interface Window {
    /** There from before the page's first script; absent in every other frame. */
    bvl: PageBridge;
  }
}

export const bvl = window.bvl;
