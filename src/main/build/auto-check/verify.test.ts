import { expect, test } from 'vitest';
import { KITS } from '../../content';
import { STOPPED, type ToolConnection, textResult } from '../../engines';
import { parseConsole } from './studio-output';
import { capErrors, verify } from './verify';

/** A connection whose tools give these answers; a text that begins "ERROR: " is an error result. */
function connection(answers: Record<string, string>, more: Partial<ToolConnection> = {}) {
  const conn: ToolConnection = {
    connected: true,
    tools: Object.keys(answers).map((name) => ({ name, inputSchema: {} })),
    callTool: async (name) => {
      const text = answers[name]!;
      return text.startsWith('ERROR: ') ? textResult(text.slice(7), true) : textResult(text);
    },
    ...more,
  };
  return conn;
}

const CHECKED = 'check_project: OK, no errors. (1 warnings)\nChecked 3 files, failed to load: 0.';
const SCENES = Array.from({ length: 100 }, (_, i) => `levels/level_${i}.tscn`);
const RAN = 'run_game: ran 2 s of game time with no errors. (holding: move_up)';

test.each<[name: string, check: string, run: string, found: unknown]>([
  ['a clean game', CHECKED, `${RAN}\nInfo: player_moved=1.2`, { ran: true, ok: true }],
  [
    'errors in scripts',
    'check_project: problems found.\nChecked 3 files, failed to load: 1.\nWARNINGS (1):\n- a.gd:1  unused\nERRORS (1):\n- a.gd:3  Parse Error\n(The game window was closed so the project could be checked.)',
    '',
    { ran: true, ok: false, errors: ['a.gd:3 Parse Error'] },
  ],
  [
    'one mistake that stands twice in the report',
    'check_project: problems found.\nFailed to load: a.gd, b.tscn\nERRORS (1):\n- a.gd:3  Parse Error',
    '',
    { errors: ['Failed to load: b.tscn', 'a.gd:3 Parse Error'] },
  ],
  [
    'one broken script that keeps a hundred scenes from loading',
    `check_project: problems found.\nFailed to load: main.gd, ${SCENES.join(', ')} and 20 more files\nERRORS (1):\n- main.gd:3  Parse Error`,
    '',
    {
      ok: false,
      errors: [
        `Failed to load: ${SCENES.slice(0, 5).join(', ')} and 115 more files`,
        'main.gd:3 Parse Error',
      ],
    },
  ],
  [
    'forbidden code',
    'Not running this project, because some code is not allowed in Vellumo games:\n- a.gd:3: runs other programs\nRemove that code (games must not run programs, use the network or touch files outside the game) and try again.',
    '',
    { errors: ['a.gd:3: runs other programs'] },
  ],
  [
    'a crash in the test run',
    CHECKED,
    'run_game: problems found.\nERRORS (1):\n- a.gd:3  Null (x2)\nNote: slow\nInfo: player_moved=9.0\nGame printed:\n  hello',
    { ok: false, errors: ['a.gd:3 Null (x2)'] },
  ],
  [
    'a player that is stuck',
    CHECKED,
    `${RAN}\nInfo: player_moved=0.3`,
    {
      errors: [
        expect.stringMatching(
          /^The player cannot move: .* for 8 s .* only 0\.3 m\. .*replace them\.$/,
        ),
      ],
    },
  ],
  [
    'a player that is gone',
    CHECKED,
    `${RAN}\nInfo: player=NONE`,
    { errors: [expect.stringContaining('Keep the built-in Player (res://player.tscn)')] },
  ],
  [
    'a dead button',
    CHECKED,
    `${RAN}\nInfo: player_moved=2.0 mouse_click=jump:fail`,
    { errors: [expect.stringMatching(/^The on-screen JUMP button .* did not press "jump"/)] },
  ],
  [
    'no Godot program',
    'ERROR: Godot is not downloaded yet, so the game could not be tested.',
    '',
    { ran: false, skipped: 'no_godot' },
  ],
  [
    'a game that speaks of downloads',
    'check_project: problems found.\nERRORS (1):\n- a.gd:3  "not downloaded"',
    '',
    { ran: true, errors: ['a.gd:3 "not downloaded"'] },
  ],
  ['a Godot that fails', 'ERROR: Could not run Godot: EIO', '', { ran: false, skipped: 'error' }],
  ['a Godot that never starts', 'Could not start Godot: EACCES', '', { skipped: 'error' }],
  ['a run that never starts', CHECKED, 'Godot failed to start: ENOMEM', { skipped: 'error' }],
  ['a run that is stopped', CHECKED, `run_game: problems found.\n${STOPPED}`, { skipped: 'error' }],
])('the check of a Godot game with %s', async (_name, check, run, found) => {
  const conn = connection({ check_project: check, run_game: run }, { kitSpec: () => KITS['3d'] });
  expect(await verify({ engine: 'godot', conn })).toMatchObject(found as object);
});

test('a countdown does not pass for a player that cannot move', async () => {
  const conn = connection({ check_project: CHECKED }, { kitSpec: () => KITS['3d'] });
  conn.tools.push({ name: 'run_game', inputSchema: {} });
  const runs: unknown[] = [];
  const { callTool } = conn;
  conn.callTool = async (name, args = {}) => {
    if (name !== 'run_game') return callTool(name, args);
    runs.push(args.seconds);
    return textResult(`${RAN}\nInfo: player_moved=${Number(args.seconds) > 4 ? 20 : 0}`);
  };
  expect(await verify({ engine: 'godot', conn })).toMatchObject({ ran: true, ok: true });
  expect(runs).toEqual([2, 8]);
});

test('a web game has the problems that its page check lists', async () => {
  const check = async (check_page: string) =>
    verify({ engine: 'web', conn: connection({ check_page }) });
  expect(await check('OK, no errors. The page is clean.')).toMatchObject({ ran: true, ok: true });
  expect((await check('Problems found:\n- no touch\n- too big')).errors).toEqual([
    'no touch',
    'too big',
  ]);
});

test('of Studio’s Output only new errors count that the AI has not met', async () => {
  const line = (messageType: string, message: string) => ({ messageType, message });
  const old = line('MessageError', 'Workspace.Door:3: attempt to index nil with "Open"');
  const baseline = parseConsole(JSON.stringify({ logs: [old] }));
  const logs = [
    old,
    old,
    line('MessageError', '12:00:01.5 - Workspace.Car:7: Wheel is not a valid member of Model'),
    line('MessageOutput', 'an error that the game printed'),
    line('MessageWarning', 'Infinite yield possible on "Workspace:WaitForChild"'),
    line('MessageWarning', 'attempt to index nil'),
    line('MessageError', 'BrimvaleTest is not a valid member of Workspace'),
  ];
  const conn = connection({ get_output: JSON.stringify({ logs }) });
  const known = ['ERROR: script:2: Wheel is not a valid member of Model'];
  const verified = await verify({ engine: 'roblox', conn, baseline, known });
  expect(verified.errors).toEqual([old.message, logs[4]!.message]);
  expect(verified.lines).toHaveLength(7);

  expect(await verify({ engine: 'roblox', conn: connection({}) })).toMatchObject({
    skipped: 'no_tool',
  });
  const broken = connection({ get_output: 'ERROR: no' });
  expect(await verify({ engine: 'roblox', conn: broken })).toMatchObject({ skipped: 'no_output' });
});

test('why a script does not compile stands in Studio’s Output, or in the answer', async () => {
  const name = 'ServerScriptService.Main';
  const broken = [{ name, problem: 'Requested module experienced an error while loading' }];
  const found = (output: string, execute_luau = `BVL_SCRIPTS ${JSON.stringify({ broken })}`) =>
    verify({ engine: 'roblox', conn: connection({ execute_luau, get_output: output }) });
  expect((await found(`[{"level":"error","text":"${name}:3: Expected 'end'"}]`)).errors).toEqual([
    `${name}:3: Expected 'end'`,
  ]);
  expect((await found('[]')).errors).toEqual([`${name}: ${broken[0]!.problem}`]);
  expect(await found('[]', 'ERROR: no')).toMatchObject({ ran: false, skipped: 'error' });
});

test.each([
  ['["a","",{"text":"b","level":2}]', ['a', ''], ['b', '2']],
  ['{"lines":[{"msg":"a","severity":"warn"},{"type":"x"}]}', ['a', 'warn']],
  ['ERROR: a\r\n\n b', ['a', ''], [' b', '']],
  ['{"other":[1]}', ['{"other":[1]}', '']],
])('the Output %j is read', (output, ...lines) => {
  expect(parseConsole(output)).toEqual(lines.map(([text, level]) => ({ text, level })));
});

test('the AI reads few and short problems', () => {
  const numbers = Array.from({ length: 12 }, (_, i) => `problem ${i}`);
  expect(capErrors(['a  b', 'a b', ' ', ...numbers])).toEqual(['a b', ...numbers.slice(0, 7)]);
  const long = numbers.map((text) => text + '.'.repeat(230));
  expect(capErrors([...long, 'short'])).toHaveLength(5);
});
