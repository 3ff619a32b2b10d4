import { h } from '../../elements';

interface DrawnJpeg {
  /** A data address. */
  url: string;
  w: number;
  h: number;
}

interface Crop {
  w: number;
  h: number;
}

/** In characters; a little more than the server takes is lost. */
const LONGEST = 1_350_000;
const QUALITIES = [0.86, 0.74, 0.62, 0.5];

/**
 * A picked picture as a fresh JPEG of at most `max` pixels a side, or cut to `crop`: upright, on white, and
 * with nothing of what its file tells besides. Fails when the file is no picture.
 */
export async function pictureJpeg(file: Blob, max: number, crop?: Crop | null): Promise<DrawnJpeg> {
  const picture = await createImageBitmap(file);
  try {
    let drawn: DrawnJpeg | undefined;
    for (const quality of QUALITIES) {
      drawn = drawJpeg(picture, picture.width, picture.height, max, max, quality, crop);
      if (drawn.url.length <= LONGEST) break;
    }
    return drawn!;
  } finally {
    picture.close();
  }
}

/** Draws a picture, or a video's frame, inside a size or cut from its middle; never larger than it is. */
export function drawJpeg(
  source: CanvasImageSource,
  sw: number,
  sh: number,
  maxW: number,
  maxH: number,
  quality: number,
  crop?: Crop | null,
): DrawnJpeg {
  const scale = crop ? Math.max(crop.w / sw, crop.h / sh) : Math.min(1, maxW / sw, maxH / sh);
  const width = crop?.w ?? Math.max(1, Math.round(sw * scale));
  const height = crop?.h ?? Math.max(1, Math.round(sh * scale));
  const [cutW, cutH] = crop ? [width / scale, height / scale] : [sw, sh];
  const canvas = h('canvas', { width, height });
  const paper = canvas.getContext('2d')!;
  // Where a picture shows through, a JPEG would be black.
  paper.fillStyle = '#fff';
  paper.fillRect(0, 0, width, height);
  paper.imageSmoothingQuality = 'high';
  paper.drawImage(
    source,
    (sw - cutW) / 2,
    (sh - cutH) / 2,
    ...([cutW, cutH, 0, 0, width, height] as const),
  );
  return { url: canvas.toDataURL('image/jpeg', quality), w: width, h: height };
}
