import { unknownCreature } from '../words/creatures';
import { isFoe, moodBehind, nounIn } from '../words/noun';
import type { Heard } from './asks';
import { aboutOf, isStranger } from './ways-of-asking';

// What somebody does tells that he is to come, and whose friend he is.

/** "… lives there", "… is hiding" */
const ONE_DOES =
  /^(?:(?:should|can|could|must|will) \w|is [a-z]+ing\b|(?!(?:is|has|was|needs)\b)[a-z]+s\b)/;
/** "bees fly around", but "bees like honey" asks for nobody. */
const MANY_DO =
  /^(?:(?:are|should|can|could|must|will|be) )*[a-z]+ (?:in|on|at|by|under|over|around|across|near|inside|from|past|along|behind|above|out|up|there|here|everywhere)\b/;
/** "can a nice ghost show me the way" */
const MAY = /^(?:can|could|let|make) (?=an? )/;
/** That is what all do who are in a game. */
const ALL_DO =
  /^(?:(?:is|are|should|can|could|must|will|be) )*(?:liv|stand|sit|walk|run|fl[iy]|swim|wait|wander|jump|hop|com|appear|help)/;

/** "the blorg steals the gifts": nobody knows him, but he is somebody. */
function strangerComes(piece: string): Heard[] | null {
  const [text, name = ''] = /^the (\w+) (?:steal|chase|attack|kidnap|hunt)s\b/.exec(piece) ?? [];
  const noun = name ? nounIn(`the ${name}`) : null;
  if (!text || !noun || !isStranger(noun)) return null;
  const mood = 'cross' as const;
  const what = { ...noun, creature: unknownCreature(name), mood };
  return [{ text: piece, asks: [{ act: 'mood', what, mood, comes: true }], about: [what] }];
}

/** "the bear has two cubs", "he has a black cat": whoever belongs to somebody comes along. */
function belongs(piece: string): Heard[] | null {
  const [lead] =
    /^(?!(?:i|we|you|it) |the (?:game|level|world) )(?:\w+ ){1,3}?(?:has|have) (?=(?:an?|two|three|\d+) )/.exec(
      piece,
    ) ?? [];
  const words = lead ? piece.slice(lead.length).split(' ') : [];
  for (let length = words.length; length > 1; length--) {
    const noun = nounIn(words.slice(0, length).join(' '));
    if (!noun?.creature || noun.creature.ride || noun.part || noun.cloth) continue;
    const what = { ...noun, mood: isFoe(noun) ? noun.mood : ('nice' as const) };
    const ask = { act: 'add' as const, what, adds: true };
    return [{ text: piece, asks: [ask], about: aboutOf(ask) }];
  }
  return null;
}

/** Who does something, and is not there yet, is to come: "a fox is hiding in the bushes". */
export function whoComes(piece: string): Heard[] | null {
  const known = strangerComes(piece) ?? belongs(piece);
  if (known) return known;
  const words = piece.replace(MAY, '').split(' ');
  const isOne = /^an?$/.test(words[0]!);
  for (let length = isOne ? 2 : 1; length < words.length && length <= 4; length++) {
    const noun = nounIn(words.slice(0, length).join(' '));
    const does = words.slice(length).join(' ');
    const isNew = noun?.creature && !noun.part && !noun.isThe && noun.isOne === isOne;
    const isDoing = MAY.test(piece)
      ? /^(?:show|help|be|tell|come|give|follow|protect)\b/
      : isOne
        ? ONE_DOES
        : MANY_DO;
    // "a swan is mean to him"
    const isToMe = / to (?:me|us|him|her)$/.test(does);
    // "a dog costs 100 coins" is a rule.
    if (!isNew || !(isDoing.test(does) || isToMe) || /nt\b|\d/.test(does)) continue;
    // Where there is one, no other is asked for.
    const mood = noun.mood ?? moodBehind(` ${does}`);
    const what = { ...noun, isThe: mood !== 'cross', mood };
    const ask = { act: 'add' as const, what, adds: true };
    const rest = what.mood || ALL_DO.test(does) ? [] : [{ text: does, asks: [], about: [] }];
    return [{ text: words.slice(0, length).join(' '), asks: [ask], about: aboutOf(ask) }, ...rest];
  }
  return null;
}

/** "the lion escaped", and then "wants to eat the visitors" */
export function feelsAsTold({ text, asks }: Heard, next: string): Heard | null {
  const who = asks.length === 0 ? nounIn(/^the \w+/.exec(text)?.[0] ?? '') : null;
  const mood = who?.creature && moodBehind(` ${next}`);
  return who && mood
    ? { text, asks: [{ act: 'mood', what: { ...who, mood }, mood, comes: true }], about: [who] }
    : null;
}

/** "add dragons", and then "they attack me" */
export function comersFeel(before: Heard[], piece: string): Heard | null {
  // "a witch turns people into frogs": of that only the witch was understood.
  const ask = before.findLast(({ asks }) => asks.length > 0)?.asks.at(-1);
  const mood = /^(?:he|she|it|they) /.test(piece) ? moodBehind(` ${piece}`) : undefined;
  // "they are cute" asks for nothing.
  if (ask?.act !== 'add' || !ask.what.creature || !mood || /\bcute$/.test(piece)) return null;
  const what = { ...ask.what, isThe: true, isNew: true as const, mood };
  const tells = /^(?!.* (?:should|must) ).* me$/.test(piece);
  return { text: piece, asks: [{ act: 'mood', what, mood, tells }], about: [what] };
}
