/*
 * Checks how the calls of one AI reply are named, grouped, run and answered, and how an output
 * that the AI already has is shortened. Connections made by memoryTools let the tests decide when
 * a tool ends and when Stop arrives. The same `call` helper builds the calls that run and the past
 * messages that compactRepeat searches.
 */
import { describe, expect, test } from 'vitest';
import { memoryTools } from '../../../test/helpers/scripted-ai';
import type { AiMessage, AiToolCall } from './messages';
import { compactRepeat } from './repeats';
import { newStats } from './run-stats';
import { parallelGroups, runCalls, toFunctionTools } from './tool-runner';

/**
 * The id defaults to the name, so two calls of one tool in the same reply need ids of their own.
 */
const call = (name: string, args: string, id = name): AiToolCall => ({
  id,
  type: 'function',
  function: { name, arguments: args },
});

describe('the tools as the AI sees them', () => {
  test('have names it can call and no argument that we fill ourselves', () => {
    const inputSchema = {
      $schema: 'x',
      properties: { studio_id: {}, code: { type: 'string' } },
      required: ['studio_id', 'code'],
    };
    // Both names become run_code. The later tool wins in the list and in the map, and its missing
    // description falls back to its own name.
    const { tools, nameMap } = toFunctionTools([
      { name: 'run.code', description: 'old', inputSchema: {} },
      { name: 'run code', inputSchema },
    ]);
    expect(tools).toEqual([
      {
        type: 'function',
        function: {
          name: 'run_code',
          description: 'run code',
          parameters: {
            type: 'object',
            properties: { code: { type: 'string' } },
            required: ['code'],
          },
        },
      },
    ]);
    expect([...nameMap]).toEqual([['run_code', 'run code']]);
    // The schema belongs to the connection, so the removal of studio_id must not reach it.
    expect(inputSchema.required).toHaveLength(2);
  });
});

test('only neighbouring reads run together, four at a time', () => {
  const names = 'read_file read_file write_file read_file list_files read_file read_file read_file';
  // The write at 2 closes the first group. Calls 3 to 6 fill a group of four, list_files being a
  // read as well, and 7 opens the next.
  expect(parallelGroups(names.split(' '))).toEqual([[0, 1], [2], [3, 4, 5, 6], [7]]);
});

test('results stand in the order of the calls; arguments that are no record count as none', async () => {
  const seen: unknown[] = [];
  let release = () => {};
  const conn = memoryTools(new Map(), {
    // The first read ends only once the second has begun.
    read_file: async (args) => {
      seen.push(args);
      // Run one after the other, the first read would wait for ever and the test would time out.
      if (seen.length === 1) await new Promise<void>((resolve) => (release = resolve));
      else release();
      return String(args.path);
    },
  });
  const messages: AiMessage[] = [];
  const stats = newStats(1);
  const run = { conn, messages, stats, nameMap: new Map(), toolTexts: [], onStatus: () => {} };
  // [1] is valid JSON but no record, so the tool gets {} and its path reads as "undefined".
  const calls = ['{"path": "a"}', '[1]'].map((args, i) => call('read_file', args, `${i}`));
  await runCalls({ ...run, shouldStop: () => false }, calls);
  expect(seen).toEqual([{ path: 'a' }, {}]);
  expect(messages.map(({ content }) => content)).toEqual(['a', 'undefined']);
  expect(stats).toMatchObject({ toolOk: 2, parallel: 2 });
});

test('after Stop, only a file that was begun is finished', async () => {
  const ran: unknown[] = [];
  let stopped = false;
  const edit = async ({ path }: { path?: unknown }) => {
    ran.push(path);
    return 'ok';
  };
  const conn = memoryTools(new Map(), {
    edit_file: edit,
    run_game: async () => {
      stopped = true;
      return 'ok';
    },
  });
  const run = {
    conn,
    messages: [] as AiMessage[],
    stats: newStats(1),
    nameMap: new Map(),
    toolTexts: [],
    onStatus: () => {},
    shouldStop: () => stopped,
  };
  await runCalls(run, [
    call('edit_file', '{"path": "boss.gd"}', '1'),
    call('run_game', '{}', '2'),
    call('edit_file', '{"path": "res://boss.gd"}', '3'),
    call('edit_file', '{"path": "other.gd"}', '4'),
  ]);
  expect(ran).toEqual(['boss.gd', 'res://boss.gd']);
  expect(run.messages.at(-1)!.content).toBe('Skipped: user pressed Stop.');
});

describe('an output that the AI already has', () => {
  // One past call as the history holds it: the assistant's request and the tool's answer, joined
  // by the id.
  const step = (name: string, args: object, content: string, id: string): AiMessage[] => [
    { role: 'assistant', content: '', tool_calls: [call(name, JSON.stringify(args), id)] },
    { role: 'tool', tool_call_id: id, content },
  ];
  const system: AiMessage = { role: 'system', content: '' };
  const text = 'extends Node3D\n'.repeat(40);

  // A pattern expects the short note, a string the full text. In "changed to and fro" the AI last
  // saw the upper-case version, so an older match does not count.
  test.each([
    ['read before', step('read_file', { path: 'a.gd' }, text, '1'), /^\(a.gd is unchanged since/],
    [
      'written by itself',
      step('write_file', { path: './a.gd', content: text }, 'ok', '1'),
      /^\(a.gd is exactly what you wrote/,
    ],
    ['changed since', step('read_file', { path: 'a.gd' }, `${text}#`, '1'), text],
    [
      'changed to and fro',
      [text, text.toUpperCase()].flatMap((each) => step('read_file', { path: 'a.gd' }, each, each)),
      text,
    ],
    ['another file', step('read_file', { path: 'b.gd' }, text, '1'), text],
  ])('a file %s', (_, messages, expected) => {
    // The path is spelled differently from the history's a.gd and ./a.gd, so the match depends on
    // normal paths.
    const output = compactRepeat('read_file', { path: 'res://a.gd' }, text, [system, ...messages]);
    expect(output).toEqual(
      typeof expected === 'string' ? expected : expect.stringMatching(expected),
    );
  });

  test('a game run is compared with its last full report', () => {
    const report = (speed: string) =>
      [
        `run_game: ran 3 s of game time with no errors.`,
        'Scene tree after 3 s:',
        ...Array.from({ length: 20 }, (_, i) => `  Wall${i} (StaticBody3D) at 0, 0, ${i}`),
        `  Player speed ${speed}`,
        '...[report cut off]',
      ].join('\n');
    const run = (output: string, messages: AiMessage[]) =>
      compactRepeat('run_game', {}, output, [system, ...messages]);

    const first = step('run_game', {}, report('1'), '1');
    const same = run(report('1'), first);
    expect(same).toBe(
      '(Same report as your last full run_game: run_game: ran 3 s of game time with no errors. Nothing in it changed.)',
    );
    // The newest run in this history is only the short note, so the comparison must reach back to
    // the full report. The 20 walls are the lines left out; the speed alone has changed.
    const changed = run(report('2'), [...first, ...step('run_game', {}, same, '2')]);
    expect(changed.split('\n')).toEqual([
      'run_game: ran 3 s of game time with no errors.',
      'Scene tree after 3 s, only the lines that changed since your last full run_game (20 unchanged lines left out):',
      '  Player speed 2',
      '...[report cut off]',
    ]);
    // A report of changes is no full report either: speed 1 is compared with the first run, not
    // with speed 2, and so counts as the same.
    expect(run(report('1'), [...first, ...step('run_game', {}, changed, '3')])).toBe(same);
  });
});
