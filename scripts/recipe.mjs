// `node scripts/recipe.mjs coin vehicle door+pet`: plays Godot recipes alone or together, prints what goes
// wrong, and puts pictures of them into .cache/recipes. A recipe with a play in test/recipes/plays performs it.
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build } from 'esbuild';
import { ROOT } from './install.mjs';
import prepareRun from './prepare-run.mjs';

const cleanUp = await prepareRun();
try {
  const out = join(process.env.BVL_BUILD, 'recipes', 'picture.mjs');
  await build({
    entryPoints: [join(ROOT, 'test', 'recipes', 'picture.ts')],
    outfile: out,
    bundle: true,
    platform: 'node',
    format: 'esm',
    packages: 'external',
    logLevel: 'warning',
  });
  const { takePictures } = await import(pathToFileURL(out).href);
  for (const [job, errors] of await takePictures(ROOT, process.argv.slice(2))) {
    console.log(`${job}: ${errors || 'no errors'}`);
  }
  console.log('The pictures lie in .cache/recipes.');
} finally {
  cleanUp();
}
