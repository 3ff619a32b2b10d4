import type { Engine } from '../follows';
import { worksIn } from '../replies/examples';
import { an } from '../replies/talk';
import type { Settings } from '../settings';
import { heardIn, isUnknown } from '../wish/asks';
import { pluralOf } from '../words/creatures';
import { isContrary } from './contrary';
import { type InKinds, inKinds, type Kind } from './in-kinds';
import { type Guess, guesses } from './model';
import wishes from './wishes.json';

/** The wish, in words that every game understands, for each meaning that is one; the first that works. */
const WISHES: Record<string, string[]> = wishes;

/** So sure it must be to do something … */
const SURE = 0.45;
/** … and so sure for "make the paddles longer", which says what it wants: mostly that is nothing else. */
const SURE_OF_ORDER = 0.55;
/** Whoever is so sure is right 96 times in 100: more often than any rule that says why it cannot be. */
const CERTAIN = 0.8;
const ORDERS = /\b(?:make|give|add|put|turn|change)\b/i;
const LIKELY = 0.12;
/** So sure to ask whether that was meant, or to say that it cannot be done: nothing goes wrong by that. */
const OFFERED = 0.35;

/** To be told of these by mistake does no harm. */
const HARMLESS = /^(?:cannot: |\? (?!share|you)|play in )/;

/** Whichever of these is meant, the first guess does: it may be sure of them together. */
const ALIKE = [
  ['add nice SOMEBODY', 'add SOMEBODY who chases me'],
  ['make it easier', 'make FOES slower', 'fewer FOES', 'more hearts', 'make the gaps smaller'],
  ['make it harder', 'make FOES faster', 'more FOES'],
  ['make it brighter', 'make it less scary'],
  ['make it night', 'make it scarier'],
  ['make the level longer', 'make the world bigger'],
  ['make the level shorter', 'make the world smaller'],
];
const isAlike = (one: string, other: string) =>
  one === other ||
  ['cannot: ', '? '].some((kind) => one.startsWith(kind) && other.startsWith(kind)) ||
  ALIKE.some((group) => group.includes(one) && group.includes(other));

export interface Meant {
  /** What to do, in plain words. */
  wish?: string;
  /** It means that, whatever else the words may sound like. */
  isCertain: boolean;
  /** What it speaks of, where it asks for nothing that could be done: "? time", "cannot: sounds". */
  matter?: string;
  /** What it may speak of, if it is nothing that could be done. */
  maybe?: string;
  /** What it may have meant. */
  ideas: string[];
  /** How sure the first guess is, from 0 to 1. */
  sure: number;
}

/** "first to 11 points wins" asks for no 11 balls where one wins otherwise. */
const isWonElse = (meaning: string, game: Settings | null) =>
  game?.KIND === 'ball' ||
  (meaning === 'win with NUMBER' && game !== null && !/^(?:collect|maze)$/.test(game.KIND));

/** What a sentence means that no rule understands, by what the builder has learned from others. */
export function meantBy(
  sentence: string,
  game: Settings | null,
  works: (wish: string) => boolean,
): Meant {
  const { words, named } = inKinds(sentence, game);
  const guessed = guesses(words).filter(({ meaning }) => !isContrary(words, meaning));
  const all = guessed.filter(({ sure }) => sure > LIKELY);
  const names = game ? named : amongThose(named);
  const wishFor = ({ meaning }: { meaning: string }) =>
    WISHES[meaning]
      // "first to 5 wins": of balls nobody needs more.
      ?.filter((wish) => !(wish === 'NUMBER THINGS' && isWonElse(meaning, game)))
      .flatMap((wish) => withNames(wish, names) ?? [])
      .find(works);
  const [first] = all;
  const likely = all.filter((guess) => guess.sure > OFFERED);
  const sure = guessed
    .filter(({ meaning }) => first && isAlike(meaning, first.meaning))
    .reduce((sum, each) => sum + each.sure, 0);
  const isSure = first !== undefined && sure >= (ORDERS.test(sentence) ? SURE_OF_ORDER : SURE);
  const isOther = !game && isOfStranger(sentence);
  const wish = isSure && !isOther ? wishFor(first) : undefined;
  return {
    wish,
    isCertain: wish !== undefined && first!.sure >= CERTAIN,
    matter: isSure && !wish && !isVague(first) ? first.meaning : undefined,
    maybe: likely.slice(0, 1).find(({ meaning }) => HARMLESS.test(meaning))?.meaning,
    ideas: likely.flatMap((guess) => wishFor(guess) ?? []),
    sure: first?.sure ?? 0,
  };
}

/** The likeliest meaning of a kind, and how sure it is that the sentence is of that kind. */
export function meantOf(kind: 'talk: ' | '? ' | 'undo', sentence: string): Guess | null {
  const all = guesses(inKinds(sentence, null).words).filter(({ meaning }) =>
    meaning.startsWith(kind),
  );
  const [first] = all;
  return first ? { ...first, sure: all.reduce((sum, { sure }) => sum + sure, 0) } : null;
}

/** Sure is only that it cannot be done, or is asked, and not why or what. */
const isVague = ({ meaning, sure }: Guess) =>
  (meaning.startsWith('cannot: ') && sure < SURE) || (meaning.startsWith('? ') && sure < OFFERED);

/** "make the holes bigger", "the road should be rainbow": in a game that nobody knows, no other thing is meant. */
const isOfStranger = (sentence: string) =>
  heardIn(sentence).some(({ asks }) =>
    asks.some((ask) => {
      const who =
        ask.act === 'wear' ? ask.who : ask.act === 'paint' || ask.act === 'grade' ? ask.what : null;
      return who?.isThe && isUnknown(who);
    }),
  );

/** The same in a game of this builder. */
export const meantIn = (game: Settings, sentence: string, engine: Engine): Meant =>
  meantBy(sentence, game, worksIn(game, engine));

/** How one speaks of those whom the sentence does not name. */
const UNNAMED: Partial<Record<Kind, string>> = {
  FOES: 'enemies',
  THINGS: 'items',
  FRIENDS: 'friends',
};
/** Who is named, and is not there, where such a one is meant. */
const ABSENT: Partial<Record<Kind, Kind>> = {
  FOES: 'SOMEBODY',
  THINGS: 'SOMETHING',
  FRIENDS: 'SOMEBODY',
};

/** Where nobody knows who is in the game, whoever is named may be one of them. */
const amongThose = (named: InKinds['named']): InKinds['named'] => ({
  FOES: named.SOMEBODY,
  THINGS: named.SOMETHING,
  FRIENDS: named.SOMEBODY,
  ...named,
});

/** "add SOMEBODY who chases me" with the one that stood there; null where nobody is named. */
function withNames(wish: string, named: InKinds['named']): string | null {
  const { SOMEBODY } = named;
  const grammar =
    SOMEBODY && !SOMEBODY.isOne ? wish.replace(/(?<=who )(?:is|chases)/, inPlural) : wish;
  const parts = grammar.split(/\b([A-Z]{4,})\b/);
  const names = parts.map((part, i) => (i % 2 === 0 ? part : nameFor(part as Kind, named, wish)));
  return names.includes(undefined) ? null : names.join('');
}

const inPlural = (verb: string) => (verb === 'is' ? 'are' : 'chase');

function nameFor(kind: Kind, named: InKinds['named'], wish: string): string | undefined {
  const noun = named[kind];
  if (noun) {
    const { word, isOne, item } = noun;
    if (kind === 'SOMEBODY' || kind === 'CLOTHES') return isOne ? an(word) : word;
    if (kind === 'SOMETHING') return item?.plural;
    // "make only one wasp" asks for fewer wasps.
    return isOne && /^(?:fewer|more) /.test(wish) ? pluralOf(word) : word;
  }
  // "fewer balloons", where there are none, speaks of nothing else.
  const absent = ABSENT[kind];
  return absent && named[absent] && !wish.includes(absent) ? undefined : UNNAMED[kind];
}
