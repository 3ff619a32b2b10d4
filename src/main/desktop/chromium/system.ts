import { spawn } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join } from 'node:path';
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

const LONG_ENOUGH_MS = 3000;

/** Opens an address or a folder with the program that the system has for it; answers an error text, or an empty one. */
export function openWithSystem(target: string): Promise<string> {
  const [program, ...args] = opener();
  return new Promise((resolve) => {
    const child = spawn(program, [...args, target], { stdio: 'ignore', detached: true });
    child.once('error', () => resolve(`${program} is not installed.`));
    child.once('exit', (code) => resolve(code ? `${program} could not open ${target}.` : ''));
    // Some openers last as long as the window that they opened.
    setTimeout(() => resolve(''), LONG_ENOUGH_MS).unref();
    child.unref();
  });
}

/** Shows a file in the system's file manager: selected where that can be asked for. */
export function showWithSystem(path: string): void {
  if (process.platform === 'win32') void run('explorer', [`/select,${path}`]);
  else if (process.platform === 'darwin') void run('open', ['-R', path]);
  else void openWithSystem(dirname(path));
}

function opener(): [string, ...string[]] {
  // The command line's own `start` would take an address apart at each "&".
  if (process.platform === 'win32') return ['rundll32', 'url.dll,FileProtocolHandler'];
  return [process.platform === 'darwin' ? 'open' : 'xdg-open'];
}

export function systemFolders(userData: string): DesktopFolders {
  const home = homedir();
  return {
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
