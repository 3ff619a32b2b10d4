import { readdirSync } from 'node:fs';
import { beforeAll, expect, test } from 'vitest';
import { withRecipeTool } from '../../src/main/content';
import { FileSandbox, GodotRunner, resultText } from '../../src/main/engines';
import { newFolder } from '../helpers/folder';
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

/** All that show a box on the screen, together. */
const boxes = recipes.filter(({ code }) => code.includes('_y_in_stack(')).map(({ id }) => id);

const isEven = (_: string, index: number) => index % 2 === 0;
const inPlay = plays.map((id) => `play:${id}`);
/** Each of these has a Godot of its own, side by side. */
const SHARES = [
  [...recipes.map(({ id }) => id), ...new Set(pairs())],
  [boxes.join('+'), ...inPlay.filter(isEven)],
  [boxes.toReversed().join('+'), ...inPlay.filter((_, index) => !isEven(_, index))],
].map((jobs) => [...jobs, 'the end']);

test('every recipe may run: the safety scan trusts none of them', async () => {
  const runner = new GodotRunner({ resolveExe: () => realGodot });
  expect(await runner.precheck(root)).toBeNull();
});

test.each(recipes)('$id keeps the rules of the folder', ({ id, file, use, code, needs }) => {
  expect(file).toBe(`${id}.gd`);
  expect(recipes.map((recipe) => recipe.id)).toEqual(expect.arrayContaining(needs));
  expect(use).toContain(`preload("res://${file}").new()`);
  // A typed list refuses an ordinary one (`var corners := [...]`), and the rest of the game's _ready never runs.
  expect(code).not.toMatch(/^@export var \w+: Array\[/m);
  // Godot's own font has no other signs, and a published web game shows an empty box for each.
  expect(code.match(/[^\x20-\x7e\n\t\u00c0-\u024f\u00d7\u00b0\u2013\u2014]/g)).toBeNull();
});

test('a whole game installs with all that it needs', async () => {
  const sandbox = new FileSandbox(newFolder());
  const tool = withRecipeTool(sandbox, 'godot', { sandbox });
  const call = { names: 'obby_game', install: true };
  const told = resultText(await tool.callTool('get_recipe', call));
  expect(readdirSync(sandbox.root).sort()).toEqual([
    'leaderboard.gd',
    'obby_game.gd',
    'obby_parts.gd',
  ]);
  for (const id of ['obby_parts', 'leaderboard']) {
    expect(told).toContain(`Also added res://${id}.gd (${id}, needed by obby_game).`);
  }
});

describeGodot('recipes in the real Godot', () => {
  let errors: Map<string, string>[];
  beforeAll(async () => {
    errors = await Promise.all(SHARES.map((jobs) => perform(root, jobs.slice(0, -1))));
  });

  test.each(SHARES.flatMap((jobs, share) => jobs.map((job) => ({ job, share }))))(
    '$job',
    ({ job, share }) => {
      expect(errors[share]!.get(job)).toBe('');
    },
  );
});
