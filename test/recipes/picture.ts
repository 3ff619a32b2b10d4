import { copyFileSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { openDisplay } from '../helpers/display';
import { openStage, perform } from './stage';

/**
 * Takes pictures of recipes in play, and answers what went wrong in each job. The scripts lie beside the
 * pictures as a game gets them: Godot counts their lines.
 */
export async function takePictures(projectRoot: string, names: string[]) {
  const stage = openStage(join(projectRoot, 'test', 'recipes'));
  const jobs = names.map((name) => (stage.plays.includes(name) ? `play:${name}` : name));
  const pictures = join(projectRoot, '.cache', 'recipes');
  mkdirSync(pictures, { recursive: true });
  for (const id of names.flatMap((name) => name.split('+'))) {
    copyFileSync(join(stage.root, `${id}.gd`), join(pictures, `${id}.gd`));
  }
  const display = await openDisplay();
  try {
    return await perform(stage.root, jobs, { pictures, env: display.env });
  } finally {
    display.close();
  }
}
