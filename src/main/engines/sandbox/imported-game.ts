import { existsSync } from 'node:fs';
import { join } from 'node:path';

/** Lies in games that were made from a Roblox game; these are too big for an account. */
export const IMPORT_MARK = 'vellumo-import.json';
/** What the import brought, often thousands of files. */
const FOLDERS = ['original', 'rbxassets', 'addons/quarnel'];
const PLACE = 'place.json';

/**
 * Whether the import from Roblox brought what lies at a path of the game. It takes no room from what is
 * built on top of it, and so nothing new may be put into its folders.
 */
export function cameWithImport(root: string, path: string): boolean {
  // On Windows another case names the same folder.
  const name = path.toLowerCase();
  const isPart = name === PLACE || FOLDERS.some((folder) => `${name}/`.startsWith(`${folder}/`));
  return isPart && existsSync(join(root, IMPORT_MARK));
}
