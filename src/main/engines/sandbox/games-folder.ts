import { existsSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';

const ONEDRIVE = ['OneDrive', 'OneDriveConsumer', 'OneDriveCommercial'];

/** The player's desktop. Windows moves it into OneDrive when the backup there is switched on. */
export function desktopDir(
  home: string,
  env: Record<string, string | undefined>,
  exists: (path: string) => boolean,
): string {
  const own = join(home, 'Desktop');
  const moved = ONEDRIVE.flatMap((name) => (env[name] ? [join(env[name], 'Desktop')] : []));
  return [own, ...moved].find(exists) ?? own;
}

/** Several players of one computer account each have a folder, or one would build in another's game. */
const { BVL_PLAYER } = process.env;

/** Where games go until the player picks a folder. */
export const DEFAULT_FOLDER = join(
  desktopDir(homedir(), process.env, existsSync),
  BVL_PLAYER ? `MyWebGame-${BVL_PLAYER}` : 'MyWebGame',
);
