import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { extname, join } from 'node:path';
import type { Engine } from '../../../common/settings';
import { builtFile } from '../../app-files';
import { findRecipe } from './find-recipe';
import { FORMAT, parseRecipe, type Recipe } from './recipe';

/** A supplier of recipes, such as the folders that ship with the application. */
export interface RecipeSource {
  name: string;
  recipes(): readonly Recipe[];
}

export interface RecipeLibrary {
  /** The names of its sources, in order. */
  sources: string[];
  list(engine: Engine): Recipe[];
  /** Takes loose names. */
  find(engine: Engine, name: string): Recipe | undefined;
}

export const RECIPE_DIR = builtFile('main', 'content', 'recipes');

const FOLDERS: readonly { engine: Engine; ending: string }[] = [
  { engine: 'roblox', ending: '.luau' },
  { engine: 'godot', ending: '.gd' },
];

/**
 * The text of a recipe. A game gets it as one file without modules, so what many recipes are written with is
 * put into each of them: a line `--+ each` stands for `helpers/each.luau`, and `#+ prompt` for
 * `helpers/prompt.gd`.
 */
function withHelpers(folder: string, file: string): string {
  const text = readFileSync(join(folder, file), 'utf8');
  return text.replace(/^(?:--|#)\+ ([\w-]+)\r?$/gm, (_, name) =>
    withHelpers(folder, join('helpers', name + extname(file))).trimEnd(),
  );
}

/** The recipes of a folder, read once. One bad file is an error for all: it would ship that way. */
export function localSource(dir = RECIPE_DIR): RecipeSource {
  const name = 'local';
  let kept: Recipe[] | undefined;
  const read = () =>
    FOLDERS.flatMap(({ engine, ending }) => {
      const folder = join(dir, engine);
      if (!existsSync(folder)) return [];
      return readdirSync(folder)
        .filter((file) => file.endsWith(ending))
        .sort()
        .map((file) => parseRecipe(withHelpers(folder, file), engine, file, name));
    });
  return {
    name,
    recipes() {
      kept ??= read();
      return kept;
    },
  };
}

/** Where two sources have a recipe, the earlier source's counts. */
export function createLibrary(sources: readonly RecipeSource[] = [localSource()]): RecipeLibrary {
  const list = (engine: Engine) => {
    const found = new Map<string, Recipe>();
    for (const recipe of sources.flatMap((source) => source.recipes())) {
      const wanted = recipe.engine === engine && recipe.format === FORMAT;
      if (wanted && !found.has(recipe.id)) found.set(recipe.id, recipe);
    }
    return [...found.values()];
  };
  return {
    sources: sources.map(({ name }) => name),
    list,
    find: (engine, name) => findRecipe(list(engine), name),
  };
}

let shared: RecipeLibrary | undefined;

/** The one library of the application. */
export function defaultLibrary(): RecipeLibrary {
  shared ??= createLibrary();
  return shared;
}

export function idsOf(library: RecipeLibrary, engine: Engine): string {
  return library
    .list(engine)
    .map(({ id }) => id)
    .join(', ');
}

/**
 * The line of the system prompt that names every recipe of the engine; empty where there is none. It
 * is the same for every Build, which keeps the AI provider's prompt cache warm.
 */
export function recipePrompt(engine: Engine, library = defaultLibrary()): string {
  const ids = idsOf(library, engine);
  if (!ids) return '';
  const name = engine === 'godot' ? 'Godot' : 'Roblox';
  const again =
    engine === 'godot'
      ? ' Called again for a recipe that the game has, it changes nothing and tells the options in a few lines: do not read the long file for them.'
      : '';
  return `get_recipe has tested ${name} building blocks: ${ids}. install=true adds several in one round; then only place, connect or tweak.${again}`;
}
