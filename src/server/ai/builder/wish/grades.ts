import { DEFAULTS, rulesOf, type Settings } from '../settings';
import { builtName } from '../words/built';
import { isNamed } from '../words/colors';
import { creature, isLong } from '../words/creatures';
import { type Noun, nounIn } from '../words/noun';
import { DANGERS, WORLDS } from '../words/worlds';
import { amountOf, set, tell } from './amounts';
import {
  areOrIs,
  bring,
  changeMeant,
  crowdOf,
  groupsMeant,
  isHero,
  isRide,
  theyAre,
} from './crowds';
import { isWeapon, strengthened } from './fights';
import type { Told } from './index';
import { paint, shaded } from './looks';
import { WATER } from './parts';
import { DAY, isDanger, isDark, isNight, switched } from './places';
import { teachMore } from './teach';
import { isUnknown } from './ways-of-asking';

// Faster, bigger, higher, longer, harder, darker.

interface Graded {
  settings: Settings;
  what: Noun | null;
  how: string;
  strong: boolean;
  isAlso?: true;
}
type Change = (value: number) => number;

const STEPS: Record<string, number> = {
  faster: 1.35,
  slower: 0.7,
  bigger: 1.4,
  smaller: 0.7,
  higher: 1.25,
  lower: 0.8,
  longer: 1.5,
  shorter: 0.6,
};

/** Changes what is meant as asked; null when it is nothing that the game has. */
export function graded(asked: Graded): Told[] | null {
  const { settings, what, how, strong } = asked;
  // A faster horse carries its rider faster.
  if (what && what.part !== 'hero' && isRide(settings, what) && !crowdOf(settings, what))
    return graded({ ...asked, what: { ...what, part: 'hero' } });
  const step = STEPS[how] ?? 1;
  const times = strong ? step * step : step;
  const change = (value: number) => round(Math.min(3, Math.max(0.4, value * times)));
  // The snowballs that lie about are not too slow.
  const isThrown = /^(?:fast|slow)er$/.test(how) && what && crowdOf(settings, what) === 'ITEMS';
  if (what && step !== 1 && isWeapon(settings, what) && (isThrown || !crowdOf(settings, what)))
    return [strengthened(settings, what, how)];
  // "make the fences higher": one still has to get over them.
  if (
    what &&
    settings.DANGER.shape &&
    isDanger(settings, what) &&
    /^(?:high|low|bigg|small)er$/.test(how)
  ) {
    const { name, size = 1 } = settings.DANGER;
    settings.DANGER = { ...settings.DANGER, size: Math.min(1.5, change(size)) };
    return [{ about: 'DANGER', text: `The ${name} are ${how} now.` }];
  }
  const isGame =
    !what ||
    /^(?:it|game|all|world|maze|level)$/.test(what.part ?? '') ||
    /^(?:race|match|fight)$/.test(what.word);
  switch (how) {
    case 'faster':
    case 'slower':
      return pace(asked, change);
    case 'higher':
    case 'lower':
      // Where one climbs, "it" is the tower.
      if (settings.CLIMB && what && (isClimbed(settings, what) || what.part === 'it')) {
        set(settings, 'LENGTH', settings.LENGTH * times);
        return [tell(settings, 'LENGTH')];
      }
      return !what || isHero(settings, what) || what.part === 'it' || what.word.startsWith('jump')
        ? ofHero(settings, 'HERO_JUMP', how, change)
        : null;
    case 'bigger':
    case 'smaller':
    case 'longer':
    case 'shorter':
      return size(asked, change, times);
    case 'harder':
    case 'easier':
      // "the dragon is too easy" asks for no fewer hearts.
      if (how === 'harder' && !isGame && crowdOf(settings, what) === 'ENEMIES')
        return graded({ ...asked, what: nounIn('the enemies'), how: 'faster' });
      return isGame || /^(?:ITEMS|ENEMIES)$/.test(crowdOf(settings, what) ?? '')
        ? difficulty(settings, how === 'easier')
        : null;
    case 'darker':
    case 'brighter':
      if (what?.part === 'day' && how === 'darker') {
        return [switched(settings, { part: 'sunset' } as Noun, true)!];
      }
      // "make the night brighter": it stays night.
      if (what?.part === 'night' && how === 'brighter' && isNight(settings))
        return shaded(settings, nounIn('the sky')!, false);
      // "make the sky pink", and then "lighter"
      if (what?.part === 'sky' && isNamed(settings.SKY))
        return shaded(settings, what, how === 'darker');
      if (isGame || /^(?:sky|background)$/.test(what?.word ?? ''))
        return light(settings, how === 'darker');
      return (
        shaded(settings, what, how === 'darker') ??
        (isPlace(what) ? light(settings, how === 'darker') : null)
      );
    case 'scarier':
    case 'nicer':
      return isGame ? mood(settings, how === 'scarier') : null;
    default:
      return null;
  }
}

/** "the forest", "the castle", "the room" */
const isPlace = (noun: Noun) =>
  !/^(?:road|street|track)$/.test(noun.word) &&
  Boolean(noun.world || builtName(noun.word) || isUnknown(noun));

/** "the tower", "the trees" */
const isClimbed = ({ CLIMB }: Settings, { word }: Noun) =>
  CLIMB !== '' && word.replace(/s$/, '') === CLIMB;

function pace({ settings, what, how, isAlso }: Graded, change: Change): Told[] | null {
  // "it is too fast": whoever stands still is not meant.
  const crowd = what && crowdOf(settings, what);
  const isGone = !crowd && what?.creature;
  const isStill = what?.isIt && !isGone && !isHero(settings, what) && crowd !== 'ENEMIES';
  const meant = !what || isStill || /^(?:it|game)$/.test(what.part ?? '') ? null : what;
  const fall = settings.DANGER.falls
    ? settings.DANGER.name
    : settings.ITEMS.find(({ falls }) => falls)?.plural;
  // "make it slower": what comes from above.
  if (fall && (!meant || isDanger(settings, meant) || crowdOf(settings, meant) === 'ITEMS')) {
    settings.ENEMY_SPEED = change(settings.ENEMY_SPEED);
    return [{ about: 'ENEMY_SPEED', text: `The ${fall} fall ${how} now.` }];
  }
  if (settings.DANGER.rises && meant && isDanger(settings, meant)) {
    settings.ENEMY_SPEED = change(settings.ENEMY_SPEED);
    return [{ about: 'ENEMY_SPEED', text: `The ${settings.DANGER.name} rises ${how} now.` }];
  }
  // "the mice are too fast for her": those that one collects stand still.
  const isCaught = how === 'slower' && crowd === 'ITEMS' && meant && !isHero(settings, meant);
  if (isCaught && groupsMeant(settings, 'ENEMIES', meant).length === 0) {
    const stand = areOrIs(meant) === 'is' ? 'stands' : 'stand';
    const text = `The ${meant.word} ${stand} still anyway.`;
    // "bigger balloons but slower" tells of nobody who is too slow for them.
    const told = isAlso
      ? []
      : ofHero(settings, 'HERO_SPEED', 'faster', (speed) =>
          Math.min(3, round(speed * STEPS.faster!)),
        );
    return [{ about: 'ITEMS', text }, ...told];
  }
  // "the cars are too fast", in a race against cars
  const areRivals =
    how === 'slower' && settings.ENEMIES.some(({ plural }) => plural === what?.word);
  const isCar = what?.part === 'paint' && settings.KIND === 'race' && !areRivals;
  const isThem = /^(?:they|them|these|those)$/.test(what?.word ?? '');
  // "he is too fast", where one alone hunts
  const [foe, ...others] = settings.ENEMIES;
  const isHunter =
    how === 'slower' &&
    /^(?:he|she|him|her)$/.test(what?.word ?? '') &&
    foe?.count === 1 &&
    others.length === 0;
  const rivals =
    isThem ||
    // Mine is the kart, and the others have the karts.
    (settings.KIND === 'race' && what?.word === 'karts') ||
    areRivals ||
    isHunter ||
    (what?.isOther === true && settings.KIND === 'race');
  // "he is too slow", of the dog: who goes along is as fast as the hero.
  if (what && crowd === 'FRIENDS' && !isHero(settings, what)) {
    const [friend] = groupsMeant(settings, crowd, what);
    const keep = friend!.count === 1 ? `${friend!.name} keeps` : `${friend!.plural} keep`;
    const own = ofHero(settings, 'HERO_SPEED', how, change);
    return [{ about: 'FRIENDS', text: `The ${keep} up with you.` }, ...own];
  }
  if (!rivals && (!meant || isCar || isHero(settings, meant))) {
    const own = ofHero(settings, 'HERO_SPEED', how, change);
    // "it is too fast": who alone gets slower has lost.
    const others = what && !meant && how === 'slower' && foesPace(settings, how, change);
    return [...own, ...(others || [])];
  }
  // Where one catches ghosts, too, only those who hunt are fast.
  const isFoe = rivals || groupsMeant(settings, 'ENEMIES', meant!).length > 0;
  return isFoe ? foesPace(settings, how, change) : null;
}

function foesPace(settings: Settings, how: string, change: Change): Told[] | null {
  const [first, ...more] = settings.ENEMIES;
  if (!first) return null;
  // All enemies have one pace.
  settings.ENEMY_SPEED = change(settings.ENEMY_SPEED);
  const one = more.length === 0 && first.count === 1;
  const who = one ? `${first.name} is` : `${more.length ? 'enemies' : first.plural} are`;
  return [{ about: 'ENEMY_SPEED', text: `The ${who} ${how} now.` }];
}

/** What `ROOM` is the width of. */
const WIDE: Partial<Record<ReturnType<typeof rulesOf>, RegExp>> = {
  jump: /^(?:platform|block|step|island)s?$/,
  race: /^(?:road|track|street|course)s?$/,
  ball: /^(?:goal|net|hoop|basket|ring|pin)s?$/,
};

function size({ settings, what, how }: Graded, change: Change, times: number): Told[] | null {
  if (what?.part === 'view') {
    settings.VIEW = change(settings.VIEW);
    const text = how === 'bigger' ? 'You see more of the game now.' : 'You look from closer now.';
    return [{ about: 'VIEW', text }];
  }
  if (what && /^(?:bigg|small)er$/.test(how) && WIDE[rulesOf(settings)]?.test(what.word)) {
    settings.ROOM = Math.min(2, Math.max(0.75, change(settings.ROOM)));
    const wide = settings.KIND === 'race' ? (how === 'bigger' ? 'wider' : 'narrower') : how;
    return [{ about: 'ROOM', text: `The ${what.word} ${areOrIs(what)} ${wide} now.` }];
  }
  // Where one jumps over fences, no platforms are there.
  if (rulesOf(settings) === 'hurdles' && WIDE.jump!.test(what?.word ?? '')) return null;
  // There is no size for a lap.
  if (/^(?:lap|wave|round|them|they|these|those)s?$/.test(what?.word ?? '')) return null;
  // A snake can be longer, too.
  const isIt = !what || what.part === 'it';
  const isSnake = isLong(settings.HERO) && (isIt || isHero(settings, what));
  const isTimed = /^(?:long|short)er$/.test(how) && !isSnake;
  // A race is long in laps and a match in goals; road and field stay as they are.
  const isWhole =
    what?.part === 'level' ||
    (what && isClimbed(settings, what)) ||
    (settings.CLIMB !== '' && isIt) ||
    ((what?.part === 'world' ||
      // "a bigger lake", where one swims in it
      (/^(?:sky|ground)$/.test(what?.part ?? '') && WATER.test(what!.word)) ||
      (what?.world && !what.item && !what.danger)) &&
      !/^(?:race|ball)$/.test(settings.KIND));
  const amount = isWhole ? 'LENGTH' : what && amountOf(what, settings.KIND);
  // A game against the clock is as long as its time.
  const isTime = amount === 'SECONDS' || (isIt && isTimed && settings.KIND === 'collect');
  // In a maze "it" is the maze.
  const isLength = amount === 'LENGTH' || (isIt && (isTimed || settings.KIND === 'maze'));
  const name = isTime && settings.SECONDS > 0 ? 'SECONDS' : isLength && 'LENGTH';
  if (name) {
    const wanted = settings[name] * times;
    set(settings, name, wanted);
    const told = tell(settings, name);
    return [
      times > 1 && wanted > settings[name] + 1
        ? { ...told, text: `${told.text} That is the most.` }
        : told,
    ];
  }
  if (isTimed) return null;
  const isKart = settings.KIND === 'race' && /^(?:kart|car|truck)$/.test(what?.word ?? '');
  // "the karts are too small": every racer sits in one.
  if (
    what &&
    settings.KIND === 'race' &&
    /^(?:kart|car|truck)s$/.test(what.word) &&
    !crowdOf(settings, what)
  )
    return [
      ...ofHero(settings, 'HERO_SIZE', how, change),
      ...(size({ settings, what: nounIn('the enemies')!, how, strong: false }, change, times) ??
        []),
    ];
  if (isIt || isKart || isHero(settings, what)) return ofHero(settings, 'HERO_SIZE', how, change);
  const crowd = changeMeant(settings, what, ({ size = 1 }) => ({ size: change(size) }));
  return crowd && [{ about: crowd, text: `${theyAre(settings, what)} ${how} now.` }];
}

type OfHero = 'HERO_SPEED' | 'HERO_JUMP' | 'HERO_SIZE';
function ofHero(settings: Settings, about: OfHero, how: string, change: Change): Told[] {
  settings[about] = change(settings[about]);
  const who = about === 'HERO_JUMP' ? 'You jump' : `The ${settings.HERO.name} is`;
  return [{ about, text: `${who} ${how} now.` }];
}

/** "make the sky normal again": as it is in this place, or in every new game. */
export function usual(
  settings: Settings,
  noun: Noun,
  how?: 'speed' | 'size' | 'jump' | 'color',
): Told[] | null {
  const color = how === 'color' && ownColor(settings, noun);
  if (color)
    return (
      paint(settings, noun, color)?.map(({ about }) => ({
        about,
        text: `${theyAre(settings, noun)} as before.`,
      })) ?? null
    );
  if (!isHero(settings, noun) && crowdOf(settings, noun) === 'ENEMIES') {
    settings.ENEMY_SPEED = 1;
    return [{ about: 'ENEMY_SPEED', text: `The ${noun.word} are as fast as at first.` }];
  }
  const isHis = isHero(settings, noun);
  const isAll = noun.part === 'all';
  const all = isHis
    ? (['HERO_SIZE', 'HERO_SPEED', 'HERO_JUMP'] as const)
    : isAll
      ? (['SKY', 'GROUND', 'PAINT'] as const)
      : (['SKY', 'GROUND', 'VIEW'] as const);
  const about = all.filter((name) =>
    isHis
      ? !how || name === `HERO_${how.toUpperCase()}`
      : isAll || name.toLowerCase() === noun.part,
  );
  const place =
    settings.HERO.ride?.shape === 'boat'
      ? WORLDS.sailing
      : Object.values(WORLDS).find(({ world }) => world === settings.WORLD);
  const { sky: SKY, ground: GROUND } = place ?? WORLDS.meadow!;
  const before = { ...DEFAULTS[settings.KIND], SKY, GROUND };
  for (const name of about) settings[name] = before[name] as never;
  const who = isHis ? settings.HERO.name : noun.word;
  const text = isAll ? 'Everything' : `The ${who}`;
  return about.map((name) => ({ about: name, text: `${text} is as it was at first.` }));
}

/** What colour he has whom nobody has painted. */
function ownColor(settings: Settings, noun: Noun): string | undefined {
  if (isDanger(settings, noun)) return DANGERS[noun.danger ?? '']?.color;
  const look = isHero(settings, noun) ? creature(settings.HERO.name) : noun.creature;
  return look?.coat ?? look?.color ?? noun.item?.color;
}

export const EASIER = 'It is easier now.';

export function difficulty(settings: Settings, easier: boolean): Told[] {
  // One of both at a time: other sums, or quicker ghosts.
  const taught = teachMore(settings, easier);
  if (taught.length > 0) return taught;
  const { about } = settings.LEARN;
  // Easier than the alphabet is nothing.
  if (about && settings.ENEMIES.length === 0)
    return easier ? [{ about: 'LEARN', text: `You practise ${about} now.` }] : [];
  const text = easier ? EASIER : 'It is harder now.';
  settings.ENEMY_SPEED = round(settings.ENEMY_SPEED * (easier ? 0.75 : 1.25));
  if (settings.HEARTS > 0) set(settings, 'HEARTS', settings.HEARTS + (easier ? 2 : -2));
  if (settings.SECONDS > 0) set(settings, 'SECONDS', settings.SECONDS * (easier ? 1.4 : 0.8));
  const names = ['ENEMY_SPEED', 'HEARTS', 'SECONDS'] as const;
  return names.filter((name) => settings[name] > 0).map((about) => ({ about, text }));
}

function light(settings: Settings, darker: boolean): Told[] {
  if (!darker && settings.SKY === DAY)
    return [
      {
        about: 'SKY',
        text: 'The sun shines already. But level 2 is in the evening, and level 3 at night.',
      },
    ];
  return [switched(settings, { part: darker ? 'night' : 'day' } as Noun, true)!];
}

/** A scary game is dark, and has more ghosts when that is not enough; a nice one has light, and enemies that are slower. */
function mood(settings: Settings, scarier: boolean): Told[] {
  if (scarier && !isDark(settings)) return light(settings, true);
  if (scarier) {
    const ghost = { ...creature('ghost')!, mood: 'cross' as const };
    return bring(settings, 'ENEMIES', nounIn('ghosts')!, ghost, true);
  }
  const told = isDark(settings) ? light(settings, false) : [];
  if (settings.ENEMIES.length === 0) return told;
  settings.ENEMY_SPEED = round(settings.ENEMY_SPEED * 0.7);
  const foes = groupsMeant(settings, 'ENEMIES', { part: 'enemy' } as Noun);
  const who = foes.length > 1 ? 'enemies' : foes[0]!.plural;
  return [...told, { about: 'ENEMY_SPEED', text: `The ${who} are slower now.` }];
}

function round(value: number): number {
  return Math.round(value * 100) / 100;
}
