import { decompress } from 'fzstd';

const HEADER_BYTES = 16;
const ZSTD = 2;
const BLOCK_BYTES = 4096;
/** More than any game may hold; a tiny file must not unpack into gigabytes. */
const MAX_BYTES = 128 * 1024 * 1024;

/** Godot tells its binary scenes and resources by their first bytes, whatever their names. */
export function isBinaryResource(start: Buffer): boolean {
  const magic = start.toString('latin1', 0, 4);
  return magic === 'RSRC' || magic === 'RSCC';
}

/**
 * The bytes of a binary resource as text to search: embedded scripts stand in it in plain. Null when
 * it cannot be unpacked; only the packing that Godot's own editor writes is known here.
 */
export function binaryResourceText(file: Buffer): string | null {
  if (file.length > MAX_BYTES) return null;
  if (file.toString('latin1', 0, 4) === 'RSRC') return file.toString('latin1');
  try {
    return unpack(file).toString('latin1');
  } catch {
    return null;
  }
}

/** Packed: mode, block size, unpacked size, each block's packed size, then the blocks. */
function unpack(file: Buffer): Buffer {
  const size = file.readUInt32LE(12);
  if (file.readUInt32LE(4) !== ZSTD || file.readUInt32LE(8) !== BLOCK_BYTES || size > MAX_BYTES) {
    throw new Error('Unknown packing.');
  }
  const blocks = Math.floor(size / BLOCK_BYTES) + 1;
  let at = HEADER_BYTES + blocks * 4;
  if (at > file.length) throw new Error('Cut off.');

  const text = Buffer.alloc(size);
  for (let block = 0; block < blocks; block++) {
    const packedBytes = file.readUInt32LE(HEADER_BYTES + block * 4);
    const start = block * BLOCK_BYTES;
    const expected = Math.min(BLOCK_BYTES, size - start);
    if (expected > 0) text.set(unpackBlock(file.subarray(at, at + packedBytes), expected), start);
    at += packedBytes;
  }
  return text;
}

/**
 * A block names its own size in its first bytes. It is held to that before it is unpacked: the
 * unpacker makes room for whatever size stands there.
 */
function unpackBlock(block: Buffer, expected: number): Uint8Array {
  const [short, long] = [0x20, 0x60];
  const named =
    block[4] === short ? block[5] : block[4] === long ? block.readUInt16LE(5) + 256 : undefined;
  const unpacked = named === expected ? decompress(block) : null;
  if (unpacked?.length !== expected) throw new Error('Wrong block size.');
  return unpacked;
}
