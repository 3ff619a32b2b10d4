// One folder for all that the tests or benches of a run leave behind, also those that break off.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/** Answers what removes it. */
export default function useRunFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'brimvale-run-'));
  // Each system asks another of these for its temporary folder.
  for (const name of ['TMPDIR', 'TEMP', 'TMP']) process.env[name] = folder;
  // Games keep their scores there.
  process.env.XDG_DATA_HOME = join(folder, 'data');
  // Without a graphics card, working out a 3D game's shaders takes longer than drawing its picture.
  process.env.MESA_SHADER_CACHE_DIR = join(folder, 'shaders');
  return () => rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
}
