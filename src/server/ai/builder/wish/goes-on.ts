import { COLORS } from '../words/colors';
import { pluralOf } from '../words/creatures';
import { gradeOf, opposite } from '../words/grades';
import { isFirstName } from '../words/no-slips';
import { isFoe, MOODS, moodBehind, type Noun, NUMBERS, nounIn } from '../words/noun';
import { said } from '../words/wordings';
import type { Ask, Heard } from './asks';
import { THEM } from './patterns';
import { aboutOf, askIn, isStranger } from './ways-of-asking';

// A wish that says nothing alone goes on about the one before: "2 more", "still too fast", "red ones".

const LEAD =
  /^(?:(?:no|not (?:him|her|it|them|that|this)(?= the )|yes|yeah|and|but|(?:can|could) (?:(?:we|i) have|there be)|back to(?: the)?|there should be|i need|(?:he|she) needs|keep|do|like|the(?= one$)|add|put|have|make it(?= (?:\d+|two|three|four|five|six|ten)$)|make|even|still|first to|much|till|until|way|a lot|i want|give me|only|that (?:is|was)(?= fewer)) )+| not (?:the |my )?\w+$/g;
const COLOR = Object.keys(COLORS).join('|');
const SHADE = said('^(dark|light|bright) COLOR$');
const NUMBER = `\\d+|${Object.keys(NUMBERS).join('|')}`;
const MANY = new RegExp(
  `^(?:(?:(?:some |many )?more|less|fewer|many|lots|some)(?: of th(?:em|ose|ese))?|(?:double|half|twice)(?: it| them| as many| of (?:it|them))?|(?:(?:remove|delete|take away) )?(?:${NUMBER})(?: more| less| fewer| of them)?)$`,
);
/** Hearts, platforms, laps, time */
const COUNTED = /^(?:enemy|friend|item|hearts|paint|length|seconds|maze|game)$/;

/** "give the fox a cape and make it blue": the cape. */
export function lastWorn(before: Heard | undefined): Noun | undefined {
  const last = before?.asks.at(-1);
  return last && (last.act === 'wear' || last.act === 'add') && last.what.cloth
    ? last.what
    : undefined;
}

const NOT_THAT =
  /^(?:no+,? )?(?:not (?:an? |this (?!one))?(\w+)(?<!\b(?:so|too|that|my|the))( but|,)? )?(i (?:said|meant|want(?:ed)?) )?(?:an? )?(\w+)\W*$/i;

const NOT_SO_MANY = new RegExp(
  `^(?:no+,? |wait,? )*not (?:only |just )?(${NUMBER})(?: (\\w+))?(?:,? but |, ?| )(?:i (?:want|said|meant) )?(${NUMBER})(?: (\\w+))?\\W*$`,
  'i',
);

const one = (word: string) => word.replace(/(?<!s)s$/, '');

const NUMBER_FIRST = new RegExp(
  `^(?:no,? |only |just |i (?:want|said) )*(${NUMBER})((?: \\w+)?),? not (${NUMBER})\\W*$`,
  'i',
);

const SO_MANY = new RegExp(`^(?:(?:only|not? more than) )?(${NUMBER})$`);

/** "sharks! but only 2"; and "more crabs, but little ones", beside those that are there. */
export function ofThose(last: Ask, piece: string): Ask | null {
  if (last.act !== 'add' || last.what.isOne || !(last.what.creature || last.what.item)) return null;
  const { what } = last;
  const isMore = what.amount === 'more';
  const [, number] = SO_MANY.exec(piece) ?? [];
  if (number) {
    const count = NUMBERS[number] ?? Number(number);
    // "put the foxes back, but only one"
    const adds = last.adds && !what.isThe;
    return { ...last, adds, what: { ...what, count, amount: isMore ? 'more' : undefined } };
  }
  const size = gradeOf(/^(\w+) ones$/.exec(piece)?.[1] ?? '') ?? '';
  const areOthers = isMore && what.creature && /^(?:bigg|small)er$/.test(size);
  return areOthers ? { ...last, what: { ...what, size }, adds: true } : null;
}

/** "not one boss, three" and "three bosses not one" want two more of them. */
function otherNumber(wish: string): string | null {
  const text = wish.replace(NUMBER_FIRST, 'not $3$2 $1');
  const [, not, name, wanted, other = name] = NOT_SO_MANY.exec(text) ?? [];
  // "not one dog but two cats"
  if (!not || !wanted || (name && one(name) !== one(other!))) return null;
  const numberOf = (word: string) => NUMBERS[word.toLowerCase()] ?? Number(word);
  const more = numberOf(wanted) - numberOf(not);
  const those = other ? pluralOf(one(other)) : '';
  return `${more > 0 ? `add ${more} more` : `remove ${-more}`} ${those}`.trim();
}

/** "ok purple is ugly, blue again", "i dont like the pink, i liked blue better" */
const IS_UGLY = new RegExp(
  `^(?:(?:no+|ok|oh|hm+|well|but|actually),? )*(?:i (?:do ?n['’]?t like|hate) (?:the )?(?=\\w+,? )|(?=\\w+ (?:is|looks?) ))(${COLOR})(?: (?:is|looks?)(?: (?:so|too|really|very))? (?:ugly|bad|stupid|boring|horrible|weird|wrong|not (?:so )?(?:good|nice)))?,? (?:(?:and|so|but) )?(?:(?:make|do|paint) it |i (?:want|liked) |(?:go )?back to |rather )?(${COLOR})(?: (?:again|instead|please|(?:was |is )?better))*\\W*$`,
  'i',
);

/** "no not pink, purple" and "i said purple" go on about the wish before: "purple". */
export function corrected(said: string, before: Heard[]): string {
  const wish = said.replace(IS_UGLY, 'not $1, $2');
  const [, not = '', isOther, isSaid, wanted = ''] = NOT_THAT.exec(wish) ?? [];
  const isLook = (word: string) => Boolean(COLORS[word.toLowerCase()] || nounIn(word)?.cloth);
  // "i want a crown" is a new wish, and "i want purple" may be none.
  const isNew = /want /i.test(isSaid ?? '') && !COLORS[wanted.toLowerCase()];
  const isInstead = not ? isOther || isSaid || isLook(not) : isSaid && !isNew;
  if (before.length === 0) return said;
  // "add jellyfish", and then "not jellyfish i meant turtles"
  const came = not && before.at(-1)!.asks.some((ask) => ask.act === 'add' && ask.what.word === not);
  const isWho = came && (nounIn(wanted)?.creature || nounIn(wanted)?.item);
  if (isWho) return `turn the ${not} into ${wanted}`;
  // "give me a hat", and then "not a hat a crown": the hat comes off.
  const worn = before.at(-1)!.asks.at(-1);
  if (not && worn?.act === 'wear' && worn.what.word === not && nounIn(wanted)?.cloth)
    return `give ${worn.who.part === 'hero' ? 'me' : `the ${worn.who.word}`} a ${wanted} instead of the ${not}`;
  return isInstead && isLook(wanted) ? wanted : (otherNumber(said) ?? otherOne(said, before));
}

const ONE = '(?:the|my) \\w+|me|mine|theirs';
/** "not the dog, the fox", "no me", "i meant the fox not the dog" */
const NOT_THAT_ONE = new RegExp(
  `^(?:(?:no+|oh|wait|sorry)[, ]+)*(?:not (?:(?:the|my) \\w+|me|mine|him|her|it|them)[, ]+(?:(?:but|only|just) )?|(?=me\\b|mine\\b|i mean|.* not ))(?:i (?:meant?|said) )?(?:on |for )?(${ONE})(?:,? (?:and )?not .+)?\\W*$`,
  'i',
);
/** What can be done to one as well as to another. */
const DONE_TO = /^(?:paint|grade|mood|wear)$/;

/** Behind "make the dog bigger", those speak of the fox alone. */
function otherOne(wish: string, before: Heard[]): string {
  const one = NOT_THAT_ONE.exec(wish)?.[1]?.toLowerCase();
  if (!one || !DONE_TO.test(before.at(-1)?.asks.at(-1)?.act ?? '')) return wish;
  return (
    { me: 'the hero', mine: 'the hero', theirs: 'the enemies', 'the others': 'the enemies' }[one] ??
    one
  );
}

/** "no i meant the dog", "the island should be green, not the sea": what was done to the wrong one is taken back. */
export function takenBack(wish: string, before: Heard[], heard: Heard[]): Ask | null {
  const last = before.at(-1)?.asks.at(-1);
  const next = heard[0]?.asks[0];
  const isOther =
    NOT_THAT_ONE.test(wish) ||
    /\bi meant?\b|\bnot (?:the|my|me|mine|him|her|it|them)\b/i.test(wish);
  if (!last || !isOther || next?.act !== last.act) return null;
  if (last.act === 'wear' && next.act === 'wear')
    return last.who.word === next.who.word || last.what.word !== next.what.word
      ? null
      : otherWayRound(last);
  if (!('what' in next) || !('what' in last) || next.what?.word === last.what?.word) return null;
  if (next.what?.part === 'hero' && last.what?.part === 'hero') return null;
  // "not the hamster, the race", behind "make it longer"
  if (last.act === 'grade' && next.act === 'grade' && next.how !== last.how) return null;
  return otherWayRound(last);
}

function otherWayRound(last: Ask): Ask | null {
  if (last.act === 'wear') return { act: 'remove', what: { ...last.what, isThe: true } };
  if (last.act === 'grade' && !/^(?:bigg|small|fast|slow|high|low)er$/.test(last.how)) return null;
  if (last.act === 'grade') return { ...last, how: opposite(last.how), strong: false };
  return last.act === 'paint' ? { act: 'usual', what: last.what, how: 'color' } : null;
}

const NOT_THIS = /^(?:(?:no+|e+w+|oh|hey|wait)[, ]+)*not ((?:the|my|an?) )?(\w+)\W*$/i;

/** "make it green", and then "not the octopus": he is not to go. */
export function notThis(wish: string, before: Heard[]): Heard[] | null {
  const [, article, said] = NOT_THIS.exec(wish.replace(/,? sorry\W*$/i, '')) ?? [];
  const name = said?.toLowerCase();
  const asks = before.flatMap((heard) => heard.asks);
  // "give me glasses", "and a helmet", and then "not glasses sorry"
  const last =
    asks.findLast((ask) => ask.act === 'wear' && ask.what.word === name) ??
    before.at(-1)?.asks.at(-1);
  if (!last || !name) return null;
  const isMeant = aboutOf(last).some(({ word }) => word === name);
  // "give me spots", and then "no not spots"; but "not red" says how it is to be.
  if (!article && !(isMeant && last.act === 'wear')) return null;
  // "add a snake", and then "no not a snake"
  if (last.act === 'add' && isMeant) {
    const gone: Ask = { act: 'remove', what: { ...last.what, isThe: true } };
    return [{ text: wish, asks: [gone], about: aboutOf(gone) }];
  }
  // "make everything pink", and then "not my hair": that is not to go.
  const spared = last.act === 'paint' && last.what.part === 'all' ? nounIn(`the ${name}`) : null;
  if (spared)
    return [{ text: wish, asks: [{ act: 'usual', what: spared, how: 'color' }], about: [spared] }];
  if (!DONE_TO.test(last.act) || / an? \w+\W*$/i.test(wish)) return null;
  const ask = isMeant ? otherWayRound(last) : last;
  return ask && [{ text: wish, asks: [ask], about: aboutOf(ask) }];
}

/** The first piece of a wish, where it only goes on about the wish before; null where it says enough itself. */
export function goesOn(piece: string, before: Heard[]): Ask[] | null {
  const last = before.at(-1)?.asks.at(-1);
  const said = piece.replace(LEAD, '').replace(/(?<=er) than (?:me|him|her)$/, '');
  const next = nounIn(/^rather (.+)$/.exec(piece)?.[1] ?? '');
  if (next) return [rather(next, before.flatMap(({ asks }) => asks).at(-1))];
  // "make the ground pink", and then "not that pink, lighter"
  const how = gradeOf(said);
  if (last?.act === 'paint' && /^(?:dark|bright)er$/.test(how ?? ''))
    return [{ act: 'grade', what: last.what, how: how!, strong: false }];
  return (
    sameAgain(said, before) ??
    another(piece, last) ??
    asBefore(piece, before) ??
    (ASKS_FOR_SOME.test(piece) ? null : again(THAT_WAS.test(piece) ? 'less' : said, last)) ??
    howMany(piece, said, before) ??
    ofSame(piece, said, last)
  );
}

/** "no a fox", or "a turtle" behind "i want a friend": who it is to be. */
function another(piece: string, last: Ask | undefined): Ask[] | null {
  const [, isNot, name = ''] = /^(no |like )?(an? \w+(?: \w+)?)$/.exec(piece) ?? [];
  // "make them teachers", and then "no kids"
  const others = last?.act === 'swap' ? nounIn(/^no (\w+s)$/.exec(piece)?.[1] ?? '') : null;
  if (last?.act === 'swap' && others?.creature)
    return [{ act: 'swap', what: { ...last.into, isThe: true }, into: others }];
  // "i want to be the cat", and then "no the mouse"
  const back = last?.act === 'be' ? nounIn(/^the \w+$/.exec(piece)?.[0] ?? '') : null;
  if (back?.creature) return [{ act: 'be', what: back }];
  // "add my friend leo", and then "and mia"
  const isAnother = last?.act === 'add' && (last.what.name || isFirstName(last.what.word));
  if (isAnother && isFirstName(piece)) return askIn(`add my friend ${piece}`);
  const who = name ? nounIn(name) : null;
  if (!who?.creature) return null;
  const old = last?.act === 'add' ? { ...last.what, isThe: true } : null;
  const isAnybody = old?.isOne && /^(?:friend|enemy)$/.test(old.part ?? '');
  if (isAnybody) return [{ act: 'swap', what: { ...old, count: 1 }, into: who }];
  if (isNot !== 'no ') return null;
  // "add a snake", and then "no a friendly snake"
  if (name.split(' ').length > 2) {
    if (old?.word !== who.word) return null;
    return [
      who.mood ? { act: 'mood', what: old, mood: who.mood } : { act: 'swap', what: old, into: who },
    ];
  }
  if (last?.act === 'remove' || last?.act === 'dislike')
    return [{ act: 'add', what: who, adds: true }];
  return [old?.creature ? { act: 'swap', what: old, into: who } : { act: 'be', what: who }];
}

/** "the apples should be blue", and then "no wait, pears": whatever was spoken of becomes that. */
function rather(into: Noun, last: Ask | undefined): Ask {
  const old = last && aboutOf(last).at(-1);
  const kindOf = ({ creature }: Noun) =>
    creature?.ride ? 'ride' : creature ? 'creature' : 'thing';
  const isSame = old && kindOf(old) === kindOf(into) && !old.part;
  return isSame
    ? { act: 'swap', what: { ...old, isThe: true }, into }
    : { act: 'add', what: into, adds: true };
}

/** "i dont like the zombies", and then "robots instead": they are in the way as those were, who may be gone. */
export function inTheirPlace(wish: string, foes: Noun[]): Heard[] | null {
  const into = nounIn(/\b(\w+s),? instead\W*$/i.exec(wish)?.[1]?.toLowerCase() ?? '');
  const old = foes.find(({ creature, isOne }) => creature && !isOne);
  if (!into?.creature || !old) return null;
  const asks: Ask[] = [
    { act: 'swap', what: { ...old, isThe: true }, into },
    { act: 'add', what: { ...into, mood: 'cross' }, adds: false },
  ];
  return [{ text: wish, asks, about: [into] }];
}

const ONLY_THAT =
  /^(?:no,? )?(?:not the \w+,? (?:but )?)?(?:only|just) ((?:the|my) \w+|me)(?:,? (?:and )?not .+)?\W*$/i;

/** "make everything pink", and then "not the grass, only the unicorn": the rest is as it was. */
export function onlyThat(wish: string, before: Heard[]): Heard[] | null {
  const last = before.at(-1)?.asks.at(-1);
  const what = nounIn(ONLY_THAT.exec(wish)?.[1]?.toLowerCase() ?? '');
  // "only the road": not all has a colour of its own.
  const isSure = what?.creature || what?.item || /^(?:hero|sky|ground)$/.test(what?.part ?? '');
  const isPainted = last?.act === 'paint' && /^(?:all|sky|ground)$/.test(last.what.part ?? '');
  if (!what || !isSure || !isPainted) return null;
  return [
    {
      text: wish,
      asks: [
        { act: 'usual', what: last.what },
        { ...last, what },
      ],
      about: [what],
    },
  ];
}

/** "back to the bee", or "no summer" behind "make it winter" */
function asBefore(piece: string, before: Heard[]): Ask[] | null {
  const isSwapped = before.some(({ asks }) => asks.some(({ act }) => act === 'swap'));
  // "can the others be sharks", and then "no leave the pirates"
  const BACK = isSwapped ? /^(?:back to|(?:no )?(?:leave|keep) the) (.+)$/ : /^back to (.+)$/;
  const old = nounIn(BACK.exec(piece)?.[1] ?? '');
  if (old?.creature || old?.item || (old?.danger && isSwapped)) return [broughtBack(old, before)];
  if (old?.part) return askIn(old.word);
  const season = old?.world ? old.word : /^no (\w+)$/.exec(piece)?.[1];
  const last = before.at(-1)?.asks.at(-1);
  // "make it snow", and then "too much snow", wants none.
  const isSeason = old || (last?.act === 'turn' && last.into !== season);
  return season && isSeason && nounIn(season)?.world ? askIn(`make it ${season}`) : null;
}

/** "they are too slow", and then "put more in": more of them. */
const ASKS_FOR_SOME =
  /^(?:(?:but|and|now) )*(?:add|put|i want|i need|give me|can i have) more$|^and more$/;

/** "the sharks are too slow", "i cant jump over it", and then "ok slower again": whoever got faster. */
function sameAgain(said: string, before: Heard[]): Ask[] | null {
  const how = gradeOf(said);
  if (!how) return null;
  const grades = before.flatMap(({ asks }) => asks).filter((ask) => ask.act === 'grade');
  const isSame = (ask: { how: string }) => [how, opposite(how)].includes(ask.how);
  const same = grades.findLast(isSame);
  const isOther = same && !isSame(grades.at(-1)!);
  return isOther ? [{ ...same, how, strong: false }] : null;
}

/** "make me faster", and then "that was too much" */
const THAT_WAS = /^that (?:is|was) fewer$/;

/** "still too fast", "more", and the other way round "a bit less" */
function again(said: string, last: Ask | undefined): Ask[] | null {
  if (last?.act !== 'grade') return null;
  const { what, how } = last;
  const grade = gradeOf(said);
  if (/^(?:more(?: of (?:it|that))?|still|again)$/.test(said) || grade === how) return [last];
  if (said !== 'less' && !(what && grade === opposite(how))) return null;
  // "make it 10 times faster", and then "too fast": who got faster gets slower.
  const who = what?.part === 'it' ? null : what;
  return [{ ...last, what: who, how: opposite(how), strong: false }];
}

/** "2 more": whoever came or went may come and go, also after another wish. */
function howMany(piece: string, said: string, before: Heard[]): Ask[] | null {
  const those = before
    .flatMap(({ asks, about }) =>
      // "how many pearls do i need"
      asks.length === 0
        ? about.filter(({ isOne }) => !isOne)
        : asks.flatMap((ask) => aboutOf(ask).filter(({ isOne }) => !isOne || ask.act === 'add')),
    )
    .findLast(
      ({ creature, item, part, cloth, word, amount }) =>
        creature ||
        item ||
        COUNTED.test(part ?? '') ||
        // "how many ribbons do i need" speaks of those that one finds, and not of a hat.
        (!part && (!cloth || amount) && word.endsWith('s')),
    );
  if (!those || !MANY.test(said)) return null;
  // "add my friend tom", and then "too many": there is no other one to go.
  if (those.name && /^(?:less|fewer)\b/.test(said))
    return [{ act: 'remove', what: { ...those, isThe: true } }];
  const many = said.replace(/(?<=\w) (?:of|as|it|them)\b.*/, '').replace('lots', 'many');
  // "add a big robot", and then "no two"
  const size = those.size === 'bigger' && !/more|many/.test(many) ? 'big ' : '';
  // "less pirates", "only 1", and then "he is too big"
  const name = /^(?:1|one)$/.test(many) && (those.creature ?? those.item)?.name;
  return askIn(`${piece === 'add one' ? 'another' : many} ${size}${name || those.word}`);
}

/** Of all that one wears. */
const HAS_LENGTH =
  /^(?:hair|mane|beard|moustache|dress|shirt|cape|scarf|ribbon|wings|horn|ears|tail)\b/;

/** "a red one", "bigger", "with a hat": the one of whom the wish before spoke. */
function ofSame(piece: string, said: string, last: Ask | undefined): Ask[] | null {
  // Of "make the ghosts zombies" the zombies, and of "make the balloons all colours" the balloons.
  const named = last && aboutOf(last).findLast(({ cloth }) => cloth?.[0] !== 'rainbow');
  if (!last || !named || (isStranger(named) && last.act === 'add')) return null;
  const what = { ...named, isThe: true };
  const { word } = what;
  // "add a farmer", and then "he should chase me"
  const does = /^(?:he|she|it|they) (?:should|can|must|wants? to) (.+)$/.exec(piece)?.[1];
  const mood = does && moodBehind(` ${does.replace(/^be /, 'is ')}`);
  if (mood && what.creature) return [{ act: 'mood', what, mood }];
  // "add my sister", and then "she is a firefighter"
  const into = nounIn(/^(?:he|she|it) (?:is|should be) (an? .+)$/.exec(piece)?.[1] ?? '');
  if (into?.creature && what.creature && last.act === 'add') return [{ act: 'swap', what, into }];
  // "the snake is scary", and then "make it a funny snake"
  const same = nounIn(/^make (?:it|him|her) (an? .+)$/.exec(piece)?.[1] ?? '');
  // "my cousin is scared of the witch", and then "make it a fairy"
  const isOther = what.creature && !what.creature.ride && last.act !== 'be';
  if (same?.creature && (same.word === word || isOther)) return [{ act: 'swap', what, into: same }];
  const text = said.replace(/\bones?$/, word);
  const noun = nounIn(text);
  // "no, i meant the dog", "the sky too"
  const isNew = /^(?:add|put|i want) /.test(piece);
  if (noun && !isNew && /^(?:(?:the|my) (?:other )?\w+|him|her|me)$/.test(text)) {
    if (last.act === 'wear')
      return noun.creature || /^(?:hero|enemy)$/.test(noun.part ?? '')
        ? [{ ...last, who: noun }]
        : null;
    return /^(?:paint|grade|mood)$/.test(last.act) ? [{ ...last, what: noun } as Ask] : null;
  }
  // "i want a crown", behind "make the fox pink": not the fox.
  const isWorn = noun?.cloth && !noun.creature && !/\b(?:i|me)\b/.test(piece);
  const wore = last.act === 'wear' || (last.act === 'add' && last.what.cloth);
  // "i want a hat", and then "no hat"
  const isNone = /^no \w+$/.test(piece) && wore && noun?.cloth?.[0] === last.what.cloth?.[0];
  if (isNone) return null;
  if (wore && isWorn) return [{ ...last, what: noun }];
  // "give the dog a hat", and then "make it blue" or "make it bigger"; "give me horns", and then "make them gold"
  const [, it, look = ''] = /^make (it|them) (?:look )?(\w+)$/.exec(piece) ?? [];
  const isForOne = last.act !== 'wear' || last.who.isOne;
  if (wore && it && (it === 'it' ? last.what.isOne : isForOne && !last.what.isOne)) {
    if (COLORS[look]) return [{ ...last, what: { ...last.what, color: COLORS[look] } }];
    const how = gradeOf(look);
    // "make it longer", behind "give me a hat", is said of the game.
    const sizes = HAS_LENGTH.test(last.what.cloth?.[0] ?? '')
      ? /^(?:bigg|small|long|short)er$/
      : /^(?:bigg|small)er$/;
    if (how && sizes.test(how)) return [{ act: 'grade', what: last.what, how, strong: false }];
  }
  if (what.part === 'it' && !THEM.test(word)) return null;
  if (text.endsWith(word) && !piece.endsWith(word)) return askIn(text)?.map(ofNew(named)) ?? null;
  // "can i change the bird", and then "to an owl"
  if (/^(?:in)?to an? /.test(text)) return askIn(`turn the ${word} ${text}`);
  // "make her orange", and then "and stripes"
  if (what.creature && isWorn && /^(?:paint|grade|mood)$/.test(last.act))
    return [{ act: 'wear', who: what, what: noun }];
  // "add an octopus", and then "with a hat"
  const isForHim = what.creature && (nounIn(text.replace('with ', ''))?.cloth || isFoe(what));
  if (/^with /.test(text) && isForHim) return askIn(text.replace('with', `give the ${word}`));
  if (COLORS[text] && last.act === 'wear')
    return [{ ...last, what: { ...last.what, color: COLORS[text] } }];
  if (COLORS[text]) return [{ act: 'paint', what, color: COLORS[text] }];
  if (SHADE.test(text)) return askIn(`make the ${word} ${text}`);
  if (MOODS[text] && !text.endsWith('er')) return [{ act: 'mood', what, mood: MOODS[text] }];
  const how = gradeOf(text);
  // Whatever has just come lies about and has no pace, nor has a hat, "the balloons" may fly; and it is the game that is hard.
  const ways =
    (what.item && !named.isThe) || (named.cloth && !named.creature)
      ? /^(?:bigg|small)er$/
      : /^(?:bigg|small|fast|slow)er$/;
  // "add a dog", and then "too fast": a friend keeps up by himself, so the hero is.
  return how && ways.test(how)
    ? [{ act: 'grade', what: { ...what, isIt: true }, how, strong: false }]
    : null;
}

/** "i want another pig", and then "a smaller one": not the pig that one plays. */
const ofNew =
  ({ isNew }: Noun) =>
  (ask: Ask): Ask =>
    isNew && 'what' in ask && ask.what ? ({ ...ask, what: { ...ask.what, isNew } } as Ask) : ask;

/** "no the bee was better": whoever came in its place goes for it. */
function broughtBack(what: Noun, before: Heard[]): Ask {
  const asks = before.flatMap((heard) => heard.asks);
  const last = asks.findLast(({ act }) => /^(?:swap|be|drive|turn)$/.test(act));
  if (last?.act === 'swap') return { act: 'swap', what: { ...last.into, isThe: true }, into: what };
  return last ? { act: 'be', what: { ...what, isThe: false } } : { act: 'add', what, adds: true };
}

/** "make the sky pink", and then "make it blue": the sky. "give the cat a hat", "take it off": the hat. */
export function whatIsMeant(ask: Ask, before: Heard | undefined): Noun | undefined {
  const last = before?.asks.at(-1);
  // "make it red", and then "and the other one blue"
  if ('what' in ask && ask.what?.isOther) return undefined;
  // "add 3 slimes", and then "take it away"
  if (ask.act === 'remove')
    return lastWorn(before) ?? (last?.act === 'add' ? last.what : undefined);
  // "make the seeds bigger", and then "he should be fatter": that is somebody.
  const isHe = 'what' in ask && /^(?:he|him|she|her)$/.test(ask.what?.word ?? '');
  if (isHe && last && 'what' in last && last.what && !last.what.creature) return undefined;
  const isSame =
    ((ask.act === 'paint' || ask.act === 'other') &&
      // "i dont like the colour of the ground"
      (last?.act === 'paint' ||
        last?.act === 'other' ||
        // "why is the ground so grey"
        (last?.act === 'add' &&
          (last.what.color || /^(?:sky|ground)$/.test(last.what.part ?? ''))))) ||
    (ask.act === 'grade' &&
      last?.act === 'grade' &&
      [last.how, opposite(last.how)].includes(ask.how));
  return (isSame && last.what) || undefined;
}
