import { mkdirSync, mkdtempSync, realpathSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';

type Files = Readonly<Record<string, string | Uint8Array>>;

/** An empty folder, without links in its path. It goes with the run: no test has to remove it. */
export function newFolder(): string {
  return realpathSync(mkdtempSync(join(tmpdir(), 'brimvale-')));
}

/** A new folder with these files, by their paths in it. */
export function folderWith(files: Files): string {
  const root = newFolder();
  writeFiles(root, files);
  return root;
}

/** Makes the folders that the files need, too. */
export function writeFiles(root: string, files: Files): void {
  for (const [path, content] of Object.entries(files)) {
    const file = join(root, path);
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, content);
  }
}
