import { beforeAll, expect, test } from 'vitest';
import { GodotRunner } from '../../src/main/engines';
import { describeGodot, realGodot } from '../helpers/godot';
import { openStage, perform } from './stage';

const { root, recipes, plays } = openStage();

/** Recipes find each other by groups: a pair is one that joins a group and one that looks it up. */
function pairs(): string[] {
  const groupsIn = (code: string, call: RegExp) =>
    [...code.matchAll(call)].map(([, group]) => group!).filter((group) => group !== 'prompt');
  return recipes.flatMap(({ id, code }) => {
    const joined = groupsIn(code, /add_to_group\("(\w+)"\)/g);
    return recipes
      .filter((other) => other.id !== id && !other.needs.includes(id))
      .filter(({ code }) =>
        groupsIn(code, /(?:get_first_node_in_group|get_nodes_in_group|call_group)\("(\w+)"/g).some(
          (group) => joined.includes(group),
        ),
      )
      .flatMap((other) => [`${id}+${other.id}`, `${other.id}+${id}`]);
  });
}

const jobs = [
  ...recipes.map(({ id }) => id),
  ...new Set(pairs()),
  ...plays.map((id) => `play:${id}`),
];
const THE_END = 'the end';

test('every recipe may run: the safety scan trusts none of them', async () => {
  const runner = new GodotRunner({ resolveExe: () => realGodot });
  expect(await runner.precheck(root)).toBeNull();
});

test.each(recipes)('$id keeps the rules of the folder', ({ id, file, use, code }) => {
  expect(file).toBe(`${id}.gd`);
  expect(use).toContain(`preload("res://${file}").new()`);
  // Godot's own font has no other signs, and a published web game shows an empty box for each.
  expect(code.match(/[^\x20-\x7e\n\t\u00c0-\u024f\u00d7\u00b0\u2013\u2014]/g)).toBeNull();
});

describeGodot('recipes in the real Godot', () => {
  let errors: Map<string, string>;
  beforeAll(async () => {
    errors = await perform(root, jobs);
  }, 300_000);

  test.each([...jobs, THE_END])('%s', (job) => {
    expect(errors.get(job)).toBe('');
  });
});
