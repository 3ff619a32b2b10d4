import type { CallRecord } from './call';

type Counts = Record<string, number>;

/** How far a call came that never connected. It holds no address, no port and nothing of what was said. */
export interface CallDiag {
  v: 1;
  role: string;
  video: boolean;
  rx: CallRecord['rx'];
  tx: number;
  tries: number;
  mic: boolean;
  cam: boolean;
  ice?: string;
  conn?: string;
  gather?: string;
  sig?: string;
  local?: Counts;
  remote?: Counts;
  pairs?: Counts;
  best?: string;
  req?: number;
  resp?: number;
  reqIn?: number;
  stats?: 'error' | 'slow';
}

/** As the browser's report names them; not all of these stand in the types of the page. */
interface Entry {
  type: string;
  candidateType?: string;
  protocol?: string;
  address?: string;
  ip?: string;
  state?: string;
  nominated?: boolean;
  localCandidateId?: string;
  remoteCandidateId?: string;
  requestsSent?: number;
  responsesReceived?: number;
  requestsReceived?: number;
}

const PATIENCE_MS = 1500;

/** Reads the connection as it is now, so it may be closed right after the call. Never raises. */
export async function diagOf({ pc, local, ...call }: CallRecord): Promise<CallDiag> {
  const diag: CallDiag = {
    v: 1,
    role: call.role,
    video: call.video,
    rx: { ...call.rx },
    tx: call.tx,
    tries: call.tries,
    mic: Boolean(local?.getAudioTracks().length),
    cam: Boolean(local?.getVideoTracks().length),
  };
  if (!pc) return diag;
  diag.ice = pc.iceConnectionState;
  diag.conn = pc.connectionState;
  diag.gather = pc.iceGatheringState;
  diag.sig = pc.signalingState;
  const slow = new Promise<CallDiag>((resolve) => {
    setTimeout(() => resolve({ ...diag, stats: 'slow' }), PATIENCE_MS);
  });
  const read = pc.getStats().then(
    (report) => ({ ...diag, ...summary(report) }),
    (): CallDiag => ({ ...diag, stats: 'error' }),
  );
  return Promise.race([read, slow]);
}

function summary(report: RTCStatsReport): Partial<CallDiag> {
  const entries = new Map<string, Entry>();
  report.forEach((entry: Entry, id: string) => void entries.set(id, entry));
  const of = (type: string) => [...entries.values()].filter((entry) => entry.type === type);
  const pairs = of('candidate-pair');
  const typeOf = (id = '') => entries.get(id)?.candidateType ?? '?';
  const best = pairs.findLast(({ state, nominated }) => state === 'succeeded' || nominated);
  const sum = (key: 'requestsSent' | 'responsesReceived' | 'requestsReceived') =>
    pairs.reduce((total, pair) => total + (pair[key] ?? 0), 0) || undefined;
  return {
    local: count(of('local-candidate').map(kindOf)),
    remote: count(of('remote-candidate').map(kindOf)),
    pairs: count(pairs.map(({ state }) => state ?? '?')),
    ...(best && {
      best: `${typeOf(best.localCandidateId)}>${typeOf(best.remoteCandidateId)}:${best.state}`,
    }),
    req: sum('requestsSent'),
    resp: sum('responsesReceived'),
    reqIn: sum('requestsReceived'),
  };
}

function count(names: string[]): Counts {
  const counts: Counts = {};
  for (const name of names) counts[name] = (counts[name] ?? 0) + 1;
  return counts;
}

/** Such as "host/udp/mdns". */
function kindOf({ candidateType = '?', protocol = '?', address, ip }: Entry): string {
  const at = address || ip || '';
  const family = /\.local$/i.test(at) ? '/mdns' : at.includes(':') ? '/v6' : at && '/v4';
  return `${candidateType}/${protocol}${family}`;
}
