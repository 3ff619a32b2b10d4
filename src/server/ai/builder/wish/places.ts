import { an, counted, goalOf } from '../replies/talk';
import { GREEN_LEAVES, isOnFoot, MEANING, type Settings } from '../settings';
import { builtName } from '../words/built';
import { colorName, isNamed } from '../words/colors';
import type { Noun, Part } from '../words/noun';
import { pieceName, READY_PIECES } from '../words/ready-pieces';
import { DANGERS, WORLDS } from '../words/worlds';
import { armed } from './fights';
import type { Told } from './index';

// Where it plays, over what one jumps, the hour and the weather.

export const NIGHT = '1a2350';
export const DAY = '4aa3f0';
const HOURS: Partial<Record<Part, [sky: string, said: string]>> = {
  night: [NIGHT, 'It is night now.'],
  day: [DAY, 'The sun shines now.'],
  sunset: ['f0a070', 'The sun is low now.'],
};

export function goTo(settings: Settings, name: string): Told {
  const world = WORLDS[name]!;
  settings.WORLD = world.world;
  settings.SKY = world.sky;
  settings.GROUND = world.ground;
  settings.LEAVES = world.leaves ?? GREEN_LEAVES;
  settings.WEATHER = world.weather ?? 'none';
  // Fences stand everywhere.
  if (!settings.DANGER.shape) settings.DANGER = world.danger;
  return { about: 'WORLD', text: world.said };
}

/** The worlds whose sky nobody can change from outside: there it is dark, or there is none. */
const OWN_SKY = /^(?:space|lava|water)$/;

/** To another place with what was asked for before: the hour, the rain, the colours and the lava. */
export function moveTo(settings: Settings, name: string): Told {
  const { WORLD, SKY, GROUND, WEATHER, DANGER, LEAVES } = settings;
  const old = Object.values(WORLDS).filter(({ world }) => world === WORLD);
  const isHour = isNight(settings) || SKY === NIGHT || SKY === HOURS.sunset![0];
  const told = goTo(settings, name);
  if (!OWN_SKY.test(settings.WORLD)) {
    if (isHour || isNamed(SKY)) settings.SKY = SKY;
    if (WEATHER === 'rain' && settings.WEATHER === 'none') settings.WEATHER = WEATHER;
  }
  // Snow and sand are the ground itself.
  if (isNamed(GROUND) && settings.WORLD === WORLD) settings.GROUND = GROUND;
  if (isNamed(LEAVES) && !WORLDS[name]!.leaves) settings.LEAVES = LEAVES;
  const isOfPlace = old.some(({ danger }) => danger.name === DANGER.name);
  if ((!isOfPlace || DANGER.name === 'lava') && name !== 'water') settings.DANGER = DANGER;
  return told;
}

/** At night a sky of another colour is a dark one, or the night would end; a blue one is the day's. */
export function skyOf(settings: Settings, color: string): string {
  if (!isNight(settings) || /^(?:blue|white|turquoise|cyan)$/.test(colorName(color))) return color;
  const parts = (color.match(/../g) ?? []).map((part) => parseInt(part, 16));
  const most = NIGHT_LIGHT / Math.max(NIGHT_LIGHT, lightOf(color));
  return parts
    .map((part) =>
      Math.round(part * most)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('');
}

/** Whether the game has a thing of its own colour that is called so: walls in a maze, the kart in a race. */
export function isPaint(settings: Settings, word: string): boolean {
  if (isOnFoot(settings)) return false;
  const called = /^(?:car|cart|kart|truck)s?$/.test(word) ? 'kart' : word.replace(/s$/, '');
  return MEANING[settings.KIND].paint.includes(called);
}

/** Whether that is what one must not touch here. */
export function isDanger(
  { DANGER, KIND }: Settings,
  { word, danger, item, creature }: Noun,
): boolean {
  // Only where one can fall in there is any.
  if (KIND !== 'jump' && !DANGER.shape) return false;
  const plural = danger ? DANGERS[danger]!.name : (item ?? creature)?.plural;
  return DANGER.name === plural || DANGER.name === word;
}

export function jumpOver(settings: Settings, danger: string): Told {
  const { name: old } = settings.DANGER;
  settings.DANGER = DANGERS[danger]!;
  const { name, shape } = settings.DANGER;
  const text = `${shape ? 'Jump over' : 'Watch out for'} the ${name} now.`;
  const isGone = !shape && settings.KIND !== 'jump';
  return { about: 'DANGER', text: isGone ? `The ${old} are gone.` : text };
}

/** Night, day, weather and music come and go; null for what is none of them. */
export function switched(settings: Settings, { part, word }: Noun, on: boolean): Told | null {
  const hour = part && HOURS[part];
  if (hour) {
    // Without the night it is day, and the other way round.
    const [sky, text] = on ? hour : HOURS[part === 'night' ? 'day' : 'night']!;
    settings.SKY = sky;
    if (on && word === 'starry')
      return { about: 'SKY', text: 'It is night now, with stars in the sky.' };
    if (on && /^sun(?:ny|shine)$/.test(word) && settings.WEATHER === 'rain')
      settings.WEATHER = 'none';
    return { about: 'SKY', text };
  }
  if (part === 'snow' || part === 'rain') {
    if (on || settings.WEATHER === part) settings.WEATHER = on ? part : 'none';
    return { about: 'WEATHER', text: on ? `It ${part}s now.` : `It does not ${part} now.` };
  }
  if (part === 'growth') {
    settings.GROWS = on;
    return { about: 'GROWS', text: on ? goalOf(settings) : 'You stay as big as you are.' };
  }
  if (part !== 'music') return null;
  settings.MUSIC = on;
  return { about: 'MUSIC', text: on ? 'There is music now.' : 'The music is off.' };
}

/** Trees stand in some worlds; in the others something else does, which nobody calls so. */
const TREES: Record<string, RegExp> = {
  meadow: /^(?:tree|bush|forest|wood)(?:e?s)?$/,
  snow: /^(?:tree|fir|fir tree|forest|wood)s?$/,
  desert: /^cact(?:us|uses|i)$/,
  water: /^corals?$/,
};
const MOST_TREES = 4;

/** Whether the trees of this world show the colour of their leaves, and are meant by this word. */
export function growsLeaves({ WORLD }: Pick<Settings, 'WORLD'>, word: string): boolean {
  const isGreen = WORLD === 'meadow' || WORLD === 'desert';
  return (
    isGreen && (TREES[WORLD]!.test(word) || (WORLD === 'meadow' && /^lea(?:f|ves)$/.test(word)))
  );
}

/** Whether something called so grows in this world, whatever its colour. */
export const grows = ({ WORLD }: Settings, word: string) => TREES[WORLD]?.test(word) ?? false;

/** "more trees", "too many trees"; null for what grows nowhere in this game. */
export function planted(settings: Settings, noun: Noun, goes: boolean): Told | null {
  if (!TREES[settings.WORLD]?.test(noun.word)) return null;
  const { TREES: old } = settings;
  const isFewer = /^(?:fewer|half)$/.test(noun.amount ?? '') || (goes && noun.count !== undefined);
  const none = (goes && !isFewer) || noun.amount === 'none';
  settings.TREES = none ? 0 : isFewer ? old / 2 : Math.min(MOST_TREES, Math.max(1, old * 2));
  const name = noun.word.replace(/([^s])$/, noun.isOne ? '$1s' : '$1');
  const text = none
    ? `The ${name} are gone.`
    : isFewer
      ? `There are fewer ${name} now.`
      : settings.TREES > old
        ? `There are more ${name} now.`
        : `No more ${name} fit in.`;
  return { about: 'TREES', text };
}

/** "a sword", "no fog"; null for what no ready piece does in such a game. */
export function equipped(settings: Settings, noun: Noun, goes: boolean): Told | null {
  const { word, amount } = noun;
  const weapon = armed(settings, noun, goes);
  if (weapon) return weapon;
  const name = pieceName(word);
  const piece = name ? READY_PIECES[name] : undefined;
  if (!name || !piece?.kinds.includes(settings.KIND)) return null;
  const others = settings.PIECES.filter((each) => each.name !== name);
  const isThere = others.length < settings.PIECES.length;
  const isGone = goes || amount === 'none';
  const { script, options, said, gone } = piece;
  if (isGone) settings.PIECES = others;
  else if (!isThere) settings.PIECES = [...others, { name, script, ...(options && { options }) }];
  return { about: 'PIECES', text: isGone ? gone : said };
}

const MOST_BUILT = 6;

/** "add a house", "no rainbow"; null for what this builder cannot put up. */
export function built(
  settings: Settings,
  { word, count = 1, amount, color, isOne, isThe }: Noun,
  goes: boolean,
): Told | null {
  const name = builtName(word);
  if (!name) return null;
  const others = settings.BUILT.filter((each) => each !== name);
  const isFewer = amount === 'fewer';
  if (goes || isFewer || amount === 'none') {
    const there = settings.BUILT.length - others.length;
    if (there === 0) return null;
    const isSome = amount !== 'none' && (isOne || count > 1 || (isFewer && there > 1));
    const left = isSome ? Math.max(0, there - count) : 0;
    settings.BUILT = [...others, ...Array(left).fill(name)];
    if (left > 0)
      return {
        about: 'BUILT',
        text: `There ${left === 1 ? 'is' : 'are'} ${counted({ name, plural: `${name}s`, count: left })} left.`,
      };
    return { about: 'BUILT', text: `The ${name} ${name === 'clouds' ? 'are' : 'is'} gone.` };
  }
  if (settings.BUILT.length >= MOST_BUILT) return { about: 'BUILT', text: 'No more fits in.' };
  const isOnce = name === 'rainbow' || name === 'clouds';
  const more = isOnce ? 1 : Math.min(count, MOST_BUILT - settings.BUILT.length);
  // "you forgot the castle"
  const isThere = (isOnce || (isThe && !amount)) && settings.BUILT.includes(name);
  if (!isThere) settings.BUILT = [...settings.BUILT, ...Array(more).fill(name)];
  const many = isOnce || more === 1;
  const text =
    name === 'clouds'
      ? 'There are clouds now.'
      : many
        ? `There is ${an(word.replace(/s$/, ''))} now.`
        : `There are ${more} more ${name}s now.`;
  return { about: 'BUILT', text: color ? `${text} Its colours are its own, though.` : text };
}

/** How light a sky may be in which the lamps still shine. */
const NIGHT_LIGHT = 35;

function lightOf(color: string): number {
  const [red = 0, green = 0, blue = 0] = (color.match(/../g) ?? []).map((part) =>
    parseInt(part, 16),
  );
  return red * 0.3 + green * 0.6 + blue * 0.1;
}

/** Dark where it would be light by day. */
export function isNight(settings: Settings): boolean {
  return isDark(settings) && !OWN_SKY.test(settings.WORLD);
}

export function isDark({ SKY }: Settings): boolean {
  return lightOf(SKY) < 70;
}
