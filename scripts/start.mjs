// `npm start`: installs, builds, starts the product server of this computer and opens the application.
//
// `npm start -- NAME` opens a window for another player beside it, on the same server.
//
// BVL_AI_URL      an OpenAI-compatible provider that makes the games, such as https://host/v1; without
//                 one a small builder of our own makes them
// BVL_AI_KEY      the provider's key
// BVL_AI_MODEL    the model to use in place of the one that the application names
// BVL_AI_IMAGE_MODEL  the provider's model that makes pictures, where it asks for its name
// ROBLOX_OAUTH_CLIENT_ID  signs in to the real Roblox; without it a small one of this computer has games to import
import { spawn } from 'node:child_process';
import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { electronProgram, installPackages, ROOT } from './install.mjs';

const MAIN = join(ROOT, 'dist', 'main', 'index.js');

installPackages();
const { sourceModule } = await import('./source-module.mjs');
const { userDataFolder } = await sourceModule('main', 'desktop', 'user-data.ts');
const env = { ...process.env, BVL_USER_DATA: userDataFolder() };
const stateFolder = join(env.BVL_USER_DATA, 'local-server');
// What another player's window needs to know of this start.
const openFile = join(stateFolder, 'open.json');
const windows = new Set();
let openWindow = () => {};

const player = process.argv[2];
if (player) process.exit(await openForPlayer(player));

// Only one server may have the store open. Whoever starts a second time wants to see the window: another
// copy of the application, started from here, brings it to the front and ends.
if (!env.BVL_SERVER_URL) {
  const { takeLock } = await sourceModule('main', 'desktop', 'chromium', 'lock.ts');
  if (!(await takeLock(stateFolder, () => openWindow()))) {
    console.log('Brimvale is already open.');
    process.exit(0);
  }
}

const { findBlender, findGodot, setUpBrowser } = await import('./set-up.mjs');
// It is fetched, or started once to tell its version, while the rest gets ready.
const godotFound = findGodot();
const electron = electronProgram();
if (!electron && !setUpBrowser()) process.exit(1);

const { buildProject, noteRunning } = await import('./build.mjs');
if (await buildProject()) console.log('Built the application.');

const server = env.BVL_SERVER_URL ? null : await startLocalServer();
const roblox = env.ROBLOX_OAUTH_CLIENT_ID ? null : await startLocalRoblox();
const godot = await godotFound;
if (godot) env.BVL_GODOT = godot;
env.VELLUMO_BLENDER_EXE ??= findBlender();

openWindow = () => {
  const app = spawn(electron ?? process.execPath, [electron ? ROOT : MAIN], {
    env,
    stdio: 'inherit',
  });
  windows.add(app);
  noteRunning(app.pid);
  app.on('exit', async (code, signal) => {
    windows.delete(app);
    if (windows.size > 0) return;
    if (server) rmSync(openFile, { force: true });
    later.kill();
    await Promise.all([server?.close(), roblox?.close()]);
    process.exit(signal ? 1 : (code ?? 1));
  });
};
openWindow();
const later = spawn(
  process.execPath,
  [join(ROOT, 'scripts', 'set-up-later.mjs'), ...(server ? ['server'] : [])],
  { env, stdio: 'inherit' },
);
console.log(`Opening Brimvale ${electron ? 'in Electron' : 'in the installed browser'}.`);
if (server) {
  const shared = Object.entries(env).filter(([name]) => /^(BVL_(?!USER_DATA)|ROBLOX_)/.test(name));
  writeFileSync(openFile, JSON.stringify(Object.fromEntries(shared)));
  console.log('A window for another player beside this one: npm start -- NAME');
}

// The application ends in its own time: it has games and helper programs to stop first.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  process.on(signal, () => {
    for (const app of windows) app.kill(signal);
  });
}

/** Somebody else at this computer, with settings and games of their own. */
async function openForPlayer(name) {
  if (!/^\w{1,20}$/.test(name)) {
    console.log('The name of a player has 1 to 20 letters, digits or "_".');
    return 1;
  }
  const shared = existsSync(openFile) && JSON.parse(readFileSync(openFile, 'utf8'));
  const isOpen = shared && (await fetch(shared.BVL_SERVER_URL).catch(() => null));
  if (!isOpen) {
    console.log('First open Brimvale with: npm start');
    return 1;
  }
  const program = electronProgram();
  const folder = join(env.BVL_USER_DATA, 'players', name);
  const app = spawn(program ?? process.execPath, [program ? ROOT : MAIN], {
    env: { ...env, ...shared, BVL_USER_DATA: folder },
    stdio: 'inherit',
  });
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => app.kill(signal));
  return new Promise((end) => app.on('exit', (code) => end(code ?? 1)));
}

async function startLocalServer() {
  const { furnitureFile } = await import('./setup-furniture.mjs');
  const { webEngineFile } = await import('./setup-web-engine.mjs');
  const { startServer } = await import('../dist/server/index.js');
  const { BVL_AI_URL: url, BVL_AI_KEY: key = '', BVL_AI_MODEL: model } = env;
  const imageModel = env.BVL_AI_IMAGE_MODEL;
  const started = await startServer({
    stateFolder,
    provider: url ? { url, key, model, imageModel } : undefined,
    owner: env.BVL_LOCAL_OWNER,
    webEngine: webEngineFile,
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
