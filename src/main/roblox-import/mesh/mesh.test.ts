import draco from 'draco3d';
import { expect, test } from 'vitest';
import { writeMesh } from '../../../server/roblox/write-mesh';
import { decodeMesh, meshToObj, toObj } from '.';

const u16 = (...values: number[]) => Buffer.from(Uint16Array.from(values).buffer);
const u32 = (...values: number[]) => Buffer.from(Uint32Array.from(values).buffer);
const f32 = (...values: number[]) => Buffer.from(Float32Array.from(values).buffer);

const CORNERS = [
  [0, 0, 0],
  [1, 0, 0],
  [0, 1, 0],
];
/** Vertices of 40 bytes, as all versions from 4 on have them. */
const VERTICES = Buffer.concat(
  CORNERS.map((corner) => f32(...corner, 0, 0, 1, corner[0]!, corner[1]!, 0, 0)),
);
/** As many triangles as wanted; the first corner of the last is the second vertex. */
const faces = (count: number) =>
  Buffer.concat(Array.from({ length: count }, (_, i) => u32(i === count - 1 ? 1 : 0, 1, 2)));

function mesh(version: string, ...parts: Buffer[]): Buffer {
  return Buffer.concat([Buffer.from(`version ${version}\n`), ...parts]);
}

function chunk(name: string, version: number, ...body: Buffer[]): Buffer {
  const bytes = Buffer.concat(body);
  return Buffer.concat([Buffer.from(name.padEnd(8, '\0')), u32(version, bytes.length), bytes]);
}

test('a triangle becomes an OBJ file to the letter', async () => {
  const flat = CORNERS.map((corner) => [corner, [0, 0, 1], corner.slice(0, 2)]);
  const bytes = writeMesh(flat as Parameters<typeof writeMesh>[0], [[0, 1, 2]]);
  expect(await meshToObj(bytes)).toEqual({
    text: `v 0.00000 0.00000 0.00000
v 1.00000 0.00000 0.00000
v 0.00000 1.00000 0.00000
vt 0.00000 1.00000
vt 1.00000 1.00000
vt 0.00000 0.00000
vn 0.0000 0.0000 1.0000
vn 0.0000 0.0000 1.0000
vn 0.0000 0.0000 1.0000
f 1/1/1 2/2/2 3/3/3
`,
    vertices: 3,
    faces: 1,
    size: [1, 1, 0],
    centre: [0.5, 0.5, 0],
  });
});

const lods = (...offsets: number[]) => [Buffer.alloc(3), u32(offsets.length, ...offsets)];
const plain = (count: number, lodCount: number, bones: number) =>
  Buffer.concat([u16(16, 0), u32(3, count), u16(lodCount, bones)]);
const core = chunk('COREMESH', 1, u32(3), VERTICES, u32(150), faces(150));

test.each<[string, number, Buffer]>([
  [
    'the nearest of two forms',
    100,
    mesh('4.00', plain(150, 3, 0), VERTICES, faces(150), u32(0, 100, 150)),
  ],
  [
    'all where no form has triangles',
    150,
    mesh('4.00', plain(150, 2, 0), VERTICES, faces(150), u32(0, 0)),
  ],
  [
    'what follows the bones',
    2,
    mesh('5.00', plain(2, 0, 1), VERTICES, Buffer.alloc(24, 9), faces(2)),
  ],
  [
    'version 3',
    2,
    mesh('3.00', u16(16), Buffer.of(40, 12), u16(0, 0), u32(3, 2), VERTICES, faces(2)),
  ],
  ['the nearest form in chunks', 100, mesh('6.00', core, chunk('LODS', 1, ...lods(0, 100, 150)))],
  ['all in chunks with one form', 150, mesh('7.00', core, chunk('LODS', 1, ...lods(0)))],
  ['all in chunks with a short list', 150, mesh('6.00', chunk('LODS', 1, u16(2, 0)), core)],
])('keeps %s', async (_, count, bytes) => {
  const { P, F } = await decodeMesh(bytes);
  expect([P.length, F.length / 3]).toEqual([9, count]);
  expect(F.every((corner) => corner < 3)).toBe(true);
});

test.each<[string, Buffer]>([
  ['not a Roblox mesh', Buffer.from('\x89PNG\r\n\x1a\n', 'latin1')],
  ['mesh version 1.00 is not supported', mesh('1.00', Buffer.from('1\n'))],
  ['mesh face size 16', mesh('2.00', u16(12), Buffer.of(36, 16), u32(0, 0))],
  ['mesh vertex size 12', mesh('2.00', u16(12), Buffer.of(12, 12), u32(1, 0), Buffer.alloc(12))],
  ['mesh has no COREMESH', mesh('6.00', chunk('LODS', 1, u32(0)))],
  ['COREMESH v3', mesh('6.00', chunk('COREMESH', 3, u32(0)))],
  ['draco: ', mesh('6.00', chunk('COREMESH', 2, u32(4), u32(7)))],
  // Four billion vertices in a file of a few bytes.
  ['the file ends', mesh('4.00', plain(1, 0, 0).fill(255, 4, 8))],
])('refuses with "%s"', async (message, bytes) => {
  await expect(decodeMesh(bytes)).rejects.toThrow(message);
});

/** A mesh that was compressed with Draco. */
async function compressed(P: number[], F: number[], UV?: number[]): Promise<Buffer> {
  const encoder = await draco.createEncoderModule({});
  const [coder, builder, made] = [
    new encoder.Encoder(),
    new encoder.MeshBuilder(),
    new encoder.Mesh(),
  ];
  const count = P.length / 3;
  builder.AddFacesToMesh(made, F.length / 3, Uint32Array.from(F) as never);
  if (UV) {
    const values = Float32Array.from(UV) as never;
    builder.AddFloatAttribute(made, encoder.TEX_COORD, count, 2, values);
  }
  builder.AddFloatAttribute(made, encoder.POSITION, count, 3, Float32Array.from(P) as never);
  const out = new encoder.DracoInt8Array();
  const size = coder.EncodeMeshToDracoBuffer(made, out);
  return Buffer.from(Array.from({ length: size }, (_, i) => out.GetValue(i)));
}

const readCompressed = (body: Buffer) =>
  meshToObj(mesh('6.00', chunk('COREMESH', 2, u32(body.length), body)));

test('a compressed mesh without textures', async () => {
  const { text, size: extent } = await readCompressed(await compressed(CORNERS.flat(), [0, 1, 2]));
  expect(extent).toEqual([1, 1, 0]);
  expect(text).not.toContain('vt');
  expect(text.split('\n').at(-2)).toMatch(/^f (\d)\/\/\1 (\d)\/\/\2 (\d)\/\/\3$/);
});

test('damaged meshes do not spoil the decoder for those after them', async () => {
  const P = Array.from({ length: 180 }, (_, i) => Math.sin(i) * 9);
  const F = Array.from({ length: 150 }, (_, i) => Math.floor(i / 3) + (i % 3));
  const good = await compressed(P, F, P.slice(0, 120));
  const before = await readCompressed(good);
  for (let bit = 300; bit < 480; bit++) {
    const damaged = Buffer.from(good);
    damaged[bit >> 3]! ^= 1 << (bit & 7);
    await readCompressed(damaged).catch(() => {});
  }
  expect(await readCompressed(good)).toEqual(before);
});

test('the smallest negative numbers keep their sign, and triangles without corners go', () => {
  const { text } = toObj({
    P: Float32Array.of(-0, -0.000001, 0.015625),
    F: Uint32Array.of(0, 0, 5),
  });
  expect(text).toBe('v -0.00000 -0.00000 0.01563\nvn 0.0000 0.0000 0.0000\n');
  const empty = toObj({ P: new Float32Array(), F: new Uint32Array() });
  expect(empty).toMatchObject({ text: '\n', size: [1, 1, 1], centre: [0, 0, 0] });
});
