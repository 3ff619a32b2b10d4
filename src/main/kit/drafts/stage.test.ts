/*
 * Checks how a draft changes from one call of `stage` to the next, with the real validation and
 * two empty maps as the build's state. Each test begins a draft through `put`, keeps its draft_id
 * and then looks at the spec stored in the map.
 */
import { expect, test } from 'vitest';
import type { KitModelSpec } from '../model/description';
import { stage } from './stage';

const materials = [{ name: 'wood', asset_id: 'oak' }];
const part = (name: string, more = {}) => ({ name, primitive: 'cube', material: 0, ...more });

function drafts() {
  const state = { drafts: new Map<string, KitModelSpec>(), models: new Map() };
  // The cast names only the two fields of the reply that matter to these tests.
  const put = (args: object) => stage({ ...args }, state) as { draft_id: string; parts: object[] };
  return { ...state, put };
}

test('a revision changes the parts that it names and leaves the others in their places', () => {
  const { put, drafts: all } = drafts();
  const objects = [part('body'), part('wing'), part('tail')];
  const { draft_id } = put({ name: 'bird', materials, objects });
  const names = () => all.get(draft_id)!.objects.map(({ name }) => name);
  put({ draft_id, objects: [part('wing', { scale: [2, 1, 1] })] });
  expect(names()).toEqual(['body', 'wing', 'tail']);
  expect(all.get(draft_id)!.objects[1]!.scale).toEqual([2, 1, 1]);
  // Removal comes before merging, so the wing that is given again counts as new and goes to the
  // end instead of back to second place.
  put({ draft_id, remove: ['wing'], objects: [part('wing')] });
  expect(names()).toEqual(['body', 'tail', 'wing']);
});

test('edits of a mesh add up', () => {
  const { put, drafts: all } = drafts();
  const begun = { name: 'chair', base_asset_id: 'chair' };
  const { draft_id } = put({ ...begun, mesh_edits: [{ name: 'Body', position: [0, 0, 1] }] });
  put({ draft_id, mesh_edits: [{ name: 'Body', scale: [1, 2, 1] }, { name: 'Leg' }] });
  // The position comes from the first call and the scale from the second.
  expect(all.get(draft_id)!.mesh_edits).toEqual([
    { name: 'Body', position: [0, 0, 1], scale: [1, 2, 1] },
    { name: 'Leg' },
  ]);
  put({ draft_id, remove_mesh_edits: ['Body'] });
  expect(all.get(draft_id)!.mesh_edits).toEqual([{ name: 'Leg' }]);
});

test('what is refused changes no draft', () => {
  const { put, drafts: all } = drafts();
  const begun = { name: 'bird', materials, objects: [part('body')] };
  // Four drafts reach the limit, so the first case below, which begins another, must fail.
  const [first] = [1, 2, 3, 4].map(() => put(begun).draft_id);
  const before = structuredClone(all);
  // 'body ' gets past the check for twins, being alone in its revision, and past the merge, which
  // compares exact names. The validation of the whole refuses it beside 'body'.
  const refused: [string, object][] = [
    ['At most four drafts', begun],
    ['must belong to this authenticated build', { draft_id: 'other' }],
    ['Choose a draft or base model', { draft_id: first, base_model_id: 'a' }],
    ['Unsupported draft fields', { draft_id: first, mesh: 1 }],
    ['Duplicate part names in one revision', { draft_id: first, objects: [part('a'), part('a ')] }],
    ['Each part needs a unique name', { draft_id: first, objects: [part('body ')] }],
    ['Duplicate mesh edit names', { draft_id: first, mesh_edits: [{ name: 'a' }, { name: 'a' }] }],
  ];
  for (const [message, args] of refused) expect(() => put(args)).toThrow(message);
  expect(all).toEqual(before);
  // The limit holds for new drafts only, so one of the four can still be revised.
  expect(put({ draft_id: first, name: 'eagle' }).draft_id).toBe(first);
});
