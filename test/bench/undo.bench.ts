import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { FileSandbox, godotUndo } from '../../src/main/engines';
import { newFolder } from '../helpers/folder';
import { type Bench, medianMs } from './report';

const bench: Bench = async (report) => {
  const root = newFolder();
  try {
    for (let i = 0; i < 2000; i++) {
      const folder = join(root, `folder${i % 40}`);
      mkdirSync(folder, { recursive: true });
      writeFileSync(join(folder, `script${i}.gd`), 'extends Node\n'.repeat(50));
    }
    const sandbox = new FileSandbox(root);
    const undo = godotUndo(sandbox);
    const changed = [0, 1, 2].map((i) => join(sandbox.ensureRoot(), `folder${i}`, `script${i}.gd`));
    const step = await medianMs(20, () => {
      undo.begin('Add an enemy');
      for (const path of changed) sandbox.beforeChange?.(path);
      undo.commit();
    });
    report('undo step for 3 of 2,000 files', step, 'ms', 'under 50');
    const back = await medianMs(5, () => undo.undoLast());
    report('undo that step', back, 'ms');
  } finally {
    rmSync(root, { recursive: true, force: true });
  }
};
export default bench;
