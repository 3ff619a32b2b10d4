import { parseRecord } from '../../common/record';
import type { CallRecord } from './call';
import { PICTURE, showCam, stopAll } from './media';
import type { Phone } from './phone';
import { MSG } from './texts';

/**
 * Two who have only just met begin with both cameras off. A picture can start at any time without a new
 * offer, and a channel of its own tells the other side.
 */
export function openCamera(phone: Phone, call: CallRecord, pc: RTCPeerConnection): void {
  if (call.role === 'caller') {
    const streams = call.local ? [call.local] : [];
    pc.addTransceiver('video', { direction: 'sendrecv', streams });
  }
  try {
    const channel = pc.createDataChannel('cam', { negotiated: true, id: 0 });
    call.dc = channel;
    channel.onopen = () => say(call);
    channel.onmessage = ({ data }) => {
      const { cam } = parseRecord(String(data));
      if (phone.call === call && typeof cam === 'boolean') showPeer(phone, cam);
    };
  } catch {
    // The call goes on by voice.
  }
}

/** An answer would take the other's picture without offering a place for the own one. */
export function sendAndReceive(pc: RTCPeerConnection): void {
  for (const each of videosOf(pc)) each.direction = 'sendrecv';
}

const videosOf = (pc: RTCPeerConnection) =>
  pc.getTransceivers().filter(({ receiver }) => receiver.track.kind === 'video');

/** Everything that comes in, as one stream. */
export function collect(phone: Phone, call: CallRecord, track: MediaStreamTrack): MediaStream {
  call.rs ??= new MediaStream();
  if (!call.rs.getTracks().includes(track)) call.rs.addTrack(track);
  if (track.kind === 'video') {
    track.onmute = () => {
      if (phone.call === call) showPeer(phone, false);
    };
  }
  return call.rs;
}

function showPeer({ view }: Phone, isOn: boolean): void {
  view.talk?.stage.classList.toggle('vc-seen', isOn);
}

function say({ dc, camOn }: CallRecord): void {
  try {
    if (dc?.readyState === 'open') dc.send(JSON.stringify({ cam: camOn }));
  } catch {
    // The channel has just closed.
  }
}

/** The camera button of a dating call. */
export async function datingCam(phone: Phone): Promise<void> {
  const { call, view } = phone;
  if (!call?.pc || call.camBusy) return;
  call.camBusy = true;
  try {
    const sender = videosOf(call.pc)[0]?.sender;
    if (call.camOn) {
      await sender?.replaceTrack(null);
      call.cam?.stop();
      call.cam = null;
      if (view.talk?.own) view.talk.own.srcObject = null;
    } else {
      const stream = await navigator.mediaDevices
        .getUserMedia({ video: PICTURE, audio: false })
        .catch(() => null);
      if (phone.call !== call) return stopAll(stream);
      if (!stream) return view.status(MSG.noCam);
      call.cam = stream.getVideoTracks()[0] ?? null;
      await sender?.replaceTrack(call.cam);
      if (view.talk?.own) view.talk.own.srcObject = stream;
    }
    call.camOn = !call.camOn;
    say(call);
    showCam(call, view, `Turn my camera ${call.camOn ? 'off' : 'on'}`);
  } finally {
    call.camBusy = false;
  }
}
