import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

// Beside this file in the source tree, beside the bundled server in a built copy.
const GAMES = fileURLToPath(new URL('./games', import.meta.url));

/** What has outgrown a file is a folder of the same name: its files follow each other. */
export function template(...path: string[]): string {
  const whole = join(GAMES, ...path);
  if (!statSync(whole).isDirectory()) return readFileSync(whole, 'utf8');
  // As far apart as functions are in that language.
  const gap = whole.endsWith('.gd') ? '\n\n' : '\n';
  return templateNames(...path)
    .map((name) => template(...path, name))
    .join(gap);
}

export function templateNames(...folder: string[]): string[] {
  return readdirSync(join(GAMES, ...folder)).sort();
}
