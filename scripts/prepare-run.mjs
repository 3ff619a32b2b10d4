// What tests and benches need before they run: the application as its sources are now, and one folder for
// all that they leave behind.
import { mkdirSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { bundle, isAlive } from './build.mjs';
import { buildQuarnel } from './build-quarnel.mjs';
import { ROOT } from './install.mjs';

const BUILDS = join(ROOT, '.cache', 'runs');

/** Answers what takes both away again. */
export default async function prepareRun() {
  mkdirSync(BUILDS, { recursive: true });
  // Each build is named after its run, and a run that was cut off has left its own.
  for (const pid of readdirSync(BUILDS)) if (!isAlive(Number(pid))) remove(join(BUILDS, pid));
  const build = join(BUILDS, String(process.pid));
  await bundle(build);
  buildQuarnel();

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
    remove(build);
    remove(left);
  };
}

function remove(folder) {
  rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
}
