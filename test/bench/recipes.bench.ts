import { openDisplay } from '../helpers/display';
import { newFolder } from '../helpers/folder';
import { openStage, perform } from '../recipes/stage';
import type { Report } from './report';

/** The whole games with the most to draw. */
const GAMES = ['block_world', 'battle_royale', 'tower_defense'];

/** How fast whole games draw without a graphics card, beside the bare Baseplate. */
export default async function recipes(report: Report): Promise<void> {
  const stage = openStage('test/recipes');
  const games = GAMES.filter((id) => stage.recipes.some((recipe) => recipe.id === id));
  const display = await openDisplay();
  try {
    const view = { pictures: newFolder(), env: display.env };
    const told = await perform(stage.root, ['time:', ...games.map((id) => `time:${id}`)], view);
    const frameMs = (id: string) => {
      const text = told.get(`time:${id}`) ?? '';
      const ms = Number(/^FRAME (.+)$/m.exec(text)?.[1]);
      if (!ms) throw new Error(`${id}: ${text}`);
      return ms;
    };
    const bare = frameMs('');
    report('Baseplate, frames a second', 1000 / bare, '');
    for (const id of games) {
      report(`${id} in mid-game, frames a second`, 1000 / frameMs(id), '');
      report(
        `${id} in mid-game, beside the bare Baseplate`,
        frameMs(id) / bare,
        'times',
        'at most 3',
      );
    }
  } finally {
    display.close();
  }
}
