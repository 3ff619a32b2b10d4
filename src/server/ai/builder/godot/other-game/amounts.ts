import type { Noun } from '../../words/noun';
import { type Change, type Game, isScript, replaced } from './sources';
import { SPEED, singular, wordsOf } from './who';

const COUNT = /^(?:max|start|starting|initial|default|player|total|number|num|amount|count|of)$/;
const LIVES = /^(?:lives|lifes|hearts)$/;

type Many = Pick<Noun, 'word' | 'part' | 'amount' | 'count'>;

/** "5 lives", "more trees": what a name says it counts, and no other word besides. */
export function amount({ sources, settings }: Game, what: Many): Change | null {
  if ((!what.count && !what.amount) || /^(?:seconds|minutes|timer)$/.test(what.part ?? ''))
    return null;
  // "double my speed": what is called just so may be somebody else's.
  if (SPEED.core.test(what.word)) return null;
  const isLives = what.part === 'hearts';
  const isIt = (word: string) =>
    isLives ? LIVES.test(word) : singular(word) === singular(what.word);
  const names = settings
    .map(({ name }) => name)
    .filter((name) => wordsOf(name).some(isIt))
    .filter((name) => wordsOf(name).every((word) => isIt(word) || COUNT.test(word)));
  if (names.length === 0) return null;
  const scripts = [...sources].filter(([path]) => isScript(path));
  const name = `\\b(?:${names.join('|')})\\b`;
  const changes = new RegExp(`${name}\\s*[-+]=`);
  // Lives are counted down; of other things a number that changes is only how many one has found.
  if (scripts.some(([, text]) => changes.test(text)) !== isLives) return null;
  const set = new RegExp(
    `(?<=${name}[ \\t]*(?::[ \\t]*\\w*)?[ \\t]*=[ \\t]*)[1-9]\\d*(?=[ \\t]*[:;]?[ \\t]*(?:#|\\r?$))`,
    'gm',
  );
  const places = scripts.flatMap(([path, text]) =>
    [...text.matchAll(set)].map(({ 0: number, index }) => ({ path, at: index, number })),
  );
  // Wherever the game begins to count, it is from the same number.
  const before = Number(places[0]?.number);
  if (!before || places.some(({ number }) => Number(number) !== before)) return null;
  const next = asked(what, before);
  const edits = next === before ? [] : places.map((place) => replaced(place, String(next)));
  return { edits, calls: [], said: told(what, next, isLives) };
}

function asked({ count, amount }: Many, before: number): number {
  const step = count ?? Math.ceil(before * 0.6);
  if (amount === 'double') return before * 2;
  if (amount === 'half') return Math.ceil(before / 2);
  if (amount === 'more') return before + step;
  if (amount === 'fewer') return Math.max(1, before - Math.min(step, Math.ceil(before / 2)));
  return count ?? before;
}

function told({ word, amount, count }: Many, next: number, isLives: boolean): string {
  if (isLives) return `You have ${next === 1 ? 'one life' : `${next} lives`} now.`;
  return `There are ${count || !/^(?:more|fewer)$/.test(amount!) ? next : amount} ${word} now.`;
}
