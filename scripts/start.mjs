// `npm start`: installs, builds, starts the product server of this computer and opens the application.
//
// `npm start -- NAME` opens a window for another player, on the same server. One process has the server and
// every window, so who closes theirs first takes nothing from the others.
//
// DEVELOPERS.md lists the variables that change a start, such as which AI makes the games.
import { spawn } from 'node:child_process';
import { accessSync, constants, mkdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { electronProgram, installPackages, ROOT } from './install.mjs';
import { sourceModule } from './source-module.mjs';

const MAIN = join(ROOT, 'dist', 'main', 'index.js');
const PLAYER = /^\w{1,20}$/;

const player = process.argv[2] ?? '';
if (player && !PLAYER.test(player)) {
  console.log('The name of a player has 1 to 20 letters, digits or "_".');
  process.exit(1);
}

installPackages();
const { userDataFolder } = await sourceModule('main', 'desktop', 'user-data.ts');
const env = { ...process.env, BVL_USER_DATA: userDataFolder() };
const stateFolder = join(env.BVL_USER_DATA, 'local-server');
const windows = new Set();
/** Whose window is wanted while everything gets ready; the first player has no name. */
const awaited = new Set([player]);
let openFor = (name) => awaited.add(name);

// Only one server may have the store open. Whoever starts a second time wants to see a window, and the
// process that has the server opens it.
if (!env.BVL_SERVER_URL) {
  const { takeLock } = await sourceModule('main', 'desktop', 'chromium', 'lock.ts');
  const hear = (name) => (name === '' || PLAYER.test(name)) && openFor(name);
  const isFirst = await takeLock(stateFolder, hear, player);
  if (isFirst === null) {
    console.error('Brimvale is already open, but it does not answer. Close it, then start again.');
    process.exit(1);
  }
  if (!isFirst) {
    console.log(player ? `Brimvale opens for ${player}.` : 'Brimvale is already open.');
    process.exit(0);
  }
}

const { findBlender, findGodot, setUpBrowser } = await import('./set-up/programs.mjs');
// It is fetched, or started once to tell its version, while the rest gets ready.
const godotFound = findGodot();
const electron = electronProgram();
if (!electron && !(await setUpBrowser())) process.exit(1);

const { buildProject, useBuild } = await import('./build.mjs');
if (await buildProject()) console.log('Built the application.');
await useBuild();

const server = env.BVL_SERVER_URL ? null : await startLocalServer().catch(tellWhyNot);
const roblox = env.ROBLOX_OAUTH_CLIENT_ID ? null : await startLocalRoblox();
const godot = await godotFound;
if (godot) env.BVL_GODOT = godot;
env.VELLUMO_BLENDER_EXE ??= findBlender();

const later = spawn(
  process.execPath,
  [join(ROOT, 'scripts', 'set-up', 'later.mjs'), ...(server ? ['server'] : [])],
  { env, stdio: 'inherit' },
);
// Its helper program would stay for as long as a window is open.
await (await import('esbuild')).stop();
console.log(`Opening Brimvale ${electron ? 'in Electron' : 'in the installed browser'}.`);
openFor = openWindow;
awaited.forEach(openWindow);
if (server) console.log('A window for another player beside this one: npm start -- NAME');

// The application ends in its own time: it has games and helper programs to stop first.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  process.on(signal, () => {
    for (const app of windows) app.kill(signal);
  });
}

/** Each player has settings and games of their own. A window that is open already comes to the front. */
function openWindow(name) {
  const folder = env.BVL_USER_DATA;
  const app = spawn(electron ?? process.execPath, [electron ? ROOT : MAIN], {
    env: {
      ...env,
      BVL_PLAYER: name,
      BVL_USER_DATA: name ? join(folder, 'players', name) : folder,
    },
    stdio: 'inherit',
  });
  windows.add(app);
  app.on('exit', async (code, signal) => {
    windows.delete(app);
    if (windows.size > 0) return;
    // Whoever starts from here on waits for the store, and opens it anew.
    openFor = () => false;
    later.kill();
    await Promise.all([server?.close(), roblox?.close()]);
    process.exit(signal ? 1 : (code ?? 1));
  });
  return true;
}

/** One line for whoever sits before the terminal, with what to do. */
function tellWhyNot({ message }) {
  let advice = `Move ${stateFolder} away to begin anew: it holds the accounts and what was published.`;
  try {
    mkdirSync(stateFolder, { recursive: true });
    accessSync(stateFolder, constants.W_OK);
    if (/disk is full|ENOSPC/.test(message)) advice = 'Make some room on the disk.';
  } catch {
    advice = `Brimvale must be able to write to ${stateFolder}; BVL_USER_DATA names another place.`;
  }
  console.error(`The product server of this computer could not start (${message}). ${advice}`);
  process.exit(1);
}

async function startLocalServer() {
  const { furnitureFile } = await import('./set-up/furniture.mjs');
  const { webEngineFile } = await import('./set-up/web-engine.mjs');
  const { startServer } = await import('../dist/server/index.js');
  const { BVL_AI_URL: url, BVL_AI_KEY: key = '', BVL_AI_MODEL: model } = env;
  const imageModel = env.BVL_AI_IMAGE_MODEL;
  const notices = JSON.parse(readFileSync(join(MAIN, '..', 'notices.json'), 'utf8'));
  const started = await startServer({
    stateFolder,
    provider: url ? { url, key, model, imageModel } : undefined,
    builder: join(ROOT, 'dist', 'server', 'builder.js'),
    owner: env.BVL_LOCAL_OWNER,
    webEngine: webEngineFile,
    engineNotice: notices.find(({ name }) => name === 'Godot Engine')?.text,
    furniture: furnitureFile,
    log: console.error,
  });
  // The server has them; whatever the application starts, games above all, could read them.
  for (const name of Object.keys(env)) if (name.startsWith('BVL_AI_')) delete env[name];
  env.BVL_SERVER_URL = started.url;
  env.BVL_SITE_URL ??= started.url;
  const ai = url ? `the AI at ${url}` : 'a small builder of its own';
  console.log(`The product server of this computer answers at ${started.url}, with ${ai}.`);
  return started;
}

async function startLocalRoblox() {
  const { sampleWorld, startRoblox } = await import('../dist/server/index.js');
  const started = await startRoblox({ world: sampleWorld(), log: console.error });
  env.BVL_ROBLOX_API = started.url;
  env.ROBLOX_OAUTH_CLIENT_ID = 'local';
  return started;
}
