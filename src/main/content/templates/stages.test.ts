import { expect, test } from 'vitest';
import { createLibrary } from '../recipes/library';
import { GODOT_TEMPLATES, getTemplate, listTemplates, TEMPLATES } from './gallery';
import { GODOT_RULES, RULES } from './stages';

const ALL = [...TEMPLATES, ...GODOT_TEMPLATES].filter(({ localStarter }) => !localStarter);

/** Names of things in a Roblox place, such as Workspace.ObbyCourse. */
const PLACES =
  /\b(?:Workspace|ServerStorage|ReplicatedStorage|ServerScriptService|StarterGui)(?:\.\w+)+/g;

test.each(ALL)('$id: each stage can be built on the ones before it', ({ id, engine, stages }) => {
  const recipes = createLibrary()
    .list(engine)
    .map((recipe) => recipe.id);
  const rules = engine === 'godot' ? GODOT_RULES : RULES;
  expect(stages).not.toEqual([]);
  let before = '';
  for (const [at, { title, prompt }] of stages.entries()) {
    expect(title).toMatch(/^\w.{3,39}$/);
    // The player reads this line as their own.
    const [firstLine] = prompt.split('\n', 1);
    const number = stages.length > 1 ? `Stage ${at + 1} of ` : '';
    expect(firstLine).toMatch(new RegExp(`^${number}.+\\.$`));
    expect(prompt.endsWith(`\n${rules}`), 'the rules, behind one empty line').toBe(true);
    const requirements = prompt.slice(firstLine!.length, -rules.length).trim().split('\n');
    expect(requirements.length).toBeGreaterThan(2);
    expect(requirements.filter((line) => !/^ *- \S/.test(line))).toEqual([]);

    const builtOn = at === 0 ? [] : [...firstLine!.matchAll(PLACES)].map(([place]) => place);
    expect(builtOn.filter((place) => !before.includes(place.split('.').at(-1)!))).toEqual([]);
    before += prompt;

    const named = requirements
      .filter((line) => line.includes('`get_recipe`'))
      .flatMap((line) => [...line.matchAll(/"([a-z]+(?:_[a-z]+)*)"/g)].map(([, name]) => name!))
      .filter((name) => name !== 'circle');
    expect(recipes, id).toEqual(expect.arrayContaining(named));
  }
});

test('a card carries what the shelf shows and no prompt', () => {
  expect(listTemplates('godot')).toHaveLength(9);
  expect(listTemplates('web')).toEqual(listTemplates());
  expect(listTemplates()[0]).toEqual({
    id: 'blaster-arena',
    engine: 'roblox',
    label: 'Blaster Arena',
    emoji: '🎯',
    description: '15 vs 15 team blaster arena',
    localStarter: false,
    stageTitles: [
      'The arena map',
      'Teams and spawns',
      'The blaster',
      'Rounds and scoreboard',
      'Polish',
    ],
  });
  expect(getTemplate('Tycoon')).toBeNull();
});
