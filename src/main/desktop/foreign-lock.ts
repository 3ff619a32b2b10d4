import { readlinkSync, rmSync } from 'node:fs';
import { hostname } from 'node:os';
import { join } from 'node:path';

/**
 * A browser that was killed leaves a lock in its profile with the computer's name and its own number. It
 * clears that away itself, unless the computer has another name since: then it opens no window ever again.
 */
export function removeForeignLock(profile: string): void {
  const lock = join(profile, 'SingletonLock');
  try {
    const owner = readlinkSync(lock).replace(/-\d+$/, '');
    if (owner !== hostname()) rmSync(lock);
  } catch {
    // There is none.
  }
}
