import type { CallSignal, CallState } from '../../common/social/calls';
import type { PersonSummary } from '../../common/social/people';

/** "starting": the server has not yet answered that it rings. */
export type CallStatus = 'starting' | CallState;

/** Who is on the other side. In a dating call there is a `name` and the profile's `id`, and no user name. */
export interface Other
  extends Partial<Pick<PersonSummary, 'username' | 'display_name' | 'avatar'>> {
  name?: string;
  id?: string;
}

type Timer = ReturnType<typeof setTimeout>;

/** The call that runs. Whoever has waited for anything checks first that it is still the current one. */
export interface CallRecord {
  /** Empty until the server has answered. */
  id: string;
  readonly video: boolean;
  readonly role: string;
  other: Other;
  ice: RTCIceServer[];
  status: CallStatus;
  pc: RTCPeerConnection | null;
  local: MediaStream | null;
  /** The highest signal seen so far. */
  after: number;
  /** Candidates that came before the description they belong to. */
  iceQ: RTCIceCandidateInit[];
  tries: number;
  pollT?: Timer;
  connT?: Timer;
  clockT?: Timer;
  /** When it first connected; 0 until then. */
  t0: number;
  connected: boolean;
  /** A poll is under way. */
  busy: boolean;
  /** When the server last answered a poll, on the page's own clock. */
  heardAt: number;
  /** This page has told the server that the call is accepted. */
  acceptSent: boolean;
  offerPending: RTCSessionDescriptionInit | null;
  rx: Record<CallSignal['kind'], number>;
  tx: number;
  camOn: boolean;
  micOn: boolean;
  readonly dating: boolean;
  /** Only in a dating call: the own camera, the channel that says whether it is on, and what comes in. */
  cam: MediaStreamTrack | null;
  dc: RTCDataChannel | null;
  rs: MediaStream | null;
  /** It ends because nothing connected. */
  ending: boolean;
  camBusy: boolean;
}

type Given = Pick<CallRecord, 'id' | 'video' | 'role' | 'other' | 'status' | 'dating'>;

export function newCall(given: Given, ice: RTCIceServer[] = []): CallRecord {
  return {
    ...given,
    ice,
    pc: null,
    local: null,
    after: 0,
    iceQ: [],
    tries: 0,
    t0: 0,
    tx: 0,
    connected: false,
    busy: false,
    acceptSent: false,
    ending: false,
    camBusy: false,
    heardAt: performance.now(),
    offerPending: null,
    rx: { offer: 0, answer: 0, ice: 0 },
    camOn: given.video && !given.dating,
    micOn: true,
    cam: null,
    dc: null,
    rs: null,
  };
}

export function nameOf({ other }: CallRecord): string {
  return other.name || other.display_name || other.username || 'Your friend';
}
