import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { ProjectFiles } from '../../content';
import type { FileSandbox, ListingEntry } from '../../engines';

const TEXT = /\.(?:gd|tscn|tres|godot|cfg|json|md|txt|gdshader|shader|csv|ini|gdignore)$/i;
/** What others wrote, and what was made from the game. */
const NOT_THE_GAME = new Set(['addons', 'bvl', 'node_modules', 'export', 'build']);
const DEPTH = 8;
const BYTES_MAX = 7_500_000;
const ENTRIES_MAX = 5000;

/** The texts that a Godot game is made of. */
export function projectTexts(sandbox: FileSandbox): ProjectFiles {
  const root = sandbox.ensureRoot();
  const entries: ListingEntry[] = [];
  sandbox.walk(root, entries, ENTRIES_MAX);

  const files: Record<string, string> = {};
  let room = BYTES_MAX;
  for (const { path, type, size = 0 } of entries) {
    if (type !== 'file' || !isOfGame(path) || size > room) continue;
    try {
      files[path] = readFileSync(join(root, path), 'utf8');
      room -= size;
    } catch {
      // Another program has it open; the next look finds it.
    }
  }
  return files;
}

function isOfGame(path: string): boolean {
  const folders = path.split('/').slice(0, -1);
  return (
    TEXT.test(path) &&
    folders.length <= DEPTH &&
    !folders.some((name) => name.startsWith('.') || NOT_THE_GAME.has(name))
  );
}
