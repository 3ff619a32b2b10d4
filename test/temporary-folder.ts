import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/** One folder for all that the tests of a run leave behind; it goes with the run. */
export default function temporaryFolder(): () => void {
  const folder = mkdtempSync(join(tmpdir(), 'brimvale-tests-'));
  process.env.TMPDIR = folder;
  // Games keep their scores there.
  process.env.XDG_DATA_HOME = join(folder, 'data');
  return () => rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
}
