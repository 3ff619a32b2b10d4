import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

// Beside this file in the source tree, beside the bundled server in a built copy.
const GAMES = fileURLToPath(new URL('./games', import.meta.url));

export function template(...path: string[]): string {
  return readFileSync(join(GAMES, ...path), 'utf8');
}

export function templateNames(...folder: string[]): string[] {
  return readdirSync(join(GAMES, ...folder)).sort();
}
