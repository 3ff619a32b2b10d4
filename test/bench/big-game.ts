import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { newFolder } from '../helpers/folder';

/** The folder of a game with so many scripts: `folder0/script0.gd`, `folder1/script1.gd` and so on. */
export function bigGame(scripts: number): string {
  const root = newFolder();
  for (let i = 0; i < scripts; i++) {
    const folder = join(root, `folder${i % 40}`);
    mkdirSync(folder, { recursive: true });
    writeFileSync(join(folder, `script${i}.gd`), 'extends Node\n'.repeat(50));
  }
  return root;
}
