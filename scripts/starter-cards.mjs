// `node scripts/starter-cards.mjs sg-obby sg-farm`, or without names for all: plays the ready-to-play games
// and takes the pictures of their cards. Larger pictures of each play lie in .cache/starter-games.
import { copyFileSync, existsSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build } from 'esbuild';
import { ROOT } from './install.mjs';

const out = join(ROOT, '.cache', 'starter-cards.mjs');
await build({
  entryPoints: [join(ROOT, 'test', 'starter-games', 'pictures.ts')],
  outfile: out,
  bundle: true,
  platform: 'node',
  format: 'esm',
  packages: 'external',
  logLevel: 'warning',
});
const { takeCards } = await import(pathToFileURL(out).href);
const pictures = join(ROOT, '.cache', 'starter-games');
const cards = join(ROOT, 'src', 'renderer', 'ready-games', 'pictures');
for (const [id, errors] of await takeCards(ROOT, pictures, process.argv.slice(2))) {
  console.log(`${id}: ${errors || 'no errors'}`);
  const card = join(pictures, `${id}.jpg`);
  if (existsSync(card)) copyFileSync(card, join(cards, `${id}.jpg`));
}
