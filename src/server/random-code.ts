import { randomInt } from 'node:crypto';

/** Without those that people mistake for each other. */
const LETTERS = 'abcdefghjkmnpqrstuvwxyz23456789';

/** For links, and for what people copy by hand. */
export const randomCode = (length: number): string =>
  Array.from({ length }, () => LETTERS[randomInt(LETTERS.length)]).join('');
