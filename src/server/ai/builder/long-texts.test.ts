import { expect, test } from 'vitest';
import { measureWork } from '../../../../test/helpers/processes';
import { chatAnswer } from './chat';
import { tune } from './code/tune';
import { changeGame, newGame } from './wish';

/** A pattern whose time grows with the square of the text needs a minute for these, and all players wait. */
test.each([
  'A9',
  ' ',
  '\n',
  '?',
  'a.',
  '@',
  'what ',
  'free ',
  'the ',
  'is so ',
  'make it ',
  'cat that ',
])('%j, again and again, is read at once', (piece) => {
  const long = piece.repeat(200_000 / piece.length);
  const worked = measureWork();
  chatAnswer([{ role: 'user', content: `What is this page? ${long}\nx` }]);
  const { said } = tune(`${long}\nlet coins = 4;`, 'add 10 coins');
  expect(said).toEqual(['There are 10 coins now.']);
  changeGame(newGame(`a cat ${long}`), `make the cat ${long}`);
  expect(worked()).toBeLessThan(5000);
});
