import { createHash } from 'node:crypto';
import { lstat, readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';

/** Lies among what the import made, so that it goes when that goes. */
const MARK = join('.godot', 'bvl_import');
/** Godot writes these beside the game's files while it imports them. */
const BY_GODOT = /\.(?:uid|import)$/i;

/**
 * A digest of the project's files as they are. Godot learns of new classes, pictures and sounds only
 * by an import, so a project that changed since its last one must not simply be started.
 */
export async function projectDigest(root: string): Promise<string> {
  const files = await filesOf(root, '');
  return createHash('sha1').update(files.sort().join('\n')).digest('hex');
}

export async function isImported(root: string): Promise<boolean> {
  const mark = await readFile(join(root, MARK), 'utf8').catch(() => null);
  return mark !== null && mark === (await projectDigest(root));
}

/** Notes that Godot has imported the project as `digest` describes it. */
export async function markImported(root: string, digest: string): Promise<void> {
  await writeFile(join(root, MARK), digest).catch(() => {});
}

async function filesOf(root: string, folder: string): Promise<string[]> {
  const entries = await readdir(join(root, folder), { withFileTypes: true }).catch(() => []);
  const found = await Promise.all(
    entries.map(async (entry) => {
      const path = folder + entry.name;
      if (entry.name.startsWith('.') || BY_GODOT.test(entry.name)) return [];
      if (entry.isDirectory()) return filesOf(root, `${path}/`);
      const { size, mtimeMs } = await lstat(join(root, path)).catch(() => ({
        size: 0,
        mtimeMs: 0,
      }));
      return [`${path} ${size} ${mtimeMs}`];
    }),
  );
  return found.flat();
}
