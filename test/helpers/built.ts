import { join } from 'node:path';

/** A file of the application as this run has built it. */
export function built(...path: string[]): string {
  const build = process.env.BVL_BUILD;
  if (!build)
    throw new Error('This run has no build: name the test in NEED_BUILD, vitest.config.ts.');
  return join(build, ...path);
}
