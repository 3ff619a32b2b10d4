import { fork } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { readPlace } from '../../src/main/roblox-import/place';
import { lz4Block } from '../../src/main/roblox-import/place/lz4';
import { type PlaceItem, writePlace } from '../../src/server/roblox/write-place';
import { newFolder } from '../helpers/folder';
import { packLz4 } from '../helpers/pack-lz4';
import { medianMs, type Report } from './report';

const PARTS = 50_000;
/** Names a place to this module as a program of its own, whose memory nothing else has filled. */
const MEASURE = 'BVL_BENCH_PLACE';

export default async function robloxPlace(report: Report): Promise<void> {
  const packed: [body: Buffer, size: number][] = [];
  const bytes = writePlace([{ cls: 'Workspace', children: parts() }], (body) => {
    packed.push([packLz4(body), body.length]);
    return packed.at(-1)![0];
  });
  const read = await medianMs(5, () => readPlace(bytes));
  report('Roblox place, reading 50,000 parts', read, 'ms');
  const bare = await medianMs(5, () => packed.map(([body, size]) => lz4Block(body, size)));
  report('Roblox place, beside the bare decompression', read / bare, 'times');
  const file = join(newFolder(), 'place.rbxl');
  writeFileSync(file, bytes);
  report('Roblox place, memory at the peak', await peakMb(file), 'MB');
}

function parts(): PlaceItem[] {
  return Array.from({ length: PARTS }, (_, i) => ({
    cls: 'Part',
    props: {
      Name: ['string', `Part${i}`],
      Anchored: ['bool', true],
      CFrame: ['frame', [i % 500, Math.sin(i) * 20, i / 500]],
      size: ['vector', [(i % 7) + 1, 1, (i % 5) + 1]],
      Color3uint8: ['color', [i & 255, (i * 7) & 255, 90]],
      Material: ['enum', 256],
      Transparency: ['float', 0],
    },
  }));
}

function peakMb(file: string): Promise<number> {
  return new Promise((resolve, reject) => {
    const program = fork(import.meta.filename, { env: { ...process.env, [MEASURE]: file } });
    program.on('message', resolve);
    program.on('error', reject);
  });
}

const place = process.env[MEASURE];
if (place) {
  readPlace(readFileSync(place));
  process.send?.(process.resourceUsage().maxRSS / 1024);
}
