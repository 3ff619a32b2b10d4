import { builtName } from '../words/built';
import { COLORS } from '../words/colors';
import { gradeOf } from '../words/grades';
import { MOODS, type Noun, nounIn } from '../words/noun';
import { pieceName } from '../words/ready-pieces';
import { whatOneDoes } from '../words/there-for';
import { weaponIn } from '../words/weapons';
import type { Ask } from './asks';
import { colorOfMaterial } from './parts';
import {
  ADDS,
  BECOMES,
  DISLIKES,
  FIGHTS,
  GIVES,
  GOES,
  GRADE_FIRST,
  GRADES,
  LAYS,
  MADE_OF,
  MOODS_OF,
  NOT_COLOR,
  OTHER,
  OTHERS,
  PAINTED_ON,
  PAINTS,
  PLAIN_UGLY,
  PUTS_ON,
  RAINBOW,
  REMOVES,
  REMOVES_APART,
  STRONG,
  SWAPS,
  SWAPS_BACK,
  THEM,
  TURNS,
  USUAL,
  WANTS,
} from './patterns';

// Each way of asking for a change, tried one after the other on a piece of a wish.

/** The first way of asking that fits a piece from its first word to its last; null when none does. */
export function askIn(piece: string): Ask[] | null {
  for (const way of WAYS) {
    const ask = way(piece);
    if (ask) return [ask];
  }
  return null;
}

/** "a few of them", "some fish" */
const SOME_OF = /^(?:half|some|a few|a couple)\b/;

const OF_ME = /^(?:(?:can|could|should|may) i|i (?:want|wish|would like|have) to|let me) \w/;

type Way = (piece: string) => Ask | null;

/** Who is so does nobody any harm. */
const KIND = /^(?:nice|friendly|good|kind|gentle|tame|helpful)$/;

const WAYS: Way[] = [
  // "i want to shoot asteroids", but "i want to shoot arrows"
  (piece) => {
    const [who = '', said = ''] = whatOneDoes(piece) ?? [];
    const [to, what] = [nounIn(who), nounIn(said)];
    const flies = what?.purpose === 'fight' && /^(?:rocket|flame)$/.test(what.creature?.name ?? '');
    const isSomebody = what && !what.part && !flies && (what.creature || isTarget(what));
    return to && isSomebody ? { act: 'add', what, adds: false, to } : null;
  },
  // "make the dragon breathe fire", "he shouldnt shoot lasers"
  (piece) => {
    const [, lead = '', does = ''] = FIGHTS.exec(piece) ?? [];
    if (!weaponIn(`${does} at`)) return null;
    // "i want to breathe blue fire"
    const color = does
      .split(' ')
      .map((word) => COLORS[word])
      .find(Boolean);
    const what = { ...nounIn('gun')!, word: `${does} at`, color };
    const [who = 'me'] = /\b(?:(?:the|my) \w+|he|she|it|they|them)\b/.exec(lead) ?? [];
    const named = nounIn(who)!;
    // "the volcano throws rocks at me"
    if (!named.creature && !named.part && / at (?:me|us)$/.test(does)) return null;
    // "the gun should shoot fire"
    const to = isEquipment(named) ? nounIn('me')! : named;
    return /\b(?:not|never|stop|no|(?!want)\w+nt)\b/.test(lead)
      ? { act: 'remove', what }
      : { act: 'add', what, adds: false, to };
  },
  // "the chickens should lay eggs": some can lie about.
  (piece) => {
    const what = nounIn(LAYS.exec(piece)?.[1] ?? '');
    return what?.item && !what.creature
      ? { act: 'add', what: { ...what, purpose: 'find' }, adds: true }
      : null;
  },
  // "a different background", "change the colour of the sky"
  (piece) => {
    const [, name = '', whose] = OTHER.exec(piece) ?? [];
    const isColor = /^colou?rs?$/.test(name);
    const meant = isColor ? whose : OTHERS.find(([said]) => said.test(name))?.[1];
    const what = meant ? nounIn(meant) : null;
    return what ? { act: 'other', what } : null;
  },
  (piece) => {
    const name = USUAL.map((pattern) => pattern.exec(piece)?.[1]).find(Boolean);
    const how = /^(?:(?:the|my) )?(speed|size|jump)$/.exec(name ?? '')?.[1] as 'speed' | undefined;
    const what = name ? nounIn(how ? 'me' : name) : null;
    return what && !isUnknown(what) ? { act: 'usual', what, how } : null;
  },
  // "less of it", "a bigger maze"
  (piece) => {
    const [, how, name] = GRADE_FIRST.exec(piece) ?? [];
    const grade = how && gradeOf(how);
    const what = name ? nounIn(name) : null;
    // "smaller fish that i can eat" are others, and of "bigger red fish" the colour counts.
    if (what?.purpose || what?.color) return null;
    // "a big dog" brings one, "a bigger dog" speaks of the one that is there.
    const isNewcomer = /\ban? /.test(piece) && (what?.creature || what?.item);
    const isWish = how === grade || !(isNewcomer || /^(?:add|give|put|make an?\b)/.test(piece));
    return grade && what && isWish && !/^(?:more|fewer)$/.test(grade)
      ? { act: 'grade', what, how: grade, strong: STRONG.test(piece) }
      : null;
  },
  (piece) => {
    const [, subject = '', does = '', how] = GRADES.exec(piece) ?? [];
    // "the jumps higher", but "the flies bigger" and "flies are too quick"
    const areFlies = /^(?:the flies|flies (?:are|should))\b/.test(`${subject} ${does}`.trim());
    const who = areFlies ? 'the flies' : subject.replace(/^the$/, '');
    const grade = how && gradeOf(how);
    // "i want to be bigger", where "bigger" alone would be the maze
    const isOfMe = !who && /^(?:bigg|small|fast|slow)er$/.test(grade ?? '') && OF_ME.test(piece);
    const what = who ? nounIn(who) : isOfMe ? nounIn('me') : null;
    if (!grade || (who && !what) || /^(?:more|fewer)$/.test(grade)) return null;
    // "jump faster" is no higher jump.
    const jumps = /\bjumps?\b/.test(does) || /^jumps?$/.test(what?.word ?? '');
    const isHigh = /^(?:higher|lower)$/.test(grade);
    if (jumps !== isHigh && (jumps || !what) && piece !== how) return null;
    // Only the hero jumps: "it jumps too high" is not about the mountain.
    const own = jumps && what?.part === 'it' ? nounIn('me') : what;
    return { act: 'grade', what: own, how: grade, strong: STRONG.test(piece) };
  },
  (piece) => {
    const [, who = '', , color] = PAINTS.exec(piece) ?? [];
    // "make the wizards hat blue"
    const [, wearer, cloth] = /^((?:the|my) \w+)s (\w+)$/.exec(who) ?? [];
    const ask = worn(wearer, cloth);
    if (ask && color) return { ...ask, what: { ...ask.what, color: COLORS[color]! } };
    // "less gold" paints nothing.
    const what = who && !/^(?:the|less|fewer)$/.test(who) ? nounIn(who) : null;
    const amount = SOME_OF.test(who) ? ('half' as const) : what?.amount;
    return color && what
      ? { act: 'paint', what: { ...what, amount }, color: COLORS[color]! }
      : null;
  },
  (piece) => {
    const [, who = '', mood] = MOODS_OF.exec(piece) ?? [];
    const what = who ? nounIn(who) : null;
    // "the dog is cute" and "the wolf is mean" ask for nothing.
    const isSo = /\b(?:is|are)\b/.test(piece) && !(what?.creature && KIND.test(mood!));
    // "add a pet" makes nobody one.
    return mood && what && !isSo && !ADDS.test(piece)
      ? { act: 'mood', what, mood: MOODS[mood]! }
      : null;
  },
  (piece) => {
    // "the dragon shouldnt hurt me"
    const what =
      /^(?:the|my|make) /.test(piece) || / (?!want)\w+nt /.test(piece)
        ? nounIn(piece.replace(/^make /, '').replace(/^her /, 'him '))
        : null;
    const isTold =
      what?.mood &&
      what.word !== piece &&
      // Foes walk around as well.
      !/ around$/.test(piece) &&
      / (?:(?!want)\w+nt|chase|attack|follow|hunt|should|must|(?:run|come|go) after)\w* /.test(
        `${piece} `,
      );
    // "an octopus that isnt my friend" is not there yet.
    const comes = / (?:me|us|mine|you|him|her)$|^an? | help (?:me|us) /.test(piece);
    return isTold && !ADDS.test(piece) ? { act: 'mood', what, mood: what.mood!, comes } : null;
  },
  // "the crab pinches you"; "the owl scares me" speaks of one that is there.
  (piece) => {
    const what = /^the .* (?:you|him|her|(?:the|my) \w+)$/.test(piece) ? nounIn(piece) : null;
    return what?.creature && what.mood ? { act: 'mood', what, mood: what.mood, comes: true } : null;
  },
  ...GIVES.map(
    (pattern): Way =>
      (piece) => {
        // "give the cat a hat instead of the crown"
        const [, who, said = ''] = pattern.exec(piece) ?? [];
        const [what, other = ''] = said.split(/ (?:instead of|not) (?=an? |the )/);
        const ask = worn(who, what);
        const without = other ? nounIn(other) : null;
        return ask && without?.cloth ? { ...ask, without } : other ? null : ask;
      },
  ),
  // "rainbow parrot", "rainbow coloured blocks"
  (piece) => {
    const who = /^(?:i want )?(?:rainbow|colou?rful|different)(?: colou?r(?:ed)?)? (\w+)$/.exec(
      piece,
    )?.[1];
    const noun = who ? nounIn(who) : null;
    return noun && !noun.cloth && !isUnknown(noun) ? worn(`the ${who}`, 'rainbow-colours') : null;
  },
  (piece) => {
    const [, who = '', material = ''] = MADE_OF.exec(piece) ?? [];
    const [what, color] = [who ? nounIn(who) : null, colorOfMaterial(material)];
    // "a house made of candy" comes new.
    const isHere = what && (what.isThe || !what.isOne);
    return isHere && color ? { act: 'paint', what, color, like: material } : null;
  },
  (piece) => {
    const who = RAINBOW.exec(piece)?.[1];
    // "there should be a rainbow" and "put a rainbow" want one in the sky.
    return who && !/^(?:there|put)$/.test(who) ? worn(who, 'rainbow-colours') : null;
  },
  // "give the cat a friend"
  (piece) => {
    const given = GIVES[0]!.exec(piece);
    // "give him a bow, not a sword"
    const [to, what] = ((given ?? GIVES[1]!.exec(piece))?.slice(1) ?? []).map((text) =>
      nounIn(text.replace(/ not an? \w+$/, '')),
    );
    // "give my ship flames at the back": they are painted on it.
    if (what && PAINTED_ON.test(`with ${what.word}`)) return null;
    return to && what && ((given && !isUnknown(what)) || isEquipment(what))
      ? { act: 'add', what, adds: !what.count, to }
      : null;
  },
  (piece) => {
    const [, what, who] = PUTS_ON.exec(piece) ?? [];
    return worn(who, what);
  },
  (piece) => {
    const [, how = '', what] = BECOMES.exec(piece) ?? [];
    const noun = what ? nounIn(what.replace(/ (?:instead(?: of .*)?|not an? \w+)$/, '')) : null;
    // "i want to be dragon"; who wants to be faster or pink stays who he is.
    const isRidden = /^(?:drive|ride|fly|sail)$/.test(how);
    const isWho =
      noun?.creature ||
      /^(?:an?|the|my|some) /.test(what ?? '') ||
      (isRidden && (noun?.part === 'it' || /^(?:him|her)$/.test(what!)));
    return noun && isWho ? { act: isRidden ? 'drive' : 'be', what: noun } : null;
  },
  (piece) => {
    const into = TURNS.exec(piece)?.[1]?.replace(/ (?:instead of|not) .*$/, '');
    return into && !/^(?:off|away|out|stop|go away|disappear)$/.test(into)
      ? { act: 'turn', into }
      : null;
  },
  // "make the dino a girl": it stays a dinosaur, and a knight becomes a girl knight.
  (piece) => {
    const who = SHE_IS.exec(piece)?.[1];
    const animal = who ? nounIn(who)?.creature : null;
    return animal && !animal.coat ? worn(who, 'ribbon') : null;
  },
  ...SWAPS.map(
    (pattern): Way =>
      (piece) => {
        const [, old, next] = pattern.exec(piece) ?? [];
        return swapped(old, next);
      },
  ),
  (piece) => {
    const [, what = '', color = ''] = NOT_COLOR.exec(piece) ?? [];
    const noun = COLORS[color] ? nounIn(what) : null;
    return noun?.color ? { act: 'paint', what: noun, color: noun.color } : null;
  },
  ...SWAPS_BACK.map(
    (pattern): Way =>
      (piece) => {
        const [, next, old] = pattern.exec(piece) ?? [];
        const ask = swapped(old, next?.replace(ADDS, '').replace(WANTS, ''));
        // "add sunflowers instead of the tulips", where there are none
        return ask?.act === 'swap' && ADDS.test(piece) ? { ...ask, comes: true } : ask;
      },
  ),
  (piece) => {
    const what = REMOVES_APART.exec(piece)?.[1] ?? GOES.exec(piece)?.[1] ?? rest(piece, REMOVES);
    const noun = what ? nounIn(what) : null;
    // "i dont want them to hurt me": they may stay.
    if (noun?.mood === 'cross' && / to \w+ \w+$/.test(what!))
      return { act: 'mood', what: noun, mood: 'nice' };
    // "remove a dog", and not "i dont want a dog"
    const isOne = /^an? /.test(what ?? '') && /^(?:remove|delete|take) /.test(piece);
    return noun ? { act: 'remove', what: isOne ? { count: 1, ...noun } : noun } : null;
  },
  (piece) => {
    const what = DISLIKES.exec(piece)?.[1];
    const noun = what ? nounIn(what) : null;
    const scares = /(?:scar\w+|creepy|frightening)$/.test(piece);
    const isMean = /(?:mean|evil)$/.test(piece);
    return noun
      ? { act: 'dislike', what: noun, scares, isUgly: PLAIN_UGLY.test(piece), isMean }
      : null;
  },
  (piece) => {
    const what = rest(piece, ADDS) ?? rest(piece, WANTS) ?? piece;
    const noun = nounIn(what);
    // "put some of the coins up high" asks for no more of them.
    if (PAINTED_ON.test(piece) || /^put some of (?:the|my) /.test(piece)) return null;
    // A bare word that nobody knows asks for nothing.
    const isKnown =
      noun &&
      (what !== piece ||
        !isUnknown(noun) ||
        // "scrolls to find"
        (noun.purpose && !noun.isOne) ||
        isEquipment(noun) ||
        noun.amount ||
        noun.count ||
        noun.color);
    // "the owl scares me" speaks of one that is there, and brings no other.
    if (!isKnown || (what === piece && noun.mood && (noun.isThe || noun.part === 'it')))
      return null;
    // "show the time" asks for no less of it.
    if (noun.part === 'seconds' && /\bshow /.test(piece)) return null;
    if (noun.amount === 'none') return { act: 'remove', what: noun };
    // "there is a helicopter at the top" waits for nobody to get in.
    if (noun.creature?.ride && /^there /.test(piece)) noun.isOther = true;
    // "can we have 5 laps" says how many there are to be.
    const isAll = /^make (?!an? )/.test(piece) || (noun.count && /\bhave /.test(piece));
    return { act: 'add', what: noun, adds: ADDS.test(piece) && !isAll };
  },
];

const SHE_IS = /^(?:make )?((?:the|my) \w+) (?:(?:is|be|should be) )?a (?:girl|female)$/;

function worn(
  who: string | undefined,
  what: string | undefined,
): Extract<Ask, { act: 'wear' }> | null {
  const [wearer, noun] = [who, what].map((text) => (text ? nounIn(text) : null));
  return wearer && noun?.cloth ? { act: 'wear', who: wearer, what: noun } : null;
}

function swapped(old: string | undefined, next: string | undefined): Ask | null {
  // "the ball should be a snowball, not a football"
  const [what, into] = [old, next?.replace(/(?<=\w) not an? \w+$/, '')].map((text) =>
    text ? nounIn(text) : null,
  );
  if (!what || !into || (what.part === 'it' && !THEM.test(what.word))) return null;
  // "i mean the sheep, not me" is about what was said before.
  if (old === 'me' && into.isThe) return null;
  // "sprinkles to collect": a game can have what no list knows.
  return isStranger(into) && !into.purpose && !colorOfMaterial(into.word)
    ? null
    : { act: 'swap', what, into };
}

function rest(piece: string, pattern: RegExp): string | null {
  return pattern.test(piece) ? piece.replace(pattern, '') : null;
}

/** Whatever one eats, and of all that flies what nobody has with him to shoot. */
const isTarget = ({ purpose, item, word }: Noun) =>
  purpose === 'fight' ? /^(?:meteor\w*|asteroid|comet|balloon)s?$/.test(word) : item !== null;

/** Something that no list knows. */
export function isUnknown(noun: Noun): boolean {
  const { part, creature, item, danger, world, cloth } = noun;
  return !(part || creature || item || danger || world || cloth);
}

/** "a gingerbread house": nothing that this builder has, though a part of it may be. */
export function isStranger(noun: Noun): boolean {
  return isUnknown(noun) && !isEquipment(noun);
}

/** Something that can be put up or used, though it is nobody and nothing to collect. */
export function isEquipment({ word }: Noun): boolean {
  return [builtName, pieceName, weaponIn].some((find) => find(word) !== undefined);
}

/** Whom and what an ask names. */
export function aboutOf(ask: Ask): Noun[] {
  if (ask.act === 'wear') return [ask.who, ask.what];
  if (ask.act === 'swap') return [ask.what, ask.into];
  if (ask.act === 'add' && ask.to?.creature) return [ask.to, ask.what];
  if (ask.act === 'add' && !ask.what.isThe) return [{ ...ask.what, isNew: true }];
  // "one should be golden", and then "that one should be bigger"
  if (ask.act === 'paint' && ask.what.count)
    return [{ ...ask.what, count: undefined, color: ask.color }];
  return ask.act !== 'turn' && ask.what ? [ask.what] : [];
}

export function isSomebody(noun: Noun | null): boolean {
  return Boolean(noun && (noun.creature || noun.item || noun.part === 'enemy'));
}
