import { readFileSync } from 'node:fs';
import type { FileSandbox } from '../../engines';
import type { ProjectFiles } from '../project-files';
import { ensureKit } from './ensure-kit';
import { kitSpec, mainScene } from './game-project';
import { copyOf, KIT_PATHS, type KitKind } from './kits';

/** The one door to the game's folder. */
export type KitFolder = Pick<FileSandbox, 'resolve' | 'write_file'>;

/**
 * What the kit needs to know of a game. The main scene and the locked files are named by the game
 * itself, so all is read through the sandbox; what that refuses, or what is not there, is left out.
 */
export function readKitFiles(folder: KitFolder): ProjectFiles {
  const files: Record<string, string> = {};
  const read = (path: string) => {
    try {
      files[path] = readFileSync(folder.resolve(path), 'utf8');
    } catch {}
  };
  read('project.godot');
  const main = mainScene(files);
  // A scene saved as binary is no text that a node could be added to.
  if (main && /\.tscn$/i.test(main)) read(main);
  for (const path of KIT_PATHS) read(path);
  const kit = kitSpec(files);
  if (kit?.custom) {
    for (const path of kit.locked.filter((path) => mayWrite(folder, path))) {
      read(path);
      read(copyOf(path));
    }
  }
  return files;
}

function mayWrite(folder: KitFolder, path: string): boolean {
  try {
    folder.resolve(path, { forWrite: true });
    return true;
  } catch {
    return false;
  }
}

/**
 * Makes the player whole again in the game's folder, writing only what changes. Throws when a file
 * cannot be written.
 */
export function ensureKitOnDisk(
  folder: KitFolder,
  kind?: KitKind | null,
): { kind: KitKind | null; changed: string[] } {
  const result = ensureKit(readKitFiles(folder), kind ?? undefined);
  for (const path of result.changed) {
    folder.write_file({ path, content: result.files[path]! });
  }
  return { kind: result.kind, changed: result.changed };
}
