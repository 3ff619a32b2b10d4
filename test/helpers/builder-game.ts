import { ensureKit, getStarter, pickStarterId } from '../../src/main/content';
import { installGodot, installNeeds } from '../../src/main/content/recipes/install';
import { defaultLibrary } from '../../src/main/content/recipes/library';
import { gameFiles, sceneCalls } from '../../src/server/ai/builder/godot/project';
import type { Settings } from '../../src/server/ai/builder/settings';
import { changeGame, newGame } from '../../src/server/ai/builder/wish';
import { writeFiles } from './folder';

/**
 * Writes the game that the small builder makes of a wish, and of changes to it, on its starter; without a
 * wish only the Baseplate. `autoload` is a script that runs beside it.
 */
export function writeBuilderGame(
  root: string,
  wish: string,
  { autoload, changes = [] }: { autoload: Record<string, string>; changes?: string[] },
): void {
  const starter = pickStarterId(wish);
  const depth = starter === 'godot-baseplate' ? '3d' : '2d';
  const files: Record<string, string> = { ...ensureKit(getStarter(starter)!, depth).files };
  if (wish) {
    const first = newGame(wish);
    const game = changes.reduce((before, change) => changeGame(before, change).settings, first);
    Object.assign(files, gameFiles(game, depth), recipeFiles(game));
    for (const { args } of sceneCalls(files['main.tscn']!, depth)) {
      const { path, content, find, replace } = args as Record<string, string>;
      files[path!] = content ?? files[path!]!.replace(find!, () => replace!);
    }
  }
  const [script] = Object.keys(autoload).slice(-1);
  files['project.godot'] += `\n[autoload]\n\nBot="*res://${script}"\n`;
  writeFiles(root, { ...files, ...autoload });
}

/** The recipes that play along in a game, as the builder has them installed. */
function recipeFiles({ PIECES }: Settings): Record<string, string> {
  const files: Record<string, string> = {};
  const folder = {
    read_file: ({ path }: { path: string }) => files[path] ?? '',
    write_file({ path, content }: { path: string; content: string }) {
      files[path] = content;
    },
  };
  for (const { script } of PIECES) {
    const recipe = defaultLibrary().find('godot', script.replace('.gd', ''));
    if (!recipe || script.includes('/')) continue;
    installGodot(recipe, folder);
    installNeeds(defaultLibrary(), recipe, folder, new Set());
  }
  return files;
}
