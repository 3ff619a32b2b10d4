import { isDeepStrictEqual } from 'node:util';
import type { Engine } from '../follows';
import type { Settings } from '../settings';
import { changeGame } from '../wish';
import { heardIn } from '../wish/asks';
import { crowdOf } from '../wish/crowds';
import { reword, wholly } from '../words/wordings';
import { isThere } from './who-is-there';

/** A question, and the wish for the same. */
const AS_WISH = wholly({
  // Who is "a girl" would be somebody else.
  '(is|are) {it|he|she|they|(the|my) NAME} {(?!an? ).+}': 'make $1 $2',
  '(do|does) {they|(the|my) NAME} (have|wear) {.+}': 'give $1 $2',
  '{he|she|they|(the|my) NAME} (is|are) {.+} right': 'make $1 $2',
  '(do|does) .+? (have|wear) {.+}': 'give me $1',
  '(has|have) (i|he|she|it|we|(the|my) NAME) [got ]{.+}': 'give me $1',
});

/** "is it night", "does she have a cat": what a wish for the same would change says whether it is so. */
export function isItSo(game: Settings, engine: Engine, asked: string): string {
  // "is it still winter there"
  const text = asked.replace(/ (?:still|already|really|there|now|in (?:the|my|this) game)\b/g, '');
  const wish = reword(text, AS_WISH).replace(
    /(?<=^(?:make|give) )(?:they|he|she)\b/,
    (who) => ({ they: 'them', he: 'him' })[who] ?? 'her',
  );
  if (wish === text) return '';
  const there = wish.startsWith('give me ')
    ? isThere(game, engine, wish.replace('give me', 'is there'))
    : '';
  if (there) return there;
  // "is the dragon dangerous"
  const noun = /\b(?:dangerous|evil|mean|bad)$/.test(wish) && heardIn(wish)[0]?.about[0];
  if (noun && crowdOf(game, noun) === 'ENEMIES') return `Yes, watch out for the ${noun.word}!`;
  const { settings, said, missed } = changeGame(game, wish, engine);
  if (said.length === 0 || missed.length > 0) return '';
  return isDeepStrictEqual(settings, game)
    ? `Yes! ${said.join(' ').replace(/ now(?=[.,])/g, '')}`
    : `Not yet. Try “${wish}”.`;
}
