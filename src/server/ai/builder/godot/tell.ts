/*
 * Answers questions about a ready game by searching the text of its main script and its other
 * scripts with patterns. tellOf cleans the question and offers it to one lookup after the other:
 * each gives a sentence, or null where it has nothing to say, and the first sentence ends the
 * search. A second way leads through askedIn, which turns a wish into a topic such as “? keys”,
 * and tellAbout, which answers that topic from the same texts. No state is kept between calls.
 */
import { meantOf } from '../meanings';
import { an } from '../replies/talk';
import { areOrIs } from '../wish/crowds';
import { nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { howKey, overview } from './how-to-play';
import { howMany, type Scripts } from './options';
import {
  companionIn,
  heroIn,
  IS_COMPANION,
  isMeant,
  linesOf,
  piecesIn,
  SOMEBODY,
  whoIs,
} from './pieces';

// What a ready game tells of itself: its keys, its options and whoever came into it say most.

/** "WASD: walk   E: build" */
const KEYS = /"show_keys", "(.*)"/;
const ASKS_FOR_KEYS = /\b(?:keys?|buttons?|controls?|press|control)\b/;
/** What stands in every question about what one does. */
const NO_DEED = /^(?:and|the|your|you|how|what|get|does|can|with|mouse|button)$/;
/**
 * Serves twice: tellOf answers such a wish with FROM_THE_START, and askedIn refuses to take it for
 * a question. Both must lower the case first, as the pattern has no flag for it.
 */
export const AGAIN =
  /\b(?:(?:start|begin|play) (?:it |the game )?over|(?:start|begin|play|go) (?:it |the game )?(?:again|anew|new|from the (?:start|beginning))|restart|back to the (?:start|beginning)|(?:one more|another) (?:go|try))\b/;
export const FROM_THE_START = 'Press ▶ Play once more, and the game begins again.';
/**
 * Two spellings of a price: `"name": "Big Egg", "price": 50` fills the first group, `"wall":
 * {"cost": 50` the second, and the number is the third in both. matchAll throws without the g
 * flag.
 */
const PRICED = /"(?:name": "([\w ]+)", "price"|([\w ]+)": \{"cost"): (\d+)/g;

/** The answer to a question, as far as the game itself has one. */
export function tellOf(
  main: string,
  scripts: Scripts,
  wish: string,
  how: string | undefined,
): string | null {
  // "my mum wants to know how many eggs there are"
  const text = plain(wish)
    .replace(/[?!. ]+$/, '')
    .replace(/^.*\b(?:know|see|tell) (?=how (?:many|much|long)\b)/, '')
    .replace(/^are there more than (?=\d)/, 'are there ');
  // Read from the raw wish, in either case: “what does E do” gives “E”. Without a single letter,
  // key stays undefined.
  const [, key] =
    /\b(?:what (?:does|is|do)|press(?:ing)?) (?:the )?(?:key |button )?([a-z])\b/i.exec(wish) ?? [];
  // The order decides who answers. A “where” question reaches noSuch before `how` can answer, any
  // other one only after it. A named key puts `how` aside altogether; the empty text given to
  // keyFor then lets nothing but that key's own entry match.
  return (
    (/^(?:(?:who|what) am i|am i (?:the|an?) \w+)$/.test(text) ? whoOneIs(main, scripts) : null) ??
    (/^how (?:many|much|long)\b|^are there (?:only |just )?\d+ |\bcosts?$|^when .*\b(?:over|end)\b/.test(
      text,
    )
      ? howMuch(main, scripts, text)
      : null) ??
    nameOf(main, text) ??
    whereIs(main, scripts, text) ??
    (/^where\b/.test(text) ? noSuch(main, scripts, text) : null) ??
    (key ? (keyFor(main, '', key) ?? howKey(key.toUpperCase(), main)) : how) ??
    noSuch(main, scripts, text) ??
    keyFor(main, text, key) ??
    (/^how (?:do|can) i win$/.test(text) ? howMuch(main, scripts, text) : null) ??
    (AGAIN.test(wish.toLowerCase()) ? FROM_THE_START : null)
  );
}

/**
 * The lazy group leaves a final s outside: “what is the dogs name” gives “dog”. With “his name”
 * both groups stay empty, and nameOf takes the companion instead.
 */
const ASKS_FOR_NAME =
  /^what is (?:(?:his|her|its) name|(?:the|my) (\w+?)s? name|(?:he|she|it|(?:the|my) (\w+)) called)$/;

/** "what is his name", "what is the dog called" */
function nameOf(main: string, text: string): string | null {
  const found = ASKS_FOR_NAME.exec(text);
  const noun = found && nounIn(found[1] ?? found[2] ?? companionIn(main) ?? '');
  const piece =
    noun && piecesIn(main).find((each) => SOMEBODY.test(each.script) && isMeant(noun, each));
  const [, name] = (piece && /\.\w+_name = "(.+)"/.exec(linesOf(main, piece))) ?? [];
  if (name) return `The name is ${name}. For another one try “call ${name} Luna”.`;
  return piece && noun ? `There is no name yet. Try “call the ${noun.word} Luna”.` : null;
}

/**
 * Goes from the special questions to the general one. An early null means that a count of
 * something else would be a wrong answer, so nothing further down is tried.
 */
function howMuch(main: string, scripts: Scripts, text: string): string | null {
  // "how long until the next wave" asks for no whole round.
  if (
    /\b(?:ice|fr[eo]ez\w*|frozen)\b|\bnext wave\b|\b(?:till|until|before) (?:the|my) (?!time|end|game|round)/.test(
      text,
    )
  )
    return null;
  if (
    /\b(?:coins|money)\b.*\bhave\b/.test(text) &&
    /res:\/\/(?:tycoon_game|pet_sim)\.gd/.test(main)
  )
    return 'The screen shows how many coins you have.';
  if (/\bto win\b/.test(text) && !/\.goal_coins = /.test(main)) return null;
  if (/\bcosts?\b|\bprice|^how much (?:is|are)\b|\b(?:coins|money) do i need\b/.test(text)) {
    const prices = [...scripts.values()].flatMap((script) =>
      [...script.matchAll(PRICED)].map(([, one, other, price]) => `${one ?? other} ${price}`),
    );
    // Without any price this ends in null, and does not go on to counting.
    return prices.length > 0 ? `That is what things cost: ${prices.join(', ')}.` : null;
  }
  const things = thingsIn(main);
  // "how many cookies did i get"
  if (
    things &&
    !/\btime\b|^how long\b/.test(text) &&
    /\b(?:did i|have i|i have|i got|left)\b/.test(text)
  )
    return `The screen shows how many ${things} you have found.`;
  const goal = /\.goal_coins = (\d+)/.exec(main)?.[1];
  // Either the things are named, or the question ends in “win” or “need”: “how can i win” comes
  // here from tellOf.
  if (goal && things && (text.includes(things) || /\b(?:win|need)$/.test(text)))
    return `You win with ${goal} ${things}.`;
  // "how long is a round"
  const named = text
    .replace(/^(?:how long|when)\b/, 'time laps')
    .replace(/\benemies\b/, 'enemies waves')
    .replace(/\bplayers\b/, 'players friends')
    .split(' ');
  const nouns = named.flatMap((word) => nounIn(word) ?? []);
  // The first noun with an answer wins, and howMany is not called for those after it. So “how long
  // is a round” asks for “time” first, then “laps”.
  return nouns.reduce<string | null>((told, noun) => told ?? howMany(main, scripts, noun), null);
}

function whereIs(main: string, scripts: Scripts, text: string): string | null {
  const [, name = ''] =
    /^(?:where (?:is|are|did) (?:the |my |all )*|(?:why )?(?:is|are) there (?:an? |any |no )?)(\w+)(?: (?:here|go|gone|(?:on|in) (?:a|the|my|this) \w+))?$/.exec(
      text,
    ) ?? [];
  // “it” and words for a companion stand for whoever comes along in this game.
  const noun = nounIn(IS_COMPANION.test(name) || name === 'it' ? (companionIn(main) ?? '') : name);
  if (!noun) return null;
  const piece = piecesIn(main).find((each) => isMeant(noun, each));
  if (piece?.script === 'parts/built') return `The ${name} stands near the start.`;
  if (!piece) {
    // "where is the king", who comes with the last wave
    const isKnown = [...scripts.values()].some((script) => script.includes(`"${noun.word}"`));
    // Only a creature is offered. If a script has its name in quotes, it may still come, so
    // nothing is denied.
    return noun.creature && !isKnown
      ? `There ${areOrIs(noun)} no ${noun.word} here. Try “add ${an(noun.creature.name)}”.`
      : null;
  }
  const who = whoIs(main, noun.word);
  // "where is Bella", too; but "my friends" may be others.
  const isOne = noun.creature || !who.startsWith('The ');
  if (!isOne || !SOMEBODY.test(piece.script)) return null;
  return /^(?:pet|teammate|parts\/friend)$/.test(piece.script)
    ? `${who} ${areOrIs(noun) === 'is' || !who.startsWith('The ') ? 'runs' : 'run'} along beside you.`
    : `${who} comes from somewhere near the start.`;
}

const ASKS_FOR_ONE =
  /^(?:what (?:does|do) (?:the |this |these )?(\w+) do|where (?:is|are|did) (?:the|my) (\w+)(?: go| gone)?(?: i cant .*)?|where (?:do|can) i (?:find|get|see) (?:the |some |more |an? )?(\w+)|(?:is|are) there (?:an? |any |some )?(\w+)(?: (?:here|somewhere|anywhere|(?:in|at|on|under) .*))?)$/;

/** "what does the well do", "are there diamonds", where nothing in the game is called so */
function noSuch(main: string, scripts: Scripts, text: string): string | null {
  // Each form of the question has a group of its own, so at most one is filled.
  const [name] = (ASKS_FOR_ONE.exec(text) ?? []).slice(1).filter(Boolean);
  const noun = nounIn(name ?? '');
  if (!name || !noun || scripts.size === 0) return null;
  const one = name.replace(/s$/, '');
  // Looks for a mere part of the text, without a final s: “rocks” counts as here where “rocket”
  // stands. In doubt the game does not deny having something.
  const isHere = [main, ...scripts.values()].some((each) => each.toLowerCase().includes(one));
  return isHere ? null : `There ${areOrIs(noun)} no ${name} here.`;
}

/**
 * Three spaces part the entries: “WASD: walk   E: build” gives two. The filter turns a missing
 * line into an empty list.
 */
const keysIn = (main: string) => (KEYS.exec(main)?.[1] ?? '').split(/ {3}/).filter(Boolean);

export function keysOf(main: string): string | null {
  const keys = keysIn(main);
  return keys.length > 0 ? `These are the keys: ${keys.join(', ')}.` : null;
}

function keyFor(main: string, text: string, key?: string): string | null {
  const keys = keysIn(main);
  // The colon has to follow at once, so “W” does not find “WASD: walk”.
  const named = keys.find((each) => key && each.startsWith(`${key.toUpperCase()}:`));
  const isMeantBy = (each: string) =>
    /^how (?:do|can)\b/.test(text) &&
    each
      .toLowerCase()
      .split(/\W+/)
      .some((word) => word.length > 2 && !NO_DEED.test(word) && text.split(' ').includes(word));
  // A named key goes before a deed: “how do i build” finds “E: build” by its word.
  const found = named ?? keys.find(isMeantBy);
  if (found) return `${found}.`;
  return ASKS_FOR_KEYS.test(text) ? keysOf(main) : null;
}

const SURE = 0.6;

/** What is asked, where nobody says so with a question: "i wanna duck, which key". */
export function askedIn(wish: string): string | null {
  // "the orange floor is lava right?"
  if (/\b(?:right|correct)\s*\?+$/i.test(wish)) return '? who';
  const asked = AGAIN.test(wish.toLowerCase()) ? null : meantOf('? ', wish);
  return asked && asked.sure >= SURE ? asked.meaning : null;
}

/** The answer to that, where no word of it named something of the game. */
export function tellAbout(main: string, scripts: Scripts, asked: string): string | null {
  const things = thingsIn(main);
  switch (asked) {
    case '? keys':
      return keysOf(main);
    case '? goal':
    case '? possible':
    case '? next':
      return overview(main);
    case '? time':
      // Relies on “time” being a known noun.
      return howMany(main, scripts, nounIn('time')!);
    case '? score':
    case '? count':
      return things && `The screen shows how many ${things} you have found.`;
    // “? who” ends here too, without an answer.
    default:
      return null;
  }
}

/**
 * Lower case, to compare with the question. A label of more than one word gives null.
 */
const thingsIn = (main: string) =>
  /\.label_prefix = "(\w+)"/.exec(main)?.[1]?.toLowerCase() ?? null;

const YOU = 'You are the one in the middle of the picture';

/** A runner, or a cat since somebody wished to be one. */
function whoOneIs(main: string, scripts: Scripts): string {
  const [, role] = /\.player_role = "(\w+)"/.exec(main) ?? [];
  const [, usual] = /var player_role := "(\w+)"/.exec([...scripts.values()].join('\n')) ?? [];
  // What main sets goes before the default in the scripts, and the hero's name comes last.
  const who = role ?? usual ?? heroIn(main)?.name;
  return who ? `${YOU}: ${an(who)}.` : `${YOU}.`;
}
