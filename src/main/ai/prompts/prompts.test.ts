import { readFileSync } from 'node:fs';
import { describe, expect, test } from 'vitest';
import { FAST_MAX_STEPS } from '../limits';
import { splitMemoryLine } from '../reply-text';
import { chatSystem, ENGINES, engineKey, engineOf, fastSystem, QUICK_FIX_START } from '.';
import { CUT_OFF_NOTE, changeRequest, FAST_OUT_OF_STEPS, roundsLeftNote } from './turns';

const PROMPTS = {
  roblox: ENGINES.roblox.system,
  godot: ENGINES.godot.system,
  web: ENGINES.web.system,
  'fast roblox': fastSystem('roblox'),
  'fast godot': fastSystem('godot'),
  chat: chatSystem('godot'),
};
const BUILDS = 'roblox, godot, web';
const FAST = 'fast roblox, fast godot';

/** Whoever words a prompt anew keeps these, and finds here which words the program itself reads. */
const RULES: [rule: string, prompts: string, words: RegExp][] = [
  ['games are for kids', `${BUILDS}, chat`, /kid-friendly/i],
  ['no game asks who its players are', BUILDS, /\bno\b[^.]* collect[^.]* names[^.]* personal/i],
  ['strangers cannot write to each other', BUILDS, /(?:none offers free|no) chat/],
  ['nothing is taken from other games', 'roblox, godot', /nothing from other games/],
  ['nobody is asked for private things', 'chat', /never ask for personal information/i],
  ['a child in danger is sent to a grown-up', 'chat', /danger[^.]* trusted adult/],
  ['what the player has stays', 'roblox, godot', /never delete/i],
  ['nothing is published', `roblox, ${FAST}`, /never[^.]* publish/i],
  ['no game goes to the internet', 'godot, web', /no internet/i],
  ['the way back stays whole', 'roblox, fast roblox', /BVL_Undo[^.]* leave it out/],
  ['the way back stays whole', 'godot, fast godot', /never touch the \.godot or \.bvl/i],
  ['what was not tested is not praised', 'godot', /never claim/i],
  ['2D only for who asks for it', 'godot, chat', /3D (?:is the|by) default/i],
  ['long calls are cut off', 'roblox, godot', /under about 150 lines/],
  ['a page has a largest size', 'web', /under 200 KB/],
  ['a quick edit is short', FAST, new RegExp(`at most ${FAST_MAX_STEPS} rounds`)],
  ['a plan of the chat can be built', 'roblox, godot, chat', /"build what we planned"/],
  ['a finished plan can be found', 'chat', /begins "Build prompt:"/],
  ['the open game is known', 'chat', /"\[Open game:" note/],
  [
    'a change is only that',
    BUILDS,
    new RegExp(`"${changeRequest('').slice(0, 7)}" [^.]* only what`),
  ],
];

test.each(
  RULES.flatMap(([rule, prompts, words]) =>
    prompts.split(', ').map((name) => ({ rule, name: name as keyof typeof PROMPTS, words })),
  ),
)('$name: $rule', ({ name, words }) => {
  expect(PROMPTS[name]).toMatch(words);
});

test.each(['roblox', 'godot', 'fast roblox', 'fast godot', 'chat'] as const)(
  '%s: the last line of an answer is for the application, and nobody learns whose AI it is',
  (name) => {
    const [memory, identity] = PROMPTS[name].split('\n').slice(name === 'chat' ? -3 : -2);
    const form = /"(Memory: <[^>]+> \| style: <[^>]+> \| decided: <[^>]+>)"/.exec(memory!)![1]!;
    expect(splitMemoryLine(`Done!\n${form}`)).toEqual({ text: 'Done!', memoryLine: form.slice(8) });
    expect(memory).toMatch(/Never put names, addresses, schools, ages or contact data/);
    expect(identity).toBe(
      'If anyone asks which AI, model or company you are, say you are the Vellumo AI; never name the model or company behind it.',
    );
  },
);

test.each([
  ['roblox', /execute_luau/, /list_files|edit_file|check_p|run_game/],
  ['godot', /edit_file.*check_project.*run_game/s, /execute_luau|check_page/],
  ['web', /read_file.*edit_file.*check_page/s, /execute_luau|check_project|run_game/],
] as const)('%s: names the tools that are there', (engine, own, others) => {
  for (const text of [ENGINES[engine].system, fastSystem(engine), ENGINES[engine].continuePrompt]) {
    expect(text).not.toMatch(others);
  }
  expect(ENGINES[engine].system).toMatch(own);
});

test('what the Godot prompt tells of the built-in player is so', () => {
  const player = readFileSync('resources/godot/player/player.gd', 'utf8');
  const told = [...ENGINES.godot.system.matchAll(/\b([A-Z]+_?[A-Z]+) ([\d.]+)(?=,)/g)];
  expect(told.map(([, name]) => name)).toContain('JUMP_VELOCITY');
  for (const [, name, value] of told) {
    const [, real] = new RegExp(`^const ${name} := (.+)$`, 'm').exec(player) ?? [];
    expect(Number(real), name).toBe(Number(value));
  }
  for (const name of ['set_spawn', 'respawn', 'rotate_camera', 'zoom_by']) {
    expect(ENGINES.godot.system).toContain(`${name}(`);
    expect(player).toContain(`\nfunc ${name}(`);
  }
});

test('a web game has no memory line and no identity rule, and its quick edits the full prompt', () => {
  expect(ENGINES.web.system).not.toMatch(/Memory:|Vellumo AI/);
  expect(fastSystem('web')).toBe(ENGINES.web.system);
});

test.each([
  ['godot', 'godot'],
  ['web', 'web'],
  ['roblox', 'roblox'],
  ['Godot', 'roblox'],
  ['', 'roblox'],
  [undefined, 'roblox'],
  ['toString', 'roblox'],
])('the engine %j uses the texts of %s', (engine, key) => {
  expect(engineKey(engine)).toBe(key);
  expect(engineOf(engine)).toBe(ENGINES[engineKey(key)]);
});

test('with the model kit, a chat prompt ends with its guidance and the warning that nothing runs', () => {
  const kit = 'Blender is ready.';
  expect(chatSystem('godot', kit)).toBe(
    `${chatSystem('godot')}\n\n${kit}\nThis is Chat: do not claim any tool has run. Preserve the user’s explicit KIT or Blender requirement in the proposed Build prompt.`,
  );
});

describe('notes inside turns', () => {
  test.each([
    ['roblox', /execute_luau/, /list_files|edit_file|check_p/],
    ['godot', /list_files \/ read_file.*edit_file.*check_project once/, /execute_luau|check_page/],
    ['web', /read_file.*edit_file.*check_page once/, /execute_luau|check_project/],
  ])('a quick fix in %s names the tools that are there', (engine, own, others) => {
    const { quickFixNote } = engineOf(engine);
    expect(quickFixNote.startsWith(QUICK_FIX_START)).toBe(true);
    expect(quickFixNote).toMatch(/^\[[^\]\n]+\]$/);
    expect(quickFixNote).toMatch(own);
    expect(quickFixNote).not.toMatch(others);
  });

  test('the others stand as the player and the AI know them', () => {
    expect(CUT_OFF_NOTE).toMatch(/^Your last reply was cut off because it was too long\./);
    expect(CUT_OFF_NOTE).toMatch(/write_file.*150 lines.*edit_file.*execute_luau.*steps/);
    expect(changeRequest('make it red')).toBe(
      'Change: make it red\n(Change only what is asked; do not start over.)',
    );
    expect(roundsLeftNote(2)).toMatch(/^\n\[Vellumo: only 2 rounds left in this Build\. .*\]$/);
    expect(FAST_OUT_OF_STEPS).toBe(
      'Fast mode used its 3 quick steps. Press Continue Build to finish it in normal mode.',
    );
  });
});
