import { closeSync, fsyncSync, mkdirSync, openSync, rmSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import type { Store } from './store';

interface Stored<Named> {
  /** Writes the row that names the files, and answers what their names need of it. */
  row(): Named;
  /** Each with its bytes; without them it has been written already. */
  files(named: Named): (readonly [path: string, bytes?: Uint8Array | string])[];
  /** Files and folders that nothing names any more. */
  replaced?: string[];
}

/**
 * Stores files together with the row that names them. The files lie on the disk before the row counts, and
 * those that they replace go last. So a power cut leaves the old ones or the new ones, whole.
 */
export function storeFiles<Named>(
  store: Store,
  { row, files, replaced = [] }: Stored<Named>,
): Named {
  const named = store.transaction(() => {
    const named = row();
    for (const [path, bytes] of files(named)) {
      if (bytes === undefined) flush(path);
      else write(path, bytes);
    }
    return named;
  });
  for (const path of replaced) rmSync(path, { recursive: true, force: true });
  return named;
}

function write(path: string, bytes: Uint8Array | string): void {
  mkdirSync(dirname(path), { recursive: true });
  try {
    writeFileSync(path, bytes, { flush: true });
  } catch (error) {
    // On a full disk, half a file would take the last room.
    rmSync(path, { force: true });
    throw error;
  }
}

function flush(path: string): void {
  // Windows flushes only what may be written.
  const file = openSync(path, 'r+');
  try {
    fsyncSync(file);
  } finally {
    closeSync(file);
  }
}
