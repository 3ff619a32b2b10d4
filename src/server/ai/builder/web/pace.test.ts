import { expect, test } from 'vitest';
import { applyEdits } from '../code/edits';
import { heardIn } from '../wish/asks';
import { worksOn } from '.';
import { changePace, movesByItself } from './pace';

const GAME =
  '<!-- for Mia -->\n<!doctype html>\n<html lang="en"><head>\n<title>Ball</title></head><body>\n<script>function roll() { requestAnimationFrame(roll); }</script>';

/** The page after some wishes, and what the last one was told. */
function after(page: string, wishes: string[]): { page: string; said: string } {
  let said = '';
  for (const wish of wishes) {
    const change = heardIn(wish).flatMap(({ asks }) => asks.map((ask) => changePace(page, ask)))[0];
    page = applyEdits(page, change?.edits ?? []);
    said = change?.said ?? '';
  }
  return { page, said };
}

test.each([
  [['make it faster'], 1.5, 'The game goes faster now.'],
  [['the game is too slow', 'speed it up'], 2.5, 'The game goes faster now.'],
  [['make the game a lot slower'], 0.4, 'The game goes slower now.'],
  [['it is too easy'], 1.25, 'The game goes a little faster now.'],
  [['make it faster', 'it is too fast'], 1, 'The game goes at its own speed again.'],
  [['too easy', 'it is too fast'], 1, 'The game goes at its own speed again.'],
  [['too hard', 'make the game normal speed again'], 1, 'The game goes at its own speed again.'],
  [['make the ball faster'], 1, ''],
])('%j makes the pace %d', (wishes, pace, said) => {
  const changed = after(GAME, wishes);
  expect(changed.said).toBe(said);
  const found = /<head>\n<!-- Added: how .*\n<script>[^<]*?const pace = ([\d.]+);/.exec(
    changed.page,
  );
  if (pace === 1) expect(changed.page).toBe(GAME);
  else expect(found?.[1]).toBe(String(pace));
});

test('who asks for more than there is, or of a game that waits, is told so', () => {
  const faster = Array(4).fill('make it faster');
  expect(after(GAME, faster).said).toBe('The game cannot go any faster.');
  const quiet = '<script>ask()</script>';
  const said = 'Nothing in this game moves by itself, so I cannot make it harder.';
  expect(after(quiet, ['make it harder'])).toEqual({ page: quiet, said });
});

test.each([
  [true, 'const run = (now = 0) => { draw(); window.requestAnimationFrame((t) => run(t)); };'],
  [true, 'class Game { step() { if (this.on) { requestAnimationFrame(this.step.bind(this)); } } }'],
  [true, 'function run() { draw(); } function draw() { paint(); requestAnimationFrame(run); }'],
  [true, 'setInterval(newMole, 1000); setInterval(countDown, 1000);'],
  [true, 'function peep() { up(); setTimeout(() => { down(); if (!over) peep(); }, wait()); }'],
  [false, 'setInterval(() => { seconds -= 1; show(); }, 1000);'],
  [true, 'setInterval(() => { if (over) clearInterval(timer); else fall(); }, this.timeBase);'],
  [false, 'setInterval(paintColors, 50);'],
  [false, 'function flip(card) { turn(card); setTimeout(() => turnBack(card), 1000); }'],
  [false, 'function next() { if (me.isRobot) { setTimeout(() => { robot(); next(); }, 500); } }'],
  [false, 'function open() { requestAnimationFrame(() => card.classList.add("open")); }'],
])('whether it moves by itself: %s: %s', (moves, script) => {
  expect(movesByItself(`<script>${script}</script>`)).toBe(moves);
});

test('who has no pace of its own goes with the game, if it is there', () => {
  const works = worksOn(
    '<script>let worm = []; setTimeout(function step() { move(worm); setTimeout(step, 90); }, 90);</script>',
  );
  expect(works('make the worm faster')).toBe(true);
  expect(works('make the dragon faster')).toBe(false);
});
