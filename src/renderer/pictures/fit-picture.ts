import { h } from '../elements';

interface FittedPicture {
  image: string;
  width: number;
  height: number;
}

/**
 * A made picture in the size that was asked for: scaled to cover it, and cut from the middle. Null when
 * it does not load.
 */
export async function fitPicture(
  url: string,
  width?: number,
  height?: number,
): Promise<FittedPicture | null> {
  const picture = h('img', { src: url });
  try {
    await picture.decode();
  } catch {
    return null;
  }
  const { naturalWidth, naturalHeight } = picture;
  if (!width || !height || (naturalWidth === width && naturalHeight === height)) {
    return { image: url, width: naturalWidth, height: naturalHeight };
  }
  const canvas = h('canvas', { width, height });
  const paper = canvas.getContext('2d')!;
  paper.imageSmoothingQuality = 'high';
  const scale = Math.max(width / naturalWidth, height / naturalHeight);
  const [w, cut] = [width / scale, height / scale];
  paper.drawImage(
    picture,
    (naturalWidth - w) / 2,
    (naturalHeight - cut) / 2,
    w,
    cut,
    0,
    0,
    width,
    height,
  );
  return { image: canvas.toDataURL('image/png'), width, height };
}
