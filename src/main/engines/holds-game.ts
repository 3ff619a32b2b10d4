import { existsSync, readdirSync } from 'node:fs';
import { dirname, join } from 'node:path';

/**
 * Whether a folder is a game of its own. The first game may be the games folder itself, and then the
 * later ones lie inside it.
 */
export function holdsGame(folder: string): boolean {
  if (existsSync(join(folder, 'project.godot'))) return true;
  // Scripts without a project belong to the game around them, even if they were once opened by mistake.
  return existsSync(join(folder, '.bvl')) && !readdirSync(folder).some(isGodotFile);
}

export function isGodotFile(path: string): boolean {
  return /\.(?:gd|tscn)$/i.test(path);
}

/** The folder of the game that this one is only a part of; null when it is none, or a game itself. */
export function gameAround(folder: string): string | null {
  for (let at = folder; ; at = dirname(at)) {
    if (existsSync(join(at, 'project.godot'))) return at === folder ? null : at;
    if (at === dirname(at)) return null;
  }
}
