import {
  closeSync,
  createReadStream,
  createWriteStream,
  fstatSync,
  openSync,
  readSync,
} from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { PassThrough } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { createInflateRaw } from 'node:zlib';

/**
 * Takes chosen files out of a zip archive: stored or deflated, neither encrypted nor ZIP64. Whether
 * the archive is the right one is for the caller to know; its check sums are not looked at.
 */
interface ZipEntry {
  name: string;
  method: number;
  flags: number;
  compSize: number;
  uncompSize: number;
  /** Where the entry's local header begins. */
  localOff: number;
  dir: boolean;
}

interface UnzipOptions {
  signal?: AbortSignal;
}

const END_BYTES = 22;
const LONGEST_COMMENT = 0xffff;
const END_SIGNATURE = Buffer.from('PK\x05\x06', 'latin1');
const ENTRY_BYTES = 46;
const ENTRY_SIGNATURE = 0x02014b50;
const LOCAL_BYTES = 30;
const LOCAL_SIGNATURE = 0x04034b50;

const STORED = 0;
const DEFLATED = 8;
const CHUNK_BYTES = 512 * 1024;

/** The entries in the order of the archive's own directory. */
export function listEntries(file: string): ZipEntry[] {
  const directory = withFile(file, (handle) => {
    const size = fstatSync(handle).size;
    const tailAt = Math.max(0, size - END_BYTES - LONGEST_COMMENT);
    const tail = readAt(handle, tailAt, size - tailAt);
    const end = tail.length < END_BYTES ? -1 : tail.lastIndexOf(END_SIGNATURE, -END_BYTES);
    if (end < 0) throw new Error('Not a zip file (no end record).');

    const count = tail.readUInt16LE(end + 10);
    const bytes = tail.readUInt32LE(end + 12);
    const offset = tail.readUInt32LE(end + 16);
    if (count === 0xffff || offset === 0xffffffff) {
      throw new Error('zip64 archives are not supported.');
    }
    if (offset + bytes > size) throw new Error('Broken zip (central directory out of range).');
    return { count, records: readAt(handle, offset, bytes) };
  });
  return readDirectory(directory.records, directory.count);
}

function readDirectory(records: Buffer, count: number): ZipEntry[] {
  const entries: ZipEntry[] = [];
  let at = 0;
  for (let i = 0; i < count; i++) {
    const nameAt = at + ENTRY_BYTES;
    const whole = nameAt <= records.length && records.readUInt32LE(at) === ENTRY_SIGNATURE;
    const nameEnd = whole ? nameAt + records.readUInt16LE(at + 28) : Number.POSITIVE_INFINITY;
    if (nameEnd > records.length) throw new Error('Broken zip (bad central entry).');
    const name = records.toString('utf8', nameAt, nameEnd);
    entries.push({
      name,
      method: records.readUInt16LE(at + 10),
      flags: records.readUInt16LE(at + 8),
      compSize: records.readUInt32LE(at + 20),
      uncompSize: records.readUInt32LE(at + 24),
      localOff: records.readUInt32LE(at + 42),
      dir: name.endsWith('/'),
    });
    at = nameEnd + records.readUInt16LE(at + 30) + records.readUInt16LE(at + 32);
  }
  return entries;
}

/** Streams one entry into the file `dest` and answers how many bytes that were. */
async function extractEntry(
  file: string,
  entry: ZipEntry,
  dest: string,
  { signal }: UnzipOptions = {},
): Promise<number> {
  if (entry.flags & 1) throw new Error('Encrypted zip entries are not supported.');
  if (entry.method !== STORED && entry.method !== DEFLATED) {
    throw new Error(`Unsupported zip compression method ${entry.method}.`);
  }
  const start = dataStart(file, entry);
  const packed =
    entry.compSize === 0
      ? new PassThrough().end()
      : createReadStream(file, {
          start,
          end: start + entry.compSize - 1,
          highWaterMark: CHUNK_BYTES,
        });
  const unpack =
    entry.method === DEFLATED && entry.compSize > 0
      ? createInflateRaw({ chunkSize: CHUNK_BYTES })
      : new PassThrough();
  const target = createWriteStream(dest);
  await pipeline(packed, unpack, target, { signal });
  if (target.bytesWritten !== entry.uncompSize) {
    throw new Error(
      `Unzipped size mismatch for ${entry.name} (${target.bytesWritten} vs ${entry.uncompSize}).`,
    );
  }
  return target.bytesWritten;
}

/** The local header repeats name and extra field, with lengths of its own. */
function dataStart(file: string, entry: ZipEntry): number {
  const header = withFile(file, (handle) => readAt(handle, entry.localOff, LOCAL_BYTES));
  if (header.length < LOCAL_BYTES || header.readUInt32LE(0) !== LOCAL_SIGNATURE) {
    throw new Error('Broken zip (bad local header).');
  }
  return entry.localOff + LOCAL_BYTES + header.readUInt16LE(26) + header.readUInt16LE(28);
}

/** Each name, a plain one without any folder, becomes the file of that name in `dir`. */
export async function extractFiles(
  file: string,
  names: readonly string[],
  dir: string,
  options: UnzipOptions = {},
): Promise<string[]> {
  const entries = listEntries(file);
  await mkdir(dir, { recursive: true });
  for (const name of names) {
    if (!safeFlatName(name)) throw new Error(`Unsafe file name in zip: ${name}`);
    const entry = entries.find((one) => one.name === name);
    if (!entry) throw new Error(`The download is missing ${name}.`);
    await extractEntry(file, entry, join(dir, name), options);
  }
  return [...names];
}

function safeFlatName(name: string): boolean {
  return /^[^/\\:\0]{1,199}$/.test(name) && name !== '.' && name !== '..';
}

function withFile<T>(file: string, use: (handle: number) => T): T {
  const handle = openSync(file, 'r');
  try {
    return use(handle);
  } finally {
    closeSync(handle);
  }
}

/** Up to `length` bytes; fewer at the end of the file. */
function readAt(handle: number, position: number, length: number): Buffer {
  const bytes = Buffer.alloc(length);
  let read = 0;
  while (read < length) {
    const got = readSync(handle, bytes, read, length - read, position + read);
    if (got === 0) break;
    read += got;
  }
  return bytes.subarray(0, read);
}
