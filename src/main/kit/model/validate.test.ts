import { expect, test } from 'vitest';
import { estimate } from './budget';
import { validate } from './validate';

const wood = { name: 'wood', asset_id: 'oak' };
const part = { name: 'ball', primitive: 'sphere', material: 0 };
const described = (...objects: object[]) => ({ name: 'toy', materials: [wood], objects });
const quad = [
  [0, 0, 0],
  [1, 0, 0],
  [1, 1, 0],
  [0, 1, 0],
];
const mesh = { ...part, primitive: 'mesh', vertices: quad, faces: [[0, 1, 2, 3]] };

test('fills in what a description leaves out, changes nothing the second time and never the first', () => {
  const given = described({ ...part, name: ' ball ', points: 'dropped', instances: [{}] });
  const before = structuredClone(given);
  const spec = validate(given);
  expect(given).toEqual(before);
  expect(spec.objects[0]).toMatchObject({
    name: 'ball',
    segments: 32,
    rings: 24,
    uv: 'smart',
    instances: [{ position: [0, 0, 0], scale: [1, 1, 1], rotation: [0, 0, 0] }],
    sculpt: [],
  });
  expect(spec.objects[0]).not.toHaveProperty('points');
  expect(spec).not.toHaveProperty('mesh_edits');
  expect(validate(spec)).toEqual(spec);
  const refined = validate({ name: 'x', materials: [], objects: [], base_asset_id: 'chair' });
  expect(validate(refined)).toEqual(refined);
});

test.each([
  [{ primitive: 'sphere' }, 738, 1472],
  [{ primitive: 'cylinder' }, 96, 188],
  [{ primitive: 'cone' }, 49, 94],
  [{ primitive: 'torus' }, 768, 1536],
  [{ primitive: 'cube', instances: [{}, {}] }, 24, 36],
  [{ primitive: 'tube', points: [...quad, [0, 0, 1]] }, 80, 156],
  [{ ...mesh, faces: [...mesh.faces, [0, 1, 2]] }, 4, 3],
])('counts %j', (shape, vertices, triangles) => {
  const counts = estimate(validate(described({ ...part, ...shape })));
  expect(counts).toMatchObject({ vertices, triangles, sections: { other: { vertices } } });
});

test.each<[string, object]>([
  ['Unsupported model fields', { ...described(part), materials: [{ ...wood, colour: 1 }] }],
  ['Unsupported model fields', described({ ...part, toString: 1 })],
  ['Use up to 16 materials and 256 parts', { name: 'toy', materials: [], objects: [] }],
  ['Apply a fetched KIT albedo', { ...described(part), materials: [{ name: 'plain' }] }],
  ['Each part needs a unique name', described(part, { ...part, name: 'ball ' })],
  ['Invalid model name', described({ ...part, name: 'a\nb' })],
  ['Invalid model vector', described({ ...part, scale: [1, 1] })],
  ['Model value outside supported range', described({ ...part, scale: [1, 1, Number.NaN] })],
  ['Expected an integer geometry setting', described({ ...part, segments: 8.5 })],
  ['Unknown primitive or material', described({ ...part, material: 1 })],
  ['Tube needs 2–64 points', described({ ...part, primitive: 'tube' })],
  ['Invalid mesh face', described({ ...mesh, faces: [[0, 0, 1]] })],
  ['Invalid mesh face', described({ ...mesh, faces: [[0, 1, 4]] })],
  ['One valid material index', described({ ...mesh, face_materials: [0, 0] })],
  ['Mesh edits need a fetched base asset', { ...described(part), mesh_edits: [{ name: 'Seat' }] }],
  [
    'Unknown replacement material',
    { ...described(part), base_asset_id: 'chair', mesh_edits: [{ name: 'Seat', material: 1 }] },
  ],
  [
    'Sculpt direction cannot be zero',
    described({
      ...part,
      sculpt: [{ center: [0, 0, 0], radius: 1, strength: 1, direction: [0, 0, 0] }],
    }),
  ],
  ['Model description exceeds 750,000 bytes', { ...described(part), name: 'é'.repeat(375_000) }],
])('refuses: %s', (message, description) => {
  expect(() => validate(description)).toThrow(message);
});

test('an albedo on a few faces is enough, and mesh edits without a base are dropped when there are none', () => {
  const materials = [{ name: 'plain' }, wood];
  const painted = { ...mesh, face_materials: [1] };
  expect(validate({ name: 'toy', materials, objects: [painted], mesh_edits: [] })).toBeTruthy();
});

test('too much geometry pauses the Build and says how much it was', () => {
  const copies = { ...part, primitive: 'cube', instances: Array(127).fill({}) };
  const objects = ['a', 'b', 'c'].map((name) => ({ ...copies, name }));
  expect(() => validate(described(...objects))).toThrow(
    expect.objectContaining({
      message: expect.stringContaining(
        '(base mesh): 384 objects / 256, 3072 vertices / 100000, 4608 triangles / 200000.',
      ),
      details: expect.objectContaining({ code: 'model_geometry_budget', stopBuild: true }),
    }),
  );
});
