import type { Answer } from '../http';
import type { ChatRequest, Completion } from './completion';

/** What answers the AI steps: a provider, the builder of this server, or a test's script. */
export type Ai = (request: AiRequest) => Promise<AiReply>;

export interface AiRequest {
  /** Names one step of one Build; chat turns have none. */
  id?: string;
  player: string;
  chat: ChatRequest;
}

/** A failure is sent as it stands; nothing is charged for it, and with `free` nothing for its Build. */
export type AiReply = AiAnswer | { failure: Answer; free?: boolean };

export interface AiAnswer {
  completion: Completion;
  /** Laid over the wallet record that goes with the reply. */
  wallet?: Record<string, unknown>;
}
