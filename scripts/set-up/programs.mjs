// Puts the programs that the application and its tests need onto this machine, where that is
// possible: on Debian as root. Elsewhere it names what to install.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { accessSync, constants, existsSync, mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { buildQuarnel } from '../build-quarnel.mjs';
import { ROOT } from '../install.mjs';
import { sourceModule } from '../source-module.mjs';
import { setUpFurniture } from './furniture.mjs';
import { godotVersion, setUpGodot } from './godot.mjs';
import { setUpWebEngine } from './web-engine.mjs';

const { findBrowser } = await sourceModule('main', 'desktop', 'chromium', 'find-browser.ts');
const FURNITURE_MS = 40_000;
const BROWSER = ['chromium', 'fonts-noto-color-emoji'];
/** Without the second, Blender writes no models for games. */
const BLENDER = ['blender', 'python3-numpy'];
/** This file is there while Blender is being installed. */
const BLENDER_COMES = join(ROOT, '.cache', 'blender-comes');

/** Program on the PATH, and the Debian package that brings it. */
const TEST_PROGRAMS = { Xvfb: 'xvfb', openbox: 'openbox', unzip: 'unzip', ffmpeg: 'ffmpeg' };
/** The C compiler for each system, with the Debian packages that bring it. */
const COMPILERS = {
  linux: ['gcc', 'gcc', 'libc6-dev'],
  windows: ['x86_64-w64-mingw32-gcc', 'gcc-mingw-w64-x86-64-win32'],
};

/** Chromium for `npm start`, when no browser is there to be the window. */
export async function setUpBrowser() {
  if (findBrowser()) return true;
  if (!canInstall()) {
    console.error('No Chromium, Chrome or Edge was found: install one of them and start again.');
    return false;
  }
  return install(BROWSER);
}

/**
 * A Godot for `npm start`, so that games can be played at once. Without one the application offers to
 * download its own, which needs the internet.
 */
export async function findGodot() {
  if (!findProgram('godot') && canInstall()) {
    console.log('Getting Godot, the program that plays the games.');
    await setUpGodot();
  }
  return (await godotVersion()) && findProgram('godot');
}

/** Where Blender lies on this machine, or will soon. */
export function findBlender() {
  return findProgram('blender') ?? (canInstall() ? '/usr/bin/blender' : undefined);
}

/**
 * Begins to install Blender, which makes 3D models for games. That takes longer than all else, so nobody
 * waits for it.
 */
export function setUpBlender() {
  rmSync(BLENDER_COMES, { force: true });
  if (findProgram('blender') || !canInstall()) return;
  console.log('Getting Blender in the background. It makes 3D models for games.');
  mkdirSync(join(ROOT, '.cache'), { recursive: true });
  writeFileSync(BLENDER_COMES, '');
  // Another installation may still be running.
  const install = `apt-get install -y --no-install-recommends -o DPkg::Lock::Timeout=300 ${BLENDER.join(' ')}`;
  const steps = `${install} || { apt-get update && ${install}; }; rm -f "$0"`;
  spawn('sh', ['-c', steps, BLENDER_COMES], {
    stdio: 'ignore',
    detached: true,
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  }).unref();
}

/** What the tests need. A test whose program is still missing skips itself, or fails under CI. */
export async function setUpForTests() {
  const missing = Object.keys(TEST_PROGRAMS).filter((program) => !findProgram(program));
  const packages = missing.map((program) => TEST_PROGRAMS[program]);
  if (!findBrowser()) packages.push(...BROWSER);
  const [compiler, ...compilers] = COMPILERS.linux;
  if (!findProgram(compiler)) packages.push(...compilers);
  if (packages.length > 0) {
    if (canInstall()) await install(packages);
    else console.log(`Some tests will be skipped. They need: ${packages.join(', ')}.`);
  }
  setUpBlender();
  await Promise.all([
    setUpGodot(),
    setUpWebEngine(),
    // The tests that use it pass over what is not there.
    setUpFurniture({ timeout: FURNITURE_MS }),
  ]);
  await setUpQuarnel();
}

/**
 * The library without which Godot complains about games from Roblox. It needs Godot. Answers whether it
 * is there.
 */
export async function setUpQuarnel(system = 'linux') {
  const [compiler, ...packages] = COMPILERS[system];
  if (!findProgram(compiler) && canInstall()) await install(packages);
  return buildQuarnel(system);
}

function canInstall() {
  return (
    process.platform === 'linux' && process.getuid() === 0 && existsSync('/etc/debian_version')
  );
}

/** Whoever started this can still be asked things meanwhile. */
async function install(packages) {
  console.log(`Installing ${packages.join(', ')}.`);
  // Where two commands begin together, one waits for the other: apt itself would give up.
  const inTurn = ['/var/lib/apt/lists', 'apt-get', '-o', 'DPkg::Lock::Timeout=300'];
  const apt = async (...args) => {
    const run = spawn('flock', [...inTurn, ...args], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    });
    return (await once(run, 'close').catch(() => []))[0] === 0;
  };
  const done =
    (await apt('update', '-qq')) &&
    (await apt('install', '-y', '-qq', '--no-install-recommends', ...packages));
  if (!done) console.error(`Could not install ${packages.join(', ')}.`);
  return done;
}

/** Where on the PATH a program lies. */
function findProgram(name) {
  const file = process.platform === 'win32' ? `${name}.exe` : name;
  const files = (process.env.PATH ?? '').split(delimiter).map((folder) => join(folder, file));
  return files.find((file) => {
    try {
      accessSync(file, constants.X_OK);
      return true;
    } catch {
      return false;
    }
  });
}
