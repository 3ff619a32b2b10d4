import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';

/** A record that lives in memory and is written whole after each change. */
export interface StateFile<T> {
  readonly data: T;
  save(): void;
}

export function openStateFile<T extends object>(file: string, empty: T): StateFile<T> {
  const data = { ...empty, ...read<T>(file) };
  return {
    data,
    save() {
      mkdirSync(dirname(file), { recursive: true });
      writeFileSync(`${file}.tmp`, JSON.stringify(data));
      renameSync(`${file}.tmp`, file);
    },
  };
}

function read<T>(file: string): Partial<T> {
  let text: string;
  try {
    text = readFileSync(file, 'utf8');
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return {};
    throw error;
  }
  try {
    return JSON.parse(text) as Partial<T>;
  } catch {
    renameSync(file, `${file}.bad`);
    return {};
  }
}
