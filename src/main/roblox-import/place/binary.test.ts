import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { describe, expect, test } from 'vitest';
import { chunk, type PlaceItem, writePlace } from '../../../server/roblox/write-place';
import { R } from '../chunk-reader';
import { type RbxInstance, readBinary } from './binary';
import { lz4Block } from './lz4';

const FILES = join(import.meta.dirname, '../../../../../shared/roblox-files/files');
const FRAME = ['X', 'Y', 'Z', 'R00', 'R01', 'R02', 'R10', 'R11', 'R12', 'R20', 'R21', 'R22'];

/** An object as both files tell it: its class, name, size, frame and children. */
interface Told {
  cls: string;
  name?: string;
  size?: number[];
  frame?: number[];
  children: Told[];
}

function inXml(text: string): Told[] {
  const top: Told = { cls: '', children: [] };
  const open = [top];
  const numbers = (inner: string, names: string[]) =>
    names.map((name) => Math.fround(Number(inner.match(`<${name}>(.*?)</${name}>`)?.[1])));
  const parts =
    /<Item class="(\w+)"|(<\/Item>)|<string name="Name">([^<]*)|<Vector3 name="size">(.*?)<\/Vector3>|<CoordinateFrame name="CFrame">(.*?)<\/CoordinateFrame>/gs;
  for (const [, cls, end, name, size, frame] of text.matchAll(parts)) {
    const current = open.at(-1)!;
    if (cls) {
      const made: Told = { cls, children: [] };
      current.children.push(made);
      open.push(made);
    } else if (end) open.pop();
    else if (size) current.size = numbers(size, FRAME.slice(0, 3));
    else if (frame) current.frame = numbers(frame, FRAME);
    else current.name = name?.replace(/&(?:#39|apos);/g, "'") ?? '';
  }
  return top.children;
}

function inBinary(instance: RbxInstance): Told {
  const value = (name: string) => (instance.raw.get(name) as { v: number[] } | undefined)?.v;
  const name = value('Name') as unknown as Uint8Array | undefined;
  return {
    cls: instance.cls,
    ...(name && { name: Buffer.from(name).toString() }),
    ...(value('size') && { size: value('size')! }),
    ...(value('CFrame') && { frame: value('CFrame')! }),
    children: instance.children.map(inBinary),
  };
}

describe.runIf(existsSync(FILES))('files that Roblox Studio saved', () => {
  test.each([
    ...['places/baseplate-413', 'places/baseplate-566', 'places/all-instances-415'],
    ...['models/three-unique-parts', 'models/cframe-special-cases', 'models/unions'],
    ...['models/attributes', 'models/ref-child', 'models/sharedstring'],
  ])('%s reads as its XML twin', (folder) => {
    const letter = folder.startsWith('places') ? 'l' : 'm';
    const file = readBinary(readFileSync(join(FILES, folder, `binary.rbx${letter}`)));
    const xml = readFileSync(join(FILES, folder, `xml.rbx${letter}x`), 'utf8');
    const found = file.roots.map(inBinary).filter((root) => root.name !== 'FilteredSelection');
    expect(found).toEqual(inXml(xml));
  });

  test('whichever way a chunk is compressed', () => {
    const bytes = readFileSync(join(FILES, 'places/baseplate-566/binary.rbxl'));
    const size = bytes.readUInt32LE(40);
    const packed = bytes.readUInt32LE(36);
    const body = Buffer.from(lz4Block(bytes.subarray(48, 48 + packed), size));
    const name = bytes.toString('latin1', 32, 36);
    const again = [bytes.subarray(0, 32), chunk(name, body, asZstd), bytes.subarray(48 + packed)];
    expect(readBinary(Buffer.concat(again)).roots.map(inBinary)).toEqual(
      readBinary(bytes).roots.map(inBinary),
    );
  });
});

/** A frame of one block that is stored as it is. */
function asZstd(body: Buffer): Buffer {
  const head = Buffer.alloc(12);
  head.writeUInt32LE(0xfd2fb528);
  head[4] = 0xa0;
  head.writeUInt32LE(body.length, 5);
  head.writeUIntLE((body.length << 3) | 1, 9, 3);
  return Buffer.concat([head, body]);
}

test.each([
  ['<roblox xmlns', 'this is an XML place file; save it as a binary .rbxl'],
  ['\x89PNG\r\n\x1a\n    ', 'not a Roblox place or model file'],
  ['', 'not a Roblox place or model file'],
  ['<roblox!\x89\xff\r\n\x1a\n\x01\0', 'unknown place file version'],
])('%j is refused', (start, message) => {
  expect(() => readBinary(Buffer.from(start, 'latin1'))).toThrow(message);
});

test('numbers are stored in ways of their own', () => {
  const reader = (...bytes: number[]) => new R(Uint8Array.from(bytes));
  expect([...reader(0x7f, 0, 0, 1).rf32s(1)]).toEqual([-1]);
  expect(reader(0, 0, 0, 0, 0, 0, 10, 4).refs(2)).toEqual([5, 7]);
  expect(reader(0, 0, 0, 0, 0, 0, 0, 3).i64s(1)).toEqual([-2]);
  expect(() => reader(0, 0, 0).u32s(1)).toThrow();
});

test('lz4 blocks decode exactly or not at all', () => {
  const block = Buffer.from('14610100', 'hex');
  expect(Buffer.from(lz4Block(block, 9)).toString()).toBe('aaaaaaaaa');
  expect(() => lz4Block(block, 10)).toThrow('lz4: got 9 of 10 bytes');
  expect(() => lz4Block(Buffer.from('14610000', 'hex'), 9)).toThrow('bad lz4 data');
  // Nothing is allocated for a size that no such block can have.
  expect(() => lz4Block(block, 2 ** 40)).toThrow('bad lz4 data');
  expect(() => lz4Block(Buffer.from('f0ff', 'hex'), 9)).toThrow(/lz4/);
});

test('a property that cannot be read costs only itself', () => {
  const part: PlaceItem = { cls: 'Part', props: { Name: ['string', 'A'], Locked: ['bool', true] } };
  const bytes = writePlace([part]);
  const type = bytes.indexOf('Locked') + 'Locked'.length;
  for (const [other, value] of [
    // Of a kind that nobody reads, and of one with more bytes than there are.
    [0x20, undefined],
    [0x05, undefined],
    [0x02, true],
  ] as const) {
    bytes[type] = other;
    const [root] = readBinary(bytes).roots;
    expect(root?.raw.get('Locked')).toBe(value);
    expect(root?.raw.has('Name')).toBe(true);
  }
});

test('an object that is placed twice appears once, one that is never placed not at all', () => {
  const bytes = writePlace([{ cls: 'Folder', children: [{ cls: 'Part' }] }]);
  const head = bytes.indexOf('PRNT');
  const twice = Buffer.from(
    ['00', '03000000', '000000000000000000000202', '000000000000000000010200'].join(''),
    'hex',
  );
  const file = readBinary(Buffer.concat([bytes.subarray(0, head), chunk('PRNT', twice)]));
  expect(file.roots.map((root) => root.children.length)).toEqual([1]);
  const none = readBinary(bytes.subarray(0, head));
  expect([none.instances.size, none.roots.length]).toEqual([2, 0]);
});
