import { PassThrough } from 'node:stream';
import { expect, test } from 'vitest';
import { watchActions } from './game-actions';

test('a played game asks for known services only, and not over and over', () => {
  const output = new PassThrough();
  const asked: string[] = [];
  let now = 0;
  watchActions(
    output,
    (action) => asked.push(action),
    () => now,
  );
  const prints = (at: number, text: string) => {
    now = at;
    output.emit('data', text);
  };
  prints(0, 'hello\nBVL_HANGOUT_ACT');
  prints(10, 'ION:music\r\nBVL_HANGOUT_ACTION:pool\n');
  prints(810, 'BVL_HANGOUT_ACTION:pool\n');
  prints(811, 'BVL_HANGOUT_ACTION:shop\nsay BVL_HANGOUT_ACTION:pool\nBVL_HANGOUT_ACTION:chess\n');
  expect(asked).toEqual(['music', 'chess']);
});
