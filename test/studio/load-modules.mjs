// Modules of the application and of the tests for the programs of this folder, which run without a build.
import { rmSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build } from 'esbuild';

export const root = join(import.meta.dirname, '..', '..');

/** Gives what these lines export, which name files from the project's folder on. */
export async function loadModules(contents) {
  const built = join(root, '.cache', `studio-${process.pid}.mjs`);
  await build({
    stdin: { contents, resolveDir: root },
    outfile: built,
    bundle: true,
    platform: 'node',
    format: 'esm',
    packages: 'external',
  });
  try {
    return await import(pathToFileURL(built).href);
  } finally {
    rmSync(built);
  }
}
