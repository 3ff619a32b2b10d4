import { existsSync } from 'node:fs';
import { join } from 'node:path';

/** Lies in games that were made from a Roblox game. */
export const IMPORT_MARK = 'vellumo-import.json';
/** What the import brought, often thousands of files. */
const FOLDERS = ['original', 'rbxassets', 'addons/quarnel'];
const PLACE = 'place.json';
/** What the import wrote down for itself: whose place it was, and what became of each piece. */
const NOTES = ['game.json', 'import-log.json', 'placeholders.json', 'srcmap.json'];

export function cameFromRoblox(root: string): boolean {
  return existsSync(join(root, IMPORT_MARK));
}

export function importNotes(root: string): string[] {
  return cameFromRoblox(root) ? NOTES : [];
}

/** Such a file tells the maker's account number on Roblox, so not even the AI gets to read it. */
export function isImportNote(root: string, path: string): boolean {
  // On Windows another case names the same file.
  return NOTES.includes(path.toLowerCase()) && cameFromRoblox(root);
}

/**
 * Whether the import from Roblox brought what lies at a path of the game. It takes no room from what is
 * built on top of it, and so nothing new may be put into its folders.
 */
export function cameWithImport(root: string, path: string): boolean {
  // On Windows another case names the same folder.
  const name = path.toLowerCase();
  const isPart = name === PLACE || FOLDERS.some((folder) => `${name}/`.startsWith(`${folder}/`));
  return isPart && cameFromRoblox(root);
}
