import { colourPlayer } from '../../../common/character-look';
import { ensureKit } from '../player-kit/ensure-kit';
import type { ProjectFiles } from '../project-files';
import { defaultLibrary, type RecipeLibrary } from '../recipes/library';
import { BASE_3D, getStarter } from '../starters/starters';
import { withOwnUserFolder } from '../starters/user-folder';
import { byId } from './games';

/** The line of the Baseplate's main script that puts the player on the spawn: the game begins after it. */
const ANCHOR = '\tplayer.set_spawn(spawn.global_position + Vector3(0, 0.25, 0))\n';

const DEEPEST = 6;
const SAVE_KEY_MAX = 100;
/** For a game in which the USE button would do nothing. */
const HIDE_USE = '\tget_tree().set_group("touch_controls", "use_label", "")\n';
const ADD_WORLD = 'level.add_child(world)';

interface MakeFilesOptions {
  /** The new game's id in My games. */
  projectId?: string;
  /** The colours of the player's character, as the account has them. */
  avatar?: unknown;
}

type Recipes = Pick<RecipeLibrary, 'list'>;

/** The files of these recipes and of all that they need. */
export function kitFiles(library: Recipes, ids: readonly string[]): ProjectFiles {
  const recipes = new Map(library.list('godot').map((recipe) => [recipe.id, recipe]));
  const taken = new Set<string>();
  const files: Record<string, string> = {};
  const take = (id: string, depth: number) => {
    if (taken.has(id) || depth > DEEPEST) return;
    taken.add(id);
    const recipe = recipes.get(id);
    if (!recipe?.file) throw new Error(`starter game kit missing: ${id}`);
    files[recipe.file] = recipe.code;
    for (const need of recipe.needs) take(need, depth + 1);
  };
  for (const id of ids) take(id, 0);
  return files;
}

/** A whole game: the Baseplate with its built-in player, the recipes, and the lines that place them. */
export function makeFiles(
  id: string,
  base: ProjectFiles,
  library: Recipes,
  extra: readonly string[] = [],
  { projectId, avatar }: MakeFilesOptions = {},
): ProjectFiles {
  const game = byId(id);
  if (!game) throw new Error(`no starter game ${id}`);
  const main = base['main.gd'] ?? '';
  if (!main.includes(ANCHOR)) throw new Error('3D Baseplate main.gd has no player spawn line');
  const kits = kitFiles(library, game.kits);
  const lines = [...game.lines, ...extra];
  const hasUse = Object.values(kits).some((text) => text.includes('"interact"'));
  if (id === 'sg-block-world' && projectId) {
    // Each copy of the world keeps its own island.
    const key = `island_${projectId.replace(/[^\w-]/g, '_').slice(0, SAVE_KEY_MAX)}`;
    lines.splice(lines.indexOf(ADD_WORLD), 0, `world.save_key = "${key}"`);
  }
  const added = lines.map((line) => `\t${line}\n`).join('');
  const files = {
    ...base,
    ...kits,
    'main.gd': main.replace(
      ANCHOR,
      () => (hasUse ? '' : HIDE_USE) + showKeys(game.keys) + ANCHOR + added,
    ),
  };
  return colourPlayer(files, avatar);
}

function showKeys(own?: string): string {
  const look = 'Hold the right mouse button: look around';
  const keys = ['WASD: walk', 'Space: jump', own, look].filter(Boolean).join('   ');
  return `\tget_tree().call_group("touch_controls", "show_keys", "${keys}")\n`;
}

/** The same as a game of a player's own: what is saved in it stays apart from other copies. */
export function newStarterGame(id: string, options: MakeFilesOptions = {}): ProjectFiles {
  const base = ensureKit(getStarter(BASE_3D)!, '3d').files;
  const files = makeFiles(id, base, defaultLibrary(), [], options);
  // Its window bears this name.
  const name = `config/name=${JSON.stringify(byId(id)!.label)}`;
  const project = files['project.godot']!.replace(/^config\/name=.*$/m, () => name);
  return { ...files, 'project.godot': withOwnUserFolder(project) };
}
