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

export type AiReply =
  /** `wallet` lays fields over the wallet record that goes with the reply. */
  | { completion: Completion; wallet?: Record<string, unknown> }
  /** Sent as it stands; nothing is charged or stored. */
  | { failure: Answer };
