// Builds the application into dist/, only when a source has changed. The new build is written aside and
// swapped in whole, and never under a window that runs from the old one.
import { createHash, randomUUID } from 'node:crypto';
import {
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { installPackages, ownFolder, ROOT } from './install.mjs';
import { noticesOf } from './notices.mjs';
import { sourceModule } from './source-module.mjs';

const SOURCES = [
  'src',
  'scripts/build.mjs',
  'scripts/notices.mjs',
  'package.json',
  'package-lock.json',
];
const DIST = join(ROOT, 'dist');
/** Who has windows that run from that build, a file for each. */
const RUNNING = join(DIST, 'running');

/** Answers whether something was built. */
export async function buildProject() {
  const wanted = digestOf(SOURCES);
  if (builtFrom() === wanted) return false;
  if (await isInUse()) {
    console.log('A window of the last build is open, so this start uses that build too.');
    return false;
  }

  const aside = ownFolder(ROOT, '.dist-');
  try {
    await bundle(aside);
    writeFileSync(join(aside, 'build.json'), JSON.stringify({ sources: wanted }));
    const old = `${aside}-old`;
    if (existsSync(DIST)) renameSync(DIST, old);
    renameSync(aside, DIST);
    rmSync(old, { recursive: true, force: true });
  } finally {
    rmSync(aside, { recursive: true, force: true });
  }
  return true;
}

/** Keeps the build as it is until this process ends. */
export async function useBuild() {
  const { takeLock } = await sourceModule('main', 'desktop', 'chromium', 'lock.ts');
  const user = join(RUNNING, randomUUID());
  await takeLock(user, () => {});
  mkdirSync(RUNNING, { recursive: true });
  writeFileSync(user, '');
}

async function isInUse() {
  if (!existsSync(RUNNING)) return false;
  const { takeLock } = await sourceModule('main', 'desktop', 'chromium', 'lock.ts');
  for (const user of readdirSync(RUNNING)) {
    // A process that has ended, however it did, holds nothing any more.
    if (!(await takeLock(join(RUNNING, user), () => {}))) return true;
    rmSync(join(RUNNING, user), { force: true });
  }
  return false;
}

/** The digest of the sources that the last build was made from. */
function builtFrom() {
  try {
    return JSON.parse(readFileSync(join(DIST, 'build.json'), 'utf8')).sources;
  } catch {
    // There is none, or a power cut has left its file empty.
    return null;
  }
}

const source = (...parts) => join(ROOT, 'src', ...parts);

/** Writes a whole build into a folder of this project. */
export async function bundle(out) {
  const { dependencies } = JSON.parse(readFileSync(join(ROOT, 'package.json'), 'utf8'));
  const { build } = await import('esbuild');
  const node = {
    bundle: true,
    platform: 'node',
    format: 'esm',
    target: 'node20',
    packages: 'external',
    sourcemap: true,
    metafile: true,
    logLevel: 'warning',
  };
  const parts = await Promise.all([
    build({
      ...node,
      entryPoints: [source('main', 'index.ts')],
      outdir: join(out, 'main'),
      // In one file the import of Electron would move to the top, where plain Node cannot follow it.
      splitting: true,
      packages: 'bundle',
      // These find their own files, or Electron, while they run: the installer brings them as they are.
      external: ['electron', ...Object.keys(dependencies)],
      // Bundled packages of the older kind ask for Node's modules by `require`.
      banner: {
        js: "import { createRequire } from 'node:module'; const require = createRequire(import.meta.url);",
      },
    }),
    build({
      ...node,
      entryPoints: {
        index: source('server', 'index.ts'),
        builder: source('server', 'ai', 'builder', 'program.ts'),
      },
      outdir: join(out, 'server'),
    }),
    build({
      ...node,
      entryPoints: [source('preload', 'electron.ts')],
      outdir: join(out, 'preload'),
      outExtension: { '.js': '.cjs' },
      format: 'cjs',
      packages: 'bundle',
      external: ['electron'],
    }),
    build({
      entryPoints: [source('preload', 'chromium.ts')],
      outdir: join(out, 'preload'),
      bundle: true,
      format: 'iife',
      target: 'chrome120',
      metafile: true,
      logLevel: 'warning',
    }),
    buildPage(build, join(out, 'renderer')),
  ]);
  const notices = noticesOf(parts.map(({ metafile }) => metafile));
  writeFileSync(join(out, 'main', 'notices.json'), JSON.stringify(notices));
  cpSync(source('main', 'content', 'recipes'), join(out, 'main', 'content', 'recipes'), {
    recursive: true,
    filter: (path) => !/\.(?:ts|md)$/.test(path),
  });
  for (const folder of ['data', 'project']) {
    const path = ['main', 'roblox-import', folder];
    cpSync(source(...path), join(out, ...path), { recursive: true });
  }
  cpSync(source('server', 'ai', 'builder', 'games'), join(out, 'server', 'games'), {
    recursive: true,
  });
}

/** One classic script and one style sheet beside the page's outline. */
async function buildPage(build, out) {
  const built = await build({
    entryPoints: {
      index: source('renderer', 'index.ts'),
      styles: source('renderer', 'styles', 'index.css'),
    },
    outdir: out,
    bundle: true,
    format: 'iife',
    target: 'chrome120',
    minify: true,
    sourcemap: true,
    loader: { '.svg': 'dataurl', '.png': 'dataurl', '.woff2': 'dataurl' },
    metafile: true,
    logLevel: 'warning',
  });
  cpSync(source('renderer', 'index.html'), join(out, 'index.html'));
  cpSync(source('renderer', 'starter-games', 'pictures'), join(out, 'starters'), {
    recursive: true,
  });
  cpSync(source('renderer', 'social', 'arena-share.jpg'), join(out, 'arena-share.jpg'));
  return built;
}

function digestOf(paths) {
  const digest = createHash('sha256');
  for (const path of paths.flatMap((each) => filesIn(join(ROOT, each)))) {
    digest.update(path).update('\0').update(readFileSync(path)).update('\0');
  }
  return digest.digest('hex');
}

function filesIn(path) {
  let entries;
  try {
    entries = readdirSync(path, { withFileTypes: true });
  } catch {
    return [path];
  }
  return entries
    .sort((a, b) => (a.name < b.name ? -1 : 1))
    .filter((entry) => !entry.name.endsWith('.test.ts'))
    .flatMap((entry) =>
      entry.isDirectory() ? filesIn(join(path, entry.name)) : [join(path, entry.name)],
    );
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  installPackages();
  console.log((await buildProject()) ? 'Built.' : 'The build is up to date.');
}
