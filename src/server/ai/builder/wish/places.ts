import { GREEN_LEAVES, type Settings } from '../settings';
import { an } from '../talk';
import { builtName } from '../words/built';
import type { Noun, Part } from '../words/noun';
import { notThat, pieceName, READY_PIECES } from '../words/ready-pieces';
import { DANGERS, WORLDS } from '../words/worlds';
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
  settings.DANGER = { name: world.danger[0], color: world.danger[1] };
  return { about: 'WORLD', text: world.said };
}

export function jumpOver(settings: Settings, danger: string): Told {
  const [name, color] = DANGERS[danger]!;
  settings.DANGER = { name, color };
  return { about: 'DANGER', text: `Watch out for the ${name} now.` };
}

/** Night, day, weather and music come and go; null for what is none of them. */
export function switched(settings: Settings, { part }: Noun, on: boolean): Told | null {
  const hour = part && HOURS[part];
  if (hour) {
    // Without the night it is day, and the other way round.
    const [sky, text] = on ? hour : HOURS[part === 'night' ? 'day' : 'night']!;
    settings.SKY = sky;
    return { about: 'SKY', text };
  }
  if (part === 'snow' || part === 'rain') {
    if (on || settings.WEATHER === part) settings.WEATHER = on ? part : 'none';
    return { about: 'WEATHER', text: on ? `It ${part}s now.` : `It does not ${part} now.` };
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
export function growsLeaves({ WORLD }: Settings, word: string): boolean {
  const isGreen = WORLD === 'meadow' || WORLD === 'desert';
  return (
    isGreen && (TREES[WORLD]!.test(word) || (WORLD === 'meadow' && /^lea(?:f|ves)$/.test(word)))
  );
}

/** "more trees", "too many trees"; null for what grows nowhere in this game. */
export function planted(settings: Settings, noun: Noun, goes: boolean): Told | null {
  if (!TREES[settings.WORLD]?.test(noun.word)) return null;
  const { TREES: old } = settings;
  const isFewer = noun.amount === 'fewer' || noun.amount === 'half';
  const none = goes || noun.amount === 'none';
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
export function equipped(settings: Settings, { word, amount }: Noun, goes: boolean): Told | null {
  const name = pieceName(word);
  const piece = name ? READY_PIECES[name] : undefined;
  if (!name || !piece?.kinds.includes(settings.KIND)) return null;
  const others = settings.PIECES.filter((each) => each.name !== name);
  const isGone = goes || amount === 'none';
  const { script, options, said, gone } = piece;
  settings.PIECES = isGone ? others : [...others, { name, script, ...(options && { options }) }];
  return { about: 'PIECES', text: isGone ? gone : `${notThat(word)}${said}` };
}

const MOST_BUILT = 6;

/** "add a house", "no rainbow"; null for what this builder cannot put up. */
export function built(
  settings: Settings,
  { word, count = 1, amount, color }: Noun,
  goes: boolean,
): Told | null {
  const name = builtName(word);
  if (!name) return null;
  const others = settings.BUILT.filter((each) => each !== name);
  if (goes || amount === 'none') {
    settings.BUILT = others;
    return { about: 'BUILT', text: `The ${name} ${name === 'clouds' ? 'are' : 'is'} gone.` };
  }
  if (settings.BUILT.length >= MOST_BUILT) return { about: 'BUILT', text: 'No more fits in.' };
  const isOnce = name === 'rainbow' || name === 'clouds';
  const more = isOnce ? 1 : Math.min(count, MOST_BUILT - settings.BUILT.length);
  settings.BUILT = [...(isOnce ? others : settings.BUILT), ...Array(more).fill(name)];
  const many = isOnce || more === 1;
  const text =
    name === 'clouds'
      ? 'There are clouds now.'
      : many
        ? `There is ${an(word.replace(/s$/, ''))} now.`
        : `There are ${more} more ${name}s now.`;
  return { about: 'BUILT', text: color ? `${text} Its colours are its own, though.` : text };
}

export function isDark({ SKY }: Settings): boolean {
  const [red = 0, green = 0, blue = 0] = (SKY.match(/../g) ?? []).map((part) => parseInt(part, 16));
  return red * 0.3 + green * 0.6 + blue * 0.1 < 70;
}
