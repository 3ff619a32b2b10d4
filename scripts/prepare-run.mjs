// What tests and benches need before they run: the application as its sources are now, and one folder for
// all that they leave behind.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildProject } from './build.mjs';
import { ROOT } from './install.mjs';

/** Answers what takes both away again. */
export default async function prepareRun() {
  const build = join(ROOT, '.cache', `run-${process.pid}`);
  await buildProject(build);
  const left = mkdtempSync(join(tmpdir(), 'brimvale-run-'));
  Object.assign(process.env, {
    BVL_BUILD: build,
    // Each system asks another of these for its temporary folder.
    TMPDIR: left,
    TEMP: left,
    TMP: left,
    // Games keep their scores there.
    XDG_DATA_HOME: join(left, 'data'),
    // Without a graphics card, working out a 3D game's shaders takes longer than drawing its picture.
    MESA_SHADER_CACHE_DIR: join(left, 'shaders'),
  });
  return () => {
    for (const folder of [build, left]) {
      rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
    }
  };
}
