import type { Page } from 'playwright-core';

declare const VideoEncoder: {
  new (init: {
    output(chunk: EncodedChunk): void;
    error(error: Error): void;
  }): {
    configure(config: object): void;
    encode(frame: object, options: { keyFrame: boolean }): void;
    flush(): Promise<void>;
  };
};
declare const VideoFrame: new (source: object, init: { timestamp: number }) => { close(): void };
interface EncodedChunk {
  byteLength: number;
  copyTo(target: Uint8Array): void;
}

/** One picture a second. */
interface Clip {
  width: number;
  height: number;
  /** The colour of each second. */
  colors: string[];
}

/**
 * A WebM video as a browser records it: nowhere in it stands how long it is. The page's own encoder
 * makes its frames, which takes no longer for a long clip.
 */
export async function recordClip(page: Page, { width, height, colors }: Clip): Promise<Buffer> {
  const frames = await page.evaluate(
    async ([w, h, all]) => {
      const chunks: string[] = [];
      const encoder = new VideoEncoder({
        output(chunk) {
          const bytes = new Uint8Array(chunk.byteLength);
          chunk.copyTo(bytes);
          chunks.push(btoa(String.fromCharCode(...bytes)));
        },
        error(error) {
          throw error;
        },
      });
      encoder.configure({ codec: 'vp8', width: w, height: h });
      const canvas = new OffscreenCanvas(w, h);
      const paper = canvas.getContext('2d')!;
      for (const [second, color] of all.entries()) {
        paper.fillStyle = color;
        paper.fillRect(0, 0, w, h);
        const frame = new VideoFrame(canvas, { timestamp: second * 1_000_000 });
        encoder.encode(frame, { keyFrame: true });
        frame.close();
      }
      await encoder.flush();
      return chunks;
    },
    [width, height, colors] as const,
  );
  // The last picture stands for its whole second only when another one ends it.
  const blocks = [...frames, frames.at(-1)!].map((data, second) =>
    element('1f43b675', [
      element('e7', number(second * 1000)),
      // The first track, at the cluster's own time, a key frame.
      element('a3', Buffer.concat([Buffer.from('81000080', 'hex'), Buffer.from(data, 'base64')])),
    ]),
  );
  return Buffer.concat([
    element('1a45dfa3', [element('4282', Buffer.from('webm')), element('4287', number(2))]),
    Buffer.from('1853806701ffffffffffffff', 'hex'),
    element('1549a966', [element('2ad7b1', number(1_000_000))]),
    element('1654ae6b', [
      element('ae', [
        element('d7', number(1)),
        element('73c5', number(1)),
        element('83', number(1)),
        element('86', Buffer.from('V_VP8')),
        element('e0', [element('b0', number(width)), element('ba', number(height))]),
      ]),
    ]),
    ...blocks,
  ]);
}

function element(id: string, content: Buffer | Buffer[]): Buffer {
  const body = Array.isArray(content) ? Buffer.concat(content) : content;
  const length = Buffer.alloc(8);
  length.writeBigUInt64BE(BigInt(body.length) | (1n << 56n));
  return Buffer.concat([Buffer.from(id, 'hex'), length, body]);
}

function number(value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32BE(value);
  return bytes;
}

/** Marks a JPEG as taken with the camera turned, so that it has to be shown a quarter further. */
export function turned(jpeg: Buffer): Buffer {
  // Exif: one entry, Orientation (0x0112), a short, with the value 6.
  const exif = Buffer.from(
    '45786966000049492a000800000001001201030001000000060000000000000000',
    'hex',
  );
  const head = Buffer.from([0xff, 0xe1, 0, exif.length + 2]);
  return Buffer.concat([jpeg.subarray(0, 2), head, exif, jpeg.subarray(2)]);
}

/** The colours of some points of a picture, as "red,green,blue". */
export function colorsAt(page: Page, url: string, points: [x: number, y: number][]) {
  return page.evaluate(
    async ([address, all]) => {
      const picture = new Image();
      picture.src = address;
      await picture.decode();
      const canvas = new OffscreenCanvas(picture.naturalWidth, picture.naturalHeight);
      const paper = canvas.getContext('2d')!;
      paper.drawImage(picture, 0, 0);
      return all.map(([x, y]) => [...paper.getImageData(x, y, 1, 1).data.slice(0, 3)]);
    },
    [url, points] as const,
  );
}
