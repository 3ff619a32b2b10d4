import type { Settings } from '../settings';
import { pluralOf } from '../words/creatures';
import { type Noun, NUMBERS, nounIn } from '../words/noun';
import { isPraise } from '../words/praise';
import { MAN, WOMAN } from '../words/relatives';
import { weaponIn } from '../words/weapons';
import { type Ask, type Heard, heardIn } from './asks';
import { type Crowd, crowdOf, groupsMeant, inThisGame, isHero } from './crowds';
import { isWeapon } from './fights';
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
  const there = inGame(game, ideaIn(begun).named.map(inOneWord)).filter(({ crowd }) => crowd);
  // "run from the police in a car": of whom one speaks next is not the hero.
  const isHeroOnly = ({ crowd, isOne }: Named) => crowd === 'HERO' && isOne;
  const first = [...there.filter(isHeroOnly), ...there.filter((noun) => !isHeroOnly(noun))];
  // "roller skates with my besties"
  const { FRIENDS } = game;
  if (WITH_FRIENDS.test(begun) && FRIENDS.some(({ count }) => count > 1))
    first.push(...inGame(game, [nounIn('friends')!]));
  const isOfHero = !IS_ME.test(begun) && first.some(isHeroOnly);
  const talk: Talk = {
    game,
    earlier: '',
    named: first,
    isOfHero,
    isForTwo: playersIn(begun).count > 1,
  };
  for (const each of earlier.split('. ').filter(Boolean)) {
    const told = inNames(each, talk);
    if (playersIn(told).count > 1) talk.isForTwo = true;
    const about = heardIn(told, talk.earlier).flatMap((heard) => heard.about);
    // "give him a friend an owl" was done, though no rule hears of the owl there.
    const [other] = about.length > 0 ? [] : ideaIn(told).named.filter(isSomething).slice(-1);
    const newly = other
      ? [other]
      : about.filter(({ word, part }) => part !== 'it' && !IT.test(word));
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
const PUTS_BACK =
  /\b(?:put|bring|get|want|add|give me|have) (?:them|him|her|it|some) back\b(?! (?:how|to|like|as|the way)\b)/i;
const NUMBER = `\\d+|${Object.keys(NUMBERS).join('|')}`;
/** "can i have more", "but only two", "add 3 more", "not so many" */
const HOW_MANY = new RegExp(
  `^((?:(?:no|and|but|now|ok|hmm|him|her|us|(?:too? )?many(?= i)|please|can|could|i|we|you|want|need|have|get|give|me|add|put|make|there|be|should|is|are|its|thats|too?|way|only|just|use|not|so|a|lot|some|even|maybe) )*(?:more|less|fewer|another|many|few|enough|(?<=(?:give|want|need|get|have).*)some|${NUMBER})(?: more| less)?)(?: one)?((?: in| please| now| (?:near|around|for) me| than (?:that|before))*)\\W*$`,
  'i',
);

/** "the last one should be golden" */
const ONE_OF_THEM = /\bthe (?:last|first|big|biggest|small|smallest|little|fat) one\b/i;
const A_NEW_ONE =
  /^(?:(?:and|now|can we|i want|can i have|give me|add|put) )+an? (?!\w+er )\w+ one\W*$/i;
/** "two of those please" */
const OF_THEM = / of (?:it|them|those|these)\b/i;

/** Each reads one way to speak of somebody without a name, and answers `null` for another one. */
type Way = (wish: string, talk: Talk) => string | null;

function inNames(wish: string, talk: Talk): string {
  for (const way of WAYS) {
    const told = way(wish, talk);
    if (told !== null) return told;
  }
  return wish;
}

const WAYS: Way[] = [
  // "they are cute" asks for nothing, whoever they are.
  (wish) =>
    isPraise(wish.replace(/^(?:they|these|those) (?:are|look)\b/i, 'it is')) ? wish : null,
  broughtBack,
  getsOff,
  nextOne,
  oneToo,
  howMany,
  someMore,
  oneOfThem,
  they,
  // "too fast", behind the wish for the game: all of it is.
  (wish, { earlier }) =>
    earlier === '' && /^(?:way |much |a bit )?too (?:fast|slow)\W*$/i.test(wish)
      ? `it is ${wish}`
      : null,
  he,
];

const GETS_OFF =
  /^(?:(?:no|ok|now|and|please|can i|let me|i want to|i wanna) )*(?:(?:get|climb|jump) (?:off|out|down)(?: (?:of )?(?:it|him|her|(?:the|my) (\w+)))?|walk(?: on foot| by myself)?)(?: again| now)*\W*$/i;

/** "i want to ride a horse", and then "get off again" */
function getsOff(wish: string, { game }: Talk): string | null {
  const ride = game.HERO.ride?.name;
  const [off, from = ride] = GETS_OFF.exec(wish) ?? [];
  // "can i jump off the bridge": the horse stays.
  return ride && off && from?.toLowerCase() === ride.split(' ').at(-1) ? `remove my ${ride}` : null;
}

const NEXT_ONE = new RegExp(
  `^(?:(?:ok|and|also|but|then|please|can you) )*(?:now (?:do )?|(?:(?:and|also|now) )?(?:${[
    '(?:do )?(?:(?:it|that) )?(?:the )?same (?:for|with|to)',
    'do (?:it|that|this) (?:for|with|to)',
    'for(?=.* too\\b)',
  ].join('|')}) )((?:the|my) (?:other )?\\w+|me|him|her|them)(?: (?:too|also|as well))?\\W*$`,
  'i',
);

/** "make the bandits purple", and then "now do the cowboy", "same for me" */
function nextOne(wish: string, { earlier }: Talk): string | null {
  const [, who] = NEXT_ONE.exec(wish) ?? [];
  const done = lastAsk(earlier)?.act ?? '';
  return who && /^(?:paint|grade|mood|wear)$/.test(done) ? `${who} too` : null;
}

const NOT_SO_MUCH = /^(?:(?:no+|but|ok|hey),? )*not (?:so|that|too|quite so) (?:much|many)\W*$/i;
function lastAsk(earlier: string): Ask | undefined {
  const wishes = earlier.split('. ');
  return heardIn(wishes.at(-1)!, wishes.slice(0, -1).join('. ')).at(-1)?.asks.at(-1);
}

const HAS_ONE = /\b(?:have|get|wear|wants?|needs?|give (?:(?:the|my) )?\w+) one(?= too\b|\W*$)/i;
const IS_ONE = /\b(?:i want to|can i|let me) be one\b/i;

/** "give the fox a crown", and then "i want one too"; "add a t-rex", and then "can i be one" */
function oneToo(wish: string, { named }: Talk): string | null {
  const last = named.at(-1);
  const isOwn = last && (isOnlyWorn(last) || weaponIn(last.word));
  const who =
    IS_ONE.test(wish) && named.findLast(({ creature, crowd }) => creature && crowd !== 'HERO');
  if (who) return wish.replace(/\bone\b/i, `a ${oneOf(who)}`);
  return isOwn && HAS_ONE.test(wish) ? wish.replace(/\bone\b/i, `a ${last.word}`) : null;
}

/** "can i have more", "but only two" */
function howMany(told: string, { game, earlier, named }: Talk): string | null {
  const wish = told.replace(NOT_SO_MUCH, 'less');
  const text = wish.replace(OF_THEM, '').replaceAll(',', '');
  const [, many = '', rest = ''] = HOW_MANY.exec(text) ?? [];
  if (!many) return null;
  // Lava is not counted.
  const last = named.findLast(
    (noun) => !isOnlyWorn(noun) && !(noun.crowd === 'DANGER' && !game.DANGER.shape),
  );
  // "make the cheese smaller", and then "more": smaller still. But "and more" wants more cheese.
  const isBare = /^(?:even |a bit )?(?:more|less)\b/i.test(wish);
  const isHeard = ({ asks }: Heard) =>
    asks.some((ask) => isOfSomebody(ask) && (isBare || ask.act !== 'grade'));
  const isNobody = !last?.crowd || (last.crowd === 'HERO' && last.isOne);
  if (isNobody || (isBare && goesOnAboutGame(earlier)) || heardIn(wish, earlier).some(isHeard))
    return wish;
  return `${many} ${/\b(?:another|one)$/i.test(many) ? oneOf(last) : inPlural(last)}${rest}`;
}

/** "faster" or "make it rain", and then "more": not more of what was named before. */
function goesOnAboutGame(earlier: string): boolean {
  const last = lastAsk(earlier);
  return last?.act === 'turn' || (last?.act === 'grade' && (!last.what || last.what.word === 'it'));
}

/** "the last one should be golden", "add a mean one" */
function oneOfThem(wish: string, { game, earlier, named }: Talk): string | null {
  const last = named.findLast(isSomething);
  if (last?.crowd && A_NEW_ONE.test(wish) && !spokenOf('it', earlier))
    return wish.replace(/one(?=\W*$)/i, oneOf(last));
  if (!ONE_OF_THEM.test(wish) || namesAny(wish)) return null;
  const those = named.findLast((noun) => isMany(game, noun) && noun.crowd !== 'HERO');
  return those ? wish.replace(ONE_OF_THEM, `one of the ${inPlural(those)}`) : null;
}

/** "i dont like the ghosts, take them away", also where there are none */
const NAMES_MANY = /\b(?:the|these|those|my) (?:[a-z]+ )?(?!ones\b)[a-z]+s\b/i;

function they(wish: string, talk: Talk): string | null {
  const { game, earlier, named } = talk;
  const said = THEY.exec(wish);
  if (!said) return null;
  // "they always win": whoever that is, it is not the hero.
  if (BEATS_ME.test(wish) && game.ENEMIES.length > 0) return wish;
  // "give me horns", and then "make them gold"
  const worn = named.at(-1);
  const isOfWorn = worn && isOnlyWorn(worn) && /s$/.test(worn.word) && !/ too\W*$/i.test(wish);
  const before = wish.slice(0, said.index);
  if (isOfWorn || NAMES_MANY.test(before) || namesAny(before)) return wish;
  // "make them wider", where one jumps from one to the next
  if (game.KIND === 'jump' && /\b(?:wider|narrower)\b/i.test(wish))
    return withName(said, 'platforms');
  const both = bothIn(wish, talk);
  if (both) return withName(THEY.exec(wish.replace(BOTH, ''))!, both);
  const those = spokenOf('them', earlier);
  if (those && fits(wish, those, crowdOf(game, those))) {
    // What asks for nothing has no rule to find them: "what colour are they".
    const isWish =
      !/^their/i.test(said[0]) && heardIn(wish, earlier).some(({ asks }) => asks.length > 0);
    return isWish ? wish : withName(said, those.word);
  }
  const asks = heardIn(wish).flatMap((heard) => heard.asks);
  // "change them to berries": nobody who lives becomes one.
  const areThings = asks.some((ask) => ask.act === 'swap' && ask.into.item && !ask.into.creature);
  const areMeant = (noun: Named) =>
    isMany(game, noun) && fits(wish, noun, noun.crowd) && (!areThings || noun.crowd === 'ITEMS');
  // "can they breathe fire", of a dragon and his mom
  const friends = named.filter(
    ({ isAlone, crowd }) => isAlone && /^(?:HERO|FRIENDS)$/.test(crowd!),
  );
  const two = [...new Set(friends.map(({ word }) => word))].slice(-2);
  if (two.length === 2 && !MOVES.test(wish) && !named.some(areMeant))
    return withName(said, two.join(' and the '));
  // "they are too fast", where only strawberries were spoken of: whoever is in the way.
  const isOfFoes = !RUNS_AWAY.test(wish) && !areThings && asks.length > 0;
  const [foe, ...others] = isOfFoes ? game.ENEMIES : [];
  const foes = foe ? nounIn(others.length > 0 ? 'enemies' : foe.plural) : null;
  const all = named.filter(areMeant);
  // "they are too many": rather raptors than eggs.
  const areFoes = / too many\b/i.test(wish);
  // "how do i save them", "can i pet them": rather kittens than flames.
  const rather =
    areFoes || CARES.test(wish) ? all.filter(({ crowd }) => (crowd === 'ENEMIES') === areFoes) : [];
  const meant = several(rather.length > 0 ? rather : all) ?? foes;
  return meant ? withName(said, inPlural(meant)) : wish;
}

const ENDS_IT =
  /\b(?:stop|remove|delete|undo) it\b|\b(?:take|put|turn|switch) it (?:away|off|out|back)\b|\bmake it stop\b/i;

/** "it", "he" and "she" */
function he(wish: string, talk: Talk): string | null {
  const { game, earlier, named, isOfHero, isForTwo } = talk;
  const said = IT.exec(wish);
  if (!said) return null;
  const isIt = /^it/i.test(said[0]);
  // "make it rain", and then "take it away": the rain, and not the dragon of the wish for the game.
  const before = earlier.split('. ').at(-1)!;
  if (isIt && before && ENDS_IT.test(wish) && !ideaIn(before).named.some(isSomething)) return null;
  const lastFoe = named.findLast(({ crowd }) => crowd === 'ENEMIES');
  // "he is too good", of whoever one plays against
  if (WINS.test(wish) && game.ENEMIES.length > 0)
    return withName(said, lastFoe?.isOne ? lastFoe.word : game.ENEMIES[0]!.name);
  if (namesAny(wish.slice(0, said.index))) return null;
  // A puck is no "he".
  const isThing = ({ item, creature }: Named) => item !== null && creature === null;
  const others = named.filter(
    (noun) =>
      noun.isAlone &&
      noun.crowd !== 'HERO' &&
      // "its too slow" is said of the match, and not of the ball.
      ((isIt && !/\btoo (?:fast|quick|slow)\b/i.test(wish)) || !isThing(noun)),
  );
  // "my sister and i are mermaids", and then "she wants a purple tail"
  const second = secondOf(game);
  if (
    isForTwo &&
    second &&
    !isIt &&
    !/\bnot\b/i.test(wish) &&
    others.every(({ creature }) => creature?.name === second.name)
  )
    return wish.replace(said[0], 'player 2');
  const last = spokenOf(said[0], earlier);
  // "add a crow", where one is a girl, and then "she is too small"
  const isHer = /^(?:she|her)/i.test(said[0]) && WOMAN.test(game.HERO.name);
  if (last && isHer && crowdOf(game, last) === 'ENEMIES' && !WOMAN.test(last.word))
    return withName(said, game.HERO.name);
  // "make the unicorn sparkly", and then "him too": somebody else
  const next = TOO.test(wish) && others.findLast(({ word }) => word !== named.at(-1)?.word);
  if (next) return withName(said, next.word);
  if (last) return null;
  // "she needs a spear", and then "can it be golden"
  const held = named.at(-1);
  if (isIt && held && isWeapon(game, held) && heardIn(wish).some(({ asks }) => asks.some(isOfIt)))
    return withName(said, held.word);
  if (lastFoe && GETS_AWAY.test(wish)) return withName(said, lastFoe.word);
  // "more apples", and then "make it green"
  const those = isIt && /^(?:can you |please )?make it \w+\W*$/i.test(wish) ? groupIn(talk) : null;
  if (those && heardIn(wish).some(({ asks }) => asks.some(({ act }) => act === 'paint')))
    return withName(said, inPlural(those));
  const isOfOne = IS_SEEN.test(wish) || heardIn(wish).some(({ asks }) => asks.some(isOfIt));
  if (!isOfOne) return null;
  const sex = /^(?:she|her)/i.test(said[0]) ? WOMAN : MAN;
  // "a raccoon steals cookies from a grandma", and then "she is too slow"
  const same =
    isIt || sex.test(game.HERO.name) ? undefined : others.findLast(({ word }) => sex.test(word));
  // A princess is no "it", and a ship no "he"; he may be the knight who was spoken of, but not behind "make me bigger".
  const isOther =
    !isOfHero ||
    // "a bear looks for his teddy"; but "give her a cape" is the princess who looks for a kitten.
    (others.at(-1)?.crowd === 'ITEMS' && (isIt || !sex.test(game.HERO.name))) ||
    (game.HERO.ride && !game.HERO.ride.name) ||
    (isIt ? game.HERO.coat && !game.HERO.ride : named.at(-1)?.word === 'me');
  const one = same ?? (isOther ? others.at(-1) : undefined);
  return one ? withName(said, one.word) : null;
}

const SOME_MORE = new RegExp(
  `\\b((?:add|put|make|want|need|give (?:me|us))(?: in)? (?:${NUMBER}|some) more)(?= and )`,
  'i',
);

/** "i found them all, so put in 20 more and hide them better" */
function someMore(wish: string, talk: Talk): string | null {
  const [, asked = ''] = SOME_MORE.exec(wish) ?? [];
  const short = asked.replace(/ in /i, ' ');
  // What one finds is no ghost, whoever was named last.
  const isFound = /\b(?:find|found|hid|collect|got)/i.test(wish);
  const named = talk.named.filter(({ crowd }) => !isFound || crowd === 'ITEMS');
  const told = asked && howMany(short, { ...talk, named });
  return told && told !== short ? wish.replace(asked, told) : null;
}

/** "take the sharks away", and then "put them back"; "there are no snakes left", and then "bring some back". */
function broughtBack(wish: string, { earlier, named }: Talk): string | null {
  if (!PUTS_BACK.test(wish)) return null;
  const asks = heardIn(earlier).flatMap((heard) => heard.asks);
  const gone = asks
    .filter(({ act }) => act === 'remove')
    .flatMap(aboutOf)
    .findLast(isSomething);
  if (gone) return `add ${gone.word}`;
  // "take some of the bees away"
  const areFewer = asks.some((ask) => ask.act === 'add' && ask.what.amount === 'fewer');
  const last = (areFewer || / some back/i.test(wish)) && named.findLast(isSomething);
  return last ? `more ${inPlural(last)}` : wish;
}

const BOTH = / both\b|\bboth of (?=them\b)/i;

/** "make the dog bigger", "the cat too", and then "they are too big" */
function bothIn(wish: string, { earlier, named }: Talk): string | null {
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
  /\bthe (?:goal|net|hoop|basket|ring|road|track|maze|platforms?)\b|\b(?:so|too) many (?!of\b)\w+s\b/.test(
    text,
  ) ||
  ideaIn(text).named.some(
    (noun) => isSomething(noun) || (noun.part && noun.part !== 'it') || noun.cloth,
  );
const oneOf = ({ isOne, word, creature, item }: Noun) =>
  isOne ? word : ((creature ?? item)?.name ?? word);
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

/** Those of whom the last wish spoke. */
function groupIn({ game, earlier, named }: Talk): Named | null {
  const [last, ...others] = heardIn(earlier.split('. ').at(-1) ?? '').flatMap(({ about }) => about);
  const those = named.at(-1);
  const isSame = last && those && others.length === 0 && last.word === those.word;
  return isSame && isSomething(those) && those.crowd !== 'HERO' && isMany(game, those)
    ? those
    : null;
}

const TOO = /^(?:(?:and|now|but) )*(?:him|her) too\W*$/i;
const GETS_AWAY = /\b(?:away from|get past|escape|outrun|dodge|beat|hide from) (?:it|him|her)\b/i;

/** "can i see it", of the horse that one looks for */
const IS_SEEN =
  /\b(?:see|find|feed|pet|hug|catch|where is|where['’]?s) (?:it|him|her)\b|\bwhere is s?he\b|^he is called\b/i;

/** Whom the rules for a change find in the wishes before. */
function spokenOf(pronoun: string, earlier: string): Noun | null {
  const who = /^(?:she|her)/i.test(pronoun)
    ? 'her'
    : /^h/i.test(pronoun)
      ? 'him'
      : pronoun.replace(/['’]?s$/i, '');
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
  /\b(?:fast|slow|quick|speed|chas|kill|eat|bit(?:e|ing)|attack|hurt|touch|catch|throw|shoot|fight|come (?:closer|near|after)|scar|mean|evil|strong|danger|creepy)/i;
/** What one does for whoever needs it. */
const CARES = /\b(?:sav|rescu|feed|heal|pet|cuddl|hug|strok|wash|serv|carr|help)\w*\b/i;
/** What one says of the living, also of rabbits that one hunts. */
const LIVES = /\b(?:nice|friend|help|cute|(?:hurt|kill|eat) them|follow)/i;
const LIES = /\b(?:gold|find|found|collect|pick)/i;

const BEATS_ME =
  /\bthey (?:always |keep )?(?:win(?:ning)?|beat(?:ing)?|overtak(?:e|ing)|(?:are |get )?.*\bahead)\b/i;
const WINS =
  /^s?he.{0,4}\b(?:(?:still|just|way|much) )*too (?:good|strong)\b|^(?:please |can you )?make (?:him|her) .*\b(?:dumber|weaker|worse|stupider)\b|^s?he should be (?:really |very |so )?bad\b/i;

/** What lies about is not too fast, and nobody finds a shark. */
function fits(wish: string, { creature }: Noun, crowd: Named['crowd']): boolean {
  if (RUNS_AWAY.test(wish)) return creature !== null && crowd === 'ITEMS';
  if (/\btoo (?:high|tall|low)\b/i.test(wish)) return crowd !== 'ITEMS';
  if (LIVES.test(wish)) return creature !== null || /^(?:ENEMIES|FRIENDS)$/.test(crowd ?? '');
  if (MOVES.test(wish)) return crowd !== 'ITEMS';
  return !LIES.test(wish) || crowd !== 'ENEMIES';
}

/** "theyre too small" and "more of them" with a name in it. */
function withName({ 0: pronoun, index, input }: RegExpExecArray, name: string): string {
  const [start, end] = [input.slice(0, index), input.slice(index + pronoun.length)];
  const [, theirs = ''] = /^their (\w+)$/i.exec(pronoun) ?? [];
  const noun = theirs ? nounIn(theirs) : null;
  // "their goalie" is somebody, "their hats" are worn, and "their guns" are neither.
  const isSomebody = noun?.creature && !noun.creature.ride;
  const own = noun?.cloth ? `${name} ${theirs}` : `${theirs} of the ${name}`;
  if (theirs) return `${start}the ${isSomebody ? theirs : own}${end}`;
  const isMany = /\b(?:more|less|fewer|many|enough|lots) of $/i;
  if (isMany.test(start)) return `${start.replace(/of $/i, '')}${name}${end}`;
  const is = /^they.?re$/i.test(pronoun) ? ' are' : /^(?:it|s?he).?s$/i.test(pronoun) ? ' is' : '';
  return `${start}the ${name}${is}${end}`;
}
