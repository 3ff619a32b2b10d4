import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { FileSandbox } from '../../src/main/engines';
import { newFolder } from '../helpers/folder';
import { type Bench, medianMs } from './report';

const bench: Bench = async (report) => {
  const root = newFolder();
  try {
    for (let i = 0; i < 1999; i++) {
      const folder = join(root, `folder${i % 40}`);
      mkdirSync(folder, { recursive: true });
      writeFileSync(join(folder, `script${i}.gd`), 'extends Node\n'.repeat(50));
    }
    const sandbox = new FileSandbox(root);
    const list = await medianMs(20, () => sandbox.walk(sandbox.ensureRoot(), [], 5000));
    report('list a project of 2,000 files', list, 'ms', 'under 100');
    const write = await medianMs(20, () => sandbox.write_file({ path: 'new.gd', content: 'x' }));
    report('write one file into it', write, 'ms', 'under 100');
  } finally {
    rmSync(root, { recursive: true, force: true });
  }
};
export default bench;
