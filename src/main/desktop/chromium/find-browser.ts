import { accessSync, constants } from 'node:fs';
import { homedir } from 'node:os';
import { delimiter, join } from 'node:path';

const ON_PATH = [
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'microsoft-edge',
  'microsoft-edge-stable',
  'chrome',
  'msedge',
];
const ON_WINDOWS = [
  ['Google', 'Chrome', 'Application', 'chrome.exe'],
  ['Chromium', 'Application', 'chrome.exe'],
  ['Microsoft', 'Edge', 'Application', 'msedge.exe'],
];
const ON_MACOS = ['Google Chrome', 'Chromium', 'Microsoft Edge'];

/** An installed Chromium, Chrome or Edge; `BVL_BROWSER` names another one. */
export function findBrowser(env: NodeJS.ProcessEnv = process.env): string | null {
  if (env.BVL_BROWSER) return env.BVL_BROWSER;
  return [...onPath(env), ...usualPlaces(env)].find(isProgram) ?? null;
}

function onPath(env: NodeJS.ProcessEnv): string[] {
  const ending = process.platform === 'win32' ? '.exe' : '';
  const folders = (env.PATH ?? '').split(delimiter).filter(Boolean);
  return ON_PATH.flatMap((name) => folders.map((folder) => join(folder, name + ending)));
}

function usualPlaces(env: NodeJS.ProcessEnv): string[] {
  if (process.platform === 'win32') {
    const roots = [env.PROGRAMFILES, env['PROGRAMFILES(X86)'], env.LOCALAPPDATA];
    return ON_WINDOWS.flatMap((path) => roots.flatMap((root) => (root ? join(root, ...path) : [])));
  }
  if (process.platform === 'darwin') {
    return ON_MACOS.flatMap((name) =>
      ['/', homedir()].map((root) =>
        join(root, 'Applications', `${name}.app`, 'Contents', 'MacOS', name),
      ),
    );
  }
  return ['/snap/bin/chromium', '/opt/google/chrome/chrome'];
}

function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
