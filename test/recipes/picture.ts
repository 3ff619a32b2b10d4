import { join } from 'node:path';
import { openDisplay } from '../helpers/display';
import { openStage, perform } from './stage';

/** Takes pictures of recipes in play, and answers what went wrong in each job. */
export async function takePictures(projectRoot: string, names: string[]) {
  const stage = openStage(join(projectRoot, 'test', 'recipes'));
  const jobs = names.map((name) => (stage.plays.includes(name) ? `play:${name}` : name));
  const display = await openDisplay();
  try {
    const pictures = join(projectRoot, '.cache', 'recipes');
    return await perform(stage.root, jobs, { pictures, env: display.env });
  } finally {
    display.close();
  }
}
