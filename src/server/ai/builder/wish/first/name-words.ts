import { COLORS } from '../../words/colors';
import { creature } from '../../words/creatures';
import { gradeOf } from '../../words/grades';
import { MOODS, NUMBERS, nounIn } from '../../words/noun';
import { isUnknown } from '../asks';
import { EMPTY, LOOKS, NO_NAME, SCENERY } from './no-names';

// Which words can name somebody or something, and which only stand before a name.

/** An article, a number, a colour: it belongs to what follows. */
export function isHow(word: string): boolean {
  return (
    /^(?:an?|the|my|your|his|her|their|some|many|no|\d+)$/.test(word) ||
    word in NUMBERS ||
    word in COLORS ||
    word in MOODS ||
    gradeOf(word) === 'bigger' ||
    gradeOf(word) === 'smaller'
  );
}

/** A word before somebody that says little of them. */
export function isMere(word: string, next: string): boolean {
  return (
    creature(next) !== null && isName(word) && !nounIsKnown(word) && !/(?:ing|ible|s)$/.test(word)
  );
}

/** "fluffy bunny", "a dog that is shy": how somebody looks or feels changes no game. */
export function isLook(words: string[], at: number): boolean {
  const [before = '', word = '', next = ''] = [words[at - 1], words[at], words[at + 1]];
  if (!LOOKS.test(word) || nounIsKnown(word)) return false;
  const noun = nounIn(next);
  const isNamed = Boolean(noun?.creature || noun?.item || noun?.world);
  return (
    /^(?:is|are)$/.test(before) ||
    isNamed ||
    LOOKS.test(next) ||
    next in MOODS ||
    gradeOf(next) !== null
  );
}

/** "a secret garden" is no secret, "shiny gems" are gems. */
export function isAdjective(word: string, next: string): boolean {
  return (!/s$/.test(word) || word === 'tennis') && isName(next) && nounIsKnown(next);
}

export function isName(word: string): boolean {
  return (
    /^[a-z]{3,}$/.test(word) &&
    gradeOf(word) === null &&
    ![EMPTY.has(word), NO_NAME.test(word), SCENERY.test(word)].some(Boolean)
  );
}

export function nounIsKnown(word: string): boolean {
  const noun = nounIn(word);
  return noun !== null && !isUnknown(noun);
}
