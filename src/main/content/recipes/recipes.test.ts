import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { FileSandbox, resultText, type ToolConnection, textResult } from '../../engines';
import { createLibrary, localSource, recipePrompt } from './library';
import { luaValue } from './luau-value';
import { parseConfig, parseRecipe } from './recipe';
import { OUT_BUDGET, withRecipeTool } from './recipe-tool';

interface RecipeFile {
  title?: string;
  tags?: string;
  needs?: string;
  config?: string[];
  code?: string;
}

/** A library over real files; a name ends as its engine's files do. */
function libraryOf(files: Record<string, RecipeFile>) {
  const dir = newFolder();
  for (const folder of ['godot', 'roblox']) mkdirSync(join(dir, folder));
  for (const [name, { title = 'A thing', code = 'x', config = [], ...keys }] of Object.entries(
    files,
  )) {
    const [id, ending] = name.split('.') as [string, string];
    const mark = ending === 'gd' ? '# @' : '-- @';
    const header = Object.entries({ id, title, use: `Use ${id}.`, ...keys })
      .concat(config.map((line) => ['config', line]))
      .map(([key, value]) => `${mark}${key} ${value}`);
    const folder = ending === 'gd' ? 'godot' : 'roblox';
    writeFileSync(join(dir, folder, name), `${header.join('\r\n')}\r\n\r\n${code}`);
  }
  return createLibrary([localSource(dir)]);
}

const games = libraryOf({
  'block_world.gd': { title: 'Block world (whole game)' },
  'boss.gd': { tags: 'boss, giant' },
  'coin.gd': { tags: 'coin, coins' },
  'damage_zone.gd': { tags: 'lava floor, trap' },
  'day_night.gd': {},
  'day_night_2d.gd': {},
  'enemy_chase.gd': { tags: 'enemy, zombie' },
  'kill_brick.gd': { tags: 'kill brick, lava' },
  'moving_platform.gd': {},
  'zombie_spawner.gd': { tags: 'zombie, zombies' },
  'door.luau': { tags: 'door, gate' },
  'elevator.luau': { tags: 'elevator, tower lift' },
  'health.luau': { title: 'Health with a red flash' },
  'kill_brick.luau': { tags: 'kill brick, lava' },
});

test.each([
  ['godot', 'Coins', 'coin'],
  ['godot', 'kill-brick', 'kill_brick'],
  ['godot', 'lava', 'kill_brick'],
  ['godot', 'moving platforms', 'moving_platform'],
  ['godot', 'Minecraft', 'block_world'],
  ['godot', 'zombie', 'enemy_chase'],
  ['godot', 'day night', 'day_night'],
  ['godot', 'daynight', undefined],
  ['godot', 'a', undefined],
  ['godot', ' ☃ ', undefined],
  ['roblox', 'red door', 'door'],
  ['roblox', 'Kill Bricks', 'kill_brick'],
  ['roblox', 'Tower Defense', 'elevator'],
  ['roblox', 'Minecraft', undefined],
  ['roblox', 'boss', undefined],
] as const)('%s "%s" finds %s', (engine, name, id) => {
  expect(games.find(engine, name)?.id).toBe(id);
});

test.each([
  ['car', 'vehicle'],
  ['race car', 'sports_car'],
  ['shop', 'shop_ui'],
  ['zombie', 'enemy_chase'],
  ['dragon', 'boss'],
  ['dog', 'pet'],
  ['lava', 'kill_brick'],
  ['lake', 'boat'],
  ['trees', 'biome_forest'],
  ['Among Us', 'hide_seek'],
  ['moving platforms', 'moving_platform'],
])('in the shipped library "%s" finds %s', (name, id) => {
  expect(createLibrary().find('godot', name)?.id).toBe(id);
});

test('recipes are listed in the order of their files, whatever the language of the computer', () => {
  const line = recipePrompt('godot', games);
  expect(line).toContain(': block_world, boss, coin, damage_zone, day_night, day_night_2d, enemy_');
  expect(recipePrompt('godot', libraryOf({}))).toBe('');
});

test.each([
  ['no value', '-- @id\n-- @title Door\nx'],
  ['a header that a blank line cuts off', '-- @id door\n\n-- @title Door\nx'],
  ['no code', '-- @id door\n-- @title Door\n\n'],
  ['a bad id', '-- @id Door\n-- @title Door\nx'],
])('a file with %s is an error', (_what, text) => {
  expect(() => parseRecipe(text, 'roblox', 'door.luau')).toThrow('bad recipe header in door.luau');
});

test('the default of a setting ends at the first blank', () => {
  expect(parseConfig('Name:string=Mayor Pip NPC name')).toEqual({
    name: 'Name',
    type: 'string',
    def: 'Mayor',
    desc: 'Pip NPC name',
  });
});

/** A call of the tool over a Godot folder, as text. */
async function install(
  library: ReturnType<typeof libraryOf>,
  sandbox: FileSandbox,
  ...names: string[]
) {
  const conn = withRecipeTool(sandbox, 'godot', { library, sandbox });
  return resultText(await conn.callTool('get_recipe', { names, install: true }));
}

test('an install adds what a recipe needs, once, and never writes over other work', async () => {
  const library = libraryOf({
    'door.gd': { code: 'extends Node3D' },
    'key_door.gd': { needs: 'door, chain' },
    'chain.gd': { needs: 'key_door, lost' },
  });
  const sandbox = new FileSandbox(newFolder());
  sandbox.write_file({ path: 'door.gd', content: 'mine' });
  expect(await install(library, sandbox, 'key_door', 'chain')).toBe(
    [
      '### key_door: wrote res://key_door.gd (tested; builds its own nodes). A thing.',
      'Use: Use key_door.',
      '### door: res://door.gd already exists with different content, so it was NOT overwritten. Use it as is, or write the recipe under another name. Use: Use door.',
      'Also added res://chain.gd (chain, needed by key_door).',
      '(needs lost: not in the library)',
      '',
      '### chain: res://chain.gd is already in the project (same tested code).',
      'Use: Use chain.',
    ].join('\n'),
  );
  expect(readFileSync(join(sandbox.root, 'door.gd'), 'utf8')).toBe('mine');
});

test('a reply keeps to its room: code can wait, the news of an install cannot', async () => {
  const long = (id: string) => ({ title: id.repeat(300), code: id.repeat(3000) });
  const library = libraryOf({
    'aa.gd': long('aa'),
    'bb.gd': long('bb'),
    'cc.gd': { code: 'c\n'.repeat(3001) },
  });
  const sandbox = new FileSandbox(newFolder());
  const conn = withRecipeTool(sandbox, 'godot', { library, sandbox });
  const text = resultText(await conn.callTool('get_recipe', { names: ['aa', 'bb', 'cc', 'dd'] }));
  expect(text).toContain('### aa');
  expect(text).toContain('(The code is long: 3001 lines. Use install=true instead');
  expect(text).toMatch(
    /Not found: dd\. Recipes: aa, bb, cc\.\n\nToo long for one answer; call get_recipe again for: bb\.$/,
  );

  const titles = libraryOf(
    Object.fromEntries(['aa', 'bb', 'cc'].map((id) => [`${id}.gd`, { title: id.repeat(2000) }])),
  );
  const told = await install(titles, sandbox, 'aa', 'bb', 'cc');
  expect(told).toContain('### cc: ');
  expect(told.length).toBeLessThan(OUT_BUDGET + 200);
});

test.each([
  [{ names: 'coin' }, false, 'Got a tested recipe.'],
  [{ id: 'coin', install: 'true' }, false, 'Added a tested recipe.'],
  [{ names: ['nothing', 'coin'] }, false, 'Got a tested recipe.'],
  [{ names: ['nothing'] }, true, 'Could not find that recipe.'],
  [{ names: ['', '  '] }, true, 'Could not find that recipe.'],
])('%j', async (args, isError, status) => {
  const sandbox = new FileSandbox(newFolder());
  const conn = withRecipeTool(sandbox, 'godot', { library: games, sandbox }) as ToolConnection;
  const result = await conn.callTool('get_recipe', args);
  expect(result.isError === true).toBe(isError);
  expect(conn.doneStatus!('get_recipe', resultText(result), isError)).toBe(status);
});

const shop = libraryOf({
  'shop.luau': {
    config: [
      'Position:Vector3=0,0,0 of it',
      'Color:Color3=1,2,3 of it',
      'Count:number=3 of them',
      'Save:boolean=true it',
      'Name:string=Shop of it',
      'Tree:table={} by id',
    ],
    code: 'print("BVL_RECIPE_OK shop")',
  },
  'shop_big.luau': {},
});

/** Studio as far as an install sees it. `ran` is the last program. */
function studio(answer = 'BVL_RECIPE_OK shop made') {
  const conn = {
    connected: true,
    tools: [{ name: 'execute_luau', inputSchema: { properties: { code: { type: 'string' } } } }],
    ran: '',
    async callTool(_name: string, args = {}) {
      conn.ran = String((args as { code: string }).code);
      return textResult(answer);
    },
  };
  const tool = withRecipeTool(conn, 'roblox', { library: shop });
  const call = async (config: unknown, ...names: string[]) =>
    resultText(await tool.callTool('get_recipe', { names, install: true, config }));
  return { conn, tool, call };
}

test.each<[settings: object, overrides: string]>([
  [
    { Count: '15', Position: [0, 0, -20.12345] },
    'Position = Vector3.new(0, 0, -20.123), Count = 15',
  ],
  [{ Count: 'lots', Position: [1, 2], Color: '#ffcc00' }, 'Color = Color3.fromRGB(255, 204, 0)'],
  [{ Color: [300, -5, 12.6], Save: 'yes' }, 'Color = Color3.fromRGB(255, 0, 13), Save = false'],
  [{ Name: 'a"\\\n☃]] b', Count: null }, 'Name = "a\\"\\\\ ]] b"'],
  [{ Name: `${'x'.repeat(199)}""` }, `Name = "${'x'.repeat(199)}\\""`],
  [
    { Tree: { end: { text: 'Bye' }, 'no key': 1, list: [1, null, [true]] } },
    'Tree = {["end"] = {text = "Bye"}, list = {1, {true}}}',
  ],
  [{ shop: { Count: 2 } }, 'Count = 2'],
])('the settings %j reach Studio as plain values', async (settings, overrides) => {
  const { conn, call } = studio();
  expect(await call(settings, 'shop')).toMatch(/^### shop: installed\. BVL_RECIPE_OK shop made/);
  expect(conn.ran).toBe(`local OVERRIDES = {${overrides}}\nprint("BVL_RECIPE_OK shop")`);
});

test('what an install in Studio cannot do is told', async () => {
  const { conn, tool, call } = studio('BVL_RECIPE_OK shop_big');
  expect(await call({ Speed: 1 }, 'shop')).toBe(
    '### shop: install FAILED: BVL_RECIPE_OK shop_big\n(Ignored unknown config: Speed. Options: Position, Color, Count, Save, Name, Tree.)',
  );
  expect(tool.tools).toHaveLength(2);
  conn.tools = [];
  expect(tool.tools).toHaveLength(0);
  expect(await call({}, 'shop')).toBe('### shop: could not install (Studio has no Luau tool).');
});

test.each<[settings: unknown, told: string]>([
  [{ Tree: 'Apples' }, 'instead: Tree = {} (table) by id.)'],
  [{ Count: '15', Save: 'true', Tree: ['Apples'], Name: '' }, ''],
  [{ Count: 'lots' }, 'instead: Count = 3 (number) of them.)'],
  [
    { Name: ['Mia'], Save: 'yes' },
    'instead: Save = false (boolean) it; Name = Shop (string) of it.)',
  ],
  [
    { Color: 'red', Position: null },
    'Position = 0,0,0 (Vector3) of it; Color = 1,2,3 (Color3) of it.)',
  ],
  [{ Name: '☃' }, 'instead: Name = Shop (string) of it.)'],
  [{ shop: { Speed: 1 } }, '(Ignored unknown config: Speed. Options: Position, '],
  [{ shop: 'Apples' }, '(Ignored unknown config: "Apples". Options: Position, '],
  ['{"Count":5}', '(Ignored unknown config: "{\\"Count\\":5}". Options: Position, '],
  [{ shop: {}, shops: { Count: 5 } }, '(Ignored unknown config: shops. Options: shop.)'],
])('of the settings %j it says: %s', async (settings, told) => {
  const answer = await studio().call(settings, 'shop');
  expect(answer).toContain(told);
  expect(/Not taken|Ignored/.test(answer)).toBe(told !== '');
});

test('a value that goes on forever ends', () => {
  const ring: unknown[] = [];
  ring.push(ring);
  expect(luaValue(ring)).toBe('{{{{{nil}}}}}');
});
