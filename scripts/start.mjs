// `npm start`: installs, builds, starts the product server of this computer and opens the application.
import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { electronProgram, installPackages, ROOT } from './install.mjs';

installPackages();
const { buildProject, noteRunning } = await import('./build.mjs');
if (await buildProject()) console.log('Built the application.');

const electron = electronProgram();
if (!electron) {
  const { setUpBrowser } = await import('./set-up.mjs');
  if (!setUpBrowser()) process.exit(1);
}

const { userDataFolder } = await import('../dist/main/user-data.js');
const env = { ...process.env, BVL_USER_DATA: userDataFolder() };
let server = null;
if (!env.BVL_SERVER_URL) {
  const { startServer } = await import('../dist/server/index.js');
  server = await startServer({
    stateFolder: join(env.BVL_USER_DATA, 'local-server'),
    log: () => {},
  });
  env.BVL_SERVER_URL = server.url;
  env.BVL_SITE_URL ??= server.url;
  console.log(`The product server of this computer answers at ${server.url}.`);
}

const main = join(ROOT, 'dist', 'main', 'index.js');
const app = electron
  ? spawn(electron, [ROOT], { env, stdio: 'inherit' })
  : spawn(process.execPath, [main], { env, stdio: 'inherit' });
noteRunning(app.pid);
console.log(`Opening Brimvale ${electron ? 'in Electron' : 'in the installed browser'}.`);

// The application ends in its own time: it has games and helper programs to stop first.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => app.kill(signal));
app.on('exit', async (code, signal) => {
  await server?.close();
  process.exit(signal ? 1 : (code ?? 1));
});
