import { mkdir, open, rm } from 'node:fs/promises';
import { dirname } from 'node:path';
import { renamePatiently } from '../whole-file';
import type { PlaceTree } from './place';

/** About as many characters are made at a time; between them the application does its other work. */
const PIECE = 1 << 20;

/**
 * Writes the tree as JSON with an indentation of one. Bit by bit, as the text of a big place is longer
 * than a string can be.
 */
export async function writePlaceFile(file: string, place: PlaceTree): Promise<void> {
  const beside = `${file}.tmp`;
  await mkdir(dirname(file), { recursive: true });
  await rm(beside, { force: true });
  const out = await open(beside, 'wx');
  try {
    for (const text of pieces(place)) await out.appendFile(text);
    await out.sync();
    await out.close();
    renamePatiently(beside, file);
  } catch (error) {
    // On a full disk it would take the last room.
    await out.close().catch(() => {});
    await rm(beside, { force: true });
    throw error;
  }
}

function* pieces({ tree, totals }: PlaceTree): Iterable<string> {
  let text = '{\n "tree": [';
  for (const [i, node] of tree.entries()) {
    const lines = JSON.stringify(node, null, 1).replaceAll('\n', '\n  ');
    text += `${i === 0 ? '' : ','}\n  ${lines}`;
    if (text.length < PIECE) continue;
    yield text;
    text = '';
  }
  const rest = JSON.stringify(totals, null, 1).replaceAll('\n', '\n ');
  yield `${text}${tree.length > 0 ? '\n ' : ''}],\n "totals": ${rest}\n}\n`;
}
