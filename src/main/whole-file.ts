import {
  closeSync,
  fsyncSync,
  mkdirSync,
  openSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { dirname } from 'node:path';

const TRIES = 6;
const BUSY = new Set(['EPERM', 'EACCES', 'EBUSY']);
/** Few enough for a system that lets a program have few files open. */
const FLUSHED_AT_ONCE = 100;

/**
 * Replaces a file as a whole: readers see the old text or the new one, never half of it, and a crash
 * in between leaves the old one.
 */
export function writeWhole(file: string, data: string | Uint8Array, beside = `${file}.tmp`): void {
  mkdirSync(dirname(file), { recursive: true });
  try {
    // In a game that came from a stranger a link may lie there, and it would be written through.
    rmSync(beside, { force: true });
    // Flushed, or a power cut after the renaming would leave an empty file.
    writeFileSync(beside, data, { flag: 'wx', flush: true });
    renamePatiently(beside, file);
  } catch (error) {
    rmSync(beside, { force: true });
    throw error;
  }
}

/**
 * Writes files with their folders, and waits until they lie on the disk: after a power cut they would be
 * there, but empty. Flushed together, many of them take a third of the time.
 */
export function writeFlushed(
  files: Iterable<readonly [file: string, data: string | Uint8Array]>,
  flag: 'w' | 'wx' = 'w',
): void {
  const open: number[] = [];
  const flush = () => {
    try {
      for (const file of open) fsyncSync(file);
    } finally {
      for (const file of open.splice(0)) closeSync(file);
    }
  };
  try {
    for (const [path, data] of files) {
      mkdirSync(dirname(path), { recursive: true });
      const file = openSync(path, flag);
      open.push(file);
      writeFileSync(file, data);
      if (open.length === FLUSHED_AT_ONCE) flush();
    }
  } finally {
    flush();
  }
}

/** Windows refuses to replace a file that a virus scanner or an indexer has open at that moment. */
export function renamePatiently(from: string, to: string): void {
  for (let attempt = 1; ; attempt++) {
    try {
      renameSync(from, to);
      return;
    } catch (error) {
      const busy = BUSY.has((error as NodeJS.ErrnoException).code ?? '');
      if (!busy || process.platform !== 'win32' || attempt === TRIES) throw error;
      Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, attempt * 10);
    }
  }
}
