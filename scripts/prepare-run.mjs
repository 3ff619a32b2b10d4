// What every test and bench needs before it runs: one folder for all that they leave behind, and the library
// that imported Roblox games want.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildQuarnel } from './build-quarnel.mjs';

/** Answers what takes the folder away again. */
export default function prepareRun() {
  buildQuarnel();
  const left = mkdtempSync(join(tmpdir(), 'brimvale-run-'));
  Object.assign(process.env, {
    // Each system asks another of these for its temporary folder.
    TMPDIR: left,
    TEMP: left,
    TMP: left,
    // Games keep their scores there.
    XDG_DATA_HOME: join(left, 'data'),
    // Without a graphics card, working out a 3D game's shaders takes longer than drawing its picture.
    MESA_SHADER_CACHE_DIR: join(left, 'shaders'),
  });
  return () => rmSync(left, { recursive: true, force: true, maxRetries: 5 });
}
