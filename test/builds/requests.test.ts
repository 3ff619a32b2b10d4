import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { Bridge } from '../../src/common/bridge';
import type { ScriptedReply } from '../../src/server';
import { type Application, startApplication } from '../helpers/application';

declare const window: { bvl: Bridge };

// A Godot game without a Godot program: Builds write real files, and nothing checks or pictures them.

let app: Application;
/** What the AI answers to the steps of Builds; one that waits holds the Build. */
const replies: (ScriptedReply | Promise<ScriptedReply>)[] = [];

beforeAll(async () => {
  app = await startApplication({
    settings: { engine: 'godot' },
    server: {
      script: ({ chat }) => (chat.tools ? replies.shift()! : { text: 'It is red.' }),
    },
  });
  await app.signUp('mia');
});
afterAll(() => app.quit());
beforeEach(() => {
  replies.length = 0;
});

const aiRequests = () => app.server!.aiRequests;
const messagesOf = (index: number) => JSON.stringify(aiRequests().at(index)!.chat.messages);

/** A reply that comes when the test says so. */
function held(reply: ScriptedReply) {
  let release = () => {};
  const promise = new Promise<ScriptedReply>((resolve) => {
    release = () => resolve(reply);
  });
  replies.push(promise);
  return release;
}

/** What another computer of the player would get of the only game. */
async function filesOnAccount(): Promise<Record<string, string> | undefined> {
  const call = async (path: string, body?: object, headers = {}) => {
    const method = body ? 'POST' : 'GET';
    const init = { method, headers, ...(body && { body: JSON.stringify(body) }) };
    return (await fetch(app.server!.url + path, init)).json();
  };
  const { token } = await call('/auth/login', { username: 'mia', password: 'my secret' });
  const headers = { Authorization: `Bearer ${token}` };
  const [game] = (await call('/sync/games', undefined, headers)).games;
  return game && (await call(`/sync/games/${game.id}`, undefined, headers)).files;
}

const write = (path: string): ScriptedReply => ({
  calls: [{ name: 'write_file', args: { path, content: 'extends Node\n' } }],
});

test('after a Build without credits, the next wish is still the first', async () => {
  replies.push({ status: 402, error: 'No credits.', code: 'out_of_credits' });
  expect(await app.ask((bvl) => bvl.build('a boat'))).toMatchObject({
    code: 'out_of_credits',
    undo: { count: 0 },
  });
  // The folder may have been the wrong one.
  expect(existsSync(join(app.home, 'Desktop', 'MyWebGame', 'project.godot'))).toBe(false);
  replies.push({ text: 'What kind of maze?' });
  expect(await app.ask((bvl) => bvl.build('make a 2D maze'))).toMatchObject({ quick: false });
  expect(messagesOf(-1)).toContain('the tested Empty starter');
  expect(messagesOf(-1)).not.toContain('Change: make a 2D maze');
  replies.push({ text: 'What kind of boat?' });
  await app.ask((bvl) => bvl.build('make a boat'));
  expect(messagesOf(-1)).toContain('the tested 3D Baseplate starter');
  expect(messagesOf(-1)).not.toContain('Change: make a boat');
});

test('what broke off goes on with Continue Build, and what never began is asked for again', async () => {
  const broken = { status: 500, error: 'Our AI is busy.' };
  const tell = (text: string, fast = false) =>
    app.page.evaluate(([text, fast]) => window.bvl.build(text, { fast }), [text, fast] as const);
  replies.push(broken);
  expect(await tell('3 trees')).toMatchObject({ ok: false, halfBuilt: false });
  // It looked at the game first, and changed nothing.
  const look: ScriptedReply = { calls: [{ name: 'list_files', args: { path: '' } }] };
  replies.push(look, { status: 422, error: 'I do not know trees.' });
  expect(await tell('3 trees')).toMatchObject({ ok: false, halfBuilt: false });
  for (const fast of [false, true]) {
    replies.push(write(`trees-${fast}.gd`), broken);
    expect(await tell('3 more trees', fast)).toMatchObject({ ok: false, halfBuilt: true });
    expect(await app.ask((bvl) => bvl.memoryGet())).toMatchObject({
      view: { history: expect.stringMatching(/3 more trees → Our AI is busy\.$/) },
    });
    replies.push({ text: 'There they are.' });
    expect(await tell('')).toMatchObject({ done: true });
    expect(messagesOf(-1)).toContain('3 more trees');
    expect(aiRequests().at(-1)!.chat.messages.at(-1)!.content).toContain('where you left off');
  }
});

test('a question beside a Build is answered from the time before it, and holds nothing up', async () => {
  replies.push(write('tower.gd'), {
    text: 'A tower.\nMemory: A tower game | style: red | decided: -',
  });
  expect(await app.ask((bvl) => bvl.build('a red tower'))).toMatchObject({
    ok: true,
    done: true,
    text: 'A tower.',
    canContinue: true,
    undo: { label: 'a red tower' },
  });

  const asked = aiRequests().length;
  replies.push(write('door.gd'), write('roof.gd'));
  const finish = held({ text: 'It has a door and a roof.' });
  const build = app.ask((bvl) => bvl.build('add a door and a roof to it'));
  await expect.poll(() => aiRequests().length).toBe(asked + 3);
  expect(await app.ask((bvl) => bvl.chat('which colour is it?'))).toMatchObject({
    ok: true,
    side: true,
    text: 'It is red.',
  });
  expect(messagesOf(-1)).toContain('A Build is running right now for: \\"add a door');
  expect(messagesOf(-1)).toContain('a red tower');
  expect(messagesOf(-1)).not.toContain('Created door.gd');
  expect(await app.ask((bvl) => bvl.build('another'))).toMatchObject({
    ok: false,
    text: 'Already building, please wait.',
  });
  finish();
  expect(await build).toMatchObject({ done: true, text: 'It has a door and a roof.' });

  replies.push({ text: 'Done.' });
  await app.ask((bvl) => bvl.build(''));
  expect(messagesOf(-1)).toContain('the user asked in Chat: \\"which colour is it?\\"');
});

test('a list stops at what would stop every Build, and the next Build is accepted', async () => {
  replies.push({ text: 'A wall.' }, { status: 402, error: 'No credits.', code: 'out_of_credits' });
  const started = await app.ask((bvl) =>
    bvl.batchStart(
      ['a wall', 'a gate', 'a moat', 'a flag', 'a king'].map((text) => ({ text, fast: false })),
    ),
  );
  expect(started).toMatchObject({ ok: true, batch: { total: 5 } });
  const ended = await listEnd();
  expect(ended.items.map(({ status }) => status)).toEqual([
    'done',
    'failed',
    'cancelled',
    'cancelled',
    'cancelled',
  ]);
  expect(ended.note).toMatch(/^The list stopped: No credits\./);

  replies.push({ text: 'A moat.' });
  expect(await app.ask((bvl) => bvl.build('a moat'))).toMatchObject({ done: true });
});

test('skipping the running item of a list lets the next one run to its end', async () => {
  const asked = aiRequests().length;
  const finish = held(write('wall.gd'));
  replies.push(write('gate.gd'), { text: 'A gate.' });
  await app.ask((bvl) =>
    bvl.batchStart([
      { text: 'a wall', fast: false },
      { text: 'a gate', fast: false },
    ]),
  );
  await expect.poll(() => aiRequests().length).toBe(asked + 1);
  await app.ask((bvl) => bvl.batchControl('skip'));
  finish();
  const { items } = await listEnd();
  expect(items.map(({ status, result }) => [status, result])).toEqual([
    ['skipped', 'Stopped.'],
    ['done', 'A gate.'],
  ]);
});

test('an item of a list that broke off half-way is finished with the next one', async () => {
  replies.push(write('flag.gd'), { status: 500, error: 'Our AI is busy.' }, { text: 'Floors.' });
  await app.ask((bvl) =>
    bvl.batchStart(['a flag', 'more floors'].map((text) => ({ text, fast: false }))),
  );
  const { items } = await listEnd();
  expect(items.map(({ status }) => status)).toEqual(['partial', 'done']);
  expect(messagesOf(-1)).toMatch(/a flag.{0,4} is only half built.*Change: more floors/);
});

async function listEnd() {
  await expect.poll(() => app.ask((bvl) => bvl.batchState())).toMatchObject({ finished: true });
  return (await app.ask((bvl) => bvl.batchState()))!;
}

test('a small request takes a small Build, and only typed text does', async () => {
  const kinds = [];
  for (const [text, options] of [
    ['make the door bigger', {}],
    ['make the door bigger', { quick: false }],
    ['make the door bigger', { fast: true }],
    ['a castle from the kit', { fast: true }],
    ['', { fast: true }],
  ] as const) {
    replies.push({ text: 'Done.' });
    const { fast, quick } = (await app.page.evaluate(
      ([text, options]) => window.bvl.build(text, options),
      [text, options] as const,
    ))!;
    kinds.push(fast ? 'fast' : quick ? 'quick' : 'normal');
  }
  expect(kinds).toEqual(['quick', 'normal', 'fast', 'normal', 'normal']);

  replies.push({ text: 'Done.' });
  await app.ask((bvl) => bvl.batchStart([{ text: 'sell more floors', fast: false }]));
  await listEnd();
  expect(messagesOf(-1)).toContain('Change: sell more floors');
});

test('a wish for Blender without one is refused as a whole: nothing is asked, paid or remembered', async () => {
  const asked = aiRequests().length;
  const memory = await app.ask((bvl) => bvl.memoryGet());
  const result = await app.ask((bvl) => bvl.build('make a dragon with Blender'));
  expect(result).toMatchObject({
    ok: false,
    text: expect.stringMatching(/^Choose your installed/),
  });
  expect(aiRequests()).toHaveLength(asked);
  expect(await app.ask((bvl) => bvl.memoryGet())).toEqual(memory);
});

test('Undo takes the last Build back, and the AI and the memory know of it', async () => {
  replies.push(write('cave.gd'), { text: 'A cave.' });
  await app.ask((bvl) => bvl.build('a cave'));
  const cave = join(app.home, 'Desktop', 'MyWebGame', 'cave.gd');
  expect(existsSync(cave)).toBe(true);
  const onAccount = async () => Object.keys((await filesOnAccount()) ?? {}).includes('cave.gd');
  await expect.poll(onAccount).toBe(true);
  expect(await app.ask((bvl) => bvl.undoLast())).toMatchObject({ ok: true, label: 'a cave' });
  expect(existsSync(cave)).toBe(false);
  await expect.poll(onAccount).toBe(false);
  expect(await app.ask((bvl) => bvl.memoryGet())).toMatchObject({
    view: { history: expect.stringMatching(/Undo: a cave → undone$/) },
  });
  replies.push({ text: 'A lake.' });
  await app.ask((bvl) => bvl.build('a lake'));
  expect(messagesOf(-1)).toContain('everything the Build \\"a cave\\" changed was undone');
});

test('the AI is told of the tested recipes, and puts one into the game', async () => {
  const files = readdirSync('src/main/content/recipes/godot');
  const ids = files.filter((file) => file.endsWith('.gd')).map((file) => file.slice(0, -3));
  replies.push(
    { calls: [{ name: 'get_recipe', args: { names: ['Coins'], install: true } }] },
    { text: 'A coin.\nMemory: Coins | style: - | decided: -' },
  );
  expect(await app.ask((bvl) => bvl.build('a game with coins'))).toMatchObject({ done: true });
  // In the order of the files: the text must stay the same from Build to Build.
  const named = ids.sort((a, b) => (`${a}.` < `${b}.` ? -1 : 1)).join(', ');
  expect(messagesOf(-2)).toContain(`get_recipe has tested Godot building blocks: ${named}. `);
  expect(messagesOf(-1)).toContain('### coin: wrote res://coin.gd (tested; builds its own nodes).');
  expect(await app.ask((bvl) => bvl.memoryGet())).toMatchObject({ view: { recipes: 'coin' } });
});

test('while a web game is open, it is the one that is built', async () => {
  const imported = await app.ask((bvl) =>
    bvl.webImport('<!doctype html><html><p>Snake</p></html>', 'Snake'),
  );
  const versions = () =>
    app.ask(async (bvl) => {
      const open = await bvl.myGamesCurrent();
      const id = (open.ok && open.id) || '';
      const reply = await bvl.myGamesVersions(id);
      return { id, versions: reply.ok ? reply.versions : [] };
    });
  // It is kept as it came, soon after the answer.
  await expect.poll(versions).toMatchObject({ versions: [{ label: 'Imported' }] });
  const page = join(imported.ok ? imported.root : '', 'index.html');
  const changed = '<!doctype html><html><p>Snake with hats</p></html>';
  writeFileSync(page, changed);
  replies.push(
    {
      calls: [{ name: 'edit_file', args: { path: 'index.html', find: 'Snake', replace: 'Worm' } }],
    },
    { text: 'It is a worm now.' },
  );
  const result = await app.ask((bvl) => bvl.build('make it a worm'));
  expect(result).toMatchObject({ ok: true, done: true, web: true, canContinue: true });
  expect(result.check?.text).toMatch(/^Auto-check: /);
  expect(result).not.toHaveProperty('undo');
  expect(messagesOf(-1)).toContain('Change: make it a worm');
  expect(messagesOf(-1)).not.toContain('a red tower');
  expect(await app.ask((bvl) => bvl.memoryGet())).toMatchObject({ engine: 'web', name: 'Snake' });
  // It has no Undo: whatever was there before a Build is a version.
  const kept = await versions();
  const before = kept.versions.find(({ label }) => label === 'Before: make it a worm');
  const restored = await app.page.evaluate(([id, v]) => window.bvl.myGamesRestore(id, v), [
    kept.id,
    before?.v ?? '',
  ] as const);
  expect(restored).toMatchObject({ ok: true });
  expect(readFileSync(page, 'utf8')).toBe(changed);
  expect(await app.ask((bvl) => bvl.webClose())).toEqual({ ok: true });
  expect(await app.ask((bvl) => bvl.memoryGet())).toMatchObject({ engine: 'godot' });
});

test('a Build of a player who has left changes nothing for the next one', async () => {
  const asked = aiRequests().length;
  const finish = held({ ...write('lake.gd'), wallet: { balance_usd: 1.23 } });
  const build = app.ask((bvl) => bvl.build('a lake'));
  await expect.poll(() => aiRequests().length).toBe(asked + 1);
  await app.ask((bvl) => bvl.signOut());
  await app.signUp('tom');
  await app.page.evaluate(`
    window.pushed = [];
    bvl.onWallet((balance) => pushed.push(balance));
    bvl.onSignedOut(() => pushed.push('signed out'));
  `);
  finish();
  expect(await build).toMatchObject({ ok: false, code: 'no_access' });
  expect(await app.page.evaluate('pushed')).toEqual([]);
  expect(await app.ask((bvl) => bvl.getSettings())).toMatchObject({ username: 'tom' });
});

test.each(['godot', 'web'])('a %s Build none of whose changes worked is refunded', async (kind) => {
  if (kind === 'web') {
    await app.ask((bvl) => bvl.webImport('<!doctype html><html><p>Snake</p></html>', 'Snake'));
  }
  const paid = { wallet: { charged_usd: 0.01 } };
  replies.push({ ...write('../tower.gd'), ...paid }, { text: 'A tower!', ...paid });
  expect(await app.ask((bvl) => bvl.build('build a tower for me'))).toMatchObject({
    ok: false,
    code: 'build_failed',
    done: false,
    text: expect.stringMatching(
      /^None of the changes .* This Build was not charged \(refunded\)\.$/,
    ),
    charged: 0,
  });
  // Whoever asks gets an answer: that changes nothing, and pays.
  const look = { calls: [{ name: 'read_file', args: { path: 'none.gd' } }] };
  replies.push({ ...look, ...paid }, { text: 'There is no tower.', ...paid });
  expect(await app.ask((bvl) => bvl.build('is there a tower?'))).toMatchObject({
    ok: true,
    done: true,
    text: 'There is no tower.',
    charged: 0.02,
  });
  if (kind === 'web') await app.ask((bvl) => bvl.webClose());
});

const search = { calls: [{ name: 'find_kit_asset', args: { query: 'castle' } }] };

test.each([
  ['ignores', '', [write('castle.gd'), write('castle.gd')]],
  ['never looks into', '', [{ text: 'Your castle is ready!' }]],
  [
    'finds nothing in',
    'There is no castle, but a tower.\n\n',
    [search, { text: 'There is no castle, but a tower.\nMemory: A castle' }],
  ],
])('a Build whose AI %s the model kit is refunded, and tells why', async (_, reason, said) => {
  const build = async (wish: string) => {
    replies.push(...said.map((reply) => ({ ...reply, wallet: { charged_usd: 0.01 } })));
    return app.page.evaluate((text) => window.bvl.build(text), wish);
  };
  const nothing = {
    done: false,
    halfBuilt: false,
    text: `${reason}KIT request incomplete: no real catalog asset was retrieved in this build. This Build was not charged (refunded).`,
    charged: 0,
  };
  expect(await build('build a castle of KIT models')).toMatchObject(nothing);
  // Continue Build looks for it once more.
  expect(await build('')).toMatchObject(nothing);
});
