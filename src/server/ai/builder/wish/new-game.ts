import { type Engine, isFollowed } from '../follows';
import { DEFAULTS, type Group, type Kind, type Settings } from '../settings';
import { builtName } from '../words/built';
import { creature, isMonster, type Look } from '../words/creatures';
import { friendItem, type Item, unknownItem } from '../words/items';
import { isFoe } from '../words/noun';
import { DOING, plain } from '../words/plain';
import { DANGERS } from '../words/worlds';
import { amountOf, set } from './amounts';
import { isUnknown } from './asks';
import type { Crowd } from './crowds';
import { difficulty } from './grades';
import { asUsual, usualKind } from './habits';
import { type Idea, ideaIn, type Named } from './idea';
import { kindOf } from './kind';
import { lookOf } from './looks';
import { madePicture } from './made-picture';
import { EMPTY, RIDES, SCENERY } from './no-names';
import { goTo, NIGHT } from './places';
import { type Role, withRoles } from './roles';
import { titleFor, titleIn } from './title';
import { varied } from './variety';

/** A new game, and what of the player's words is in it. */
export interface Invented {
  settings: Settings;
  /** What the game does without, as no list knows it. */
  left: string[];
  /** Whether that is enough to call it the game that was asked for. */
  isUnderstood: boolean;
  /** Of two who are named nobody knows who does what to whom. */
  isUnclear: boolean;
  /** The hero was to fly. */
  flies: boolean;
  /** What the player's words decide. */
  heard: (keyof Settings)[];
}

/** Where there are walls and corridors, a maze comes closest. */
const INSIDE =
  /\b(?:cave|pyramid|mansion|hotel|school|museum|hospital|cage|sewers?|tunnels?|basement)\b/;

/** Such a house is nothing without what one does there. */
const MORE_THAN_WALLS = /^(?:school|hospital|hotel|museum|church)(?:e?s)?$/;

/** What one does for somebody; a game about that is no game about finding things. */
const CARES =
  /^(?:feed|brush|wash|clean|comb|walk|train|cuddl|pet|heal|teach|milk|shear)(?:e?s|ing)?$/;

const DEED = /^(?:find|flee|fight)$/;
/** "I am a cloud and I rain on people" */
function tellsOtherDeed(text: string): boolean {
  const deeds = text.matchAll(/\b(?:i|you|we|he|she|it|they) ([a-z]+)/g);
  return (
    OTHERS.test(text) || [...deeds].some(([, deed = '']) => !EMPTY.has(deed) && !NO_DEED.test(deed))
  );
}
/** "and people need to get out" */
const OTHERS = /\band (?:the |an? |his |her |some )?[a-z]+ (?:needs?|wants?|tries|try|must) /;
const NO_DEED = /^(?:from|all|fl(?:y|ies)|lives?|gets?|\w+ly)$/;

/** Whoever is named as the hero makes up for this many things that the game lacks. */
const MOST_LEFT = 2;
/** So much of how a story goes on may be left out. */
const MOST_LATE = 3;

export function invent(wish: string, engine: Engine = '3d'): Invented {
  const picture = madePicture(wish, true);
  const idea = ideaIn(picture.text);
  const asked = kindAsked(idea, picture.text);
  const named = withRoles(idea, asked);
  const flies = idea.flies && (named.length === 0 || named.some(({ role }) => role === 'hero'));
  const isInside = INSIDE.test(idea.text) && named.some(({ creature: who }) => who);
  const KIND = asked ?? (flies ? 'jump' : isInside ? 'maze' : kindFor(named, idea.text));
  const settings: Settings = { KIND, TITLE: '', ...DEFAULTS[KIND] };
  if (!isFollowed(engine, KIND, 'ENEMIES')) settings.ENEMIES = [];
  const decided = new Set<keyof Settings>();
  for (const each of named) place(settings, decided, each, isSaved(each, picture.text));
  if (flies) withWings(settings, decided);
  mood(settings, decided, picture.text);
  const said = [...decided];
  asUsual(settings, decided, idea.text);
  if (picture.path) settings.PICTURE = picture.path;
  const canBuild = isFollowed(engine, KIND, 'BUILT');
  const standing = canBuild ? idea.extra.flatMap((word) => builtName(word) ?? []) : [];
  settings.BUILT = [...new Set(standing)];
  const hasTrees = settings.WORLD === 'meadow';
  const left = [
    ...[...idea.extra, ...idea.late].filter(
      (word) =>
        !(canBuild && builtName(word) && !MORE_THAN_WALLS.test(word)) &&
        !(hasTrees && /^trees?$/.test(word)),
    ),
    // "flying pizza"
    ...(idea.flies && !flies ? ['flying'] : []),
  ];
  const shown = onlyShown(settings, engine);
  const heard = named.filter(({ role, world, danger }) => role || world || danger);
  // Rain alone is no game.
  const isDecided = [...decided].some((name) => name !== 'WEATHER');
  const lacking = named.filter((each) => isLacking(each, shown));
  // "dinosaurs, and you ride them", "penguins at school": what is left out was the whole idea.
  const isDeedLost = left.some((word) => DOING.test(word) || CARES.test(word));
  const isOnlyHero = heard.every((each) => each.role === 'hero' || lacking.includes(each));
  const isToldElse = named.some(({ relation, hunts }) => hunts || DEED.test(relation ?? ''));
  const isRideLost = heard.length === 0 && left.some((word) => RIDES.test(word));
  const isIdeaLost =
    isRideLost ||
    (asked === null &&
      !isToldElse &&
      (isDeedLost ||
        tellsOtherDeed(idea.text) ||
        (left.length + lacking.length > 0 && isOnlyHero)));
  const isUnclear = named.some((each) => each.isUnclear);
  const isClear = left.length === 0 && (asked !== null || heard.length > 0 || isDecided);
  return {
    settings: varied({ ...shown, TITLE: titleIn(wish) ?? titleFor(shown) }, decided),
    left: [
      ...left.filter((word) => !shown.ITEMS.some(({ name }) => name === word)),
      ...lacking.map(({ word }) => word),
    ],
    // With most of it there, a game can do without a tractor.
    isUnderstood:
      idea.missed.length === 0 &&
      !isIdeaLost &&
      !isUnclear &&
      left.filter((word) => !SCENERY.test(word)).length <= MOST_LEFT &&
      idea.late.length <= MOST_LATE &&
      (isClear ||
        heard.length + (asked ? 1 : 0) >
          left.filter((word) => !asked || !SCENERY.test(word)).length ||
        (left.length <= MOST_LEFT && asked !== null && asked !== 'collect') ||
        (left.length <= MOST_LEFT &&
          named.some(({ role, creature: who }) => who && (role === 'hero' || role === 'enemy')))),
    isUnclear,
    flies,
    heard: asked ? ['KIND', ...said] : said,
  };
}

/** What one does there, as far as the words say it. */
function kindAsked({ text, named }: Idea, wish: string): Kind | null {
  const spoken = kindOf(text);
  // "with laser eyes I save people": nobody zaps these.
  const isFought = named.some(
    (each) => isFoe(each) || each.hunts || /^(?:fight|flee|from)$/.test(each.relation ?? ''),
  );
  const isSaved = spoken === 'shoot' && !isFought && new RegExp(SAVES).test(plain(wish));
  const kind = isSaved ? 'collect' : spoken;
  return kind === 'collect' && named.some(isOnlyOne) ? 'maze' : kind;
}
const SAVES = '\\b(?:sav|rescu|help|free|heal|protect)(?:e|es|s|ing)?\\b';

/** Whoever is saved is not fought. */
function isSaved({ word }: Named, wish: string): boolean {
  return new RegExp(`${SAVES} (?:[a-z]+ ){0,3}${word}`).test(plain(wish));
}

/** "a bunny looks for her mum": there are not fifteen of them. */
function isOnlyOne(named: Named): boolean {
  const { relation, creature: who, isOne, isSingle, count, of, part } = named;
  const isAnimal = who !== null && isSingle && who.plural !== who.name;
  const isOwn = of !== null || isAnimal || Boolean(who?.coat);
  return relation === 'find' && isOne && !count && isOwn && !part;
}

/** Somebody or something to see that came in nowhere, as such a game or its engine has no room for it. */
function isLacking(named: Named & { role: Role }, settings: Settings): boolean {
  const { role, creature: who, item, part, world, danger, cloth, amount } = named;
  const isBelow = danger && !who && !item && !world;
  if (isBelow)
    return settings.KIND !== 'jump' && settings.WORLD !== 'water' && named.relation !== 'find';
  if (part === 'sky' && named.relation === 'in') return true;
  if (role === 'enemy' && amount !== 'none') return settings.ENEMIES.length === 0;
  if (!role || !(who || item) || part || world || danger || cloth || amount === 'none')
    return false;
  const { HERO, ITEMS, ENEMIES, FRIENDS } = settings;
  const names = [who?.name, item?.name];
  return ![HERO, ...ITEMS, ...ENEMIES, ...FRIENDS].some(({ name }) => names.includes(name));
}

/** Nobody flies in these games; with wings one jumps the higher. */
function withWings(settings: Settings, decided: Set<keyof Settings>): void {
  settings.HERO_JUMP = 1.25;
  if (!settings.HERO.extra?.includes('wings') && !settings.WEARS.includes('wings')) {
    settings.WEARS = `${settings.WEARS} wings`.trim();
  }
  if (settings.KIND !== 'jump' || decided.has('DANGER')) return;
  const [name, color] = DANGERS.clouds!;
  settings.DANGER = { name, color };
  decided.add('DANGER');
}

function kindFor(named: (Named & { role: Role })[], asked: string): Kind {
  const hero = named.find(({ role }) => role === 'hero')?.creature ?? null;
  const foes = named.filter(({ role }) => role === 'enemy');
  const isFight = foes.some(
    ({ relation, hunts, isGame, creature: who }) =>
      !relation && (!hunts || isGame) && who && isMonster(who),
  );
  if (isFight && !hero) return 'shoot';
  const isThing = ({ role, danger, item }: Named & { role: Role }) =>
    role === 'thing' && (item !== null || danger === null);
  if (foes.length > 0 || named.some(isThing)) return 'collect';
  // Mud and rivers are there to be jumped over.
  return named.some(
    ({ danger, creature: who, world, relation }) =>
      danger && danger !== 'water' && !who && !world && relation !== 'in',
  )
    ? 'jump'
    : usualKind(hero, asked);
}

function place(
  settings: Settings,
  decided: Set<keyof Settings>,
  named: Named & { role: Role },
  isSaved: boolean,
): void {
  const { role, creature: who, item, part, world, danger, relation, count, color } = named;
  if (role === 'hero' && who) {
    settings.HERO = lookOf(named);
    decided.add('HERO');
    // "3 kittens": the others come along.
    if (count && count > 1 && settings.KIND !== 'race') {
      join(settings, decided, 'FRIENDS', { ...named, count: count - 1 }, lookOf(named));
    }
    return;
  }
  const isOnlyPlace = named.isThe && named.isOne && !relation;
  const isPlace = world && (relation === 'in' || !item || isOnlyPlace);
  if (isPlace && !decided.has('WORLD')) {
    goTo(settings, world);
    decided.add('WORLD');
  }
  if (danger && settings.KIND === 'jump' && !decided.has('DANGER')) {
    const [name, paint] = DANGERS[danger]!;
    settings.DANGER = { name, color: color ?? paint };
    decided.add('DANGER');
  }
  if (color && (part === 'sky' || part === 'ground' || part === 'paint')) {
    const name = part.toUpperCase() as 'SKY' | 'GROUND' | 'PAINT';
    settings[name] = color;
    decided.add(name);
  }
  if (part === 'snow' || part === 'rain') {
    settings.WEATHER = part;
    decided.add('WEATHER');
  }
  // "a boy with a hat" wears it, "looks for her crown" finds it.
  if (named.cloth && !who && relation !== 'find') {
    if (named.amount === 'none') return;
    settings.WEARS = [settings.WEARS, named.cloth[0]].join(' ').trim();
    decided.add('WEARS');
    return;
  }
  const amount = amountOf(named, settings.KIND);
  // "5 hearts" are lives, unless somebody collects them.
  if (amount && count && !(item && relation === 'find')) {
    set(settings, amount, count * (part === 'minutes' ? 60 : 1));
    decided.add(amount);
    return;
  }
  if (part === 'friend' && relation === 'find') {
    join(
      settings,
      decided,
      'ITEMS',
      { ...named, count: count ?? (named.isOne ? 1 : 6) },
      friendItem(KID),
    );
    return;
  }
  // It lies below the platforms elsewhere; here it is in cups.
  if (relation === 'find' && danger === 'water' && !who && !item) {
    join(settings, decided, 'ITEMS', named, WATER);
    return;
  }
  if (isPlace || (danger && !who) || (part && !/^(?:enemy|friend|hearts)$/.test(part))) return;
  if (role === 'enemy')
    join(settings, decided, 'ENEMIES', named, {
      ...(who ? lookOf(named) : part === 'friend' ? KID : creature('monster')!),
      mood: 'cross',
    });
  if (role === 'friend')
    join(
      settings,
      decided,
      'FRIENDS',
      named,
      who ? lookOf(named) : named.of ? KID : creature('dog')!,
    );
  // Whoever is caught in a fight is whom one fights, unless that is another one already.
  const isFight = settings.KIND === 'shoot' && !decided.has('ENEMIES');
  const fights = isFight && role === 'thing' && !item && who && !isSaved;
  if (fights) join(settings, decided, 'ENEMIES', named, { ...lookOf(named), mood: 'cross' });
  else if (role === 'thing' && (item || who || named.cloth || isUnknown(named))) {
    const thing = item
      ? { ...item, ...(color && { color }) }
      : who
        ? friendItem(lookOf(named))
        : unknownItem(named.word.replace(/s$/, ''));
    join(settings, decided, 'ITEMS', isOnlyOne(named) ? { ...named, count: 1 } : named, thing);
  }
}

const WATER: Item = { name: 'water', plural: 'cups of water', shape: 'cup', color: '6ac0f0' };

/** "my friend" */
const KID: Look = { ...creature('kid')!, name: 'friend', plural: 'friends' };

const MOST: Record<Crowd, number> = { ENEMIES: 12, ITEMS: 60, FRIENDS: 8 };

/** What the player names takes the place of what such a game has otherwise. */
function join(
  settings: Settings,
  decided: Set<keyof Settings>,
  crowd: Crowd,
  named: Named,
  look: Look | Item,
): void {
  if (named.amount === 'none') {
    if (crowd !== 'ITEMS') settings[crowd] = [];
    decided.add(crowd);
    return;
  }
  const [usual] = DEFAULTS[settings.KIND][crowd];
  const there: Group<Look | Item>[] = decided.has(crowd) ? settings[crowd] : [];
  const inCrowds = settings.KIND === 'race' || settings.KIND === 'shoot';
  const isAlone =
    named.isOne &&
    !named.isGame &&
    crowd !== 'ITEMS' &&
    (crowd === 'FRIENDS' || !inCrowds || named.isThe || Boolean(look.size));
  const many = there.length === 0 && usual ? usual.count : crowd === 'ITEMS' ? 5 : 2;
  const count = named.count ?? (isAlone ? 1 : many);
  const room = MOST[crowd] - there.reduce((sum, each) => sum + each.count, 0);
  const isOther = there.some(({ name, size }) => name === look.name && size !== look.size);
  // "robots, and a big robot at the end"
  if (isOther && look.size) {
    const how = look.size > 1 ? 'big' : 'little';
    look = { ...look, name: `${how} ${look.name}`, plural: `${how} ${look.plural}` };
  }
  const all = [
    ...there.filter(({ name }) => name !== look.name),
    { ...look, count: Math.min(count, Math.max(room, 1)) },
  ];
  Object.assign(settings, { [crowd]: all });
  decided.add(crowd);
}

const EASY = /\b(?:easy|easier|simple)\b/;
const HARD = /\b(?:hard|harder|difficult|impossible|insane)\b/;
const CALM =
  /\b(?:calm|peaceful|relaxing|quiet|cozy|(?:no|without) (?:\w+ )?(?:enem(?:y|ies)|monsters|bad guys|fighting)|not (?:too |so )?scary|isn['’]?t scary)\b/i;
const DARK = /\b(?:night|dark|spooky|scary|halloween|haunted|creepy|horror)\b/;
const TIMER =
  /\b(?:an?|the|with) (?:timer|clock|countdown|time limit)\b|\bagainst (?:the )?(?:time|clock)\b/;

/** "you are tiny, and the grass is like a forest" */
const AM_TINY =
  /\b(?:you|i|we|he|she)(?: are| am| is|['’]?re|['’]?m) (?:very |so |really |super )*(?:tiny|small|little|mini|shrunk)(?= (?:and|in|on|like|as|but)\b|\s*(?:$|[.,!?]))/;

/** How the whole game feels. */
function mood(settings: Settings, decided: Set<keyof Settings>, wish: string): void {
  const text = wish.toLowerCase();
  if (CALM.test(text) && settings.KIND !== 'shoot') {
    if (!decided.has('ENEMIES')) settings.ENEMIES = [];
    settings.SECONDS = 0;
    decided.add('ENEMIES');
  } else if (DARK.test(text) && !decided.has('SKY')) {
    settings.SKY = NIGHT;
    decided.add('SKY');
  }
  if (/\bsun(?:set|rise)\b/.test(text)) {
    settings.SKY = 'f0a070';
    decided.add('SKY');
  }
  if (TIMER.test(text) && settings.SECONDS === 0) {
    settings.SECONDS = 90;
    decided.add('SECONDS');
  }
  if (EASY.test(text)) difficulty(settings, true);
  else if (HARD.test(text)) difficulty(settings, false);
  const speed = /\b(super |really |very )?(?:fast|quick)\b/.exec(text);
  if (speed) settings.HERO_SPEED = speed[1] ? 1.6 : 1.35;
  if (/\bjumps? (?:\w+ )?high(?:er)?\b/.test(text)) settings.HERO_JUMP = 1.25;
  if (AM_TINY.test(text)) {
    settings.HERO_SIZE = 0.6;
    decided.add('HERO_SIZE');
  }
}

/** What the engine cannot show stays as usual. */
function onlyShown(settings: Settings, engine: Engine): Settings {
  const usual = { ...settings, ...DEFAULTS[settings.KIND], ENEMIES: [], FRIENDS: [] };
  const names = Object.keys(settings) as (keyof Settings)[];
  return Object.fromEntries(
    names.map((name) => [name, (isFollowed(engine, settings.KIND, name) ? settings : usual)[name]]),
  ) as unknown as Settings;
}
