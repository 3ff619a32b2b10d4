import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { cut } from '../../../common/cut';
import { parseRecord } from '../../../common/record';
import type { RemoteProject } from './remote-job';

/** The key of a Roblox place, by which the phone says which one a Build is for. */
const KEY = /^(?:place|name)-[A-Za-z0-9-]{1,70}$/;

/** The Roblox games that this computer has worked on, the newest first. */
export function listProjects(userData: string, most: number): RemoteProject[] {
  const folder = join(userData, 'game-memory');
  return filesIn(folder)
    .flatMap((file): RemoteProject[] => {
      // Memories without a place of their own have other names: nothing can be built there.
      const key = file.replace(/\.json$/, '');
      if (key === file || !KEY.test(key)) return [];
      const memory = read(join(folder, file));
      if (!memory || memory.engine === 'godot') return [];
      const { name, summary, updated } = memory;
      return [
        {
          key: KEY.test(String(memory.key)) ? String(memory.key) : key,
          name: cut(String(name || 'Roblox game'), 80),
          summary: cut(String(summary || ''), 400),
          updated: Number(updated) || 0,
        },
      ];
    })
    .sort((a, b) => b.updated - a.updated)
    .slice(0, most);
}

function filesIn(folder: string): string[] {
  try {
    return readdirSync(folder);
  } catch {
    return [];
  }
}

function read(file: string): Record<string, unknown> | null {
  try {
    return parseRecord(readFileSync(file, 'utf8'));
  } catch {
    return null;
  }
}
