// `node test/studio/open.mjs` opens the stand-in for Roblox Studio until Ctrl+C, and writes it into the
// player's settings, so that the next start of the application connects to it.
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { loadModules } from './load-modules.mjs';

const { startStudio, userDataFolder } = await loadModules(`
  export { startStudio } from './test/studio/studio';
  export { userDataFolder } from './src/main/desktop/user-data';`);

const studio = await startStudio(import.meta.dirname);
const settings = join(userDataFolder(), 'settings.json');
mkdirSync(userDataFolder(), { recursive: true });
const before = existsSync(settings) ? JSON.parse(readFileSync(settings, 'utf8')) : {};
const lastConnection = { exe: studio.exe, at: Date.now() };
writeFileSync(settings, JSON.stringify({ ...before, engine: 'roblox', lastConnection }, null, 2));
console.log(
  'Studio is open with a new Baseplate. Start the application now; Ctrl+C closes Studio.',
);

for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  process.once(signal, async () => {
    await studio.close();
    process.exit();
  });
}
