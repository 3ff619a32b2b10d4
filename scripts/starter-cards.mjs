// `node scripts/starter-cards.mjs sg-obby sg-farm`, or without names for all: plays the ready-to-play games
// and takes the pictures of their cards. Larger pictures of each play lie in .cache/starter-games.
import { copyFileSync, existsSync } from 'node:fs';
import { join } from 'node:path';
import { ROOT } from './install.mjs';
import { withTestModule } from './test-module.mjs';

const pictures = join(ROOT, '.cache', 'starter-games');
const cards = join(ROOT, 'src', 'renderer', 'starter-games', 'pictures');
await withTestModule(['starter-games', 'pictures.ts'], async ({ takeCards }) => {
  for (const [id, errors] of await takeCards(ROOT, pictures, process.argv.slice(2))) {
    console.log(`${id}: ${errors || 'no errors'}`);
    const card = join(pictures, `${id}.jpg`);
    if (existsSync(card)) copyFileSync(card, join(cards, `${id}.jpg`));
  }
});
