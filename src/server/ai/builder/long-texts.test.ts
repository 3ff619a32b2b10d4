import { expect, test } from 'vitest';
import { measureWork } from '../../../../test/helpers/processes';
import { chatAnswer } from './chat';
import { editCalls } from './code/edits';
import { gameIn } from './settings';
import { changeCount } from './web/change-count';
import { changePace } from './web/pace';
import { changeGame, newGame } from './wish';
import { heardIn } from './wish/asks';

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
  'ok ',
  'i want ',
  'the ',
  'is so ',
  'make it ',
  'cat that ',
  'let a = 4;',
  '{"KIND":',
  'fillStyle = "red"; ball()\n',
  '<script ',
  '<b id="lives" ',
  '3 lives\n',
  '[3+(',
  'setTimeout(f, ',
])('%j, again and again, is read at once', (piece) => {
  const long = piece.repeat(200_000 / piece.length);
  const worked = measureWork();
  const withPicture = `${long.slice(0, 90_000)}\nx\n\n[The player attached a picture.`;
  for (const text of [`${long}\nx`, withPicture]) {
    chatAnswer([{ role: 'user', content: `What is this page? ${text}` }]);
  }
  const [ask] = heardIn('give me 5 lives')[0]!.asks;
  const page = `${long}<b>Lives: 3</b><script>let lives = 3; lives--;</script>`;
  editCalls('index.html', page, changeCount(page, ask!)?.edits ?? []);
  changeCount(`<script>lives--; ${long}</script>`, ask!);
  changePace(`<script>${long}</script>`, {
    act: 'grade',
    what: null,
    how: 'faster',
    strong: false,
  });
  gameIn(long);
  changeGame(newGame(`a cat ${long}`), `make the cat ${long}`);
  expect(worked()).toBeLessThan(5000);
});
