// Modules of the tests for the scripts that play games and take pictures.
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build } from 'esbuild';
import { ROOT } from './install.mjs';
import prepareBuild from './prepare-build.mjs';
import prepareRun from './prepare-run.mjs';

/** Gives `work` the module at this path below `test`, beside a fresh build of the application. */
export async function withTestModule(path, work) {
  const cleanUps = [prepareRun(), await prepareBuild()];
  try {
    const outfile = join(process.env.BVL_BUILD, 'pictures', 'module.mjs');
    await build({
      entryPoints: [join(ROOT, 'test', ...path)],
      outfile,
      bundle: true,
      platform: 'node',
      format: 'esm',
      packages: 'external',
      logLevel: 'warning',
    });
    await work(await import(pathToFileURL(outfile).href));
  } finally {
    for (const cleanUp of cleanUps) cleanUp();
  }
}
