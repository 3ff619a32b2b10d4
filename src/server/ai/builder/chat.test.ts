import { expect, test } from 'vitest';
import { suggestedPrompt } from '../../../common/flow';
import { chatAnswer } from './chat';

test.each<[said: string, answer: RegExp, offered: string | null]>([
  ['undo', /Undo last Build/, null],
  ['no not like that', /Undo last Build/, null],
  ['asdf', /like ‘a panda/, null],
  ['ich will ein spiel mit pferden', /nur Englisch/, null],
  ['a cat that jumps over lava', /You are a cat/, 'a cat that jumps over lava'],
])('to "%s" the page offers only what was asked for', (said, answer, offered) => {
  const told = chatAnswer([{ role: 'user', content: said }]);
  expect(told).toMatch(answer);
  expect(suggestedPrompt(told)).toBe(offered);
});
