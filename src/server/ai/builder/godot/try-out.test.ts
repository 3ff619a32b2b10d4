/*
 * Checks that changeAndCheck blames a change only for a mistake in the file it edited.
 */
import { expect, test } from 'vitest';
import { call } from '../work';
import { changeAndCheck, MADE_MISTAKE } from './try-out';

test.each([
  ['old.gd', 'Done. Press Play to try it!'],
  ['player.gd', `Done. ${MADE_MISTAKE}`],
])('after a change of player.gd, a mistake in %s', (path, answer) => {
  // The report is searched for this path, so a mistake in old.gd is not blamed.
  const calls = [call('edit_file', { path: 'player.gd' })];
  const work = changeAndCheck(calls, ['Done.'], new Set(['check_project']));
  work.next();
  const report = `check_project: problems found.\n- ${path}:3: Expected an expression`;
  expect(work.next(['Edited player.gd', report]).value).toBe(answer);
});
