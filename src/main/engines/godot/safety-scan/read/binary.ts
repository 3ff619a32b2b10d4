import { decompress } from 'fzstd';
import { wholeText } from './passage';
import type { Resource } from './resource';

/** What is shorter may as well be a number. */
const TEXT = /[^\0-\x08\x0b\x0c\x0e-\x1f\x7f]{8,}/g;
const HEADER_BYTES = 16;
const ZSTD = 2;
const BLOCK_BYTES = 4096;
/** More than any game may hold; a tiny file must not unpack into gigabytes. */
const MAX_BYTES = 128 * 1024 * 1024;

/** Plain and packed resources; packed and encrypted files, in which a game can find objects, too. */
const MAGIC = new Set(['RSRC', 'RSCC', 'GCPF', 'GDEC']);

/** Godot tells its binary files by their first bytes, whatever their names. */
export function isBinaryResource(start: Buffer): boolean {
  return MAGIC.has(start.toString('latin1', 0, 4));
}

/**
 * What a binary resource says: texts stand in it in plain. Null when it cannot be unpacked; only the
 * packing and the order of bytes that Godot's own editor writes are known here.
 */
export function readBinary(file: Buffer): Resource | null {
  const bytes = file.length > MAX_BYTES ? null : contentOf(file);
  if (bytes?.readUInt32LE(0) !== 0) return null;
  const text = bytes.toString('latin1');
  const texts = Array.from(text.matchAll(TEXT), ({ 0: part, index }) => ({
    number: 0,
    text: beginsText(bytes, index) ? part : `…${part}`,
  }));
  // Which of the texts are scripts, only a reader of the whole format could tell; names are none.
  const scripts = /script\/source|source_code/.test(text)
    ? texts.filter((part) => /[\s(]/.test(part.text))
    : [];
  return {
    lines: [{ number: 0, text }],
    texts,
    settings: [],
    scripts: scripts.map((part) => wholeText(part.text, 0)),
  };
}

/** A text stands behind its length. Without one it is the rest of another text, or a picture or model. */
function beginsText(bytes: Buffer, at: number): boolean {
  const length = bytes.readUInt32LE(at - 4);
  return length > 0 && length <= bytes.length - at;
}

/** All after the first four bytes. */
function contentOf(file: Buffer): Buffer | null {
  if (file.toString('latin1', 0, 4) === 'RSRC') return file.length < 8 ? null : file.subarray(4);
  try {
    return unpack(file);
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
