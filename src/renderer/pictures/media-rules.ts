/*
 * Sets the limits for attached files and does the arithmetic that fits one into a single picture.
 * A file is sorted by kind and checked by size; a video's length is checked separately, once it is
 * known. That length then decides how many frames are taken and when, and the sheet gets a cell
 * for each. The checks answer with a text for the player, or null when nothing is wrong.
 */
import type { MediaKind } from '../../common/pictures/reading';

// What may be attached, and how it is fitted into one picture.

export const MAX_SIDE = 1024;
export const IMAGE_TYPES = ['image/png', 'image/jpeg', 'image/webp'];
export const VIDEO_TYPES = ['video/mp4', 'video/webm', 'video/quicktime'];
/** Well below what the server takes. */
export const TARGET_BYTES = 900 * 1024;
export const MAX_VIDEO_SEC = 30;

const MAX_IMAGE_FILE = 30 * 1024 * 1024;
const MAX_VIDEO_FILE = 300 * 1024 * 1024;
/** Cameras are not exact. */
const TOLERANCE_SEC = 0.5;

type NamedFile = Pick<File, 'type' | 'name'>;

export interface Size {
  w: number;
  h: number;
}

/**
 * A listed type decides first. The ending of the name counts only otherwise: an empty type with
 * "clip.MOV" gives a video.
 */
export function kindOf({ type, name }: NamedFile): MediaKind | null {
  const mime = (type ?? '').toLowerCase();
  if (IMAGE_TYPES.includes(mime)) return 'image';
  if (VIDEO_TYPES.includes(mime)) return 'video';
  if (/\.(?:png|jpe?g|webp)$/i.test(name ?? '')) return 'image';
  return /\.(?:mp4|webm|mov)$/i.test(name ?? '') ? 'video' : null;
}

/** Why a file cannot be attached, for the player. */
export function fileProblem(file: NamedFile & Pick<File, 'size'>): string | null {
  const kind = kindOf(file);
  if (!kind) return 'Please add a PNG, JPG or WebP picture, or a short MP4 or WebM video.';
  if (kind === 'image' && file.size > MAX_IMAGE_FILE) {
    return 'That picture file is very big. Please try a smaller one.';
  }
  if (kind === 'video' && file.size > MAX_VIDEO_FILE) {
    return 'That video file is very big. Please use a short clip (30 seconds or less).';
  }
  return null;
}

/** Nothing is ever enlarged. */
export function fitSize(width: number, height: number, max = MAX_SIDE): Size {
  const w = Math.max(1, Math.round(width));
  const h = Math.max(1, Math.round(height));
  // A picture of 2048 by 1000 gets the scale 0.5 and becomes 1024 by 500; a smaller one keeps the
  // scale 1.
  const scale = Math.min(1, max / Math.max(w, h));
  return { w: Math.max(1, Math.floor(w * scale)), h: Math.max(1, Math.floor(h * scale)) };
}

export function videoProblem(seconds: number): string | null {
  // The negation also catches NaN, which fails every comparison.
  if (!(seconds > 0 && Number.isFinite(seconds))) {
    return 'That video could not be played. Please try an MP4 or WebM clip.';
  }
  // 30.4 seconds pass, 30.6 are refused.
  return seconds > MAX_VIDEO_SEC + TOLERANCE_SEC
    ? `That video is ${Math.round(seconds)} seconds long. Please use a clip of 30 seconds or less.`
    : null;
}

export function frameCount(seconds: number): 4 | 5 | 6 {
  if (seconds <= 8) return 4;
  return seconds <= 16 ? 5 : 6;
}

/** The middle of each of `count` equal parts, in seconds. */
export function frameTimes(seconds: number, count: number): number[] {
  const length = Math.max(0.1, seconds);
  return Array.from({ length: count }, (_, i) => {
    // Eight seconds in four parts give 1, 3, 5 and 7.
    const middle = ((i + 0.5) * length) / count;
    return Math.round(Math.max(0, Math.min(middle, length - 0.05)) * 1000) / 1000;
  });
}

/**
 * Five frames leave the sixth cell empty.
 */
export function grid(count: number): { cols: number; rows: number } {
  return { cols: count <= 4 ? 2 : 3, rows: 2 };
}

/** One sheet that holds every frame side by side. */
export function sheetLayout(width: number, height: number, count: number, max = MAX_SIDE) {
  const { cols, rows } = grid(count);
  const shape = Math.max(0.1, (width || 640) / Math.max(1, height || 360));
  let cellW = Math.floor(max / cols);
  let cellH = Math.floor(cellW / shape);
  // Tall videos end here: 1080 by 1920 with four frames first gives cells of 512 by 910, too high
  // for two rows, so they become 288 by 512.
  if (cellH * rows > max) {
    cellH = Math.floor(max / rows);
    cellW = Math.floor(cellH * shape);
  }
  cellW = Math.max(1, cellW);
  cellH = Math.max(1, cellH);
  return { cols, rows, cellW, cellH, w: cols * cellW, h: rows * cellH };
}

/** About how many bytes a data address holds. */
export function dataBytes(url: string): number {
  // Four base64 characters carry three bytes. Padding is counted too, so the result may be
  // slightly high.
  return Math.floor(((url.length - url.indexOf(',') - 1) * 3) / 4);
}
