import { copyFile, cp, readFile } from 'node:fs/promises';
import { join, relative, sep } from 'node:path';
import { parseRecord } from '../../common/record';
import { slug } from './slug';

/** What only the import itself needs, and what Godot makes anew. */
const LEFT_OUT = ['original', '.godot', join('rbxassets', 'raw')];

/** Copies an imported game out: the place for Roblox Studio, and the project. Answers the new folder. */
export async function exportGame(gameDir: string, toDir: string): Promise<string> {
  const game = parseRecord(await readFile(join(gameDir, 'game.json'), 'utf8'));
  const name = slug(String(game.name ?? ''));
  const destination = join(toDir, `${name}-export`);
  await cp(gameDir, join(destination, 'vellumo-project'), {
    recursive: true,
    filter: (path) => {
      const inside = relative(gameDir, path);
      return !LEFT_OUT.some((folder) => inside === folder || inside.startsWith(folder + sep));
    },
  });
  const place = join(gameDir, 'original', `${game.placeId}.rbxl`);
  await copyFile(place, join(destination, `${name}.rbxl`));
  return destination;
}
