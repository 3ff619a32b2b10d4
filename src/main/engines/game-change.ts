import type { ConnInfo } from '../../common/connection';
import type { EngineState } from './engine-manager';

/** What else has to happen when another game is opened. */
export interface GameChange {
  /** Closes an open web game, and with it its conversation. */
  leaveWeb(): void;
  /** The AI starts without what was said about the game before. */
  newConversation(): void;
  /** What the page is told of it. */
  connInfo(state: EngineState): ConnInfo;
}
