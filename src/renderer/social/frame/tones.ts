/** When it starts in s, Hz, how long in s, wave, loudest volume, and the Hz it glides to. */
type Note = [number, number, number, OscillatorType, number, number?];

/** The same note at several heights, one after the other. */
const run = (
  gap: number,
  pitches: number[],
  long: number,
  wave: OscillatorType,
  volume: number,
  glide?: number,
): Note[] => pitches.map((hz, i) => [i * gap, hz, long, wave, volume, glide]);

/** Each phrase and its length in s, after which a looping one begins anew. */
const TONES = {
  chime: [run(0.28, [784, 988, 1175, 1568], 1.2, 'sine', 0.35), 2.4],
  marimba: [run(0.18, [523, 659, 784, 659, 523, 784], 0.35, 'triangle', 0.5), 1.8],
  birds: [
    [
      ...run(0.3, [2200, 2200, 2200], 0.22, 'sine', 0.25, 3400),
      [1.1, 2600, 0.3, 'sine', 0.2, 3800],
    ],
    2,
  ],
  beeps: [run(0.16, [1046, 1046, 1046, 1046], 0.1, 'square', 0.15), 1.2],
  ding: [
    [
      [0, 880, 0.22, 'sine', 0.18],
      [0.13, 1318.5, 0.34, 'sine', 0.14],
    ],
    0.5,
  ],
  tick: [
    [
      [0, 1760, 0.05, 'sine', 0.07],
      [0.035, 2350, 0.06, 'sine', 0.05],
    ],
    0.12,
  ],
  note: [run(0.09, [523.25, 659.25, 987.77], 0.3, 'triangle', 0.12), 0.5],
  blip: [run(0, [520], 0.14, 'sine', 0.09, 780), 0.18],
  ring: [run(0.35, [880, 660], 0.3, 'sine', 0.12), 0.7],
  call: [run(0.35, [880, 660], 0.25, 'sine', 0.06), 1.95],
} satisfies Record<string, [Note[], number]>;

export type ToneName = keyof typeof TONES;

/** The phrases that an alarm may have. */
export const TONE_NAMES = {
  chime: '🔔 Chime',
  marimba: '🎵 Marimba',
  birds: '🐦 Birds',
  beeps: '⏱️ Beeps',
} as const;

const QUIET = 0.0001;
/** Between two rounds of a looping phrase, in ms. */
const PAUSE = 250;

/** After the last note, in ms; longer than the pause of a looping phrase in a window behind others. */
const REST_AFTER = 3000;

let context: AudioContext | null = null;
let sounding = 0;
let resting: ReturnType<typeof setTimeout> | undefined;

/** The page's one way to sound, where it has one; a page may sound only after a press. */
export function audioCtx(): AudioContext | null {
  try {
    context ??= new AudioContext();
    // Asked for each time: a context that is just going to rest still says that it runs.
    void context.resume().catch(() => {});
    restSoon();
    return context;
  } catch {
    return null;
  }
}

/** A context that runs works out hundreds of pieces of silence a second. */
function restSoon(): void {
  clearTimeout(resting);
  resting = setTimeout(() => {
    if (sounding === 0) void context?.suspend().catch(() => {});
  }, REST_AFTER);
}

export function toneNote(
  audio: AudioContext,
  out: AudioNode,
  at: number,
  hz: number,
  long: number,
  wave: OscillatorType,
  volume: number,
  glide?: number,
): void {
  const voice = audio.createOscillator();
  const gain = audio.createGain();
  voice.type = wave;
  voice.frequency.setValueAtTime(hz, at);
  if (glide) {
    voice.frequency.exponentialRampToValueAtTime(glide, at + long / 2);
    voice.frequency.exponentialRampToValueAtTime(hz * 1.15, at + long);
  }
  gain.gain.setValueAtTime(QUIET, at);
  gain.gain.exponentialRampToValueAtTime(volume, at + 0.02);
  gain.gain.exponentialRampToValueAtTime(QUIET, at + long);
  voice.connect(gain).connect(out);
  voice.onended = () => {
    sounding--;
    restSoon();
  };
  sounding++;
  voice.start(at);
  voice.stop(at + long + 0.05);
}

/** Plays a phrase once or until it is stopped. */
export function playTone(name: string, loop = false): { stop(): void } {
  const audio = audioCtx();
  if (!audio) return { stop() {} };
  const [notes, seconds]: [Note[], number] = Object.hasOwn(TONES, name)
    ? TONES[name as ToneName]
    : TONES.chime;
  const out = audio.createGain();
  out.connect(audio.destination);
  let again: ReturnType<typeof setTimeout> | undefined;
  const play = () => {
    const start = audio.currentTime + 0.05;
    for (const [at, ...note] of notes) toneNote(audio, out, start + at, ...note);
    if (loop) again = setTimeout(play, seconds * 1000 + PAUSE);
  };
  play();
  return {
    stop() {
      clearTimeout(again);
      // Silences the notes that are set already.
      out.gain.value = 0;
      out.disconnect();
    },
  };
}
