import { decompress } from 'fzstd';

const MAGIC = [0x28, 0xb5, 0x2f, 0xfd];
/** A block of 128 KB takes four bytes at least. */
const MOST_PER_BYTE = (128 * 1024) / 4;
/** What others that read this form refuse too. */
const MOST_WINDOW = 2 ** 27;

export function isZstd(body: Uint8Array): boolean {
  return MAGIC.every((byte, i) => body[i] === byte);
}

export function unpackZstd(body: Uint8Array): Uint8Array {
  const { size, window } = sizesOf(body);
  // The decoder takes as much memory as the frame names, however damaged that is.
  if (size > body.length * MOST_PER_BYTE || (size === 0 && window > MOST_WINDOW)) {
    throw new Error('bad zstd data');
  }
  return decompress(body);
}

/** What the head of a frame tells of its length; 0 where it does not. */
function sizesOf(body: Uint8Array): { size: number; window: number } {
  const flags = body[4] ?? 0;
  const isOnePiece = (flags & 0x20) !== 0;
  const [exponent, eighths] = [(body[5] ?? 0) >> 3, (body[5] ?? 0) & 7];
  const window = isOnePiece ? 0 : 2 ** (10 + exponent) * (1 + eighths / 8);
  const at = (isOnePiece ? 5 : 6) + [0, 1, 2, 4][flags & 3]!;
  const bytes = body.subarray(at, at + [isOnePiece ? 1 : 0, 2, 4, 8][flags >> 6]!);
  const size = bytes.reduceRight((sum, byte) => sum * 256 + byte, 0);
  return { size: bytes.length === 2 ? size + 256 : size, window };
}
