import { expect, test } from 'vitest';
import { asWish } from './complaints';

test.each([
  ['it’s too hard', 'it’s easier'],
  ['to hard', 'easier'],
  ['the ghosts are so fast', 'the ghosts are slower'],
  ['this level is way too big for me', 'this level is smaller for me'],
  ['there are too many dogs', 'there are fewer dogs'],
  ['i keep dying!', 'easier!'],
  ['i dont have enough time', 'i more time'],
  ['i can’t jump high enough', 'i jump higher'],
  ['ghosts that are not too fast', 'ghosts that are slower'],
  ['make it fast, but not too fast', 'make it fast'],
  // These complain of nothing.
  ['make me so fast', 'make me so fast'],
  ['jump to high platforms', 'jump to high platforms'],
  ['a cat that is so fast', 'a cat that is so fast'],
  ['i want to slow down', 'i want to slow down'],
])('takes "%s" as "%s"', (complaint, wish) => {
  expect(asWish(complaint).replace(/\s+/g, ' ')).toBe(wish);
});
