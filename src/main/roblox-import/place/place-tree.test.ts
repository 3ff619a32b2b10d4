import { expect, test } from 'vitest';
import { type PlaceItem, writePlace } from '../../../server/roblox/write-place';
import { readAttributes } from './attributes';
import { type PlaceNode, readModel, readPlace, SERVICES } from './place-tree';

const named = (cls: string, name: string, props: PlaceItem['props'] = {}): PlaceItem => ({
  cls,
  props: { Name: ['string', name], ...props },
});

function modelOf(...items: PlaceItem[]): PlaceNode[] {
  return readModel(writePlace(items)).tree;
}

test('a place has all services in their order, a camera and a terrain', () => {
  const { tree, totals } = readPlace(
    writePlace([
      named('Players', 'Players'),
      { cls: 'Workspace', children: [named('Part', 'A'), named('Script', 'S'), { cls: 'Part' }] },
    ]),
  );
  expect(tree.filter((node) => node.p === 0).map((node) => node.c)).toEqual(SERVICES);
  const [workspace, ...children] = tree.filter((node) => node.k === 1 || node.p === 1);
  expect(children.map((node) => [node.k, node.c, node.n, node.hid])).toEqual([
    [2, 'Part', 'A', 1],
    [3, 'Script', 'S', undefined],
    [4, 'Part', 'Part', 2],
    [5, 'Camera', 'Camera', undefined],
    [6, 'Terrain', 'Terrain', 3],
  ]);
  expect(workspace?.props).toMatchObject({
    CurrentCamera: { t: 'ref', v: 5 },
    Terrain: { t: 'ref', v: 6 },
  });
  expect(totals).toEqual({ nodes: tree.length, parts: 3, scripts: 1 });
  const lighting = tree.find((node) => node.c === 'Lighting');
  expect(lighting).toMatchObject({ n: 'Lighting', props: { TimeOfDay: '14:00:00' } });
});

test('properties come under the names of today, whatever version of Studio saved them', () => {
  const [part, old, decal, mesh, body, odd] = modelOf(
    named('Part', '', { size: ['vector', [1, 2, 3]], Color3uint8: ['color', [255, 128, 0]] }),
    named('Part', 'Old', { BrickColor: ['brick', 194], Material: ['enum', 9999] }),
    named('Decal', 'Decal', { Texture: ['string', 'rbxassetid://123'] }),
    named('MeshPart', 'Mesh', { TextureContent: ['link', 'rbxassetid://7'] }),
    named('CharacterMesh', 'Body', { MeshId: ['int', 456] }),
    named('constructor', 'Odd', { Size: ['vector', [1, 1, 1]] }),
  );
  expect(part).toMatchObject({
    n: '',
    props: { Size: { t: 'V3', v: [1, 2, 3] }, Color: { t: 'C3', v: [1, 0.501960813999176, 0] } },
  });
  expect(old?.props.Color).toEqual({
    t: 'C3',
    v: [0.6392157077789307, 0.6352941393852234, 0.6470588445663452],
  });
  expect(old?.props).not.toHaveProperty('Material');
  const links = Object.entries(decal?.props ?? {}).filter(
    ([, value]) => value === 'rbxassetid://123',
  );
  expect(links).toEqual([['Texture', 'rbxassetid://123']]);
  expect(mesh?.props.TextureID).toBe('rbxassetid://7');
  expect(body?.props.MeshId).toBe('rbxassetid://456');
  expect(odd).toEqual({ k: 6, c: 'constructor', n: 'Odd', p: 0, props: {} });
});

test('a reference out of the tree is left out', () => {
  const target = named('Part', 'B');
  const [weld, , lost] = modelOf(
    named('Weld', 'W', { Part0: ['ref', target], Part1: ['ref', null] }),
    target,
    named('Weld', 'L', { Part0: ['ref', { cls: 'Part' }] }),
  );
  expect(weld?.props).toMatchObject({ Part0: { t: 'ref', v: 2 } });
  expect(weld?.props).not.toHaveProperty('Part1');
  expect(lost?.props).not.toHaveProperty('Part0');
});

test('a place may be nested deeper than calls can go', () => {
  let root = named('Folder', 'deepest');
  for (let i = 0; i < 20_000; i++) root = { cls: 'Folder', children: [root] };
  expect(modelOf(root).at(-1)).toMatchObject({ n: 'deepest', p: 20_000 });
});

/** A text attribute is written as its name, the type 2 and its text. */
function blob(...entries: [name: string, type: number, value: Buffer][]): Buffer {
  const text = (value: string) => {
    const size = Buffer.alloc(4);
    size.writeUInt32LE(Buffer.byteLength(value));
    return Buffer.concat([size, Buffer.from(value)]);
  };
  const parts = entries.map(([name, type, value]) => [text(name), Buffer.of(type), value]);
  return Buffer.concat([Buffer.of(entries.length, 0, 0, 0), ...parts.flat()]);
}

test('attributes are read up to the first that cannot be', () => {
  const hello = Buffer.from('\x02\0\0\0hi');
  const vector = Buffer.from(Float32Array.of(1, 2, 3).buffer);
  const sequence = Buffer.concat([Buffer.of(1, 0, 0, 0), Buffer.alloc(12)]);
  expect(readAttributes(blob(['a', 2, hello], ['b', 23, sequence], ['c', 17, vector]))).toEqual({
    a: 'hi',
    c: { t: 'V3', v: [1, 2, 3] },
  });
  expect(readAttributes(blob(['a', 3, Buffer.of(1)], ['b', 7, hello], ['c', 2, hello]))).toEqual({
    a: true,
  });
  const turned = Buffer.concat([vector, Buffer.of(40)]);
  expect(readAttributes(blob(['a', 3, Buffer.of(0)], ['b', 20, turned]))).toEqual({ a: false });

  const odd = readAttributes(blob(['__proto__', 2, hello]));
  expect(Object.keys(odd)).toEqual(['__proto__']);
  expect(Object.getPrototypeOf(odd)).toBe(Object.prototype);
});
