import { expect, test } from 'vitest';
import { asWish } from './complaints';

test.each([
  ['it is too hard', 'it is easier'],
  ['to hard', 'easier'],
  ['this is hard', 'this is easier'],
  ['the cat is slow', 'the cat is faster'],
  ['the ghosts are so fast', 'the ghosts are slower'],
  ['why is it so dark', 'it brighter'],
  ['this level is way too big for me', 'this level is smaller for me'],
  ['there are too many dogs', 'there are fewer dogs'],
  ['make it less easy', 'make it harder'],
  ['not so fast', 'slower'],
  ['dont make it that easy', 'it harder'],
  ['i keep dying', 'easier'],
  ['my little brother cant do it', 'easier'],
  ['i won to fast', 'harder'],
  ['i dont have enough time', 'i more time'],
  ['i cant jump high enough', 'i jump higher'],
  // These complain of nothing.
  ['make me so fast', 'make me so fast'],
  ['make the cat run fast', 'make the cat run fast'],
  ['the cat should be fast', 'the cat should be fast'],
  ['jump to high platforms', 'jump to high platforms'],
  ['a cat that is so fast', 'a cat that is so fast'],
  ['i want to slow down', 'i want to slower'],
  ['make the elephant big', 'make the elephant big'],
])('takes "%s" as "%s"', (complaint, wish) => {
  expect(asWish(complaint)).toBe(wish);
});
