import type { RemoteJobEvent } from '../common/build';

/**
 * What the page listens to before the bridge's table names it. A line leaves when its channel enters
 * the table; with the last one, this file and its mention in `bridge.ts` go.
 */
export interface Coming {
  onRemoteJob?(callback: (event: RemoteJobEvent) => void): void;
}
