// `npm run bench`: runs every test/bench/*.bench.ts, one after another, and prints one figure a line.
// `npm run bench -- undo web` runs only those whose names hold one of the words.
import { cpSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { installPackages, ROOT } from './install.mjs';

installPackages();
const { setUpForTests } = await import('./set-up/programs.mjs');
await setUpForTests();
const { default: prepareRun } = await import('./prepare-run.mjs');
const { default: prepareBuild } = await import('./prepare-build.mjs');
const { build } = await import('esbuild');

const wanted = process.argv.slice(2);
const benches = readdirSync(join(ROOT, 'test', 'bench'))
  .filter((file) => file.endsWith('.bench.ts'))
  .filter((file) => wanted.length === 0 || wanted.some((word) => file.includes(word)));

const report = (name, value, unit, aim) => {
  const isWhole = Number.isInteger(value) || value >= 10;
  const figure = isWhole ? Math.round(value).toString() : value.toFixed(2);
  console.log(`${name}: ${`${figure} ${unit}`.trim()}${aim ? ` (aim: ${aim})` : ''}`);
};

let failed = false;
const cleanUps = [prepareRun(), await prepareBuild()];
const out = join(process.env.BVL_BUILD, 'bench');
try {
  // The local server looks for them beside its code.
  cpSync(join(process.env.BVL_BUILD, 'server', 'games'), join(out, 'games'), { recursive: true });
  for (const file of benches) {
    // One that fails keeps nobody from the figures of the others.
    await run(file).catch((error) => {
      console.error(`${file}:`, error);
      failed = true;
    });
  }
} finally {
  for (const cleanUp of cleanUps) cleanUp();
}
process.exit(failed ? 1 : 0);

async function run(file) {
  await build({
    entryPoints: [join(ROOT, 'test', 'bench', file)],
    outdir: out,
    bundle: true,
    platform: 'node',
    format: 'esm',
    packages: 'external',
    outExtension: { '.js': '.mjs' },
    logLevel: 'warning',
  });
  const bench = await import(pathToFileURL(join(out, file.replace(/\.ts$/, '.mjs'))).href);
  await bench.default(report);
}
