import type { CallSignal } from '../../common/social/calls';
import type { CallRecord } from './call';
import { collect, openCamera, sendAndReceive } from './dating';
import { diagOf } from './diagnosis';
import { callPath, type Phone } from './phone';
import { MSG } from './texts';
import type { Talk } from './window';

const CONNECT_MS = 20_000;
const RECONNECT_MS = 8000;
const SECOND = 1000;

/** The screen of the running call is up: the two computers look for each other. */
export function connect(phone: Phone, call: CallRecord): void {
  const { talk } = phone.view;
  if (talk?.own) talk.own.srcObject = call.local;
  if (call.role === 'caller' && !call.pc) void offer(phone, call).catch(() => {});
  const { offerPending } = call;
  call.offerPending = null;
  if (offerPending) void answer(phone, call, offerPending).catch(() => {});
  watch(phone, call, CONNECT_MS);
}

/** Tries again when nothing has connected in this time. */
function watch(phone: Phone, call: CallRecord, ms: number): void {
  clearTimeout(call.connT);
  call.connT = setTimeout(() => {
    if (call.pc?.connectionState !== 'connected') retry(phone, call);
  }, ms);
}

function send(phone: Phone, call: CallRecord, kind: CallSignal['kind'], body: object) {
  return phone.ask(callPath(call, 'signal'), { kind, body });
}

async function sendDescription(phone: Phone, call: CallRecord, pc: RTCPeerConnection) {
  const { type, sdp } = pc.localDescription!;
  await send(phone, call, type as 'offer' | 'answer', { type, sdp });
}

function connectionOf(phone: Phone, call: CallRecord): RTCPeerConnection {
  if (call.pc) return call.pc;
  const pc = new RTCPeerConnection({ iceServers: call.ice });
  call.pc = pc;
  for (const track of call.local?.getTracks() ?? []) pc.addTrack(track, call.local!);
  if (call.dating) openCamera(phone, call, pc);
  else if (call.video && call.role === 'caller' && !call.local?.getVideoTracks().length) {
    // Without a place for it in the offer, the friend's camera would be on for nobody.
    pc.addTransceiver('video', { direction: 'recvonly' });
  }
  pc.onicecandidate = ({ candidate }) => {
    if (!candidate?.candidate) return;
    call.tx += 1;
    void send(phone, call, 'ice', candidate.toJSON());
  };
  pc.ontrack = ({ track, streams }) => {
    const { talk } = phone.view;
    if (!talk || phone.call !== call) return;
    const stream = call.dating
      ? collect(phone, call, track)
      : (streams[0] ?? new MediaStream([track]));
    if (talk.remote.srcObject !== stream) talk.remote.srcObject = stream;
    if (track.kind === 'video' && !call.dating) {
      // Their face stays until there is something to see.
      const show = () => talk.stage.classList.add('vc-seen');
      if (track.muted) track.addEventListener('unmute', show, { once: true });
      else show();
    }
    void play(talk);
  };
  pc.onconnectionstatechange = () => {
    if (phone.call === call && call.pc === pc) stateChanged(phone, call, pc.connectionState);
  };
  return pc;
}

async function play({ remote, hear }: Talk): Promise<void> {
  try {
    await remote.play();
  } catch (error) {
    // Only a page that may not sound by itself: another track that came meanwhile plays on its own.
    if ((error as DOMException).name !== 'NotAllowedError') return;
    remote.muted = true;
    remote.play().catch(() => {});
    hear.hidden = false;
  }
}

function stateChanged(phone: Phone, call: CallRecord, state: RTCPeerConnectionState): void {
  const { view } = phone;
  if (state === 'connected') {
    clearTimeout(call.connT);
    if (!call.connected) {
      call.connected = true;
      call.t0 ||= Date.now();
      startClock(phone, call);
    }
    view.status(call.video ? 'Connected' : 'Connected · voice call');
  } else if (state === 'disconnected') {
    view.status('Reconnecting…');
    watch(phone, call, RECONNECT_MS);
  } else if (state === 'failed') {
    retry(phone, call);
  }
}

function startClock({ view }: Phone, call: CallRecord): void {
  const draw = () => {
    const seconds = Math.floor((Date.now() - call.t0) / SECOND);
    const text = `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
    if (view.talk) view.talk.clock.textContent = text;
  };
  clearInterval(call.clockT);
  call.clockT = setInterval(draw, SECOND);
  draw();
}

async function offer(phone: Phone, call: CallRecord, iceRestart = false): Promise<void> {
  const pc = connectionOf(phone, call);
  await pc.setLocalDescription(await pc.createOffer({ iceRestart }));
  await sendDescription(phone, call, pc);
}

async function answer(phone: Phone, call: CallRecord, given: RTCSessionDescriptionInit) {
  const pc = connectionOf(phone, call);
  await pc.setRemoteDescription(given);
  if (call.dating) sendAndReceive(pc);
  await pc.setLocalDescription(await pc.createAnswer());
  await sendDescription(phone, call, pc);
  await addQueued(call, pc);
}

async function addQueued({ iceQ }: CallRecord, pc: RTCPeerConnection): Promise<void> {
  for (const candidate of iceQ.splice(0)) await pc.addIceCandidate(candidate).catch(() => {});
}

/** One thing that the other page has sent, in its order. */
export async function onSignal(phone: Phone, call: CallRecord, { kind, body }: CallSignal) {
  const { pc } = call;
  if (kind in call.rx) call.rx[kind] += 1;
  if (kind === 'offer') {
    const given = body as RTCSessionDescriptionInit;
    if (phone.view.talk) await answer(phone, call, given);
    else call.offerPending = given;
  } else if (kind === 'answer') {
    if (pc?.signalingState !== 'have-local-offer') return;
    await pc.setRemoteDescription(body as RTCSessionDescriptionInit);
    await addQueued(call, pc);
  } else if (kind === 'ice') {
    if (pc?.remoteDescription) await pc.addIceCandidate(body).catch(() => {});
    else call.iceQ.push(body);
  }
}

/** Once in a call the caller looks for another way; then it is given up. */
function retry(phone: Phone, call: CallRecord): void {
  const isUp = call.connected && call.pc?.connectionState === 'connected';
  if (phone.call !== call || call.ending || isUp) return;
  if (call.tries > 0) {
    call.ending = true;
    void giveUp(phone, call);
    return;
  }
  call.tries += 1;
  call.connected = false;
  phone.view.status('Still connecting…');
  if (call.role === 'caller' && call.pc) void offer(phone, call, true).catch(() => {});
  watch(phone, call, CONNECT_MS);
}

async function giveUp(phone: Phone, call: CallRecord): Promise<void> {
  const diag = await diagOf(call);
  void phone.ask(callPath(call, 'end'), { reason: 'no_connect', diag });
  if (phone.call === call) phone.finish(MSG.noConnect, 0);
}
