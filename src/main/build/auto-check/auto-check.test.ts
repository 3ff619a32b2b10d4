import { expect, test } from 'vitest';
import { type ToolConnection, textResult } from '../../engines';
import { autoCheck } from './auto-check';

/** A web game whose page check gives these answers, one after the other. */
function game(...reports: string[]): ToolConnection {
  return {
    connected: true,
    tools: [{ name: 'check_page', inputSchema: {} }],
    callTool: async () => textResult(reports.shift() ?? 'OK, no errors.'),
  };
}

const BAD = 'Problems found:\n- no touch\n- too big';

test.each([
  ['Done.', ['OK, no errors.'], { fixed: true, left: 0, text: 'found and fixed 2 mistakes ✅' }],
  ['Done.', [BAD], { fixed: false, left: 2, text: 'some mistakes are still there. Press' }],
  ['stop', [], { fixed: false, left: 2, text: 'fix stopped.' }],
  ['fail', [], { fixed: false, left: 2, text: 'but could not fix it: No credits.' }],
])('a fix round that ends with "%s" is told as it is', async (end, after, told) => {
  const status: string[] = [];
  const prompts: [string, number][] = [];
  const result = await autoCheck({
    engine: 'web',
    conn: game(BAD, ...after),
    runFix: async (prompt, maxSteps) => {
      prompts.push([prompt, maxSteps]);
      if (end === 'fail') throw new Error('No credits.');
      return { done: true, steps: 1, reply: end, ...(end === 'stop' && { stopped: true }) };
    },
    onStatus: (text) => status.push(text),
  });
  expect(result).toEqual({
    ...told,
    clean: false,
    text: expect.stringContaining(told.text),
  });
  expect(prompts).toEqual([
    [
      'Auto-check after the build found these problems:\n- no touch\n- too big\nRead index.html if it does not stand above, change only what is wrong with edit_file (write_file sends the whole page again), then call check_page once. Fix only these problems. Do not add anything new and do not start over. When done, reply with one short sentence.',
      4,
    ],
  ]);
  expect(status[1]).toBe('Auto-check found 2 mistakes – fixing them once… 🔧');
});

test('no AI is asked for a clean game, in Fast mode or without a check', async () => {
  const check = (conn: ToolConnection | null, more = {}) =>
    autoCheck({
      engine: 'web',
      conn,
      runFix: () => Promise.reject(new Error('asked')),
      onStatus: () => {},
      ...more,
    });
  expect(await check(game())).toEqual({
    clean: true,
    fixed: false,
    left: 0,
    text: 'Auto-check: no mistakes found ✅',
  });
  expect((await check(game(BAD), { noFix: true }))!.text).toBe(
    'Auto-check found 2 mistakes. Fast mode does not fix them by itself: press Fix my game, or turn Fast mode off and build again.',
  );
  expect(await check(null)).toBeNull();
});
