// The application as its sources are now, for the tests and benches that start it or open its page.
import { mkdirSync, readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { bundle, isAlive } from './build.mjs';
import { ROOT } from './install.mjs';

const BUILDS = join(ROOT, '.cache', 'runs');

/** Answers what takes the build away again; nothing when this run has it already. */
export default async function prepareBuild() {
  const build = join(BUILDS, String(process.pid));
  if (process.env.BVL_BUILD === build) return undefined;
  mkdirSync(BUILDS, { recursive: true });
  // Each build is named after its run, and a run that was cut off has left its own.
  for (const pid of readdirSync(BUILDS)) if (!isAlive(Number(pid))) remove(join(BUILDS, pid));
  await bundle(build);
  process.env.BVL_BUILD = build;
  return () => remove(build);
}

function remove(folder) {
  rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
}
