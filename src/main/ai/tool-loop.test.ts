import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { memoryTools, type ScriptedReply, scriptedAi } from '../../../test/helpers/scripted-ai';
import type { ToolArgs, ToolConnection } from '../engines';
import { statsOf } from './ai-error';
import { runBuild } from './index';
import type { AiMessage } from './messages';
import { CUT_OFF_NOTE, EMPTY_REPLY_TEXT, engineOf, GIVE_UP_TEXT } from './prompts';
import type { RunBuildOptions } from './run-options';
import { BuildSession } from './session';

let ai: Awaited<ReturnType<typeof scriptedAi>>;
let files: Map<string, string>;
let conn: ToolConnection & { connected: boolean };
let session: BuildSession;

beforeEach(async () => {
  ai = await scriptedAi();
  files = new Map();
  conn = memoryTools(files);
  session = new BuildSession('godot');
});
afterEach(() => ai.close());

function build(prompt: string, replies: ScriptedReply[], options: Partial<RunBuildOptions> = {}) {
  ai.script.push(...replies);
  return runBuild({
    apiKey: 'token',
    server: true,
    baseUrl: ai.url,
    path: '/build',
    runId: 'prun1',
    conn,
    session,
    prompt,
    sleepImpl: async () => {},
    ...options,
  });
}

const write = (path: string, content = path): [string, ToolArgs] => [
  'write_file',
  { path, content },
];
const queued = { status: 503, body: { error: 'Full', code: 'queued' } };

describe('what the provider can serve from its cache', () => {
  test('every request begins with all of the one before, into the next Build', async () => {
    const step = (name: string) => ({ text: `Now ${name}.`, calls: [write(name)] });
    await build(
      'make a maze',
      [
        step('a.gd'),
        { calls: [['read_file', { path: 'a.gd' }], write('b.gd')] },
        { text: 'half a re', finish: 'length' },
        step('c.gd'),
        { calls: [['read_file', { path: 'none.gd' }]] },
        step('d.gd'), // two rounds are left after this one, and the AI is told
        { text: 'Your maze is ready!\nMemory: a maze | style: - | decided: -' },
      ],
      { maxSteps: 8, memoryText: '[Game memory, saved by the app.]' },
    );
    session.addNote('The user pressed Undo.');
    const stats = (await build('make it red', [step('a.gd'), { text: 'Red!' }], { asChange: true }))
      .stats!;

    expect(ai.requests).toHaveLength(9);
    ai.requests.slice(1).forEach((request, i) => {
      const before = ai.requests[i]!.text;
      expect(request.text.startsWith(before.slice(0, -']}'.length))).toBe(true);
    });
    expect(stats).toMatchObject({ prefixBreaks: 0, prefixAt: -1, toolsChanged: false });
    expect(ai.requests[6]!.text).toContain('only 2 rounds left in this Build');
  });

  test.each([
    [15, 13],
    [8, 6],
    [7, undefined],
  ])('with %i steps the note on the rounds left comes after step %s', async (maxSteps, after) => {
    await build('go', Array(maxSteps).fill({ calls: [['list_files', {}]] }), { maxSteps });
    const results = session.messages.filter((message) => message.role === 'tool');
    const told = results.findIndex((message) => message.content.includes('rounds left'));
    expect(told + 1 || undefined).toBe(after);
  });
});

describe('a reply that was cut off', () => {
  const cutOff = { calls: [write('half.gd')], finish: 'length' };

  test('is never run, however whole its calls look; the second in a row ends the run', async () => {
    const result = await build('go', [cutOff, cutOff]);
    expect(files.size).toBe(0);
    expect(ai.requests[1]!.body.messages.at(-1)).toEqual({ role: 'user', content: CUT_OFF_NOTE });
    expect(result).toMatchObject({ done: false, cutOff: true, steps: 2, reply: GIVE_UP_TEXT });
  });

  test('counts only in a row', async () => {
    const broken = { calls: [['write_file', '{"path": "x.gd", "cont']] } as ScriptedReply;
    const whole = { calls: [write('whole.gd')] };
    const result = await build('go', [cutOff, whole, broken, { text: 'Done!' }]);
    expect(result).toMatchObject({ done: true, steps: 4, reply: 'Done!' });
    expect([...files.keys()]).toEqual(['whole.gd']);
  });
});

describe('how a run ends', () => {
  const worked = { calls: [write('a.gd')] };

  test.each<[string, ScriptedReply[], object]>([
    ['with an answer', [{ text: 'A maze!' }], { done: true, steps: 1, reply: 'A maze!' }],
    ['with nothing at all', [{}], { done: false, empty: true, reply: EMPTY_REPLY_TEXT }],
    ['silently after its work', [worked, {}], { done: true, steps: 2, reply: 'Finished!' }],
    [
      'with only a memory line',
      [worked, { text: '**Memory:** a maze | style: red | decided: - **' }],
      { done: true, reply: 'Finished!', memoryLine: 'a maze | style: red | decided: -' },
    ],
    [
      'early',
      [{ text: 'I can', finish: 'content_filter' }],
      {
        done: false,
        reply: 'The AI stopped early (content_filter). Press Continue Build to try again.',
      },
    ],
    [
      'at its limit',
      [worked, worked, worked],
      { done: false, reply: 'Paused after 3 steps. Press Continue Build to keep going.' },
    ],
  ])('%s', async (_, replies, expected) => {
    const result = await build('go', replies, { maxSteps: 3 });
    expect(result).toMatchObject(expected);
    expect(JSON.parse(JSON.stringify(result))).not.toHaveProperty('stats');
  });

  test('a reply without a word is no empty message in the next request, and no answer in a summary', async () => {
    await build('make a maze', [worked, {}]);
    const saved = JSON.parse(JSON.stringify(session.toJSON()));
    saved.messages.at(-1).content = ''; // as earlier releases kept it
    for (const old of [session, new BuildSession('godot').load(saved)]) {
      session = old;
      await build('make it red', [{ text: 'Red!' }]);
      const silent = ai.requests
        .at(-1)!
        .body.messages.filter(({ content, tool_calls }: AiMessage) => !content && !tool_calls);
      expect(silent).toEqual([]);
      session.compact({ keep: 10 });
      expect(session.messages[1]!.content).toMatch(/^- "make a maze"$/m);
    }
  });

  test('Stop during the first of three writes leaves one file and sends no further request', async () => {
    let stop = false;
    const { callTool } = conn;
    conn.callTool = async (...call) => {
      stop = true;
      return callTool(...call);
    };
    const result = await build('go', [{ calls: [write('1'), write('2'), write('3')] }], {
      shouldStop: () => stop,
    });
    expect([...files.keys()]).toEqual(['1']);
    expect(session.messages.slice(-3).map((message) => message.content)).toEqual([
      'Wrote 1.',
      'Skipped: user pressed Stop.',
      'Skipped: user pressed Stop.',
    ]);
    expect(result).toMatchObject({ done: false, stopped: true, steps: 1, reply: 'Stopped.' });
    expect(result.stats).toMatchObject({ toolCalls: 3, toolOk: 1, toolFail: 0 });
    expect(ai.requests).toHaveLength(1);
  });

  test('a tool pauses it: the later calls are skipped and its words are the reply', async () => {
    const error = '{"error": "Blender stopped.", "code": "x"}';
    conn = memoryTools(files, {
      model: () => ({ isError: true, stopBuild: true, content: [{ type: 'text', text: error }] }),
    });
    const result = await build('go', [{ calls: [write('1'), ['model', {}], write('2')] }]);
    expect(result).toMatchObject({ done: false, blocked: true, reply: 'Blender stopped.' });
    expect([...files.keys()]).toEqual(['1']);
  });

  test('the model kit refuses before anything is sent, and holds a run that left its part out', async () => {
    conn.kitGuidance = 'Use the kit.';
    conn.kitAvailability = (text) => (text === 'a Blender car' ? 'Choose your Blender.' : null);
    conn.kitCompletion = () => 'The car is not in the game yet.';
    conn.kitEvidence = () => ({ assets: [] });
    const refused = await build('[a note of ours]', [], { kitPrompt: 'a Blender car' });
    expect(refused).toEqual({
      done: false,
      reply: 'Choose your Blender.',
      steps: 0,
      kitUnavailable: true,
    });
    expect(ai.requests).toEqual([]);
    expect(await build('a kit car', [{ text: 'A car!' }])).toEqual({
      done: false,
      steps: 1,
      reply: 'The car is not in the game yet.',
      kit: { assets: [] },
    });
    expect(ai.requests[0]!.body.messages[0].content).toMatch(/\n\nUse the kit\.$/);
  });

  test('what mends a Build goes on with its work of the model kit, whatever its mistakes name', async () => {
    const begun: unknown[] = [];
    conn.kitBegin = (request, _, run) => begun.push([request, run.continuation]);
    await build('a kit car', [{ text: 'A car!' }]);
    const mistakes = 'Fix only these problems. - res://assets/kit/a.glb';
    await build(mistakes, [{ text: 'Mended.' }], { kitPrompt: '', continuation: true });
    expect(begun).toEqual([
      ['a kit car', false],
      ['', true],
    ]);
  });

  test('a lost connection raises with the statistics, and Continue Build goes on from there', async () => {
    conn = memoryTools(files, {
      run_code: () => {
        conn.connected = false;
        throw new Error('pipe closed');
      },
    });
    const calls: ScriptedReply['calls'] = [['run_code', {}], write('1')];
    const error = await build('go', [{ calls }]).catch((error) => error);
    expect(error).toMatchObject({ code: 'studio_disconnected' });
    expect(statsOf(error)).toMatchObject({ toolCalls: 2, toolFail: 1, rounds: 1 });

    conn.connected = true;
    expect(await build('', [{ text: 'Finished.' }])).toMatchObject({ done: true });
    const [, , ...tail] = ai.requests[1]!.body.messages;
    expect(tail.map((message: { content: string }) => message.content)).toEqual([
      '',
      'ERROR: pipe closed',
      'Skipped: Studio disconnected.',
      engineOf('godot').continuePrompt,
    ]);
  });

  test('"Nothing was charged" is only said while it is true', async () => {
    const stopInLine = (replies: ScriptedReply[], prompt = 'go') => {
      let stop = false;
      const onStatus = (text: string) => {
        stop ||= text.startsWith("You're in line");
      };
      return build(prompt, replies, { shouldStop: () => stop, onStatus });
    };
    await expect(stopInLine([queued])).rejects.toMatchObject({
      message: 'Stopped while waiting in line. Nothing was charged.',
      code: 'stopped_in_line',
    });
    expect(await stopInLine([worked, queued])).toMatchObject({ stopped: true, steps: 1 });
    // Another run of the same Build, such as the one that mends what its check found.
    expect(await stopInLine([queued], 'fix')).toMatchObject({ stopped: true, steps: 0 });
  });
});

describe('the turn that the AI gets', () => {
  test('holds memory, notes, the request and reference notes chosen by the typed text', async () => {
    session.hasRun = true;
    session.addNote('The user\npressed Undo.');
    const asked: unknown[] = [];
    await build('[a note of ours]\n\nfix the door', [{ text: 'ok' }], {
      asChange: true,
      kitPrompt: 'fix the door',
      memoryText: '[Game memory]',
      knowledge: (...args) => {
        asked.push(structuredClone(args));
        return { text: '[Reference notes]\n- Doors', ids: ['gd-doors'] };
      },
    });
    expect(ai.requests[0]!.body.messages[1].content).toBe(
      '[Game memory]\n\n(Note from the app: The user pressed Undo.)\n\n' +
        'Change: [a note of ours]\n\nfix the door\n(Change only what is asked; do not start over.)' +
        '\n\n[Reference notes]\n- Doors',
    );
    expect(asked).toEqual([
      ['godot', 'fix the door', [], ['list_files', 'read_file', 'write_file']],
    ]);
    expect(session.kpSent).toEqual(['gd-doors']);
  });

  test('is refused when there is nothing to continue, no access or no engine', async () => {
    await expect(build('', [])).rejects.toThrow('Type what you want to build first.');
    await expect(build('go', [], { apiKey: '' })).rejects.toMatchObject({ code: 'no_access' });
    conn.connected = false;
    await expect(build('go', [])).rejects.toThrow('The project folder is not ready.');
    expect(session.messages).toHaveLength(1);
  });
});

test('a call without arguments goes back to the AI as strict providers want it', async () => {
  const call = { id: '1', type: 'function', function: { name: 'list_files' } };
  const message = { content: null, reasoning_content: '', tool_calls: [call] };
  await build('go', [{ body: { choices: [{ message }] } }, { text: 'ok' }]);
  expect(ai.requests[1]!.body.messages.at(-2)).toEqual({
    role: 'assistant',
    content: '',
    tool_calls: [{ ...call, function: { name: 'list_files', arguments: '{}' } }],
    reasoning_content: '',
  });
});

test('a file comes back whole, other long results do not; the run hands on all as they came', async () => {
  const page = '<p>'.repeat(40_000);
  files.set('index.html', page);
  conn = memoryTools(files, { run_code: () => 'x'.repeat(8001) });
  const reads: ScriptedReply['calls'] = [
    ['read_file', { path: 'index.html' }],
    ['run_code', {}],
  ];
  const result = await build('go', [{ calls: reads }, { text: 'ok' }]);
  const [read, ran] = ai.requests[1]!.body.messages.slice(-2);
  expect(read.content).toBe(page);
  expect(ran.content).toBe(`${'x'.repeat(8000)}\n...[truncated]`);
  expect(result.toolTexts).toEqual([page, 'x'.repeat(8001)]);
});

test('a run that was interrupted runs the calls that have no result and goes on at the next step', async () => {
  await build('go', [{ calls: [write('1'), write('2')] }], { maxSteps: 1 });
  files.clear();
  const saved = session.toJSON();
  saved.messages.pop();
  session = new BuildSession('godot').load(saved);
  const marks: number[] = [];
  const result = await build('go', [{ text: '' }], {
    resume: { step: 0.5 },
    onStep: ({ step }) => marks.push(step),
  });
  expect([...files.keys()]).toEqual(['2']);
  expect(result).toMatchObject({ done: true, steps: 2, reply: 'Finished!' });
  expect(marks).toEqual([0.5]);
});

test('a request that was ended before the AI began is not built with the next one', async () => {
  const broke = { status: 402, body: { error: 'No credits.', code: 'out_of_credits' } };
  await expect(build('add a bird', [broke])).rejects.toThrow('No credits.');
  await expect(build('', [broke])).rejects.toThrow('No credits.');
  await build('add a tree', [{ text: 'A tree!' }]);
  await build('add a bush', [{ text: 'A bush!' }]);
  const asked = session.messages.filter(({ role }) => role === 'user');
  expect(asked.map(({ content }) => content.includes('was ended before you began'))).toEqual([
    false,
    false,
    true,
    false,
  ]);
});
