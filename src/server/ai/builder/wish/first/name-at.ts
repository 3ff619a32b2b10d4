import { creature } from '../../words/creatures';
import { standing } from '../../words/deeds';
import { item } from '../../words/items';
import { type Noun, nounIn } from '../../words/noun';
import { isUnknown } from '../asks';
import type { Named, Relation } from './idea';
import { isAdjective, isName, nounIsKnown } from './name-words';
import { EMPTY, SCENERY } from './no-names';
import { ACTS, toldOf } from './told-of';

/** Who or what is named at this place of a wish, and in how many words; `how` stands before it. */
export function nameAt(
  words: string[],
  at: number,
  how: string[],
  relation: Relation,
  isFirst: boolean,
  /** One does something for it. */
  isDone: boolean,
): (Named & { length: number }) | null {
  // "a unicorn that flies" speaks of no insect.
  const isVerb = relation !== 'find' || /^(?:that|who|which|he|she|it)$/.test(words[at - 1] ?? '');
  if (/^fl(?:y|ys|ies)$/.test(words[at]!) && isVerb && how.length === 0) return null;
  const own = (length: number) => [...how, ...words.slice(at, at + length)].join(' ');
  const rest = (length: number) => words.slice(at + length).join(' ');
  const named = (noun: Noun, length: number) => ({
    ...noun,
    relation,
    length,
    hunts: false,
    ...toldOf(rest(length)),
    isPet: how.includes('pet'),
    isSingle: noun.isOne && /^(?:an?|one|the|my|your|his|her)$/.test(how[0] ?? ''),
    isAgainst: false,
    of: how.includes('my')
      ? ('me' as const)
      : how.some((word) => /^(?:his|her|their)$/.test(word))
        ? ('them' as const)
        : null,
  });
  const stands = isDone ? standing(words[at]!) : null;
  if (stands) {
    const like = nounIn([...how, words[at] === stands.name ? 'box' : 'boxes'].join(' '))!;
    return named({ ...like, word: words[at]!, item: stands }, 1);
  }
  // "moon rocks" are no moons.
  const next = words[at + 1] ?? '';
  const isCompound =
    relation === 'find' &&
    !(isDone && creature(words[at]!)) &&
    !/[^s]s$/.test(words[at]!) &&
    isName(next) &&
    !nounIsKnown(next) &&
    nounIsKnown(words[at]!);
  const both = isCompound ? nounIn(own(2)) : null;
  if (both) return named(both, 2);
  // "dinosaur bones" are bones, and no dinosaurs.
  const isOfAnimal = relation === 'find' || /^(?:eggs?|bones?|tooth|teeth)$/.test(next);
  const thing = isOfAnimal && !/[^s]s$/.test(words[at]!) ? item(next) : null;
  const of = thing && !creature(next) ? nounIn(words[at]!) : null;
  if (thing && (of?.creature || of?.item)) {
    const name = `${of.word} ${thing.name}`;
    const plural = `${of.word} ${/ /.test(thing.plural) ? thing.name : thing.plural}`;
    return named({ ...nounIn([...how, next].join(' '))!, item: { ...thing, name, plural } }, 2);
  }
  // "escape from the candy witch": nobody flees candy.
  const isMadeOf =
    /^(?:flee|fight)$/.test(relation ?? '') &&
    item(words[at]!) &&
    creature(next) &&
    next !== 'boss';
  const madeOf = isMadeOf && !creature(words[at]!) ? nounIn([...how, next].join(' ')) : null;
  if (madeOf) return named(madeOf, 2);
  for (const length of [2, 1]) {
    const noun = at + length <= words.length ? nounIn(own(length)) : null;
    const isKnown =
      noun && !isUnknown(noun) && (length === 1 || noun.word.includes(' ') || next === 'boss');
    if (
      isKnown &&
      (noun.creature ||
        noun.item ||
        noun.danger ||
        noun.world ||
        !EMPTY.has(words[at]!) ||
        noun.count ||
        noun.color ||
        noun.part === 'enemy')
    ) {
      return named(noun, length);
    }
  }
  // No list knows the broccoli that somebody collects, or that jumps.
  const word = words[at]!;
  const before = words.slice(0, at - how.length).findLast((word) => !ALL.test(word));
  const isAimedAt = before?.startsWith('@');
  const isMeant =
    (isAimedAt && relation === 'find') ||
    // "attack the picnic" is no fight.
    (isAimedAt &&
      relation === 'fight' &&
      (how.at(-1) !== 'the' || /s$/.test(word) || isName(next))) ||
    // One escapes from wombles, or from a place that has a name.
    (isAimedAt && relation === 'flee' && (how.length > 0 || !next || /s$/.test(word))) ||
    // "the angry broccoli is coming"
    how.some((word) => /^(?:evil|angry|mean|grumpy|naughty)$/.test(word)) ||
    // "you are a pencil"
    (relation === 'hero' &&
      /^an?$/.test(how.join(' ')) &&
      /^(?:$|and\b|that\b|who\b)/.test(rest(1))) ||
    // "a blorp that hops": whoever comes into a story later is known.
    (isFirst &&
      how.length > 0 &&
      !/^(?:in|over|with)$/.test(relation ?? '') &&
      ACTS.test(rest(1)) &&
      !/^rac(?:e|ing)\b/.test(rest(1)) &&
      /^(?:@.*|where|when|games?|about|)$/.test(before ?? '') &&
      !idle(rest(1)));
  // "you are a cloud"
  const canBe =
    isName(word) ||
    ((isFirst ||
      relation === 'hero' ||
      (relation === 'find' && (how.length > 0 || /s$/.test(word)))) &&
      SCENERY.test(word));
  if (!isMeant || !canBe || isAdjective(word, next)) return null;
  // "puzzle pieces"
  const isPair =
    (relation === 'find' ? /[^s]s$/.test(next) : relation === 'fight' && !nounIsKnown(next)) &&
    !/s$/.test(word) &&
    isName(next);
  const length = isPair ? 2 : 1;
  const noun = nounIn(own(length));
  return noun && named(noun, length);
}

const ALL =
  /^(?:an?|the|his|her|my|their|all|every|each|those|these|other|hidden|missing|secret|lost|magic|golden|right|favou?rite|of)$/;

function idle(rest: string): boolean {
  return /^(?:that|who|which)?$/.test(rest);
}
