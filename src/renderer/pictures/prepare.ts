import type { MediaKind } from '../../common/pictures/reading';
import { h } from '../elements';
import { durationOf, seek, withVideo } from '../seek-video';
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

function fromVideo(file: File): Promise<PreparedMedia> {
  return withVideo(file, async (video) => {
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
