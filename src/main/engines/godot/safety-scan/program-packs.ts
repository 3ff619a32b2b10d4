import { closeSync, openSync, readSync, realpathSync } from 'node:fs';
import { basename, parse } from 'node:path';

/**
 * Godot starts the packed game that is named after its own program, wherever it is started. Answers
 * whether a file in that folder is one. A start script hides which program it starts; then every
 * pack may be one, but for the name under which players export their games.
 */
export function programPacks(programs: readonly string[]): (file: string) => boolean {
  const names = programs.map(nameOfProgram);
  const packs = new Set(names.flatMap((name) => (name ? [name, parse(name).name] : [])));
  return (file) => {
    const { name, ext } = parse(file.toLowerCase());
    if (ext !== '.pck') return false;
    return packs.has(name) || (names.includes(null) && name !== 'index');
  };
}

function nameOfProgram(program: string): string | null {
  let handle: number | undefined;
  try {
    const file = realpathSync(program);
    handle = openSync(file, 'r');
    const start = Buffer.alloc(2);
    readSync(handle, start, 0, 2, 0);
    return start.toString() === '#!' ? null : basename(file).toLowerCase();
  } catch {
    return null;
  } finally {
    if (handle !== undefined) closeSync(handle);
  }
}
