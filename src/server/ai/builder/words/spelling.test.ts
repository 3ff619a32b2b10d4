import { expect, test } from 'vitest';
import { spelled } from './spelling';

test.each([
  ['a unicon and 2 dinasors', 'a unicorn and 2 dinosaurs'],
  ['mak a gam wer a kat jumps ovr lava', 'make a game where a cat jumps ovr lava'],
  ['ad a dragin and a munster', 'add a dragon and a monster'],
  ['an elefant and a prinsess', 'an elephant and a princess'],
  // Right as they are.
  ['a private boat on a planet near the stairs', 'a private boat on a planet near the stairs'],
  ['a dragon called Dragin', 'a dragon called Dragin'],
  ['pirates parrots rabbits and robots', 'pirates parrots rabbits and robots'],
  ['a dragon that chases me', 'a dragon that chases me'],
  ['please collect cheese before dinner', 'please collect cheese before dinner'],
])('"%s" means "%s"', (written, meant) => {
  expect(spelled(written)).toBe(meant);
});
