import type { Session } from './devtools';

/** Electron reads these two; a host that took more would hide a fault from whoever builds with it. */
const KNOWN = [Buffer.from([0x89, 0x50, 0x4e, 0x47]), Buffer.from([0xff, 0xd8, 0xff])];

/**
 * Lets the page's process decode and pack a picture, in a script world that the page cannot see. A
 * broken or hostile file meets the browser's decoder in its sandbox.
 */
export async function packJpeg(
  page: Session,
  frameId: string,
  picture: Buffer,
  box: { width: number; height: number },
  quality: number,
): Promise<Buffer | null> {
  if (!KNOWN.some((start) => picture.subarray(0, start.length).equals(start))) return null;
  const { executionContextId } = await page.send('Page.createIsolatedWorld', {
    frameId,
    worldName: 'pictures',
  });
  const { result, exceptionDetails } = await page.send('Runtime.callFunctionOn', {
    executionContextId,
    functionDeclaration: PACK,
    arguments: [
      { value: picture.toString('base64') },
      { value: box.width },
      { value: box.height },
      { value: quality / 100 },
    ],
    awaitPromise: true,
    returnByValue: true,
  });
  return exceptionDetails ? null : Buffer.from(result.value, 'base64');
}

const PACK = `async (base64, width, height, quality) => {
  const bytes = Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0));
  const picture = await createImageBitmap(new Blob([bytes]));
  const scale = Math.min(1, width / picture.width, height / picture.height);
  const canvas = new OffscreenCanvas(
    Math.max(1, Math.round(picture.width * scale)),
    Math.max(1, Math.round(picture.height * scale)),
  );
  const context = canvas.getContext('2d');
  context.imageSmoothingQuality = 'high';
  context.drawImage(picture, 0, 0, canvas.width, canvas.height);
  const reader = new FileReader();
  reader.readAsDataURL(await canvas.convertToBlob({ type: 'image/jpeg', quality }));
  await new Promise((resolve) => { reader.onload = resolve; });
  return reader.result.split(',')[1];
}`;
