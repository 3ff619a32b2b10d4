/*
 * Runs a tiny two-square model through reading, resizing and writing. The first test counts
 * corners to see where faces share them; the second checks the finished file's bytes and JSON.
 */
import { expect, test } from 'vitest';
import { readObj } from './read-obj';
import { resize } from './resize';
import { writeGlb } from './write-glb';

/** Two squares that meet at a right angle, or nearly lie in one plane. */
const squares = (group: string, height: number) => `
o Step
v 0 0 0
v 2 0 0
v 2 0 -2
v 0 0 -2
v 2 ${height} -4
v 0 ${height} -4
vt 0 0
vt 1 0.25
usemtl paint
s ${group}
f 1/1 2/2 3/1 4/1
f -3/1 -4/1 -2/1 -1/2`;
const paint = 'newmtl paint\nKd 1 0 0\nd 0.5';

// Two squares make four triangles, hence 12 indices throughout. Rising 0.2 over a depth of 2 is
// about 6 degrees, so a smooth group shares the two points of the common edge: 8 - 2 = 6. Rising 9
// is about 77 degrees, too steep to share.
test.each([
  ['off', 0.2, 8],
  ['1', 0.2, 6],
  ['1', 9, 8],
])('smoothing "%s" with a rise of %f makes %i corners', (group, height, corners) => {
  const { meshes } = readObj(squares(group, height), paint, () => undefined);
  const [surface] = meshes[0]!.surfaces;
  expect(surface!.positions).toHaveLength(3 * corners);
  expect(surface!.indices).toHaveLength(12);
  expect(surface!.uvs).toEqual([]);
});

test('a model gets its size and stands in the middle of the floor, with its picture the right way up', () => {
  const picture = { type: 'image/png' as const, bytes: Buffer.from('picture') };
  const model = readObj(squares('off', 9), `${paint}\nmap_Kd a.png`, () => picture);
  resize(model, [1, 3, 2]);
  const file = writeGlb(model);
  // The JSON begins at byte 20, and its length stands at byte 12.
  const json = JSON.parse(file.toString('utf8', 20, 20 + file.readUInt32LE(12)));
  expect(file.readUInt32LE(8)).toBe(file.length);
  expect(json.accessors[0]).toMatchObject({ min: [-0.5, 0, -1], max: [0.5, 3, 1] });
  expect(json.nodes).toEqual([{ name: 'Step', mesh: 0 }]);
  expect(json.materials[0]).toMatchObject({
    alphaMode: 'BLEND',
    pbrMetallicRoughness: { baseColorFactor: [1, 1, 1, 0.5], baseColorTexture: { index: 0 } },
  });
  expect(model.meshes[0]!.surfaces[0]!.uvs.slice(0, 4)).toEqual([0, 1, 1, 0.75]);
});
