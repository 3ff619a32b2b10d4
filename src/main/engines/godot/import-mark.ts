import { createHash } from 'node:crypto';
import { lstat, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { isFromModel } from './model-pictures';
import { hasProject } from './project-file';

/** Lies among what the import made, so that it goes when that goes. */
const MARK = join('.godot', 'bvl_import');
/** Godot writes these beside the game's files while it imports them. */
export const BY_GODOT = /\.(?:uid|import)$/i;
/** Loaded as they are whenever the game runs; of these an import only notes how they may be named. */
const LOADED = /\.(?:gd|tscn|tres|gdshader|gdshaderinc|json|md|txt)$/i;
const DECLARED = /^(?:@tool|@icon|@abstract|class_name|extends|\[gd_\w+)\b.*/gm;
const NAMED = /\bclass_name\b|\buid="/;

/** How each file is that an import looks at, by its path in the project. */
type ProjectState = ReadonlyMap<string, string>;

/**
 * All that an import looks at. Godot learns of new classes, pictures and sounds only by an import, so a
 * project in which these changed since the last one must not simply be started. An import takes many
 * times as long as a check, and most changes need none.
 */
export async function projectState(root: string): Promise<ProjectState> {
  return new Map(await filesOf(root, ''));
}

function digestOf(state: ProjectState): string {
  const files = Array.from(state, (file) => file.join(' '));
  return createHash('sha1').update(files.sort().join('\n')).digest('hex');
}

/**
 * Whether the project may be started as it is. `sound`: and the last import found nothing wrong. A new
 * game of nothing but scripts and scenes without names needs none: Godot loads these by their paths.
 */
export async function isImported(root: string, { sound = false } = {}): Promise<boolean> {
  const mark = await readFile(join(root, MARK), 'utf8').catch(() => '');
  if (!mark) return isPlain(root);
  const [digest, errors] = mark.split(' ');
  return (!sound || errors === '0') && digest === digestOf(await projectState(root));
}

async function isPlain(root: string): Promise<boolean> {
  const files = await readdir(root, { recursive: true }).catch(() => ['unreadable.uid']);
  const toImport = await filesOf(root, '');
  return (
    !files.some((path) => !path.startsWith('.') && BY_GODOT.test(path)) &&
    toImport.every(([path]) => path === 'project.godot')
  );
}

/** Notes that Godot has imported the project as it was before, with so many errors. */
export async function markImported(
  root: string,
  before: ProjectState,
  errors: number,
): Promise<void> {
  const mark = join(root, MARK);
  try {
    // Pictures that it took out of models meanwhile are no change that it could have missed.
    const taken = (await filesOf(root, '')).filter(([path]) => isFromModel(join(root, path)));
    const digest = digestOf(new Map([...before, ...taken]));
    // A link that came with the game would be written through.
    await rm(mark, { force: true });
    await writeFile(mark, `${digest} ${errors}`, { flag: 'wx' });
  } catch {
    // The next run imports once more.
  }
}

async function filesOf(root: string, folder: string): Promise<[path: string, state: string][]> {
  const entries = await readdir(join(root, folder), { withFileTypes: true }).catch(() => []);
  const found = await Promise.all(
    entries.map(async (entry): Promise<[string, string][]> => {
      const path = folder + entry.name;
      if (entry.name.startsWith('.') || BY_GODOT.test(entry.name)) return [];
      if (entry.isDirectory()) {
        // Godot itself passes over a project inside a project.
        return hasProject(join(root, path)) ? [] : filesOf(root, `${path}/`);
      }
      const read = entry.isFile() && LOADED.test(path) ? nameOf : lastChangeOf;
      const seen = await read(join(root, path)).catch(() => 'gone');
      return seen ? [[path, seen]] : [];
    }),
  );
  return found.flat();
}

/** Empty for a file that is known by its path only. */
async function nameOf(file: string): Promise<string> {
  const lines = (await readFile(file, 'utf8')).match(DECLARED)?.join('\n') ?? '';
  return NAMED.test(lines) ? lines.replace(/ load_steps=\d+/, '') : '';
}

async function lastChangeOf(file: string): Promise<string> {
  const { size, mtimeMs } = await lstat(file);
  return `${size} ${mtimeMs}`;
}
