import { drawJpeg } from '../social';

const QUALITIES = [0.86, 0.78, 0.68, 0.56, 0.45];
const HEAD = 'data:image/jpeg;base64,'.length;

/** A photo that stays larger than it may be. */
export class TooBig extends Error {}

/** A picked picture as a JPEG of at most `side` pixels and `bytes`, without what its file tells besides. */
export async function shrink(file: File, side: number, bytes: number): Promise<string> {
  if (!file.type.startsWith('image/')) throw new TypeError('That is no picture.');
  const picture = await createImageBitmap(file).catch(() => loaded(file));
  const { width, height } = picture;
  for (const quality of QUALITIES) {
    const { url } = drawJpeg(picture, width, height, side, side, quality);
    if ((url.length - HEAD) * 0.75 <= bytes) return url;
  }
  throw new TooBig();
}

/** Some kinds are only read as part of a page, such as drawings without a size. */
async function loaded(file: File): Promise<HTMLImageElement> {
  const address = await new Promise<string>((done, fail) => {
    const reader = new FileReader();
    reader.onload = () => done(String(reader.result));
    reader.onerror = fail;
    reader.readAsDataURL(file);
  });
  const picture = new Image();
  picture.src = address;
  await picture.decode().catch(() => {
    throw new TypeError('That is no picture.');
  });
  return picture;
}
