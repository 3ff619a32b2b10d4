// Modules of the application for the scripts, which run before there is a build.
import { join } from 'node:path';
import { ROOT } from './install.mjs';

/** `path` lies below `src`; what it imports must be its own or Node's. */
export async function sourceModule(...path) {
  // Loaded on demand: a script may import this file before the packages are there.
  const { build } = await import('esbuild');
  const { outputFiles } = await build({
    entryPoints: [join(ROOT, 'src', ...path)],
    bundle: true,
    platform: 'node',
    format: 'esm',
    write: false,
  });
  const code = Buffer.from(outputFiles[0].contents).toString('base64');
  return import(`data:text/javascript;base64,${code}`);
}
