import type { ConnInfo } from '../../common/connection';
import type { EngineState } from './engine-manager';

/** What whoever opens another game has to do besides. */
export interface GameChange {
  /** Closes an open web game, and with it its conversation. */
  leaveWeb(): void;
  /** The AI starts without what was said about the game before. */
  newConversation(): void;
  /** What the page is told of it. */
  connInfo(state: EngineState): ConnInfo;
}
