import { homedir } from 'node:os';
import { join, resolve } from 'node:path';

/** Where the player's files lie: the folder that Electron takes for an application of this name. */
export function userDataFolder(env: NodeJS.ProcessEnv = process.env): string {
  return env.BVL_USER_DATA ? resolve(env.BVL_USER_DATA) : join(applicationData(env), 'Brimvale');
}

function applicationData(env: NodeJS.ProcessEnv): string {
  if (process.platform === 'win32') return env.APPDATA ?? join(homedir(), 'AppData', 'Roaming');
  if (process.platform === 'darwin') return join(homedir(), 'Library', 'Application Support');
  return env.XDG_CONFIG_HOME || join(homedir(), '.config');
}
