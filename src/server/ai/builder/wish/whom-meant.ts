import type { Settings } from '../settings';
import { pluralOf } from '../words/creatures';
import { type Noun, NUMBERS, nounIn } from '../words/noun';
import { isPraise } from '../words/praise';
import { MAN, WOMAN } from '../words/relatives';
import { type Ask, type Heard, heardIn } from './asks';
import { type Crowd, crowdOf, groupsMeant, inThisGame, isHero } from './crowds';
import { ideaIn } from './first/idea';
import { isDanger } from './places';
import { playersIn, secondOf } from './players';
import { aboutOf, isStranger } from './ways-of-asking';

// Whom "they", "it" or a bare "more" mean, where the rules for a change find nobody: whoever was named last, is in the
// game, and fits what is said of him. That may have been in the wish for the game: "a turtle collects strawberries",
// and then "can they be bigger".

interface Said {
  wish: string;
  /** The changes that were asked for before. */
  earlier: string;
  /** The wish for the game itself. */
  begun?: string;
}

const WITH_FRIENDS = /\b(?:friends|besties|buddies|mates)\b/i;
/** In "me and my dog find bones" nobody is "he" but the dog. */
const IS_ME = /\bme and\b|\b(?:i am|i['’]?m|to be|where i)\b/i;

interface Named extends Noun {
  /** Where it is in the game; nowhere for the rain, or whoever has gone. */
  crowd: Crowd | 'HERO' | 'DANGER' | null;
  /** Of what one collects there are many, but there may be one teddy to find, or a horse to rescue. */
  isAlone: boolean;
}

/** What was said so far, and whom it named, the last one last. */
interface Talk {
  game: Settings;
  earlier: string;
  named: Named[];
  /** "a princess and a dragon": "she" may be the hero. */
  isOfHero: boolean;
  isForTwo: boolean;
}

/** The same with names in it, also what was said before: in "they are too fast. make them red" both are the foes. */
export function withThoseMeant(game: Settings, { wish, earlier, begun = '' }: Said) {
  const first = inGame(game, ideaIn(begun).named.map(inOneWord)).filter(({ crowd }) => crowd);
  // "roller skates with my besties"
  const { FRIENDS } = game;
  if (WITH_FRIENDS.test(begun) && FRIENDS.some(({ count }) => count > 1))
    first.push(...inGame(game, [nounIn('friends')!]));
  const isOfHero =
    !IS_ME.test(begun) && first.some(({ crowd, isOne }) => crowd === 'HERO' && isOne);
  const talk: Talk = {
    game,
    earlier: '',
    named: first,
    isOfHero,
    isForTwo: playersIn(begun).count > 1,
  };
  for (const each of earlier.split('. ').filter(Boolean)) {
    const told = inNames(each, talk);
    const about = heardIn(told, talk.earlier).flatMap((heard) => heard.about);
    // "give him a friend an owl" was done, though no rule hears of the owl there.
    const [other] = about.length > 0 ? [] : ideaIn(told).named.filter(isSomething).slice(-1);
    const newly = other ? [other] : about.filter(({ word }) => !IT.test(word));
    talk.named.push(...inGame(game, newly));
    talk.earlier = [talk.earlier, told, other && `the ${other.word}`].filter(Boolean).join('. ');
  }
  return { wish: inNames(wish, talk), earlier: talk.earlier };
}

/** "alien customers" are customers in what follows. */
const inOneWord = <N extends Noun>(noun: N): N => ({ ...noun, word: noun.word.split(' ').at(-1)! });

const isSomething = ({ creature, item }: Noun) => Boolean(creature ?? item);

const inGame = (game: Settings, nouns: Noun[]): Named[] =>
  nouns.map((noun) => {
    const meant = inThisGame(game, noun);
    const there = crowdOf(game, meant);
    const [group] = there ? groupsMeant(game, there, meant) : [];
    const crowd = isHero(game, meant)
      ? 'HERO'
      : (there ?? (isDanger(game, meant) ? 'DANGER' : null));
    // There are many bags of "trash" to jump over.
    const isOne = noun.isOne && !(crowd === 'DANGER' && game.DANGER.shape);
    const isAlone =
      isOne &&
      crowd !== null &&
      (crowd !== 'ITEMS' || noun.creature !== null || group?.count === 1);
    return { ...noun, isOne, crowd, isAlone };
  });

const THEY =
  /\b(?:they|them|their (?!own\b)\w+|(?:these|those)(?= (?:are|should|can|look|please)\b|\W*$))(?:['’]?re\b)?/i;
const IT = /\b(?:it|he|him|she|her)(?:['’]?s)?\b/i;
const PUTS_BACK = /\b(?:put|bring|get|want|add|give me|have) (?:them|him|her|it|some) back\b/i;
const NUMBER = `\\d+|${Object.keys(NUMBERS).join('|')}`;
/** "can i have more", "but only two", "add 3 more", "not so many" */
const HOW_MANY = new RegExp(
  `^((?:(?:no|and|but|now|ok|hmm|him|her|us|(?:too? )?many(?= i)|please|can|could|i|we|you|want|need|have|get|give|me|add|put|make|there|be|should|is|are|its|thats|too?|way|only|just|not|so|a|lot|some|even|maybe) )*(?:more|less|fewer|another|many|few|enough|(?<=(?:give|want|need|get|have).*)some|${NUMBER})(?: more| less)?)(?: one)?((?: in| please| now| (?:near|around|for) me| than (?:that|before))*)\\W*$`,
  'i',
);

/** "the last one should be golden" */
const ONE_OF_THEM = /\bthe (?:last|first|big|biggest|small|smallest|little|fat) one\b/i;
/** "two of those please" */
const OF_THEM = / of (?:it|them|those|these)\b/i;

function inNames(wish: string, { game, earlier, named, isOfHero, isForTwo }: Talk): string {
  // "they are cute" asks for nothing, whoever they are.
  if (isPraise(wish.replace(/^(?:they|these|those) (?:are|look)\b/i, 'it is'))) return wish;
  if (PUTS_BACK.test(wish)) return broughtBack(wish, earlier, named);
  const [, many = '', rest = ''] =
    HOW_MANY.exec(wish.replace(OF_THEM, '').replaceAll(',', '')) ?? [];
  if (many) {
    const last = named.findLast((noun) => !isOnlyWorn(noun));
    // "make the cheese smaller", and then "more": smaller still. But "and more" wants more cheese.
    const isBare = /^(?:even |a bit )?(?:more|less)\b/i.test(wish);
    const isHeard = ({ asks }: Heard) =>
      asks.some((ask) => isOfSomebody(ask) && (isBare || ask.act !== 'grade'));
    const isNobody = !last?.crowd || (last.crowd === 'HERO' && last.isOne);
    if (isNobody || heardIn(wish, earlier).some(isHeard)) return wish;
    return `${many} ${/\b(?:another|one)$/i.test(many) ? last.word : inPlural(last)}${rest}`;
  }
  const those = named.findLast((noun) => isMany(game, noun) && noun.crowd !== 'HERO');
  if (those && ONE_OF_THEM.test(wish) && !namesAny(wish))
    return wish.replace(ONE_OF_THEM, `one of the ${inPlural(those)}`);
  const they = THEY.exec(wish);
  if (they) {
    // "give me horns", and then "make them gold"
    const isOfWorn = /s$/.test(named.at(-1)?.word ?? '') && isOnlyWorn(named.at(-1)!);
    if (isOfWorn || namesAny(wish.slice(0, they.index))) return wish;
    const both = bothIn(wish, earlier, named);
    if (both) return withName(wish.replace(BOTH, ''), they[0], both);
    const those = spokenOf('them', earlier);
    // What asks for nothing has no rule to find them: "what colour are they".
    if (those && fits(wish, those, crowdOf(game, those))) {
      const isWish =
        !/^their/i.test(they[0]) && heardIn(wish, earlier).some(({ asks }) => asks.length > 0);
      return isWish ? wish : withName(wish, they[0], those.word);
    }
    const areMeant = (noun: Named) => isMany(game, noun) && fits(wish, noun, noun.crowd);
    // "they are too fast", where only strawberries were spoken of: whoever is in the way.
    const isOfFoes = game.ENEMIES.length > 0 && MOVES.test(wish) && !RUNS_AWAY.test(wish);
    const foes = isOfFoes
      ? nounIn(game.ENEMIES.length > 1 ? 'enemies' : game.ENEMIES[0]!.plural)
      : null;
    const meant = several(named.filter(areMeant)) ?? foes;
    return meant ? withName(wish, they[0], inPlural(meant)) : wish;
  }
  // "too fast", behind the first game: all of it is.
  if (earlier === '')
    wish = wish.replace(/^(?=(?:way |much |a bit )?too (?:fast|slow)\W*$)/i, 'it is ');
  const { 0: it = '', index: at = 0 } = IT.exec(wish) ?? {};
  // "he is too good", of whoever one plays against
  if (/^(?:s?he|him)/i.test(it) && WINS.test(wish) && game.ENEMIES.length > 0) {
    const foe = named.findLast(({ crowd, isOne }) => crowd === 'ENEMIES' && isOne);
    return withName(wish, it, foe?.word ?? game.ENEMIES[0]!.name);
  }
  if (!it || namesAny(wish.slice(0, at)) || spokenOf(it, earlier)) return wish;
  // "my sister and i are mermaids", and then "she wants a purple tail"
  const areTwo = isForTwo && secondOf(game) && /^s?he|^h[ie][mr]/i.test(it);
  if (areTwo && !named.some((noun) => noun.isAlone && noun.crowd !== 'HERO'))
    return wish.replace(it, 'player 2');
  // A puck is no "he".
  const isThing = ({ item, creature }: Named) => item !== null && creature === null;
  const others = named.filter(
    (noun) => noun.isAlone && noun.crowd !== 'HERO' && (/^it/i.test(it) || !isThing(noun)),
  );
  const sex = /^(?:she|her)/i.test(it) ? WOMAN : MAN;
  // "a raccoon steals cookies from a grandma", and then "she is too slow"
  const same = sex.test(game.HERO.name) ? null : others.findLast(({ word }) => sex.test(word));
  // A princess is no "it", and a ship no "he"; he may be the knight who was spoken of, but not behind "make me bigger".
  const isOther =
    !isOfHero ||
    game.HERO.ride ||
    (/^it/i.test(it) ? game.HERO.coat : /^me$/.test(named.at(-1)?.word ?? ''));
  // "i cant get away from him"
  const foe = GETS_AWAY.test(wish) && named.findLast(({ crowd }) => crowd === 'ENEMIES');
  if (foe) return withName(wish, it, foe.word);
  const one = (!/^it/i.test(it) && same) || (isOther && others.at(-1));
  const isOfOne = IS_SEEN.test(wish) || heardIn(wish).some(({ asks }) => asks.some(isOfIt));
  return one && isOfOne ? withName(wish, it, one.word) : wish;
}

/** "take the sharks away", and then "put them back"; "there are no snakes left", and then "bring some back". */
function broughtBack(wish: string, earlier: string, named: Named[]): string {
  const gone = heardIn(earlier)
    .flatMap(({ asks }) => asks.filter(({ act }) => act === 'remove'))
    .flatMap(aboutOf)
    .findLast(isSomething);
  if (gone) return `add ${gone.word}`;
  const last = / some back/i.test(wish) && named.findLast(isSomething);
  return last ? `more ${inPlural(last)}` : wish;
}

const BOTH = / both\b|\bboth of (?=them\b)/i;

/** "make the dog bigger", "the cat too", and then "they are too big" */
function bothIn(wish: string, earlier: string, named: Named[]): string | null {
  const areBoth = BOTH.test(wish) || / (?:too|also)\W*$/i.test(earlier);
  const there = areBoth ? named.filter((noun) => !isOnlyWorn(noun)) : [];
  // "give them both scarfs", however long ago a second one was spoken of
  const two = BOTH.test(wish) ? there.filter(({ isAlone }) => isAlone) : there.slice(-2);
  const names = two.filter(({ isAlone }) => isAlone).map(({ word }) => word.split(' ').at(-1)!);
  const last = [...new Set(names)].slice(-2);
  return last.length === 2 ? last.join(' and the ') : null;
}

const namesAny = (text: string) =>
  // "i keep missing the goal, it is too small"
  /\bthe (?:goal|net|hoop|basket|ring|road|track|maze|platforms?)\b/.test(text) ||
  ideaIn(text).named.some((noun) => isSomething(noun) || noun.part || noun.cloth);
const inPlural = ({ isOne, word }: Noun) => (isOne ? pluralOf(word) : word);

function isMany(game: Settings, noun: Named): boolean {
  const { isOne, crowd } = noun;
  if (!crowd || crowd === 'HERO' || crowd === 'DANGER') return crowd !== null && !isOne;
  return !isOne || groupsMeant(game, crowd, noun).some(({ count }) => count > 1);
}

const isOfSomebody = (ask: Ask) =>
  'what' in ask &&
  ask.what !== null &&
  ask.what.part !== 'it' &&
  !isStranger(ask.what) &&
  !isOnlyWorn(ask.what);

/** "make him brown with spots", and then "another one": nobody wants more spots. */
const isOnlyWorn = ({ cloth, creature, item }: Noun) => Boolean(cloth && !creature && !item);

/** "make it green", and not "make it harder" or "make it night". */
const isOfIt = (ask: Ask) =>
  ask.act === 'wear'
    ? ask.who.part !== 'hero' || /^h/.test(ask.who.word)
    : (/^(?:paint|mood|remove|grade)$/.test(ask.act) || (ask.act === 'dislike' && ask.scares)) &&
      'what' in ask &&
      /^(?:it|he|him|she|her)$/.test(ask.what?.word ?? '') &&
      !('how' in ask && /^(?:hard|easi|dark|bright|long|short|scari)er$/.test(ask.how ?? ''));

const GETS_AWAY = /\b(?:away from|get past|escape|outrun|dodge|beat|hide from) (?:it|him|her)\b/i;

/** "can i see it", of the horse that one looks for */
const IS_SEEN =
  /\b(?:see|find|feed|pet|hug|catch|where is|where['’]?s) (?:it|him|her)\b|\bwhere is s?he\b/i;

/** Whom the rules for a change find in the wishes before. */
function spokenOf(pronoun: string, earlier: string): Noun | null {
  const who = pronoun.replace(/['’]?s$/i, '');
  const [noun] = (earlier && heardIn(`make ${who} bigger`, earlier)[0]?.about) || [];
  return noun && noun.part !== 'it' && noun.part !== 'hero' ? noun : null;
}

/** "ghosts and pumpkins", where all of them are in the way */
function several(all: Named[]): Noun | undefined {
  const areFoes = all.length > 1 && all.every(({ crowd }) => crowd === 'ENEMIES');
  return areFoes ? nounIn('enemies')! : all.at(-1);
}

const RUNS_AWAY = /\b(?:run|swim|fly|get|hop)s? away\b|\bescap/i;
const MOVES =
  /\b(?:fast|slow|quick|speed|chas|kill|eat|bit(?:e|ing)|attack|hurt|touch|catch|scar|mean|evil|strong|danger|creepy)/i;
/** What one says of the living, also of rabbits that one hunts. */
const LIVES = /\b(?:nice|friend|help|cute|(?:hurt|kill|eat) them|follow)/i;
const LIES = /\b(?:gold|find|found|collect|pick)/i;

const WINS =
  /^s?he.{0,4}\b(?:way |much )?too (?:good|strong)\b|^(?:please |can you )?make (?:him|her) .*\b(?:dumber|weaker|worse|stupider)\b|^s?he should be (?:really |very |so )?bad\b/i;

/** What lies about is not too fast, and nobody finds a shark. */
function fits(wish: string, { creature }: Noun, crowd: Named['crowd']): boolean {
  if (RUNS_AWAY.test(wish)) return creature !== null && crowd === 'ITEMS';
  if (/\btoo (?:high|tall|low)\b/i.test(wish)) return crowd !== 'ITEMS';
  if (LIVES.test(wish)) return creature !== null || /^(?:ENEMIES|FRIENDS)$/.test(crowd ?? '');
  if (MOVES.test(wish)) return crowd !== 'ITEMS';
  return !LIES.test(wish) || crowd === 'ITEMS';
}

/** "theyre too small" and "more of them" with a name in it. */
function withName(wish: string, pronoun: string, name: string): string {
  const [, theirs] = /^their (\w+)$/i.exec(pronoun) ?? [];
  if (theirs) {
    const noun = nounIn(theirs);
    // "their goalie"
    if (noun?.creature && !noun.creature.ride) return wish.replace(pronoun, `the ${theirs}`);
    return wish.replace(
      pronoun,
      noun?.cloth ? `the ${name} ${theirs}` : `the ${theirs} of the ${name}`,
    );
  }
  const is = /^they.?re$/i.test(pronoun)
    ? ' are'
    : /^(?:it|he|she).?s$/i.test(pronoun)
      ? ' is'
      : '';
  return (
    wish
      .replace(/(?<=\b(?:more|less|fewer|many|enough|lots) )of them\b/i, name)
      // Not the "he" in "there".
      .replace(new RegExp(`\\b${pronoun}\\b`), `the ${name}${is}`)
  );
}
