import { rulesOf, type Settings } from '../settings';
import { builtName } from '../words/built';
import { COLORS } from '../words/colors';
import { creature, isSameCreature, type Look, unknownCreature } from '../words/creatures';
import { friendItem, type Item, item } from '../words/items';
import { isFirstName } from '../words/no-slips';
import { isFoe, type Noun, nounIn } from '../words/noun';
import { pieceName } from '../words/ready-pieces';
import { isFamily } from '../words/relatives';
import { DANGERS, WORLDS } from '../words/worlds';
import { amountOf, askAmount, set, tell } from './amounts';
import { type Ask, isEquipment, isUnknown } from './asks';
import { dress, regrown, undress, wear } from './clothes';
import { comeFor, isTaskHere, putInWay } from './comers';
import {
  amountAsked,
  bring,
  type Crowd,
  called,
  crowdOf,
  groupsMeant,
  inThisGame,
  isColored,
  isHero,
  isRide,
  setCount,
  usualFoe,
} from './crowds';
import { disarmed, isWeapon, strengthened } from './fights';
import { graded, usual } from './grades';
import { addGuest, dropOffer } from './guests';
import { withName } from './hero-name';
import type { Told } from './index';
import {
  another,
  become,
  colored,
  drive,
  feel,
  getOff,
  lookOf,
  paint,
  paintAll,
  rainbow,
  sized,
  swap,
} from './looks';
import { colorOfMaterial, partHere } from './parts';
import { THEM } from './patterns';
import {
  built,
  equipped,
  growsLeaves,
  isDanger,
  jumpOver,
  moveTo,
  planted,
  switched,
} from './places';
import { isStranger } from './ways-of-asking';

// What each way of asking does to a game that is there. `null`: that game has nothing of the kind.

export function doAsked(settings: Settings, asked: Ask): Told[] | null {
  const name = asked.act === 'wear' ? 'who' : 'what';
  const said = (asked as { what?: Noun; who?: Noun })[name];
  if (said?.part === 'it' && said.isOther && said.isOne) {
    const other = theOther(settings);
    return other && doAsked(settings, { ...asked, [name]: other } as Ask);
  }
  // Whoever comes new is called by the right name.
  const isThere =
    'what' in asked && asked.act !== 'be' && (asked.act !== 'add' || speaksOfThose(asked));
  // "more lily pads", "more bricks"
  const isMore =
    asked.act === 'add' &&
    asked.what.amount === 'more' &&
    (isStranger(asked.what) || (rulesOf(settings) === 'jump' && !builtName(asked.what.word)));
  // "40 seeds", of sunflower seeds
  const counted =
    asked.act === 'add' && asked.what.count && isStranger(asked.what)
      ? inThisGame(settings, asked.what)
      : null;
  if (counted?.item && asked.act === 'add') return add(settings, counted, asked.adds);
  const what = 'what' in asked && (isThere || isMore) && partHere(settings, asked.what);
  const ask = what
    ? ({
        ...asked,
        what: isThere ? inThisGame(settings, notHeroes(settings, what, asked)) : what,
      } as Ask)
    : asked;
  switch (ask.act) {
    case 'grade':
      if (ask.what && THEM.test(ask.what.word) && /^(?:bigg|small|high|low)er$/.test(ask.how))
        return graded({ ...ask, settings, what: others(settings) });
      // "the pink one" is somebody, and nobody knows who.
      if (ask.what?.part === 'it' && (ask.what.color || /^ones?$/.test(ask.what.word)))
        // "make a harder one"
        return /^(?:hard|easi)er$/.test(ask.how) ? graded({ ...ask, settings, what: null }) : null;
      if (ask.what?.cloth) return regrown(settings, ask.what, ask.how);
      // "make the aliens scarier", who hunt already
      if (
        ask.what?.creature &&
        ask.how === 'scarier' &&
        crowdOf(settings, ask.what) === 'ENEMIES' &&
        groupsMeant(settings, 'ENEMIES', ask.what).every(({ mood }) => mood === 'cross')
      )
        return graded({ ...ask, settings, how: 'bigger' });
      if (ask.what?.creature && /^(?:nicer|scarier)$/.test(ask.how)) {
        return feel(settings, ask.what, ask.how === 'nicer' ? 'nice' : 'cross');
      }
      // Whoever chases the hero is somebody else.
      if (
        ask.what?.mood === 'cross' &&
        /^(?!loud|quiet)/.test(ask.how) &&
        isHero(settings, ask.what)
      )
        return add(settings, { ...ask.what, isThe: false, size: ask.how }, true);
      return graded({ ...ask, settings }) ?? bringGraded(settings, ask);
    case 'add':
      // "bigger fish eat you", where one is a fish
      if (ask.what.mood === 'cross' && !ask.what.purpose && ask.what.creature && !ask.what.isThe)
        return add(
          settings,
          { ...ask.what, isOther: true, item: null },
          ask.adds || !ask.what.count,
        );
      // "they are too fast, and there are too many"
      if (THEM.test(ask.what.word) && ask.what.amount)
        return add(settings, { ...others(settings), amount: ask.what.amount }, false);
      // "the truck should be black with flames": nobody can paint them on it.
      if (ask.to && /^(?:flame|lightning|dot)s?$/.test(ask.what.word)) return null;
      if (ask.to && !ask.what.amount && isTaskHere(settings, ask.what)) return null;
      // "the cat wants to eat the duckling", who one is
      if (ask.to?.creature && huntsHero(settings, ask.what) && !isHero(settings, ask.to)) {
        const what = { ...ask.to, mood: 'cross' as const };
        return changeMood(settings, { act: 'mood', what, mood: 'cross', comes: true });
      }
      // "the pirates should have only one life": one hit more or less counts with them.
      if (ask.what.part === 'hearts' && ask.to && settings.WEAPON.does) {
        const isLess = ask.what.count === 1 || /^(?:fewer|half)$/.test(ask.what.amount ?? '');
        if (crowdOf(settings, ask.to) === 'ENEMIES') {
          const { about } = strengthened(
            settings,
            nounIn('weapon')!,
            isLess ? 'bigger' : 'smaller',
          );
          const who = groupsMeant(settings, 'ENEMIES', ask.to)[0]!.plural;
          const text = `Your weapon is ${isLess ? 'stronger' : 'weaker'} now, so the ${who} stand ${isLess ? 'fewer' : 'more'} hits.`;
          return [{ about, text }];
        }
      }
      // "the witch needs a broom", "give the knights horses": only the hero rides, and has friends.
      if (ask.to && ask.what.creature && crowdOf(settings, ask.to) === 'ENEMIES') return null;
      // "can she have a pony", behind a wish about the dragon
      return !ask.to || isOfGame(settings, ask.to) || isSomebodyNew(ask.what)
        ? add(settings, ask.what, ask.adds)
        : null;
    case 'remove':
      return remove(settings, ask.what);
    case 'dislike':
      return dislike(settings, ask);
    case 'paint': {
      const what = THEM.test(ask.what.word) ? others(settings) : ask.what;
      // "my ship should be blue", where one has none yet
      const isMissing = asked.act === 'paint' && asked.what.isMine && asked.what.creature?.ride;
      if (isMissing && !settings.HERO.ride && settings.KIND !== 'race')
        return drive(settings, { ...asked.what, color: ask.color });
      return ask.like
        ? madeOf(settings, what, ask.like)
        : paintAll(settings, halfOf(settings, what), [ask.color, ...(ask.others ?? [])]);
    }
    case 'swap': {
      // "change them to berries"
      const them = nounIn(ask.into.item && !ask.into.creature ? 'items' : 'enemies')!;
      // "the dogs are the enemies", where they go along as friends
      if (ask.what.part === 'enemy' && crowdOf(settings, ask.into) === 'FRIENDS')
        return feel(settings, ask.into, 'cross');
      // "i want to collect eggs", where one feeds chickens: they stay.
      if (ask.what.part === 'item' && ask.into.item && !ask.into.creature && haveGuests(settings))
        return bring(settings, 'ITEMS', { ...ask.into, isOne: false }, ask.into.item, true);
      // "a big dog wants to eat them", and then "make it a small dog"
      if (ask.into.size && ask.into.word === ask.what.word)
        return graded({ settings, what: ask.what, how: ask.into.size, strong: false });
      // "make the ghost a nice ghost", "make the walrus a baby walrus"
      if (ask.into.mood && ask.into.word === ask.what.word)
        return ask.into.isBaby
          ? graded({ settings, what: ask.what, how: 'smaller', strong: false })
          : feel(settings, ask.what, ask.into.mood);
      // "make the cars into trucks", where one jumps over them
      if (ask.into.creature && settings.DANGER.shape === 'friend' && isDanger(settings, ask.what))
        return [putInWay(settings, ask.into)];
      // "i dont want motorbikes, i want trucks", where all race on motorbikes
      if (allDrive(settings, ask.what) && ask.into.creature?.ride) {
        const told = drive(settings, ask.into) ?? [];
        return [...told, ...(swap(settings, ask.what, ask.into) ?? [])];
      }
      return (
        swap(settings, THEM.test(ask.what.word) ? them : halfOf(settings, ask.what), ask.into) ??
        // "my teacher should be a zombie", where there is no teacher yet
        (ask.what.isMine && ask.what.creature && ask.into.creature && !ask.what.creature.ride
          ? add(settings, bothIn(ask.what, ask.into), true)
          : null) ??
        (ask.into.item ? dropOffer(settings, ask.what, ask.into) : null) ??
        (ask.comes && (ask.into.creature || ask.into.item)
          ? add(settings, { ...ask.into, mood: isFoe(ask.what) ? 'cross' : undefined }, true)
          : null) ??
        // "the bad guys are snowmen", where there are none yet
        (ask.what.part === 'enemy' ? add(settings, { ...ask.into, mood: 'cross' }, true) : null) ??
        // "make the ground look like bricks"
        madeOf(settings, ask.what, ask.into.word, ask.into.color)
      );
    }
    case 'be':
      return beAs(settings, ask.what);
    case 'drive':
      return drive(settings, ask.what) ?? add(settings, ask.what, false);
    case 'wear': {
      const named = THEM.test(ask.who.word) ? others(settings) : ask.who;
      const who = inThisGame(settings, partHere(settings, { ...named, isThe: true }));
      // "make the flowers rainbow"
      return (
        (ask.what.cloth?.[0] === 'rainbow' && rainbow(settings, who)) ||
        dress(settings, who, ask.what, ask.without)
      );
    }
    case 'mood':
      // "the horse eats the apples", on which one rides
      if (ask.what.isThe && isRide(settings, ask.what)) return null;
      return changeMood(settings, ask);
    case 'other':
      return another(settings, ask.what);
    case 'usual':
      return usual(settings, THEM.test(ask.what.word) ? others(settings) : ask.what, ask.how);
    case 'turn':
      return turn(settings, ask.into);
  }
}

/** All of them, whoever drives. */
const allDrive = ({ KIND, HERO }: Settings, { creature: who, isOne, isOther }: Noun) =>
  KIND === 'race' && !isOther && !isOne && who?.ride && isSameCreature(who.name, HERO.name);

/** A teacher who is a zombie hunts as zombies do. */
function bothIn({ word }: Noun, into: Noun): Noun {
  return { ...nounIn(`a ${into.word} ${word}`)!, ...(isFoe(into) && { mood: 'cross' as const }) };
}

/** "a fast cat"; and "a baby dragon", where one is a dragon already, and a golden one. */
function beAs(settings: Settings, who: Noun): Told[] | null {
  const how = who.isBaby ? 'smaller' : (who.size ?? who.how);
  const isSame = who.creature?.name === settings.HERO.name;
  const told = how && isSame && !who.color ? [] : become(settings, who, false);
  // The size of somebody new is in his looks.
  const more =
    how && (isSame || who.how)
      ? graded({ settings, what: nounIn('hero'), how, strong: false })
      : [];
  return told && [...told, ...(more ?? [])];
}

/** "the other one should be blue": whoever is there besides the hero, if he is alone. */
function theOther({ FRIENDS, ENEMIES }: Settings): Noun | null {
  const alone = [FRIENDS, ENEMIES].find(([one, ...more]) => one?.count === 1 && more.length === 0);
  return alone ? { ...nounIn(`the ${alone[0]!.name}`)!, isOther: true } : null;
}

/** "some of the fish" are half of them. */
function halfOf(settings: Settings, noun: Noun): Noun {
  const crowd = noun.amount === 'half' ? crowdOf(settings, noun) : null;
  const [group] = crowd ? groupsMeant(settings, crowd, noun) : [];
  return group ? { ...noun, count: Math.ceil(group.count / 2) } : noun;
}

/** "the pirates are too easy", where there is one, and the child plays him: his foes. "make the pirates blue" is him. */
function notHeroes(settings: Settings, noun: Noun | null, ask: Ask): Noun | null {
  const { HERO, ENEMIES } = settings;
  const isLook =
    /^(?:paint|wear|mood)$/.test(ask.act) ||
    (ask.act === 'grade' && /^(?:bigg|small)er$/.test(ask.how));
  const isMeant =
    !isLook && noun && noun.word === HERO.plural && noun.word !== HERO.name && ENEMIES.length > 0;
  const areSeveral = isMeant && (noun.isThe || noun.amount) && !crowdOf(settings, noun);
  return areSeveral ? { ...noun, part: 'enemy', word: 'enemies', creature: null } : noun;
}

function changeMood(settings: Settings, ask: Extract<Ask, { act: 'mood' }>): Told[] | null {
  const who = THEM.test(ask.what.word) ? others(settings) : ask.what;
  const crowd = crowdOf(settings, who);
  // "an alien is friendly"
  if (ask.mood === 'nice' && !who.count && isOneMore(settings, who))
    return add(settings, { ...who, mood: 'nice' }, true);
  // "make the monkeys friends", where one is a monkey: others come along.
  if (ask.mood === 'nice' && !crowd && !who.isOne && isHero(settings, who))
    return add(settings, { ...who, mood: 'nice', isThe: false, isNew: true }, true);
  // "the cat should eat the ghosts", where one is the cat
  if (who.mood && !crowd && isHero(settings, who)) return null;
  // "the wolf should chase me", where there is none yet; "make the ghosts nice" brings none. Of those whom one feeds,
  // another one is angry.
  const isNew = !crowd || (crowd === 'ITEMS' && ask.mood === 'cross');
  if (who.creature && ask.comes && isNew) return add(settings, { ...who, isThe: false }, true);
  const isSo = crowd === (ask.mood === 'nice' ? 'FRIENDS' : 'ENEMIES');
  return ask.tells && isSo ? null : feel(settings, who, ask.mood);
}

/** "can they be nice", "make them green", where nobody was named: not the hero. */
function others({ ENEMIES, FRIENDS }: Settings): Noun {
  return nounIn(ENEMIES.length > 0 ? 'enemies' : FRIENDS.length > 0 ? 'friends' : 'items')!;
}

const huntsHero = (settings: Settings, noun: Noun) =>
  noun.isThe &&
  isHero(settings, noun) &&
  /^(?:eat|catch|chase|hunt|attack|kill|fight)$/.test(noun.verb ?? '');

const isSomebodyNew = ({ creature: who, part, isThe }: Noun) =>
  !isThe && (who !== null || part === 'friend');

const haveGuests = ({ ITEMS }: Settings) =>
  ITEMS.length > 0 && ITEMS.every(({ deed, shape }) => deed && shape === 'friend');

/** "walls of hedge" are green, and "white sand" is white. */
function madeOf(
  settings: Settings,
  what: Noun,
  material: string,
  color = colorOfMaterial(material),
): Told[] | null {
  const told = color && !what.creature && !what.item ? paint(settings, what, color) : null;
  return told && [...told, { ...told[0]!, text: `Of ${material} I can only take the colour.` }];
}

/** What is given to the hero or to the game comes; "give the ghosts more lives" is another matter. */
function isOfGame(settings: Settings, to: Noun): boolean {
  return (
    isHero(settings, inThisGame(settings, to)) ||
    // "the lava needs a crocodile"
    Boolean(to.danger || to.world) ||
    /^(?:it|game|world|level|maze|all|sky|ground)$/.test(to.part ?? '') ||
    /^(?:city|town|village|street|road|island)$/.test(to.word)
  );
}

/** "a giant fish", where there are many: the others stay as they are. */
function isOneOfMany(settings: Settings, noun: Noun): boolean {
  const crowd = noun.isOne && !noun.isThe && !noun.isIt && crowdOf(settings, noun);
  const isSomebody = noun.creature || noun.item;
  return Boolean(crowd && isSomebody && groupsMeant(settings, crowd, noun)[0]!.count > 1);
}

/** "a bigger boss", where there is none yet */
function bringGraded(
  settings: Settings,
  { what, how }: Extract<Ask, { act: 'grade' }>,
): Told[] | null {
  // "bees should be smaller" speaks of those that are there.
  if (!what || what.isThe || !/^(?:bigger|smaller)$/.test(how)) return null;
  if (!what.isOne && !what.count && !what.amount) return null;
  if (!what.creature && !what.item && !isEquipment(what)) return null;
  if (isHero(settings, what) || crowdOf(settings, what)) return null;
  const told = add(settings, { ...what, size: how }, true);
  const [first] = told ?? [];
  return told && first && !what.creature && !/^(?:WEAPON|ITEMS)$/.test(first.about)
    ? [...told, { ...first, text: 'I cannot change how big that is, though.' }]
    : told;
}

/** "fewer coins" */
function speaksOfThose({ what, adds }: { what: Noun; adds: boolean }): boolean {
  // "add a second ball" means one like that which is there.
  return (
    /^(?:ball|puck)s?$/.test(what.word) ||
    (!adds && /^(?:fewer|half|double|only)$/.test(what.amount ?? '') && !isOnlyThose(what))
  );
}

/** "only strawberries", and not "only 3 strawberries" */
const isOnlyThose = ({ amount, count, isOne, item, creature }: Noun) =>
  amount === 'only' && !count && !isOne && Boolean(item ?? creature);

/** The others of their kind go, or become those. */
function onlyThose(settings: Settings, noun: Noun): Told[] | null {
  const crowd = crowdOf(settings, noun);
  const meant = crowd ? groupsMeant(settings, crowd, noun) : [];
  const others = crowd ? settings[crowd].filter((each) => !meant.includes(each)) : [];
  if (crowd && others.length > 0) return others.map((each) => setCount(settings, crowd, each, 0));
  const old = crowd ? null : noun.item && !noun.creature ? 'items' : isFoe(noun) && 'enemies';
  return old ? swap(settings, nounIn(old)!, { ...noun, amount: undefined }) : null;
}

/** "30 points": everything that one finds is one. */
function shareOut(settings: Settings, points: number): Told[] {
  const { ITEMS } = settings;
  return ITEMS.map((each, i) =>
    setCount(settings, 'ITEMS', each, Math.max(1, Math.floor((points + i) / ITEMS.length))),
  );
}

/** "a nice wolf", where several hunt */
const isOneMore = (settings: Settings, noun: Noun) =>
  noun.isOne &&
  !noun.isThe &&
  groupsMeant(settings, 'ENEMIES', noun).some(({ count }) => count > 1);

function add(settings: Settings, asked: Noun, adds: boolean): Told[] | null {
  // "add emma"
  if (isStranger(asked) && isFirstName(asked.word))
    return add(settings, nounIn(`my friend ${asked.word}`)!, adds);
  // "add my brother", where one is a boy
  const isRelative = asked.isMine && isFamily(asked.word) && asked.word !== settings.HERO.name;
  const noun = isRelative ? { ...asked, isOther: true as const } : asked;
  const isTotal = /^points?$/.test(noun.word) && noun.count && !adds && !noun.amount;
  if (isTotal && /^(?:collect|maze)$/.test(settings.KIND)) return shareOut(settings, noun.count!);
  const comers = comeFor(settings, noun, adds);
  if (comers !== undefined) return comers;
  const guest = adds || !isHero(settings, noun) ? addGuest(settings, noun, adds) : null;
  if (guest) return guest;
  const only = isOnlyThose(noun) ? onlyThose(settings, noun) : null;
  if (only) return only;
  const { part, color, size, how } = noun;
  const isColored = color && !adds && !noun.count;
  // "blue trees", "pink lava"
  const isPart = growsLeaves(settings, noun.word) || isDanger(settings, noun);
  if (isColored && (isPart || isWeapon(settings, noun))) {
    return paint(settings, noun, color);
  }
  // "if i touch a cactus i lose a life": no more of them are to grow.
  if (noun.purpose === 'flee' && noun.isOne && planted({ ...settings }, noun, false)) return null;
  const stands =
    planted(settings, noun, false) ??
    built(settings, noun, false) ??
    // "not so many cars" wants none of those one gets into.
    (noun.amount === 'fewer' ? null : equipped(settings, noun, false));
  // "cactuses that hurt"
  const harmless = noun.purpose === 'flee' ? ' They hurt nobody, though.' : '';
  if (stands) return [{ ...stands, text: `${stands.text}${harmless}` }];
  // Where no pad fits in, boosters lie on the road, or it is the hero who gets faster.
  if (pieceName(noun.word) === 'speed pad') {
    return settings.KIND === 'race'
      ? bring(settings, 'ITEMS', nounIn('boosters')!, item('booster')!, adds)
      : graded({ settings, what: null, how: 'faster', strong: false });
  }
  // "more lions", of one that helps, and "fewer balloons", of those to shoot at
  const there = called(settings, noun.word);
  const isAmount = noun.amount || noun.count || !(noun.isOne || noun.isThe);
  const isOther = noun.mood || color || size || how || !isAmount;
  const wanted = there && !isOther ? amountAsked(noun, there[1].count, adds) : null;
  if (there && wanted !== null) return [setCount(settings, ...there, wanted)];
  const { DANGER } = settings;
  // "more rocks", where they fall
  const more =
    DANGER.falls && isDanger(settings, noun) && amountAsked(noun, DANGER.count ?? 5, adds);
  if (more) {
    settings.DANGER = { ...DANGER, count: Math.min(20, Math.round(more)) };
    const how = more > (DANGER.count ?? 5) ? 'More' : 'Fewer';
    return [{ about: 'DANGER', text: `${how} ${DANGER.name} fall now.` }];
  }
  const isHurdle = isDanger(settings, noun) && rulesOf(settings) === 'hurdles';
  // "no knights", and then "only one knight"
  const isNumber = noun.amount === 'only' && noun.creature && noun.count;
  if (
    /^(?:fewer|only)$/.test(noun.amount ?? '') &&
    !isNumber &&
    !isHurdle &&
    !crowdOf(settings, noun) &&
    !amountOf(noun, settings.KIND)
  )
    return null;
  if (noun.cloth && !noun.creature) return wear(settings, noun, true);
  const last = settings.ENEMIES.at(-1);
  // "another one"
  if (part === 'it')
    return noun.amount === 'more' && last && noun.word === 'one'
      ? [setCount(settings, 'ENEMIES', last, last.count + 1)]
      : null;
  // "pink cat", "a bigger dog": about those that are there.
  const isThere = isHero(settings, noun) || crowdOf(settings, noun) !== null;
  if (isColored && (isThere || part)) return paint(settings, noun, color);
  // "a baby octopus", beside a big one
  if (noun.isBaby && noun.isOne && !noun.isThe && !adds && crowdOf(settings, noun))
    return add(settings, noun, true);
  // "a nice wolf": the one that is there changes sides; of several, none does.
  const isNew =
    Boolean(noun.name) || (adds && (!noun.isThe || noun.isMine)) || isOneMore(settings, noun);
  if (noun.mood && crowdOf(settings, noun) && !isNew && !noun.count && !noun.amount) {
    return feel(settings, noun, noun.mood);
  }
  const some = adds ? null : ofOneColor(settings, noun);
  if (some) return some;
  if ((size || noun.isBaby) && !adds && isOneOfMany(settings, noun))
    return add(settings, noun, true);
  const grade = size ?? how;
  // "a huge panda friend", where one is a panda, is somebody else.
  if (grade && isThere && !adds && !noun.count && !noun.mood)
    return graded({ settings, what: noun, how: grade, strong: false });
  const amount = amountOf(noun, settings.KIND);
  if (amount && (amount !== 'LENGTH' || noun.count || noun.amount || adds)) {
    return askAmount(settings, amount, noun, adds);
  }
  const isMore = noun.amount === 'more' && noun.part === settings.WEATHER;
  if (isMore) return [{ about: 'WEATHER', text: `It ${noun.part}s already, as much as it can.` }];
  const feature = switched(settings, noun, true);
  if (feature) return [feature];
  if (isHurdle) return askAmount(settings, 'LENGTH', noun, true);
  if (noun.danger && canJumpOver(settings, noun)) return [jumpOver(settings, noun.danger)];
  // "add a volcano"; but "add some mountains" moves nobody into the snow.
  if (
    noun.world &&
    !noun.word.startsWith('mountain') &&
    !noun.item &&
    !noun.creature &&
    !noun.amount &&
    !noun.size
  )
    return [moveTo(settings, noun.world)];
  // "i want the fox to eat the gems" asks for no second one.
  if (noun.isThe && isHero(settings, noun)) return null;
  // "add a helicopter", "i want a police car": the hero gets in. No shark needs a submarine, and a truck more in the
  // traffic is for nobody.
  const { HERO, WORLD, KIND } = settings;
  const isSwimmer = WORLD === 'water' && !HERO.coat;
  const isFree = noun.isOther
    ? false
    : adds
      ? !HERO.ride && KIND !== 'race' && !isSwimmer && !crowdOf(settings, noun)
      : !noun.amount;
  if (noun.creature?.ride && noun.isOne && !noun.mood && isFree) return drive(settings, noun);
  const newcomer = placeOf(settings, noun);
  if (!newcomer) return null;
  const [crowd, look] = newcomer;
  // "my friend mia"
  return bring(settings, crowd, noun, noun.name ? withName(look, noun.name) : look, adds);
}

/** "there should be cows", and then "one pink cow"; "5 pink cows" may want more of them, too. */
function ofOneColor(settings: Settings, noun: Noun): Told[] | null {
  const crowd = crowdOf(settings, noun);
  const { color, count } = noun;
  if (!crowd || !color || !count) return null;
  const there = groupsMeant(settings, crowd, noun).reduce((sum, group) => sum + group.count, 0);
  const come = there < count ? add(settings, { ...noun, color: undefined }, false) : null;
  return [...(come ?? []), ...(paint(settings, noun, color) ?? [])];
}

/** "add fences": a single one only stands about. */
function canJumpOver({ KIND }: Settings, { danger, isOne, creature, count }: Noun): boolean {
  // "3 slimes" are somebody, "slime" is what one falls into.
  if (creature && (count || !isOne)) return false;
  return DANGERS[danger!]!.shape ? /^(?:jump|race)$/.test(KIND) && !isOne : KIND === 'jump';
}

const THIEVES = /\b(?:spy|thief|robber|burglar)$/;
const GUARDS = /^(?:guard|knight|soldier|police.*|cop|detective|watchman|owner)$/;

/** Where somebody or something new belongs, and how it looks. */
function placeOf(settings: Settings, noun: Noun): [Crowd, Look | Item] | null {
  const { part, creature: who, item, world } = noun;
  if (part === 'enemy') {
    // No ghost is called a villain.
    const thief = /^(?:baddie|villain)s?$/.test(noun.word) && {
      ...creature('thief')!,
      mood: 'cross' as const,
    };
    return ['ENEMIES', settings.ENEMIES[0] ?? (thief || usualFoe(settings))];
  }
  if (/^(?:girl|boy)friend$/.test(noun.word)) return ['FRIENDS', settings.HERO];
  if (part === 'friend') {
    const isNew = (pet: Noun) => !isHero(settings, pet) && !crowdOf(settings, pet);
    const pet = ['dog', 'cat', 'bunny', 'bird'].map((name) => nounIn(name)!).find(isNew);
    return [
      'FRIENDS',
      // Nobody has two wives.
      settings.FRIENDS.find(({ called, player, name }) => !called && !player && !isFamily(name)) ??
        pet?.creature ??
        settings.HERO,
    ];
  }
  if (part === 'item') return settings.ITEMS[0] ? ['ITEMS', settings.ITEMS[0]] : null;
  // "a bad mushroom"
  if (item && !who && noun.mood === 'cross')
    return ['ENEMIES', { ...unknownCreature(item.name, item), mood: 'cross' }];
  // "add a moon" wants it in the sky.
  if (item && !(world && noun.isOne))
    return ['ITEMS', { ...item, ...colored(noun), ...sized(noun) }];
  if (!who) return eggOf(noun);
  const there = crowdOf(settings, noun);
  if (there === 'ITEMS' && !noun.mood) return [there, friendItem(lookOf(noun))];
  // Whoever is in a race drives along; "my dog" is nobody to race against.
  const isMyPet = noun.isMine && noun.isOne && noun.mood !== 'cross';
  // "guards", where one steals
  const isAfterThief =
    (settings.ITEMS.some(({ verb }) => verb === 'steal') || THIEVES.test(settings.HERO.name)) &&
    GUARDS.test(who.name);
  const isInTraffic = settings.DANGER.name === 'traffic' && who.ride !== undefined;
  const isRival =
    !isMyPet &&
    (settings.KIND === 'race' || isInTraffic || there === 'ENEMIES' || isFoe(noun) || isAfterThief);
  if (isRival && noun.mood !== 'nice') return ['ENEMIES', { ...lookOf(noun), mood: 'cross' }];
  const { mood: _, ...friendly } = lookOf(noun);
  return ['FRIENDS', friendly];
}

/** "a dragon egg" is an egg with a name of its own. */
function eggOf({ word }: Noun): [Crowd, Item] | null {
  const [whose = '', what = '', ...more] = word.split(' ');
  const thing = more.length === 0 && nounIn(whose)?.creature ? nounIn(what)?.item : null;
  const named = (name: string) => `${whose} ${name}`;
  return thing
    ? ['ITEMS', { ...thing, name: named(thing.name), plural: named(thing.plural) }]
    : null;
}

function remove(settings: Settings, named: Noun): Told[] | null {
  // "no scary things"
  const isFoes = /^(?:item|it)$/.test(named.part ?? '') && named.mood === 'cross';
  const noun: Noun = isFoes ? { ...named, part: 'enemy' } : named;
  if (/^every(?:body|one)$/.test(noun.word))
    return [nounIn('enemies')!, nounIn('friends')!].flatMap((all) => remove(settings, all) ?? []);
  if (noun.cloth && !noun.creature) return undress(settings, noun);
  const stands =
    planted(settings, noun, true) ?? built(settings, noun, true) ?? equipped(settings, noun, true);
  if (stands) return [stands];
  const amount = amountOf(noun, settings.KIND);
  if (amount === 'HEARTS' && noun.count) {
    return askAmount(settings, amount, { ...noun, amount: 'fewer' }, false);
  }
  if (amount === 'SECONDS') {
    set(settings, amount, 0);
    return [tell(settings, amount)];
  }
  const feature = switched(settings, noun, false);
  if (feature) return [feature];
  if (isDanger(settings, noun) && (settings.KIND === 'jump' || settings.DANGER.shape)) {
    return [jumpOver(settings, noun.danger === 'water' ? 'clouds' : 'water')];
  }
  const crowd = crowdOf(settings, noun);
  // "take the volcano away again", where one is on it
  const { world = null } = (noun.world && WORLDS[noun.world]) || {};
  if (!crowd && world === settings.WORLD && world !== 'meadow') return [moveTo(settings, 'meadow')];
  // "get off my horse", also where another one is there
  if ((!crowd || noun.isMine) && noun.isOne && settings.KIND !== 'race' && isRide(settings, noun))
    return getOff(settings);
  // "not a robot": somebody has to play.
  if (!crowd && noun.isOne && !noun.isIt && noun.part !== 'hero' && isHero(settings, noun))
    return another(settings, nounIn('hero')!);
  const offered = crowd ? null : dropOffer(settings, noun);
  if (offered) return offered;
  const thrown = crowd ? null : disarmed(settings, noun);
  if (thrown) return [thrown];
  // "the red things" may be anything that is red.
  if (!crowd) return null;
  const isThere =
    !noun.color ||
    !noun.part ||
    groupsMeant(settings, crowd, noun).some((group) => isColored(group, noun.color!));
  if (!isThere) return null;
  // "delete half of the stars"
  const isHalf = noun.amount === 'half';
  return groupsMeant(settings, crowd, noun).map((group) => {
    const left = isHalf ? group.count / 2 : group.count - (noun.count ?? group.count);
    return setCount(settings, crowd, group, left);
  });
}

/** Noise, weather and friends go; whoever is in the way gets weaker, and a scary one nice. */
function dislike(
  settings: Settings,
  { what: noun, scares, isUgly, isMean }: Extract<Ask, { act: 'dislike' }>,
): Told[] | null {
  const crowd = crowdOf(settings, noun);
  // "one is ugly", "it looks weird": whoever looks so need not go.
  if (noun.count || (crowd && isUgly)) return null;
  // No friend is mean: whoever says so tells how he is to be.
  if (crowd === 'FRIENDS' && isMean) return feel(settings, noun, 'cross');
  if (crowd === 'FRIENDS' || switched({ ...settings }, noun, false)) return remove(settings, noun);
  if (crowd !== 'ENEMIES') return null;
  return (
    (scares && feel(settings, noun, 'nice')) ||
    graded({ settings, what: noun, how: 'slower', strong: false })
  );
}

/** "make it night", "make it a dragon", "make it candyland". */
function turn(settings: Settings, into: string): Told[] | null {
  const where = into.replace(/^(?:in|on|at|under|into|to) (?:the )?/, '').replace(/ instead$/, '');
  const noun = nounIn(where);
  const piece = noun && equipped(settings, noun, false);
  if (piece) return [piece];
  if (!noun || isUnknown(noun)) return null;
  const color = COLORS[noun.word];
  if (color) return null;
  // "can it be water", where one jumps over lava
  if (
    noun.danger &&
    settings.KIND === 'jump' &&
    settings.DANGER.name !== noun.word &&
    !noun.creature
  )
    return [jumpOver(settings, noun.danger)];
  if (noun.world && !noun.count) {
    const told = [moveTo(settings, noun.world)];
    if (noun.danger && settings.KIND === 'jump') told.push(jumpOver(settings, noun.danger));
    return told;
  }
  const feature = switched(settings, noun, true);
  if (feature) return [feature];
  if (noun.part === 'hearts' || noun.part === 'seconds' || noun.part === 'minutes') {
    return add(settings, noun, false);
  }
  // "it should be 20 bees"
  if (noun.count && noun.count > 1) return add(settings, noun, false);
  return noun.creature ? become(settings, noun, false) : null;
}
