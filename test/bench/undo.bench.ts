import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { FileSandbox, godotUndo } from '../../src/main/engines';
import { newFolder } from '../helpers/folder';
import { bigGame } from './big-game';
import { medianMs, type Report } from './report';

export default async function undo(report: Report): Promise<void> {
  const sandbox = new FileSandbox(bigGame(2000));
  const steps = godotUndo(sandbox);
  const changed = [0, 1, 2].map((i) => join(sandbox.ensureRoot(), `folder${i}`, `script${i}.gd`));
  const step = await medianMs(20, () => {
    steps.begin('Add an enemy');
    for (const path of changed) sandbox.beforeChange?.(path);
    steps.commit();
  });
  report('Undo, a step for 3 of 2,000 files', step, 'ms', 'under 50');
  // Before a file changes, its copy lies on the disk, and then the list that names it.
  const folder = newFolder();
  let files = 0;
  const flushes = await medianMs(20, () => {
    for (let i = 0; i < 6; i++) writeFileSync(join(folder, `${files++}`), 'x', { flush: true });
  });
  report('Undo, that step beside its 6 flushes alone', step / flushes, 'times');
  const back = await medianMs(5, () => steps.undoLast());
  report('Undo, taking that step back', back, 'ms');
}
