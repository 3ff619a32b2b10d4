import { existsSync } from 'node:fs';
import { join } from 'node:path';

/**
 * Whether a folder is a game of its own. The first game may be the games folder itself, and then the
 * later ones lie inside it.
 */
export function holdsGame(folder: string): boolean {
  return existsSync(join(folder, 'project.godot')) || existsSync(join(folder, '.bvl'));
}
