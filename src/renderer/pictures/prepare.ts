import type { MediaKind } from '../../common/picture-reading';
import { h } from '../elements';
import {
  dataBytes,
  fileProblem,
  fitSize,
  frameCount,
  frameTimes,
  kindOf,
  sheetLayout,
  TARGET_BYTES,
  videoProblem,
} from './media-rules';

/** What waits in the page until it is sent. */
export interface PreparedMedia {
  kind: MediaKind;
  /** A JPEG as a data address. It is drawn anew, so nothing else of the file is in it. */
  image: string;
  frames: number;
  width: number;
  height: number;
  bytes: number;
  /** Of a video. */
  seconds?: number;
}

const QUALITIES = [0.85, 0.75, 0.62, 0.5, 0.4];
/** No new picture comes when the one there is shown already, or while the window is hidden. */
const PICTURE_MS = 500;
const NOT_PLAYED = 'That video could not be played. Please try an MP4 or WebM clip.';
const TOO_SLOW = 'That video took too long to open. Please try a shorter MP4 or WebM clip.';

/** Makes one small picture of a picture or video file. What it raises is meant for the player. */
export async function prepare(file: File): Promise<PreparedMedia> {
  const problem = fileProblem(file);
  if (problem) throw new Error(problem);
  return kindOf(file) === 'video' ? fromVideo(file) : fromImage(file);
}

async function fromImage(file: File): Promise<PreparedMedia> {
  // Turned as the camera says. The page's policy allows no object address for pictures.
  const picture = await createImageBitmap(file).catch(() => {
    throw new Error('That picture could not be opened. Please try a PNG, JPG or WebP picture.');
  });
  const { w, h: height } = fitSize(picture.width, picture.height);
  const { canvas, paper } = blackCanvas(w, height);
  paper.drawImage(picture, 0, 0, w, height);
  picture.close();
  return { kind: 'image', frames: 1, ...encode(canvas) };
}

async function fromVideo(file: File): Promise<PreparedMedia> {
  const address = URL.createObjectURL(file);
  const video = h('video', { preload: 'auto', playsinline: true });
  video.muted = true;
  video.src = address;
  try {
    await once(video, 'loadeddata', 15_000);
    const seconds = await durationOf(video);
    const problem = videoProblem(seconds);
    if (problem) throw new Error(problem);

    const frames = frameCount(seconds);
    const { videoWidth, videoHeight } = video;
    const { cols, cellW, cellH, ...sheet } = sheetLayout(videoWidth, videoHeight, frames);
    const { canvas, paper } = blackCanvas(sheet.w, sheet.h);
    for (const [index, time] of frameTimes(seconds, frames).entries()) {
      await seek(video, time);
      const x = (index % cols) * cellW;
      const y = Math.floor(index / cols) * cellH;
      paper.drawImage(video, x, y, cellW, cellH);
      number(paper, x, y, index + 1);
    }
    return { kind: 'video', frames, seconds: Math.round(seconds), ...encode(canvas) };
  } finally {
    video.removeAttribute('src');
    video.load();
    URL.revokeObjectURL(address);
  }
}

/** A recorded WebM may know its length only once its end was reached. */
async function durationOf(video: HTMLVideoElement): Promise<number> {
  if (video.duration !== Number.POSITIVE_INFINITY) return video.duration;
  const known = once(video, 'durationchange', 8_000);
  video.currentTime = 10_000_000;
  await known.catch(() => {});
  return video.duration;
}

/** Goes to a time. The browser may say "seeked" a moment before the picture there takes the last one's place. */
async function seek(video: HTMLVideoElement, time: number): Promise<void> {
  const there = once(video, 'seeked', 10_000);
  const shown = shownNear(video, time);
  video.currentTime = time;
  await there;
  await Promise.race([shown, new Promise((resolve) => setTimeout(resolve, PICTURE_MS))]);
}

function shownNear(video: HTMLVideoElement, time: number): Promise<void> {
  return new Promise((resolve) => {
    const look: VideoFrameRequestCallback = (_now, { mediaTime }) => {
      if (Math.abs(mediaTime - time) < 0.9) resolve();
      else video.requestVideoFrameCallback(look);
    };
    video.requestVideoFrameCallback(look);
  });
}

/** Waits for one event of the video, but not for ever. */
function once(video: HTMLVideoElement, event: string, ms: number): Promise<void> {
  return new Promise((resolve, reject) => {
    const end = (settle: () => void) => () => {
      clearTimeout(late);
      video.removeEventListener(event, came);
      video.removeEventListener('error', failed);
      settle();
    };
    const came = end(resolve);
    const failed = end(() => reject(new Error(NOT_PLAYED)));
    const late = setTimeout(
      end(() => reject(new Error(TOO_SLOW))),
      ms,
    );
    video.addEventListener(event, came);
    video.addEventListener('error', failed);
  });
}

function number(paper: CanvasRenderingContext2D, x: number, y: number, value: number): void {
  paper.fillStyle = 'rgb(0 0 0 / 60%)';
  paper.fillRect(x + 4, y + 4, 26, 22);
  paper.fillStyle = '#fff';
  paper.font = 'bold 15px sans-serif';
  paper.fillText(String(value), x + 11, y + 21);
}

/** JPEG has no transparency: what shows through is black. */
function blackCanvas(width: number, height: number) {
  const canvas = h('canvas', { width, height });
  const paper = canvas.getContext('2d')!;
  paper.fillStyle = '#000';
  paper.fillRect(0, 0, width, height);
  paper.imageSmoothingQuality = 'high';
  return { canvas, paper };
}

/** As good as fits. */
function encode(canvas: HTMLCanvasElement) {
  let image = '';
  for (const quality of QUALITIES) {
    image = canvas.toDataURL('image/jpeg', quality);
    if (dataBytes(image) <= TARGET_BYTES) break;
  }
  const { width, height } = canvas;
  return { image, width, height, bytes: dataBytes(image) };
}
