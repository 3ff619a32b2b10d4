import { playTone, type ToneName } from './tones';

/** The switches of this device. */
export interface SoundPrefs {
  mute: boolean;
  msg: boolean;
  sent: boolean;
  notif: boolean;
  online: boolean;
  ring: boolean;
}
type SoundKey = Exclude<keyof SoundPrefs, 'mute'>;

const KEY = 'bvl.sounds';
/** Between two plays of one sound, in ms. */
export const SOUND_GAP = 3000;

export const soundDefaults = (): SoundPrefs => ({
  mute: false,
  msg: true,
  sent: true,
  notif: true,
  online: false,
  ring: true,
});

export const SOUNDS: readonly [key: SoundKey, label: string, line: string, tone: ToneName][] = [
  ['msg', '💬 New message', 'A soft ding when a message or group chat message comes in', 'ding'],
  ['sent', '✔️ Message sent', 'A tiny tick when your message goes', 'tick'],
  ['notif', '🔔 Notifications', 'Pokes, likes, comments and friend requests', 'note'],
  ['online', '🟢 Friend online', 'A little blip when a friend comes online', 'blip'],
  ['ring', '📞 Calls', 'The ringtone when a friend calls you', 'ring'],
];

export function soundPrefs(): SoundPrefs {
  const prefs = soundDefaults();
  let kept: Record<string, unknown> | null = null;
  try {
    kept = JSON.parse(localStorage.getItem(KEY) ?? '');
  } catch {
    // Never kept, or by somebody else.
  }
  for (const key of Object.keys(prefs) as (keyof SoundPrefs)[]) {
    const on = kept?.[key];
    if (typeof on === 'boolean') prefs[key] = on;
  }
  return prefs;
}

export function setSound(key: string, on: boolean): SoundPrefs {
  const prefs = soundPrefs();
  if (!Object.hasOwn(prefs, key)) return prefs;
  prefs[key as keyof SoundPrefs] = on;
  try {
    localStorage.setItem(KEY, JSON.stringify(prefs));
  } catch {
    // The next look finds the switch as it was.
  }
  return prefs;
}

export function soundOn(key: SoundKey): boolean {
  const prefs = soundPrefs();
  return !prefs.mute && prefs[key];
}

// All panels of the page sound as one.
const played = new Map<SoundKey, number>();

/** Plays a sound that is switched on, unless it has just been heard; true when it played. */
export function playSound(key: SoundKey, gap = SOUND_GAP): boolean {
  const now = Date.now();
  const last = played.get(key);
  if (!soundOn(key) || (last !== undefined && now - last < gap)) return false;
  played.set(key, now);
  playTone(SOUNDS.find(([each]) => each === key)![3]);
  return true;
}
