import { existsSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const HERE = dirname(fileURLToPath(import.meta.url));

/** The folder that holds the application's own files, in the source tree and in a built copy alike. */
export const APP_ROOT = findRoot(HERE);

/** A file that ships with the application, such as `appFile('resources', 'godot', 'player.gd')`. */
export function appFile(...parts: string[]): string {
  return join(APP_ROOT, ...parts);
}

/** A file of the same build as this module, such as `builtFile('renderer', 'index.html')`. */
export function builtFile(...parts: string[]): string {
  return join(HERE, '..', ...parts);
}

function findRoot(from: string): string {
  const above = dirname(from);
  return existsSync(join(from, 'package.json')) || above === from ? from : findRoot(above);
}
