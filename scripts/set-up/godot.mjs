// Puts a real Godot on a Debian machine, to play and test games: `node scripts/set-up/godot.mjs`.
//
// Debian's unstable suite has Godot, but built for newer system libraries than a stable Debian
// has. So it comes with all of its libraries into a folder of its own and starts through that
// folder's own loader; nothing of the machine itself is changed but the start script `godot`.
import { execFile } from 'node:child_process';
import { chmod, mkdir, mkdtemp, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { promisify } from 'node:util';

const run = promisify(execFile);

const home = '/opt/brimvale-godot';
const startScript = '/usr/local/bin/godot';
const debianKeys = '/usr/share/keyrings/debian-archive-keyring.gpg';
const packages = ['godot', 'libegl1', 'libgl1', 'libglx-mesa0', 'libegl-mesa0', 'libgl1-mesa-dri'];

/** Answers whether `godot` can be started here, after getting it where that is possible. */
export async function setUpGodot(say = console.log) {
  await renewStart();
  if (await godotVersion()) return true;
  const obstacle = await whyNot();
  if (obstacle) {
    say(`Godot is missing, and ${obstacle}: put a program named godot on the PATH.`);
    return false;
  }
  try {
    await install();
  } catch (error) {
    say(`Godot could not be set up: ${String(error.stderr || error.message).trim()}`);
    return false;
  }
  const now = await godotVersion();
  say(now ? `Godot ${now} is set up in ${home}.` : 'Godot was set up, but does not start.');
  return now !== '';
}

/** The version of the Godot 4 on the PATH; empty when there is none. */
export async function godotVersion() {
  try {
    const { stdout } = await run('godot', ['--headless', '--version'], { timeout: 30_000 });
    const version = stdout.trim().split('\n').at(-1);
    return version.startsWith('4.') ? version : '';
  } catch {
    return '';
  }
}

/** A Godot that an earlier version of this script has set up starts as one of today. */
async function renewStart() {
  const start = join(home, 'start');
  const lines = await readFile(start, 'utf8').catch(() => null);
  if (lines === null || lines === startLines(home) || process.getuid() !== 0) return;
  // Made aside: a shell may be reading the old one.
  const made = `${start}-${process.pid}`;
  await writeFile(made, startLines(home), { mode: 0o755 });
  await rename(made, start);
}

async function whyNot() {
  if (process.platform !== 'linux' || process.arch !== 'x64') return 'this is no 64-bit PC Linux';
  if (process.getuid() !== 0) return 'only root can set it up';
  return run('dpkg-deb', ['--version']).then(
    () => '',
    () => 'this is no Debian',
  );
}

async function install() {
  await mkdir(dirname(home), { recursive: true });
  // Made aside and renamed at the end: a run that was cut off leaves no half Godot behind.
  const work = await mkdtemp(`${home}-`);
  try {
    await chmod(work, 0o755);
    const debs = await download(join(work, 'apt'));
    const root = join(work, 'root');
    await mkdir(root);
    for (const deb of debs) await run('dpkg-deb', ['-x', deb, root]);
    await writeFile(join(root, 'start'), startLines(home), { mode: 0o755 });
    // Another command may have been quicker, and plays with it by now.
    if (await godotVersion()) return;
    await rm(home, { recursive: true, force: true });
    await rename(root, home);
    await rm(startScript, { force: true });
    await mkdir(dirname(startScript), { recursive: true });
    await writeFile(startScript, `#!/bin/sh\nexec ${home}/start "$@"\n`, { mode: 0o755 });
  } finally {
    await rm(work, { recursive: true, force: true });
  }
}

/** Fetches the packages with all that they need, through an apt that knows no other folder. */
async function download(folder) {
  for (const part of ['lists/partial', 'cache/archives/partial', 'parts']) {
    await mkdir(join(folder, part), { recursive: true });
  }
  await writeFile(join(folder, 'status'), '');
  await writeFile(
    join(folder, 'sources.list'),
    `deb [signed-by=${debianKeys}] ${await machinesMirror()} sid main\n`,
  );
  const settings = {
    'Dir::Etc::sourcelist': join(folder, 'sources.list'),
    'Dir::Etc::sourceparts': join(folder, 'parts'),
    'Dir::Etc::preferencesparts': join(folder, 'parts'),
    'Dir::State': folder,
    'Dir::State::lists': join(folder, 'lists'),
    'Dir::State::status': join(folder, 'status'),
    'Dir::Cache': join(folder, 'cache'),
    'APT::Install-Recommends': 'false',
  };
  const config = join(folder, 'apt.conf');
  await writeFile(
    config,
    Object.entries(settings)
      .map(([name, value]) => `${name} "${value}";\n`)
      .join(''),
  );

  const apt = (...args) => run('apt-get', ['-c', config, '-q', ...args], { maxBuffer: 2 ** 26 });
  await apt('update');
  await apt('install', '--yes', '--download-only', ...packages);
  const archives = join(folder, 'cache', 'archives');
  return (await readdir(archives))
    .filter((file) => file.endsWith('.deb'))
    .map((file) => join(archives, file));
}

/** The Debian mirror that this machine uses for its own release. */
async function machinesMirror() {
  const format = '$(RELEASE) $(SITE)';
  const { stdout } = await run('apt-get', ['indextargets', '--format', format]);
  const mirror = stdout
    .split('\n')
    .map((line) => line.split(' '))
    .find(([release, site]) => /^[a-z]+$/.test(release) && /\/debian\/?$/.test(site));
  if (!mirror) throw new Error('this machine has no Debian mirror in its package sources');
  return mirror[1];
}

function startLines(root) {
  const libraries = `${root}/usr/lib/x86_64-linux-gnu`;
  // Its Mesa is another one than the machine's. In one cache the browser's would cut the index short while a
  // game is reading it, and the game dies.
  return `#!/bin/sh
export MESA_SHADER_CACHE_DIR="\${MESA_SHADER_CACHE_DIR:-\${XDG_CACHE_HOME:-$HOME/.cache}}/brimvale-godot"
mkdir -p "$MESA_SHADER_CACHE_DIR" 2>/dev/null
export LIBGL_DRIVERS_PATH=${libraries}/dri
export __EGL_VENDOR_LIBRARY_DIRS=${root}/usr/share/glvnd/egl_vendor.d
exec ${root}/usr/lib64/ld-linux-x86-64.so.2 \\
  --library-path ${libraries}:${libraries}/pulseaudio ${root}/usr/bin/godot "$@"
`;
}

if (process.argv[1] && import.meta.url === pathToFileURL(process.argv[1]).href) {
  if (await setUpGodot()) console.log(`Godot ${await godotVersion()} is here.`);
  else process.exitCode = 1;
}
