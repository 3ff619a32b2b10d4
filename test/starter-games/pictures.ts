import { join } from 'node:path';
import { GAMES } from '../../src/main/content';
import { openDisplay } from '../helpers/display';
import { playStarterGame } from './stage';

/** Plays ready-to-play games and takes pictures of them into a folder; answers what went wrong in each. */
export async function takeCards(projectRoot: string, pictures: string, wanted: string[]) {
  const ids = wanted.length > 0 ? wanted : GAMES.map(({ id }) => id);
  const display = await openDisplay();
  try {
    const options = {
      tests: join(projectRoot, 'test'),
      recipes: join(projectRoot, 'src', 'main', 'content', 'recipes'),
      pictures,
      env: display.env,
    };
    const errors: [string, string][] = [];
    for (const id of ids) errors.push([id, await playStarterGame(id, options)]);
    return errors;
  } finally {
    display.close();
  }
}
