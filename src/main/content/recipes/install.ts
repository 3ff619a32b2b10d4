import { clip } from '../../../common/cut';
import { messageOf } from '../../../common/message-of';
import { isRecord } from '../../../common/record';
import { buildLuauArgs, pickLuauTool, resultText, type ToolConnection } from '../../engines';
import type { RecipeLibrary } from './library';
import { notTaken, overridesLua } from './luau-value';
import type { Recipe } from './recipe';

/** What an install needs of the sandbox of a game's folder. */
export interface RecipeFolder {
  read_file(args: { path: string }): unknown;
  write_file(args: { path: string; content: string }): unknown;
}

const DEEPEST_NEED = 4;
const MOST_TOLD = 8;
const STUDIO_TEXT = 400;

/** What Studio runs: the settings, then the recipe, which lays them over its own defaults. */
export function installCode(recipe: Recipe, settings: object): string {
  return `${overridesLua(recipe, settings)}\n${recipe.code}`;
}

export async function installRoblox(
  conn: ToolConnection,
  recipe: Recipe,
  settings: unknown,
): Promise<string> {
  const { id, config, use } = recipe;
  const tool = pickLuauTool(conn.tools ?? []);
  if (!tool) return `### ${id}: could not install (Studio has no Luau tool).`;
  // Settings that are no record are reported like an unknown one.
  const given = isRecord(settings)
    ? settings
    : { ...(settings != null && { [clip(JSON.stringify(settings), 80)]: '' }) };
  let text: string;
  try {
    const args = buildLuauArgs(tool, installCode(recipe, given));
    text = resultText(await conn.callTool(tool.name, args));
  } catch (error) {
    text = `ERROR: ${messageOf(error)}`;
  }

  const wrong = notTaken(recipe, given).slice(0, MOST_TOLD);
  const note =
    (wrong.length ? `\n(Not taken as given; instead: ${wrong.join('; ')}.)` : '') +
    unknownNote(
      Object.keys(given),
      config.map(({ name }) => name),
    );
  // The recipe's last line prints this, so it ran through.
  if (!new RegExp(`BVL_RECIPE_OK ${id}\\b`).test(text)) {
    return `### ${id}: install FAILED: ${text.slice(0, STUDIO_TEXT)}${note}`;
  }
  return `### ${id}: installed. ${text.trim().slice(0, STUDIO_TEXT)}\nHow it works: ${use}${note}`;
}

/** Tells the AI which of its settings nothing asks for; empty when there are none. */
export function unknownNote(given: string[], options: string[]): string {
  const unknown = given.filter((name) => !options.includes(name)).slice(0, MOST_TOLD);
  return unknown.length
    ? `\n(Ignored unknown config: ${unknown.join(', ')}. Options: ${options.join(', ')}.)`
    : '';
}

/** Writes a recipe's file into the project. What the player or the AI changed there stays. */
export function installGodot(recipe: Recipe, folder: RecipeFolder | null): string {
  const { id, title, use } = recipe;
  const path = recipeFile(recipe);
  const code = recipe.code.trim();
  if (!folder) {
    return `### ${id}: could not write files (no project folder). File res://${path}:\n${code}`;
  }
  const there = existingText(folder, path);
  if (there && there !== code) {
    return `### ${id}: res://${path} already exists with different content, so it was NOT overwritten. Use it as is, or write the recipe under another name. Use: ${use}`;
  }
  if (there) {
    return `### ${id}: res://${path} is already in the project (same tested code).\nUse: ${use}`;
  }
  try {
    folder.write_file({ path, content: recipe.code });
  } catch (error) {
    return `### ${id}: could not write res://${path}: ${messageOf(error)}`;
  }
  return `### ${id}: wrote res://${path} (tested; builds its own nodes). ${title}.\nUse: ${use}`;
}

/** Adds whatever a recipe needs, depth first. `done` holds the ids that this call has seen to. */
export function installNeeds(
  library: RecipeLibrary,
  recipe: Recipe,
  folder: RecipeFolder | null,
  done: Set<string>,
  depth = 0,
): string {
  done.add(recipe.id);
  if (!folder || depth > DEEPEST_NEED) return '';
  let text = '';
  for (const id of recipe.needs) {
    if (done.has(id)) continue;
    done.add(id);
    const need = library.list('godot').find((other) => other.id === id);
    if (!need) {
      text += `\n(needs ${id}: not in the library)`;
      continue;
    }
    const part = installGodot(need, folder);
    const isThere = part.includes('wrote res') || part.includes('already in the project');
    text += isThere
      ? `\nAlso added res://${recipeFile(need)} (${id}, needed by ${recipe.id}).`
      : `\n${part.split('\n', 1)[0]}`;
    text += installNeeds(library, need, folder, done, depth + 1);
  }
  return text;
}

export function recipeFile({ file, id }: Recipe): string {
  return file ?? `${id}.gd`;
}

function existingText(folder: RecipeFolder, path: string): string {
  try {
    const reply = folder.read_file({ path });
    const text = typeof reply === 'string' ? reply : Object(reply).content;
    return String(text ?? '').trim();
  } catch {
    return '';
  }
}
