// Makes the Windows installer and `latest.yml`, which names it and its SHA-512 to the installed copies.
// Both files go into the server's update folder. Needs the internet; arguments go to electron-builder.
import { spawnSync } from 'node:child_process';
import { installPackages, ROOT } from './install.mjs';

const BUILDER = 'electron-builder@26.18.1';

installPackages();
const { buildProject } = await import('./build.mjs');
await buildProject();
const { setUpQuarnel } = await import('./set-up/programs.mjs');
if (!(await setUpQuarnel('windows'))) {
  console.error('Games from Roblox need a library that could not be built: see build-quarnel.mjs.');
  process.exit(1);
}

const options = ['--win', '--x64', '--publish', 'never', ...process.argv.slice(2)];
const { status } = spawnSync('npx', ['--yes', BUILDER, ...options], {
  cwd: ROOT,
  stdio: 'inherit',
  shell: process.platform === 'win32',
});
process.exit(status ?? 1);
