import type { Engine } from '../follows';
import type { Group, Settings } from '../settings';
import { type Crowd, crowdOf, groupsMeant, inThisGame, isHero } from '../wish/crowds';
import { byName, heroNameIn } from '../wish/hero-name';
import { nearestName } from '../words/colors';
import type { Look } from '../words/creatures';
import type { Item } from '../words/items';
import { nounIn } from '../words/noun';
import { READY_PIECES } from '../words/ready-pieces';
import { said } from '../words/wordings';
import { keysOf } from './keys';
import { goalOf, taskOf, those, whoOneIs } from './talk';
import { aboutDanger, dangersOf } from './this-game';
import { isThere, tellOf } from './who-is-there';

// What somebody in the game is called and does, how fast he is, and what he could look like: for whoever asks.

interface Asked {
  /** "the bees", or "me": as a wish would call them. */
  who: string;
  /** "The bees are", "You are" */
  are: string;
  /** The hero has none. */
  group?: Group<Look | Item>;
  crowd?: Crowd;
}

/** Of whom a question speaks: of the hero, where nobody else is named. */
export function askedAbout(game: Settings, text: string): Asked {
  // "what other colours can they have"
  const isThem = /\b(?:they|them|their)\b/.test(text);
  // "whats his name"
  const names = [
    ...text.replace(/\bhis\b/, 'him').split(' '),
    ...(isThem ? ['enemies', 'friends', 'items'] : []),
  ];
  for (const name of names) {
    const named = nounIn(name);
    // "why are there dogs" means the wolves that are there.
    const noun = inThisGame(game, named?.creature ? { ...named, isThe: true } : named);
    const crowd = noun && !isHero(game, noun) ? crowdOf(game, noun) : null;
    const [group] = crowd ? groupsMeant(game, crowd, noun!) : [];
    if (!crowd || !group) continue;
    const who = those([group]);
    return { who, are: `T${who.slice(1)} ${group.count === 1 ? 'is' : 'are'}`, group, crowd };
  }
  return { who: 'me', are: 'You are' };
}

/** "The sharks are after you.": what those whom a question names do in the game. */
export function roleOf(game: Settings, { who, group, crowd }: Asked): string {
  if (!group || !crowd) return goalOf(game);
  if (crowd === 'ITEMS') return `${taskOf([group as Group<Item>], 'collect')}!`;
  const are = group.count === 1 ? 'is' : 'are';
  const does = {
    FRIENDS: `${are === 'is' ? 'goes' : 'go'} along with you`,
    ENEMIES: /^(?:race|ball)$/.test(game.KIND) ? `${are} playing against you` : `${are} after you`,
  }[crowd];
  return byName(game, `T${who.slice(1)} ${does}.`);
}

/** "what can he do", "what are the pigs doing" */
export function whatOneDoes(game: Settings, engine: Engine, text: string): string {
  const asked = askedAbout(game, text);
  // "what do the coins do", on a road
  if (asked.group && asked.crowd === 'ITEMS' && game.KIND === 'race')
    return tellOf(game, [asked.group]);
  if (asked.group) return roleOf(game, asked);
  // "what does the syrup do", where there is none
  const [, name = ''] = /\b(?:the|my) (\w+)/.exec(text) ?? [];
  const noun = nounIn(name);
  // "what does the lava do"
  if (name && game.DANGER.name.split(' ').includes(name)) return aboutDanger(game);
  // "what is the farmer doing", where one plays him
  if (/\bdoing$/.test(text) && noun?.isThe && isHero(game, noun))
    return `${whoOneIs(game.HERO)}. ${goalOf(game)}`;
  const isHere = noun?.part || (noun && isHero(game, noun)) || game.DANGER.name.includes(name);
  if (noun && !isHere) return isThere(game, engine, `is there ${name}`);
  return /\bcan\b/.test(text) ? keysOf(game, engine) : '';
}

/** "what do the dinosaurs eat", "where does he live": no game tells that. */
export function lifeOf(game: Settings, _: Engine, text: string): string {
  const asked = askedAbout(game, text);
  // "does the spider eat ants", where one is an ant
  const { name, plural } = game.HERO;
  const isFear =
    asked.crowd === 'ENEMIES' && new RegExp(`\\beats? (?:${name}|${plural})\\b`).test(text);
  return (
    (isFear && dangersOf(game)) || `That is your story, so you decide it! ${roleOf(game, asked)}`
  );
}

/** "whats the panda called" */
export function nameOf(game: Settings, _: Engine, text: string): string {
  const { group } = askedAbout(game, text);
  const kind = group?.name ?? game.HERO.name;
  const name = group ? 'called' in group && group.called : heroNameIn(game);
  return name
    ? `The ${kind.replace(`${name} `, '')} is called ${name}.`
    : `The ${kind} has no name yet. Try “call the ${kind} Coco” or “add a friend called Max”.`;
}

/** "how do i get past the dragon" */
export function howToGetPast(game: Settings, engine: Engine, text: string): string {
  const { KIND, WEAPON } = game;
  const { who, group, crowd } = askedAbout(game, text);
  if (crowd !== 'ENEMIES' || !/^(?:jump|collect|maze|shoot)$/.test(KIND)) return '';
  if (WEAPON.does) return keysOf(game, engine, 'shoot');
  const does = KIND === 'jump' ? 'Jump over' : 'Run around';
  return `${does} ${who}, and do not touch ${group?.count === 1 ? 'it' : 'them'}. Try “make ${who} slower” or “give me a sword”.`;
}

const ARMS = said('weapons?|powers?|magic|spells?');

/** "what does my wand do", "what is the map for" */
export function aboutThing(game: Settings, engine: Engine, text: string): string {
  const { WEAPON, PIECES } = game;
  if (WEAPON.does && (ARMS.test(text) || (WEAPON.held && text.includes(WEAPON.held))))
    return keysOf(game, engine, 'shoot');
  const piece = PIECES.find(({ name }) => text.includes(name));
  return READY_PIECES[piece?.name ?? '']?.said.replace(' now', '') ?? '';
}

/** "faster than usual" */
const compared = (pace: number, [less, same, more]: [string, string, string]) =>
  pace === 1 ? `as ${same} as usual` : `${pace > 1 ? more : less} than usual`;

/** "how fast am i", "how fast are the cars" */
export function paceOf(game: Settings, _: Engine, text: string): string {
  const { who, are, group } = askedAbout(game, text);
  const pace = group ? game.ENEMY_SPEED : game.HERO_SPEED;
  return `${are} ${compared(pace, ['slower', 'fast', 'faster'])}. Try “make ${who} faster” or “make ${who} slower”.`;
}

export const howHighOneJumps = ({ HERO_JUMP }: Settings) =>
  `You jump ${compared(HERO_JUMP, ['lower', 'high', 'higher'])}. Try “make me jump higher”.`;

/** "what other colors can they have" */
export function anyColor(game: Settings, _: Engine, text: string): string {
  const { who } = askedAbout(game, text);
  return `Any colour that you like! Try “make ${who} pink”, “make ${who} blue” or “make ${who} rainbow”.`;
}

/** "what colour is the dragon" */
export function colorOf(game: Settings, _: Engine, text: string): string {
  const { who, are, group = game.HERO } = askedAbout(game, text);
  const color = nearestName(('coat' in group && group.coat) || group.color);
  return `${are} ${color}. Try “make ${who} ${color === 'pink' ? 'blue' : 'pink'}”.`;
}

/** "what spells are there", "can the wizard do magic" */
export function whatOneFightsWith(game: Settings, engine: Engine, text: string): string {
  const others = 'Try “give me a sword”, “give me a wand” or “give me a bow”.';
  if (game.WEAPON.does)
    return `${keysOf(game, engine, 'shoot')} ${/^wh/.test(text) ? others : ''}`.trim();
  return /\b(?:spells?|magic)\b/.test(text)
    ? 'There is no magic in this game yet. Try “give me a wand”.'
    : `You have nothing in your hands. ${others}`;
}

export const OUTFITS =
  'Many! Try “give me a crown”, “give me a wizard hat”, “give me a cape”, “give me glasses” or “give me a helmet”.';
