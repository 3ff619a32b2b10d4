import { expect, test } from 'vitest';
import { measureWork } from '../../../../test/helpers/processes';
import { chatAnswer } from './chat';
import { editCalls } from './code/edits';
import { tune } from './code/tune';
import { gameIn } from './settings';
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
  'let a = 4;',
  '{"KIND":',
  'fillStyle = "red"; ball()\n',
])('%j, again and again, is read at once', (piece) => {
  const long = piece.repeat(200_000 / piece.length);
  const worked = measureWork();
  const withPicture = `${long.slice(0, 90_000)}\nx\n\n[The player attached a picture.`;
  for (const text of [`${long}\nx`, withPicture]) {
    chatAnswer([{ role: 'user', content: `What is this page? ${text}` }]);
  }
  const page = `${long}\nlet coins = 4;`;
  const { said, edits } = tune(page, 'add 10 coins');
  expect(said).toEqual(['There are 10 coins now.']);
  editCalls('index.html', page, [...edits, ...tune(page, 'make the ball blue').edits]);
  gameIn(long);
  changeGame(newGame(`a cat ${long}`), `make the cat ${long}`);
  expect(worked()).toBeLessThan(5000);
});
