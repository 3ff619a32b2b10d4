/*
 * Drives the kit's tool connection the way a Build does, with a temporary folder as the game and
 * canned replies in place of the server. connect() makes a new connection for the same owner, so a
 * Build's state passes from one connection to the next through that owner. reply() plays one
 * answer of the AI, runs its calls in order and turns the results back into objects. Meanwhile
 * asked and told record the routes requested and the evidence published, for the tests to compare.
 */
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { newFolder } from '../../../test/helpers/folder';
import { FileSandbox, resultText, type ToolArgs, type ToolConnection } from '../engines';
import { createKitConnection } from './kit-connection';

/**
 * Plain text under a .png name is enough here, because the asset is matched by its digest and not
 * by what the picture shows.
 */
const picture = Buffer.from('a picture of wood');
const digest = createHash('sha256').update(picture).digest('hex');
/**
 * The form in which a scene names the file; on disk the same file is assets/kit/<digest>.png below
 * root.
 */
const path = `res://assets/kit/${digest}.png`;
/**
 * The digest, file name, length and Base64 text agree with one another. The refusal cases below
 * replace one field at a time to break that agreement.
 */
const wood = {
  id: 'wood',
  kind: 'image',
  verified: true,
  source: 'here',
  sha256: digest,
  filename: `${digest}.png`,
  bytes: picture.length,
  encoded: picture.toString('base64'),
};

let root: string;
let owner: { messages: unknown[] };
/**
 * Keyed by route without its query. It is read at the time of the call, so a test may replace a
 * reply after connecting.
 */
let replies: Record<string, object>;
let asked: string[];
let told: unknown[];

// A new owner object matters as much as the new folder: the kit keeps its state by owner, so
// reusing one could carry fetched assets into the next test.
beforeEach(() => {
  root = newFolder();
  owner = { messages: [] };
  replies = { '/kit/search': { assets: [] }, '/kit/asset': wood };
  asked = [];
  told = [];
});

interface Options {
  /**
   * Null means signed out and a missing token means the usual one, which is why connect compares
   * with undefined; with ?? a null would turn back into 'token'.
   */
  token?: string | null;
  blenderExe?: string;
  root?: string;
  base?: ToolConnection;
}

/**
 * Two calls with the same options share one state, since the account, folder, Blender and messages
 * array are the same. A different token or a replaced array begins a new state.
 */
const connect = (options: Options = {}) => {
  const sandbox = new FileSandbox(options.root ?? root);
  return createKitConnection(options.base ?? sandbox, {
    api: async (route) => {
      asked.push(route);
      // The query is cut off to find the reply, and the copy keeps the shared wood object from
      // being changed. A route without an entry answers with an empty object.
      return { ok: true, status: 200, j: { ...replies[route.split('?')[0]!] } };
    },
    token: options.token === undefined ? 'token' : options.token,
    sandbox,
    stateOwner: owner,
    blenderExe: options.blenderExe ?? null,
    outputRoot: root,
    onEvidence: (evidence) => told.push(evidence),
  });
};

/** One reply of the AI with these calls. */
async function reply(conn: ToolConnection, ...calls: [name: string, args?: ToolArgs][]) {
  // The message marks a new reply: refusals after the same message do not stop the Build, one
  // after the next message does. It is pushed in place because a new array would count as another
  // conversation.
  owner.messages.push({ role: 'assistant', content: '' });
  const results = [];
  for (const [name, args] of calls) {
    const result = await conn.callTool(name, args);
    // Without the prefix a failure is JSON like a success. Anything that does not begin with a
    // brace, such as an answer of the plain file tools, is kept under text.
    const text = resultText(result).replace(/^ERROR: /, '');
    results.push({
      ...(text.startsWith('{') ? JSON.parse(text) : { text }),
      stop: result.stopBuild === true,
    });
  }
  return results;
}

/**
 * The .tscn ending makes the connection search the written file for imported assets.
 */
const scene = (text: string): [string, ToolArgs] => [
  'write_file',
  { path: 'main.tscn', content: text },
];

test('a wish for the kit opens the game only after its work, and is done once a scene uses it', async () => {
  const conn = connect();
  conn.kitBegin!('Make a chest with KIT wood', owner.messages, { continuation: false });
  // Both calls belong to one reply, so the second refusal does not yet stop the Build.
  const [first, second] = await reply(conn, scene('a'), scene('b'));
  expect([first, second]).toMatchObject([
    { code: 'kit_requirement_unmet', stop: false },
    { code: 'kit_requirement_unmet', stop: false },
  ]);
  // The offset is no number and falls back to 0, and the ampersand must be encoded or it would
  // split the query.
  await reply(conn, ['find_kit_asset', { query: 'wood & stone', offset: 'x' }]);
  expect(asked).toEqual(['/kit/search?q=wood+%26+stone&kind=all&offset=0']);
  const [fetched] = await reply(conn, ['fetch_kit_asset', { asset_id: 'wood' }]);
  expect(fetched).toMatchObject({ id: 'wood', project_path: path });
  expect(fetched).not.toHaveProperty('encoded');
  expect(readFileSync(join(root, 'assets', 'kit', `${digest}.png`))).toEqual(picture);
  // The fetch has opened the gate for file tools, but a picture that lies in the folder unused
  // does not complete the request.
  expect(conn.kitCompletion!()).toContain('not connected them to the game scene yet');
  await reply(conn, scene(`[ext_resource path="${path}"]`));
  expect(conn.kitCompletion!()).toBeNull();
  expect(told.at(-1)).toMatchObject({ project_assets: [path], referenced_in_game: true });

  // Now there is something of the kit that a wish may mean.
  conn.kitBegin!('make the KIT chest bigger', owner.messages, { continuation: false });
  // kitBegin has cleared the earlier proof, so this null comes from the wording of the request and
  // the file in the folder, not from work done before.
  expect(conn.kitCompletion!()).toBeNull();
  conn.kitBegin!('add a KIT lamp', owner.messages, { continuation: false });
  expect(conn.kitCompletion!()).toContain('KIT request incomplete');
});

test('an AI that does not listen ends the Build at its second reply', async () => {
  const conn = connect();
  conn.kitBegin!('Use the KIT', owner.messages, { continuation: false });
  await reply(conn, scene('a'));
  // write_file is not among the calls whose failures are remembered, so this stop comes from the
  // gate's own count of refusals.
  expect(await reply(conn, scene('a'))).toMatchObject([{ stop: true }]);
});

test('a continued Build keeps what it has; another request, account, folder or chat does not', async () => {
  const begin = (conn: ToolConnection, text: string, continuation: boolean) =>
    conn.kitBegin!(text, owner.messages, { continuation });
  // Connects anew each time with the default options, so it reads what the owner's state holds and
  // not what one connection remembers.
  const used = () => (connect().kitEvidence!() as { assets: unknown[] }).assets.length;
  begin(connect(), 'Use the KIT', false);
  await reply(connect(), ['fetch_kit_asset', { asset_id: 'wood' }]);
  // The state has already started, so a continuation returns before the request text is even
  // looked at.
  begin(connect(), 'Fix this: res://assets/kit/a.png', true);
  expect(used()).toBe(1);
  begin(connect(), 'Add a door', false);
  expect(used()).toBe(0);

  await reply(connect(), ['fetch_kit_asset', { asset_id: 'wood' }]);
  expect(connect({ token: 'other' }).kitEvidence!()).toMatchObject({ assets: [] });
  // The connection with the other token replaced the owner's state, so the asset is fetched again.
  // Otherwise the zero below would prove nothing about the new conversation.
  await reply(connect(), ['fetch_kit_asset', { asset_id: 'wood' }]);
  owner.messages = [];
  expect(used()).toBe(0);
});

// The first four replies fail on their form. The last is valid Base64 of 17 bytes, as long as the
// true picture, so its digest alone gives it away.
test.each([
  ['another asset', { id: 'stone' }, 'Invalid KIT asset response'],
  ['a name that leads out', { filename: `../${digest}.png` }, 'Invalid KIT asset response'],
  ['a program', { filename: `${digest}.exe` }, 'Invalid KIT asset response'],
  ['no Base64', { encoded: 'a picture' }, 'Invalid KIT asset response'],
  ['changed bytes', { encoded: Buffer.from('a picture of gold').toString('base64') }, 'hash'],
])('refuses %s', async (_, change, error) => {
  replies['/kit/asset'] = { ...wood, ...change };
  const [result] = await reply(connect(), ['fetch_kit_asset', { asset_id: 'wood' }]);
  expect(result.error).toContain(error);
  // Not even the folder may be made before the reply has passed its checks.
  expect(existsSync(join(root, 'assets'))).toBe(false);
});

test('a file of the kit that was changed stays as it is, and is not taken for the asset', async () => {
  mkdirSync(join(root, 'assets', 'kit'), { recursive: true });
  writeFileSync(join(root, 'assets', 'kit', `${digest}.png`), 'mine');
  const [result] = await reply(connect(), ['fetch_kit_asset', { asset_id: 'wood' }]);
  expect(result.error).toBe('KIT content-addressed file mismatch');
  expect(readFileSync(join(root, 'assets', 'kit', `${digest}.png`), 'utf8')).toBe('mine');
  // A single entry shows that the refused fetch left no temporary file or second copy beside the
  // player's own.
  expect(readdirSync(join(root, 'assets', 'kit'))).toHaveLength(1);
});

test.each(['res://assets/kit/a.png', 'assets\\kit\\a.png', './assets//kit/a.png'])(
  'text tools keep off %s',
  async (file) => {
    const conn = connect();
    const results = await reply(
      conn,
      ['write_file', { path: file, content: 'x' }],
      ['delete_file', { path: file }],
      ['list_files', { path: 'assets/kit' }],
    );
    // Listing the folder is passed on to the game's own tools. Its undefined means that no error
    // record came back from the kit.
    const refusal = 'KIT binary files are managed by the asset tools, not text tools.';
    expect(results.map(({ error }) => error)).toEqual([refusal, refusal, undefined]);
  },
);

test('a text is handed on as a reference and opens nothing', async () => {
  const reference = { id: 'help', kind: 'reference', verified: true, text: 'Use res:// paths.' };
  replies['/kit/asset'] = reference;
  const conn = connect();
  conn.kitBegin!('Use the KIT', owner.messages, { continuation: false });
  const [text] = await reply(
    conn,
    ['fetch_kit_asset', { asset_id: 'help' }],
    ['find_kit_asset', { query: 'help' }],
  );
  expect(text).toMatchObject({ text: 'Use res:// paths.', partial: false });
  // Neither the help text nor the search that found nothing counts as the work that the request
  // demands.
  expect(await reply(conn, scene('a'))).toMatchObject([{ code: 'kit_requirement_unmet' }]);
});

test('the same wrong description pauses the Build, but not one that only came too early', async () => {
  const conn = connect({ blenderExe: '/opt/blender' });
  const model = { name: 'toy', materials: [{ name: 'plain' }], objects: [] };
  const wrong: [string, ToolArgs] = ['stage_kit_model', model];
  // No draft has this id yet, but one could be staged later, so the same call may still succeed.
  const early: [string, ToolArgs] = ['stage_kit_model', { draft_id: 'none' }];
  expect(await reply(conn, wrong, early)).toMatchObject([{ stop: false }, { stop: false }]);
  // The first failure was stored under the call's key and is now answered with a stop. The missing
  // draft was not stored, so that call simply fails again.
  expect(await reply(conn, wrong, early)).toMatchObject([{ stop: true }, { stop: false }]);
});

test('Blender is offered only where there is one, and a wish for it is refused before it costs anything', () => {
  const names = (conn: ToolConnection) => conn.tools.map(({ name }) => name);
  const without = connect();
  expect(names(without)).toContain('inspect_project_model');
  expect(names(without)).not.toContain('render_kit_model');
  expect(without.kitGuidance).not.toContain('_kit_model');
  expect(without.kitGuidance).toMatch(
    /Blender is NOT configured here; do not promise a Blender job\.$/,
  );
  expect(without.kitAvailability!('Make a dragon in Blender')).toContain('Choose your installed');
  // Without a wish for Blender its absence is no reason to hold back the Build.
  expect(without.kitAvailability!('Make a dragon')).toBeNull();
  const whole = connect({ blenderExe: '/opt/blender' });
  // The kit's tools follow those of the game, in the order of their list, so the ones for drafts
  // and import come last.
  expect(names(whole).slice(-4)).toEqual([
    'stage_kit_model',
    'render_kit_draft',
    'inspect_kit_model',
    'import_kit_model',
  ]);
  expect(whole.kitAvailability!('Make a dragon in Blender')).toBeNull();
});

test('of a failed tool one reads what the game’s own connection says for the player', () => {
  const doneStatus = (name: string) => (name === 'run_game' ? 'I can’t test yet.' : undefined);
  // This base has wording for run_game alone, which shows both outcomes: its own sentence wins,
  // and without one the tool's output is shown.
  const conn = connect({ base: { connected: true, tools: [], callTool: vi.fn(), doneStatus } });
  expect(conn.doneStatus!('run_game', 'ERROR: Keep building', true)).toBe('I can’t test yet.');
  expect(conn.doneStatus!('write_file', 'ERROR: no', true)).toBe('ERROR: no');
});

test('a signed-out player is told so', async () => {
  const [result] = await reply(connect({ token: null }), ['find_kit_asset', { query: 'wood' }]);
  expect(result).toMatchObject({
    error: 'Sign in to Vellumo to access KIT.',
    code: 'kit_tool_error',
  });
});

test('a model out of a stranger’s game can neither stop nor puzzle the kit', async () => {
  // Writes a small binary glTF: a head of 20 bytes, then the JSON. Four little-endian numbers go
  // to offsets 0, 4, 8 and 12; the third is the length of the whole file and the fourth that of
  // the JSON.
  const write = (name: string, gltf: object) => {
    const text = Buffer.from(JSON.stringify(gltf));
    const head = Buffer.alloc(20);
    for (const [i, value] of [0x46546c67, 2, 20 + text.length, text.length].entries()) {
      head.writeUInt32LE(value, 4 * i);
    }
    writeFileSync(join(root, name), Buffer.concat([head, text]));
  };
  // 30,000 nodes share one mesh of 30,000 one-triangle primitives, which makes 900,000,000
  // triangles. Visiting each primitive again for each node would take as many steps, from a file
  // of modest size.
  const many = 30_000;
  const corner = { attributes: { POSITION: 0 } };
  write('many.glb', {
    nodes: Array(many).fill({ mesh: 0 }),
    meshes: [{ primitives: Array(many).fill(corner) }],
    accessors: [{ count: 3 }],
  });
  // Null and 'x' are no nodes and drop out of the answer. The node that points to mesh 7 stays,
  // with zero vertices, because there is no such mesh.
  write('odd.glb', { nodes: [null, { mesh: 7 }, 'x'], meshes: {}, accessors: null });
  const conn = connect();
  const inspect = (path: string) => reply(conn, ['inspect_project_model', { path }]);
  expect(await inspect('many.glb')).toMatchObject([{ triangles: many * many }]);
  expect(await inspect('odd.glb')).toMatchObject([{ nodes: [{ vertices: 0 }], triangles: 0 }]);
  expect(await inspect('../odd.glb')).toMatchObject([{ code: 'kit_tool_error' }]);
});
