// The application as its sources are now, for the tests and benches that start it or open its page.
import { rmSync } from 'node:fs';
import { join } from 'node:path';
import { bundle } from './build.mjs';
import { ownFolder, ROOT } from './install.mjs';

const BUILDS = join(ROOT, '.cache', 'runs');

/** Answers what takes the build away again; nothing when this run has it already. */
export default async function prepareBuild() {
  if (process.env.BVL_BUILD === join(BUILDS, `${process.pid}`)) return undefined;
  const build = ownFolder(BUILDS);
  await bundle(build);
  process.env.BVL_BUILD = build;
  return () => rmSync(build, { recursive: true, force: true, maxRetries: 5 });
}
