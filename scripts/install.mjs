// Brings node_modules in line with the lock file, and tries once to fetch Electron's program. Made aside and
// moved in whole: commands may begin together, and be ended at any moment.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import {
  copyFileSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';

export const ROOT = join(import.meta.dirname, '..');
const MODULES = join(ROOT, 'node_modules');
const STAMP = '.installed';
const ELECTRON_FETCH_MS = 60_000;

/** Answers nothing and does nothing when all is there; ends the process when npm cannot install. */
export function installPackages() {
  const wanted = createHash('sha256')
    .update(readFileSync(join(ROOT, 'package-lock.json')))
    .digest('hex');
  const aside = ownFolder(join(ROOT, '.cache', 'packages'));
  if (isInstalled(wanted)) return;

  console.log('Installing the packages (this takes a minute the first time).');
  mkdirSync(aside);
  for (const file of ['package.json', 'package-lock.json', '.npmrc']) {
    copyFileSync(join(ROOT, file), join(aside, file));
  }
  const npm = spawnSync('npm', ['ci', '--loglevel=error'], {
    cwd: aside,
    // One that outlives this process would complain in the terminal of the next.
    stdio: ['ignore', 'ignore', 'pipe'],
    encoding: 'utf8',
    shell: process.platform === 'win32',
  });
  if (npm.status !== 0) {
    console.error(
      `${npm.stderr}The packages could not be installed. Check the internet connection and try again.`,
    );
    process.exit(1);
  }
  const made = join(aside, 'node_modules');
  fetchElectron(made);
  writeFileSync(join(made, STAMP), wanted);
  moveIn(made, join(aside, 'old'), wanted);
  rmSync(aside, { recursive: true, force: true, maxRetries: 5 });
}

/** Takes the place of an older one, unless another command was quicker. */
function moveIn(made, old, wanted) {
  for (let triesLeft = 20; !isInstalled(wanted); triesLeft--) {
    try {
      renameSync(made, MODULES);
      return;
    } catch (error) {
      if (triesLeft === 0) throw error;
      // On Windows a virus scanner may still read the new one.
      if (existsSync(MODULES)) renameSync(MODULES, `${old}-${triesLeft}`);
      else Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 250);
    }
  }
}

/** Whoever installs by hand and stops in the middle leaves the stamp, but not all packages. */
function isInstalled(wanted) {
  try {
    if (readFileSync(join(MODULES, STAMP), 'utf8') !== wanted) return false;
    const { packages } = JSON.parse(readFileSync(join(MODULES, '.package-lock.json'), 'utf8'));
    return Object.keys(packages).every((path) => existsSync(join(ROOT, path, 'package.json')));
  } catch {
    return false;
  }
}

/** Electron's program, or null where it could not be had. */
export function electronProgram(modules = MODULES) {
  const folder = join(modules, 'electron');
  try {
    const program = join(folder, 'dist', readFileSync(join(folder, 'path.txt'), 'utf8'));
    return existsSync(program) ? program : null;
  } catch {
    return null;
  }
}

function fetchElectron(modules) {
  if (process.env.CI === 'true') return;
  console.log('Fetching Electron (at most a minute).');
  spawnSync(process.execPath, [join(modules, 'electron', 'install.js')], {
    cwd: ROOT,
    stdio: 'ignore',
    timeout: ELECTRON_FETCH_MS,
  });
  if (!electronProgram(modules)) {
    console.log(
      'Electron could not be fetched; an installed Chromium, Chrome or Edge takes its place.',
    );
  }
}

/** The path of a new folder for this process alone. What a process that was ended has left of its own goes. */
export function ownFolder(parent, prefix = '') {
  mkdirSync(parent, { recursive: true });
  for (const name of readdirSync(parent)) {
    const pid = name.startsWith(prefix) && Number.parseInt(name.slice(prefix.length), 10);
    if (!pid || (pid !== process.pid && isAlive(pid))) continue;
    try {
      rmSync(join(parent, name), { recursive: true, force: true, maxRetries: 5 });
    } catch {
      // A program that it had started still writes there: that goes next time.
    }
  }
  return join(parent, prefix + process.pid);
}

function isAlive(pid) {
  try {
    process.kill(pid, 0);
    return true;
  } catch (error) {
    return error.code === 'EPERM';
  }
}
