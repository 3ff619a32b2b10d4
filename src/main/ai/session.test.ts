import { describe, expect, test } from 'vitest';
import { chatView } from './chat-view';
import { type AiMessage, TRIMMED_NOTE } from './messages';
import { CUT_OFF_NOTE, engineOf } from './prompts';
import { BuildSession, coldCompact } from './session';

const user = (content: string): AiMessage => ({ role: 'user', content });
const says = (content: string): AiMessage => ({ role: 'assistant', content });
const calls = (name: string, args: object, id = name): AiMessage => ({
  role: 'assistant',
  content: '',
  tool_calls: [{ id, type: 'function', function: { name, arguments: JSON.stringify(args) } }],
});
const result = (content: string, tool_call_id = 'x'): AiMessage => ({
  role: 'tool',
  content,
  tool_call_id,
});

function conversation(...messages: AiMessage[]): BuildSession {
  const session = new BuildSession('godot');
  session.messages.push(...messages);
  return session;
}

const texts = (session: BuildSession) => session.messages.slice(1).map(({ content }) => content);

describe('packing older turns', () => {
  const MEMORY = '[Game memory, saved by the app for "Maze".]\nGame: a maze\nScripts: a.gd';

  test('keeps memory, requests with their answers, files and the last check; twice over', () => {
    const session = conversation(
      user(
        `${MEMORY}\n\n(Note from the app: Undone.)\n\nmake a maze\n\n[Reference notes]\n- Walls`,
      ),
      calls('write_file', { path: 'res://a.gd', content: '' }),
      result('check_project: OK, no errors.\nmore'),
      says('A maze!\nMemory: a maze | style: - | decided: -'),
      user(
        'Change: [Quick fix: this is a small fix on an existing game. Read little.]\n\nmake it red\n(Change only what is asked; do not start over.)',
      ),
      calls('delete_file', { path: 'b.gd' }),
      says('Red!'),
      user('and now?'),
    );
    session.memKey = 'maze#1';
    session.kpSent = ['gd-web'];
    const digest = () => '[Open game: "Maze"]\nFiles (1): a.gd\nRecent Builds:\n- "make a maze"';
    expect(session.compact({ keep: 200, digest })).toBe(true);

    const [summary, ok, current] = texts(session);
    expect(summary!.split('\n').slice(1)).toEqual([
      ...MEMORY.split('\n'),
      'The project now:',
      'Files (1): a.gd',
      'Earlier requests:',
      '- "make a maze" -> A maze!',
      '- "Change: make it red" -> Red!',
      'Files changed earlier: a.gd, (deleted) b.gd',
      'Last check before that: check_project: OK, no errors.',
    ]);
    expect([ok, current]).toEqual(['OK.', 'and now?']);
    expect([session.memKey, session.kpSent]).toEqual(['maze#1', []]);

    session.messages.push(says('Play it.'), user('a door'), says('Door.'), user('next'));
    expect(session.compact({ keep: 10 })).toBe(true);
    expect(texts(session)[0]!.split('\n').slice(1)).toEqual([
      ...MEMORY.split('\n'),
      'Earlier requests:',
      '- "make a maze" -> A maze!',
      '- "Change: make it red" -> Red!',
      '- "and now?" -> Play it.',
      '- "a door" -> Door.',
      'Files changed earlier: a.gd, (deleted) b.gd',
    ]);
  });

  test('never drops the running request, not even behind a note on a cut-off reply', () => {
    const session = conversation(
      user('first'),
      says('ok'),
      user('x'.repeat(50_000)),
      says('(reply cut off)'),
      user(CUT_OFF_NOTE),
      calls('read_file', { path: 'a' }),
      result('y'.repeat(60_000)),
    );
    expect(session.trim()).toBe(true);
    expect(texts(session).map((text) => text.slice(0, 8))).toEqual([
      '[Summary',
      'OK.',
      'xxxxxxxx',
      '(reply c',
      CUT_OFF_NOTE.slice(0, 8),
      '',
      'yyyyyyyy',
    ]);
    expect(texts(session)[0]).toContain('- "first" -> ok');
    // One giant turn: there is nothing more to drop, and what is new stays whole.
    expect(session.trim()).toBe(false);
  });

  test('happens after a long break only, and only when there is much to send', () => {
    const session = conversation(user('a'.repeat(40_000)), says('ok'), user('b'), says('ok'));
    const hour = 3_600_000;
    expect(coldCompact(session, { now: 9 * hour })).toBe(false);
    session.lastAt = hour;
    expect(coldCompact(session, { now: 2 * hour })).toBe(false);
    expect(coldCompact(session, { now: 2 * hour + 1 })).toBe(true);
    expect(coldCompact(session, { now: 9 * hour })).toBe(false);
  });
});

test('one giant turn is shortened at its old end; results not sent yet stay whole', () => {
  const long = 'z'.repeat(7000);
  const reads = Array.from({ length: 14 }, (_, i) => result(long, `r${i}`));
  const session = conversation(
    user('go'),
    { ...calls('write_file', { path: 'a.gd', content: long }), reasoning_content: 'Hm.' },
    result(long),
    calls('edit_file', { path: 'a.gd', find: 'a  b', replace: long }),
    result('ok'),
    calls('read_file', { path: 'b.gd' }),
    ...reads,
  );
  expect(session.trim()).toBe(true);
  const [, write, wrote, edit, , , ...unsent] = session.messages.slice(1);
  expect(JSON.parse(write!.tool_calls![0]!.function.arguments)).toEqual({
    path: 'a.gd',
    content: '(7000 characters, now in the file)',
  });
  expect(write!.reasoning_content).toBe('');
  expect(wrote!.content).toBe(`${'z'.repeat(600)}\n...[older output trimmed]`);
  expect(JSON.parse(edit!.tool_calls![0]!.function.arguments)).toEqual({
    path: 'a.gd',
    find: 'a b',
    replace: `${'z'.repeat(299)}…`,
  });
  expect(unsent).toEqual(reads);
});

test('the older trim drops whole turns, the oldest first, until there is room', () => {
  const [a, b] = ['a'.repeat(50_000), 'b'.repeat(50_000)];
  const session = conversation(user(a), says('ok'), user(b), says('ok'), user('c'));
  session.legacyTrim();
  expect(texts(session)).toEqual([TRIMMED_NOTE, 'OK.', b, 'ok', 'c']);
  session.legacyTrim(40_000);
  expect(texts(session)).toEqual([TRIMMED_NOTE, 'OK.', 'c']);
});

test('a saved conversation comes back without what is malformed in it', () => {
  const session = new BuildSession('roblox').load({
    engine: 'web',
    messages: [{ role: 'system', content: 'old rules' }, user('hi'), 7, { content: 'nobody' }],
    hasRun: 1,
    requestSeq: 5,
    requestPending: { id: 3 },
    notes: ['1', '2', 3, '4', '5', '6', '7'],
    kpSent: Array.from({ length: 60 }, (_, i) => `n${i}`),
  });
  expect(session.messages).toEqual([
    { role: 'system', content: engineOf('web').system },
    user('hi'),
  ]);
  expect(session).toMatchObject({ hasRun: true, requestSeq: 1_000_000, requestPending: null });
  expect(session.notes).toEqual(['2', '4', '5', '6', '7']);
  expect(session.kpSent).toHaveLength(50);
  expect(new BuildSession('godot').load(JSON.parse(JSON.stringify(session))).toJSON()).toEqual(
    session.toJSON(),
  );
});

test('a question during a run is answered from what was said before it', () => {
  const session = conversation(user('make a maze'), says('ok'));
  const length = (of: BuildSession) => of.messages.length;
  expect(length(session.copyBeforeTurn())).toBe(3);
  session.beginTurn('make it red');
  session.messages.push(calls('read_file', { path: 'a.gd' }), result('text'));
  session.compact({ keep: 10 });
  const copy = session.copyBeforeTurn();
  expect(texts(copy)).toEqual([expect.stringContaining('make a maze'), 'OK.']);
  copy.messages[1]!.content = 'changed';
  expect(texts(session)[0]).not.toBe('changed');
});

test('Chat sees Build steps as short lines and needs no tools', () => {
  const twoCalls = calls('read_file', { path: 'a' });
  twoCalls.content = 'Let me look.';
  twoCalls.tool_calls!.push(...calls('list_files', {}).tool_calls!);
  const view = chatView(
    conversation(user('go'), twoCalls, result('a\n  b'), result('c'.repeat(400)), says(''))
      .messages,
    'godot',
  );
  expect(view.slice(1)).toEqual([
    user('go'),
    says(
      `Let me look.\n[Build step: used read_file, list_files]\n[Result: a b]\n[Result: ${'c'.repeat(300)}]`,
    ),
  ]);
});
