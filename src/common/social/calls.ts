import type { DatingCaller } from './dating';
import type { PersonSummary } from './people';

/** Where a call stands, as the server says it. After the first two it is over. */
export type CallState = 'ringing' | 'active' | 'declined' | 'missed' | 'canceled' | 'ended';

/** What the two pages of a call tell each other to connect, in the words of the WebRTC standard. */
type SignalKind = 'offer' | 'answer' | 'ice';

export interface CallSignal {
  /** Rises with each signal of a call. */
  n: number;
  kind: SignalKind;
  body: object;
}

/** A server that helps two computers to find each other. */
export interface IceServer {
  urls: string | string[];
  username?: string;
  credential?: string;
}

/** A call as the one who is called finds it. */
interface IncomingCall {
  id: string;
  video: boolean;
  role: 'callee';
  other: PersonSummary | DatingCaller;
  status: 'ringing';
  dating: boolean;
}

export interface IncomingReply {
  call: IncomingCall | null;
  ice: IceServer[];
  /** When to ask again, in ms. */
  next: number;
}

export interface CallPoll {
  call: { status: CallState; end_reason: string };
  signals: CallSignal[];
}

export interface CallStarted {
  call?: { id: string; other: PersonSummary | DatingCaller };
  ice?: IceServer[];
}
