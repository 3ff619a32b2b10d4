import { cpSync } from 'node:fs';
import { join } from 'node:path';
import { newStarterGame } from '../../src/main/content';
import { folderWith } from '../helpers/folder';
import { perform, type ViewOptions } from '../recipes/stage';

/** A ready-to-play game in a folder, as a player gets it. */
export function openStarterGame(id: string): string {
  return folderWith(newStarterGame(id));
}

/** Plays it as its play in `plays` says; answers what went wrong. `tests`: the `test` folder. */
export async function playStarterGame(
  id: string,
  { tests = join(import.meta.dirname, '..'), ...options }: ViewOptions & { tests?: string } = {},
): Promise<string> {
  const root = openStarterGame(id);
  cpSync(join(tests, 'recipes', 'stage'), root, { recursive: true });
  cpSync(join(tests, 'starter-games', 'card.gd'), join(root, 'card.gd'));
  cpSync(join(tests, 'starter-games', 'plays', `${id}.gd`), join(root, 'plays', `${id}.gd`));
  const errors = await perform(root, [`play:${id}`], options);
  return [errors.get(`play:${id}`) ?? 'It did not begin.', errors.get('the end')].join('\n').trim();
}
