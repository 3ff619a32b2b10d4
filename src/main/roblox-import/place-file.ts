import { closeSync, mkdirSync, openSync, rmSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { renamePatiently } from '../whole-file';
import type { PlaceTree } from './place';

const PIECE = 1 << 22;

/**
 * Writes the tree as JSON with an indentation of one. Bit by bit, as the text of a big place is longer
 * than a string can be.
 */
export function writePlaceFile(file: string, { tree, totals }: PlaceTree): void {
  const beside = `${file}.tmp`;
  mkdirSync(dirname(file), { recursive: true });
  rmSync(beside, { force: true });
  const out = openSync(beside, 'wx');
  try {
    let text = '{\n "tree": [';
    tree.forEach((node, i) => {
      const lines = JSON.stringify(node, null, 1).replaceAll('\n', '\n  ');
      text += `${i === 0 ? '' : ','}\n  ${lines}`;
      if (text.length < PIECE) return;
      writeFileSync(out, text);
      text = '';
    });
    const rest = JSON.stringify(totals, null, 1).replaceAll('\n', '\n ');
    writeFileSync(out, `${text}${tree.length > 0 ? '\n ' : ''}],\n "totals": ${rest}\n}\n`);
  } finally {
    closeSync(out);
  }
  renamePatiently(beside, file);
}
