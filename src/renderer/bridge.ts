import type { Bridge } from '../common/bridge';
import type { RemoteJobEvent } from '../common/build';

/** Not every host of this page pushes these events; the page does without. */
type Optional = 'onPlanInfo' | 'onProgress' | 'onBuildShots';

type PageBridge = Omit<Bridge, Optional> &
  Partial<Pick<Bridge, Optional>> & {
    /** Builds from the player's phone, where the host takes them. */
    onRemoteJob?(callback: (event: RemoteJobEvent) => void): void;
  };

declare global {
  interface Window {
    /** There from before the page's first script; absent in every other frame. */
    bvl: PageBridge;
  }
}

export const bvl = window.bvl;
