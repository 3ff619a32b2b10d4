import { execFileSync } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { extractFiles } from '../../src/main/engines/unzip';
import { newFolder } from '../helpers/folder';
import { makeZip } from '../helpers/make-zip';
import { medianMs, type Report } from './report';

/** Unpacks a program of some 100 MB, this very Node, beside the system's own `unzip`. */
export default async function unzip(report: Report): Promise<void> {
  const folder = newFolder();
  const zip = join(folder, 'program.zip');
  writeFileSync(zip, makeZip([{ name: 'program', data: readFileSync(process.execPath) }]));
  const ours = await medianMs(5, () => extractFiles(zip, ['program'], join(folder, 'ours')));
  report('Unpacking, a program of 100 MB', ours, 'ms');
  const system = await medianMs(5, () =>
    execFileSync('unzip', ['-qo', zip, 'program', '-d', join(folder, 'system')]),
  );
  report("Unpacking, beside the system's unzip", ours / system, 'times', 'at most 1');
}
