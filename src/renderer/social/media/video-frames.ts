import { durationOf, seek, withVideo } from '../../seek-video';
import { drawJpeg } from './jpeg';

export interface VideoFrame {
  /** In seconds. */
  t: number;
  image: string;
}

interface VideoLook {
  frames: VideoFrame[];
  seconds: number;
  w: number;
  h: number;
}

const SIDE = 480;
const QUALITY = 0.72;
const FRAME_MS = 20_000;
const APART = 3;

/** Still pictures of a video for the safety check: its start, every three seconds, its middle and its end. */
export function videoFrames(
  file: Blob,
  onStep: (done: number, all: number) => void,
): Promise<VideoLook> {
  return withVideo(file, async (video) => {
    const seconds = await durationOf(video);
    if (!(seconds > 0 && Number.isFinite(seconds)))
      throw new Error('It does not say how long it is.');
    const { videoWidth: w, videoHeight: h } = video;
    const frames: VideoFrame[] = [];
    const times = frameTimes(seconds);
    for (const t of times) {
      await seek(video, t, FRAME_MS);
      frames.push({ t, image: drawJpeg(video, w, h, SIDE, SIDE, QUALITY).url });
      onStep(frames.length, times.length);
    }
    return { frames, seconds, w, h };
  });
}

/** In hundredths of a second, so that two that are the same picture are one. */
export function frameTimes(seconds: number): number[] {
  const times = [0.05, seconds / 2, Math.max(0.05, seconds - 0.25)];
  for (let time = APART; time < seconds - 0.5; time += APART) times.push(time);
  return [...new Set(times.map(hundredths))].sort((a, b) => a - b);
}

export const hundredths = (seconds: number): number => Math.round(seconds * 100) / 100;
