// Runs every test/bench/*.bench.ts, one after another, and prints one figure a line.
// `npm run bench -- undo web` runs only those whose names hold one of the words.
import { mkdirSync, readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build } from 'esbuild';
import { buildProject } from './build.mjs';

const root = join(import.meta.dirname, '..');
const out = join(root, '.cache', `bench-${process.pid}`);
const wanted = process.argv.slice(2);
const benches = readdirSync(join(root, 'test', 'bench'))
  .filter((file) => file.endsWith('.bench.ts'))
  .filter((file) => wanted.length === 0 || wanted.some((word) => file.includes(word)));

const report = (name, value, unit, aim) => {
  const figure = value < 10 ? value.toFixed(2) : Math.round(value).toString();
  console.log(`${name}: ${figure} ${unit}${aim ? ` (aim: ${aim})` : ''}`);
};

process.env.BVL_BUILD = join(root, '.cache', 'test-build');
// Games keep their scores there.
process.env.XDG_DATA_HOME = join(out, 'data');
mkdirSync(join(root, '.cache'), { recursive: true });
await buildProject(process.env.BVL_BUILD);

try {
  for (const file of benches) {
    await build({
      entryPoints: [join(root, 'test', 'bench', file)],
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
} finally {
  rmSync(out, { recursive: true, force: true });
}
process.exit(0);
