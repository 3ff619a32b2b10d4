// Gets the library of 3D models and materials that the local server's catalog offers: some 200, all in the
// public domain. They come in a Debian package, of which only that one file is kept.
import { execFile } from 'node:child_process';
import { existsSync } from 'node:fs';
import { mkdir, mkdtemp, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { ROOT } from '../install.mjs';

const run = promisify(execFile);
const PACKAGE = 'sweethome3d-furniture';
const LIBRARY = ['usr', 'share', 'sweethome3d', 'furniture', 'BlendSwap-CC-0.sh3f'];

const folder = join(ROOT, '.cache', 'furniture');
export const furnitureFile = join(folder, LIBRARY.at(-1));

/** Without it the catalog has a dozen simple models, so nobody needs to wait for it. */
export async function setUpFurniture({ timeout = 0, say = console.log } = {}) {
  if (existsSync(furnitureFile) || !existsSync('/etc/debian_version')) return;
  await mkdir(folder, { recursive: true });
  const work = await mkdtemp(join(folder, 'new-'));
  const apt = (...args) => run('apt-get', ['-qq', ...args], { cwd: work, timeout });
  try {
    // A machine that is still new does not know its packages.
    await apt('download', PACKAGE).catch(async () => {
      await apt('update');
      await apt('download', PACKAGE);
    });
    const [archive] = await readdir(work);
    await run('dpkg-deb', ['-x', archive, 'whole'], { cwd: work, timeout });
    const library = await readFile(join(work, 'whole', ...LIBRARY));
    await writeFile(join(work, 'library'), library, { flush: true });
    await rename(join(work, 'library'), furnitureFile);
  } catch (error) {
    say(`There are only a few 3D models, because the library could not be had: ${error.message}`);
  } finally {
    await rm(work, { recursive: true, force: true });
  }
}
