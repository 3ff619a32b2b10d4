import { spawn } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import type { DesktopFolders } from '../desktop';

interface Ran {
  code: number | null;
  output: string;
}

/** Runs one of the system's own programs; null when it is not installed. */
export function run(
  program: string,
  args: string[],
  env: Record<string, string> = {},
): Promise<Ran | null> {
  return new Promise((resolve) => {
    const child = spawn(program, args, {
      env: { ...process.env, ...env },
      stdio: ['ignore', 'pipe', 'ignore'],
      windowsHide: true,
    });
    let output = '';
    child.stdout.setEncoding('utf8').on('data', (chunk: string) => {
      output += chunk;
    });
    child.once('error', () => resolve(null));
    child.once('close', (code) => resolve({ code, output }));
  });
}

/** Opens an address or a folder with the program that the system has for it; answers an error text, or an empty one. */
export async function openWithSystem(target: string): Promise<string> {
  if (process.platform === 'win32') {
    // A folder or an address is one argument here; the command line's `start` would take it apart.
    return (await run('rundll32', ['url.dll,FileProtocolHandler', target]))
      ? ''
      : 'Windows could not open it.';
  }
  const program = process.platform === 'darwin' ? 'open' : 'xdg-open';
  const ran = await run(program, [target]);
  if (!ran) return `${program} is not installed.`;
  return ran.code === 0 ? '' : `${program} could not open it.`;
}

export function systemFolders(app: string, userData: string): DesktopFolders {
  const home = homedir();
  return {
    app,
    userData,
    home,
    documents: personalFolder(home, 'DOCUMENTS') ?? join(home, 'Documents'),
    pictures: personalFolder(home, 'PICTURES') ?? join(home, 'Pictures'),
  };
}

/** Linux desktops name these folders in the player's language, and say where they are in one file. */
function personalFolder(home: string, name: string): string | null {
  if (process.platform !== 'linux') return null;
  try {
    const config = process.env.XDG_CONFIG_HOME || join(home, '.config');
    const lines = readFileSync(join(config, 'user-dirs.dirs'), 'utf8');
    const path = lines.match(new RegExp(`^XDG_${name}_DIR="(.+)"`, 'm'))?.[1];
    return path ? path.replace('$HOME', home) : null;
  } catch {
    return null;
  }
}
