import { mkdtempSync, realpathSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/** An empty folder, without links in its path. It goes with the run: no test has to remove it. */
export function newFolder(): string {
  return realpathSync(mkdtempSync(join(tmpdir(), 'brimvale-')));
}
