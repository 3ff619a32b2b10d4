import { type Engine, isFollowed } from '../../follows';
import { DEFAULTS, type Kind, type Settings } from '../../settings';
import { builtName } from '../../words/built';
import { isMonster, isSameCreature } from '../../words/creatures';
import { isFoe } from '../../words/noun';
import { DOING, plain } from '../../words/plain';
import { topicIn } from '../../words/topics';
import { DANGERS } from '../../words/worlds';
import { asKind, kindOf } from '../kind';
import { madePicture } from '../made-picture';
import { titleFor, titleIn } from '../title';
import { asUsual, numberOf, usualKind } from './habits';
import { type Idea, ideaIn, type Named } from './idea';
import { mood } from './mood';
import { EMPTY, RIDES, SCENERY } from './no-names';
import { withoutNames } from './own-names';
import { isOnlyOne, place } from './put-in';
import { type Role, withRoles } from './roles';
import { playSport } from './sport';
import { varied } from './variety';

/** What a game is made from where the player's words leave it open. */
export interface Start {
  /** Such a game, in words that the builder reads. */
  game: string;
  /** The words of the wish that ask for it, and say nothing else. */
  said?: string;
}

/** A new game, and what of the player's words is in it. */
export interface Invented {
  settings: Settings;
  /** What the game does without, as no list knows it. */
  left: string[];
  /** Words that say something which the builder did not understand. */
  missed: string[];
  /** Whether that is enough to call it the game that was asked for. */
  isUnderstood: boolean;
  /** Of two who are named nobody knows who does what to whom. */
  isUnclear: boolean;
  /** The hero was to fly. */
  flies: boolean;
  /** What the player's words decide. */
  heard: (keyof Settings)[];
}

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

export function invent(
  wish: string,
  engine: Engine = '3d',
  start: Start | null = aboutIn(wish),
): Invented {
  const picture = madePicture(wish, true);
  const { text, called, hero } = withoutNames(picture.text);
  const idea = besides(ideaIn(text), start?.said);
  const number = numberOf(plain(picture.text));
  const base = start && invent(start.game, engine, null);
  const asked = kindAsked(idea, picture.text);
  const named = withRoles(idea, asked ?? base?.settings.KIND ?? null, base?.settings.HERO);
  const isOther = base ? named.some(({ creature: who }) => who) : named.length > 0;
  const flies = idea.flies && (!isOther || named.some(({ role }) => role === 'hero'));
  const isOtherKind = asked !== null && asked !== 'collect';
  const KIND =
    base && !isOtherKind
      ? base.settings.KIND
      : (asked ?? (flies ? 'jump' : kindFor(named, number)));
  const settings = base ? asKind(base.settings, KIND) : { KIND, TITLE: '', ...DEFAULTS[KIND] };
  if (KIND === 'ball') playSport(settings, wish);
  if (!isFollowed(engine, KIND, 'ENEMIES')) settings.ENEMIES = [];
  const decided = new Set<keyof Settings>();
  for (const each of named) place(settings, decided, each, isSaved(each, picture.text));
  if (flies) withWings(settings, decided);
  mood(settings, decided, picture.text);
  const said = [...decided];
  for (const name of base?.heard ?? []) if (!isTwice(settings, name)) decided.add(name);
  asUsual(settings, decided, idea.text, number);
  if (picture.path) settings.PICTURE = picture.path;
  const standing = idea.extra.flatMap((word) => builtName(word) ?? []);
  settings.BUILT = [...new Set([...settings.BUILT, ...standing])];
  const hasTrees = settings.WORLD === 'meadow';
  const left = [
    ...[...idea.extra, ...idea.late].filter(
      (word) =>
        !(builtName(word) && !MORE_THAN_WALLS.test(word)) && !(hasTrees && /^trees?$/.test(word)),
    ),
    // "flying pizza"
    ...(idea.flies && !flies && !start?.said ? ['flying'] : []),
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
  const isRideLost =
    asked !== 'race' && heard.length === 0 && left.some((word) => RIDES.test(word));
  const isIdeaLost =
    isRideLost ||
    (asked === null &&
      !isToldElse &&
      (isDeedLost ||
        tellsOtherDeed(idea.text) ||
        (left.length + lacking.length > 0 && isOnlyHero && !/^made of/.test(left[0] ?? ''))));
  const isUnclear = named.some((each) => each.isUnclear);
  const isNamed =
    called !== undefined && hero !== undefined && isSameCreature(hero, shown.HERO.name);
  const TITLE = titleIn(wish) ?? (isNamed ? called : titleFor(shown));
  // "a spider builds a web and catches flies": enough of it is a game. A hero of one's own always is.
  const isTold = (role: Role) => named.some((each) => each.role === role);
  const isEnough = isNamed || (isTold('hero') && (isTold('thing') || isTold('enemy')));
  const isClear = left.length === 0 && (asked !== null || heard.length > 0 || isDecided);
  return {
    settings: varied({ ...shown, TITLE }, decided),
    missed: idea.missed,
    left: [
      ...left.filter((word) => !shown.ITEMS.some(({ name }) => name === word)),
      ...lacking.map(({ word }) => word),
      ...(isFollowed(engine, KIND, 'BUILT') ? [] : idea.extra.filter((word) => builtName(word))),
    ],
    // With most of it there, a game can do without a tractor.
    isUnderstood:
      idea.missed.length <= (isEnough && !idea.text.includes('^') ? MOST_LEFT : 0) &&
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

/** "halloween", "at the beach": whoever and whatever belongs there. */
function aboutIn(wish: string): Start | null {
  const topic = topicIn(wish);
  return topic?.near === 'about' ? { game: topic.game } : null;
}

/** The idea without the words that are the topic's own. */
function besides(idea: Idea, said = ''): Idea {
  const own = said.split(' ');
  const isElse = (word: string) => !word.split(' ').every((part) => own.includes(part));
  const [extra, missed, late] = [idea.extra, idea.missed, idea.late].map((list) =>
    list.filter(isElse),
  ) as [string[], string[], string[]];
  return { ...idea, named: idea.named.filter(({ word }) => isElse(word)), extra, missed, late };
}

/** Whoever is the hero now cannot be after himself, too. */
function isTwice({ HERO, ITEMS, ENEMIES }: Settings, name: keyof Settings): boolean {
  const others = name === 'ITEMS' ? ITEMS : name === 'ENEMIES' ? ENEMIES : [];
  return others.some((other) => isSameCreature(other.name, HERO.name));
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

function kindFor(named: (Named & { role: Role })[], number: number): Kind {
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
    : usualKind(hero, number);
}

/** What the engine cannot show stays as usual. */
function onlyShown(settings: Settings, engine: Engine): Settings {
  const usual = { ...settings, ...DEFAULTS[settings.KIND], ENEMIES: [], FRIENDS: [] };
  const names = Object.keys(settings) as (keyof Settings)[];
  return Object.fromEntries(
    names.map((name) => [name, (isFollowed(engine, settings.KIND, name) ? settings : usual)[name]]),
  ) as unknown as Settings;
}
