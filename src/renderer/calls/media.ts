import type { CallRecord } from './call';
import type { Phone } from './phone';
import { ENDED, MSG } from './texts';

const SOUND = { echoCancellation: true, noiseSuppression: true, autoGainControl: true };
export const PICTURE = { width: { ideal: 640 }, height: { ideal: 480 }, facingMode: 'user' };

type Granted = { ok: true; note?: string } | { ok: false; text: string };

export function canCall(): boolean {
  return Boolean(navigator.mediaDevices?.getUserMedia) && 'RTCPeerConnection' in window;
}

export function stopAll(stream: MediaStream | null): void {
  for (const track of stream?.getTracks() ?? []) track.stop();
}

/** Asks for the microphone and, in a video call, for the camera; without a camera it is a voice call. */
export async function getMedia(phone: Phone): Promise<Granted> {
  if (!canCall()) return { ok: false, text: MSG.noSupport };
  const { call } = phone;
  if (!call) return { ok: false, text: ENDED };
  const wantsPicture = call.video && !call.dating;
  for (const withPicture of wantsPicture ? [true, false] : [false]) {
    try {
      const video = withPicture && PICTURE;
      const stream = await navigator.mediaDevices.getUserMedia({ audio: SOUND, video });
      if (phone.call !== call) {
        // Nobody is on the line by now: the camera must not stay on.
        stopAll(stream);
        return { ok: false, text: ENDED };
      }
      call.local = stream;
      if (withPicture === wantsPicture) return { ok: true };
      call.camOn = false;
      return { ok: true, note: MSG.noCam };
    } catch {
      if (phone.call !== call) return { ok: false, text: ENDED };
    }
  }
  return { ok: false, text: MSG.noMic };
}

export function toggleMic({ call, view }: Phone): void {
  if (!call?.local) return;
  call.micOn = !call.micOn;
  for (const track of call.local.getAudioTracks()) track.enabled = call.micOn;
  const label = call.micOn ? 'Mute' : 'Unmute';
  if (view.talk) relabel(view.talk.mic, !call.micOn, label);
}

/** The camera of a plain call: its track stays, and sends black while it is off. */
export function toggleCam({ call, view }: Phone): void {
  if (!call?.local) return;
  const tracks = call.local.getVideoTracks();
  if (tracks.length === 0) {
    view.status(MSG.noCam);
    return;
  }
  call.camOn = !call.camOn;
  for (const track of tracks) track.enabled = call.camOn;
  showCam(call, view);
}

export function showCam({ camOn }: CallRecord, { talk }: Phone['view'], name?: string): void {
  if (!talk?.cam) return;
  relabel(talk.cam, !camOn, camOn ? 'Camera off' : 'Camera on', name);
  if (talk.own) talk.own.hidden = !camOn;
}

function relabel(button: HTMLButtonElement, isOff: boolean, label: string, name = label): void {
  button.classList.toggle('vc-off', isOff);
  button.ariaPressed = String(isOff);
  button.ariaLabel = name;
  button.querySelector('.vc-label')!.textContent = label;
}
