// Brings node_modules in line with the lock file, and tries once to fetch Electron's program.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

export const ROOT = join(import.meta.dirname, '..');
const MODULES = join(ROOT, 'node_modules');
const STAMP = join(MODULES, '.installed');
const ELECTRON_FETCH_MS = 60_000;

/** Answers nothing and does nothing when all is there; ends the process when npm cannot install. */
export function installPackages() {
  const wanted = createHash('sha256')
    .update(readFileSync(join(ROOT, 'package-lock.json')))
    .digest('hex');
  if (existsSync(STAMP) && readFileSync(STAMP, 'utf8') === wanted) return;

  console.log('Installing the packages (this takes a minute the first time).');
  const npm = spawnSync('npm', ['ci', '--loglevel=error'], {
    cwd: ROOT,
    stdio: ['ignore', 'ignore', 'inherit'],
    shell: process.platform === 'win32',
  });
  if (npm.status !== 0) {
    console.error(
      'The packages could not be installed. Check the internet connection and try again.',
    );
    process.exit(1);
  }
  fetchElectron();
  writeFileSync(STAMP, wanted);
}

/** Electron's program, or null where it could not be had. */
export function electronProgram() {
  const folder = join(MODULES, 'electron');
  try {
    const program = join(folder, 'dist', readFileSync(join(folder, 'path.txt'), 'utf8'));
    return existsSync(program) ? program : null;
  } catch {
    return null;
  }
}

function fetchElectron() {
  if (process.env.CI === 'true' || electronProgram()) return;
  console.log('Fetching Electron (at most a minute).');
  spawnSync(process.execPath, [join(MODULES, 'electron', 'install.js')], {
    cwd: ROOT,
    stdio: 'ignore',
    timeout: ELECTRON_FETCH_MS,
  });
  if (!electronProgram()) {
    console.log(
      'Electron could not be fetched; an installed Chromium, Chrome or Edge takes its place.',
    );
  }
}
