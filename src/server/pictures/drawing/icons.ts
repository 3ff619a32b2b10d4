import { createRequire } from 'node:module';
import { Resvg } from '@resvg/resvg-js';
import { creature } from '../../ai/builder/words/creatures';
import { emojiOf } from '../../ai/builder/words/emoji';
import { item } from '../../ai/builder/words/items';
import { recolor } from '../colors';

/** A drawing of one thing, as the inside of an SVG of 32 by 32. */
export interface Icon {
  name: string;
  body: string;
}

interface IconSet {
  icons: Record<string, { body: string }>;
  /** Names by the code of the emoji. */
  chars: Record<string, string>;
  /** The names by their last word: "racing-car" under "car". */
  heads: Map<string, string>;
}

/** Words that children use for things that the set knows under another name. */
const OTHER_WORDS: Record<string, string> = {
  kitten: 'cat-face',
  kitty: 'cat-face',
  puppy: 'dog-face',
  car: 'racing-car',
  kart: 'racing-car',
  truck: 'delivery-truck',
  plane: 'airplane',
  boat: 'sailboat',
  bike: 'bicycle',
  tree: 'deciduous-tree',
  forest: 'evergreen-tree',
  palm: 'palm-tree',
  flame: 'fire',
  lava: 'volcano',
  lightning: 'high-voltage',
  thunder: 'high-voltage',
  energy: 'high-voltage',
  power: 'high-voltage',
  sword: 'crossed-swords',
  bow: 'bow-and-arrow',
  diamond: 'gem-stone',
  gem: 'gem-stone',
  jewel: 'gem-stone',
  planet: 'ringed-planet',
  earth: 'globe-showing-americas',
  world: 'globe-showing-americas',
  moon: 'crescent-moon',
  ufo: 'flying-saucer',
  spaceship: 'rocket',
  king: 'crown',
  queen: 'crown',
  clock: 'alarm-clock',
  timer: 'stopwatch',
  time: 'hourglass-not-done',
  magic: 'magic-wand',
  wand: 'magic-wand',
  shop: 'shopping-cart',
  store: 'shopping-cart',
  home: 'house',
  setting: 'gear',
  sound: 'speaker-high-volume',
  music: 'musical-notes',
  play: 'play-button',
  pause: 'pause-button',
  lock: 'locked',
  map: 'world-map',
  bag: 'backpack',
  inventory: 'backpack',
  prize: 'trophy',
  winner: 'trophy',
  medal: 'sports-medal',
  goal: 'goal-net',
  soccer: 'soccer-ball',
  football: 'soccer-ball',
  flower: 'hibiscus',
  grass: 'herb',
  leaf: 'leaf-fluttering-in-wind',
  ocean: 'water-wave',
  sea: 'water-wave',
  wave: 'water-wave',
  water: 'droplet',
  snow: 'snowflake',
  ice: 'ice',
  candy: 'candy',
  sweet: 'lollipop',
  burger: 'hamburger',
  fry: 'french-fries',
  question: 'red-question-mark',
  arrow: 'right-arrow',
  cross: 'cross-mark',
  check: 'check-mark-button',
  smiley: 'smiling-face-with-smiling-eyes',
  face: 'grinning-face-with-big-eyes',
  explosion: 'collision',
  party: 'party-popper',
  gamepad: 'video-game',
  controller: 'video-game',
  light: 'light-bulb',
  mountain: 'snow-capped-mountain',
  city: 'cityscape',
  island: 'desert-island',
  pumpkin: 'jack-o-lantern',
  present: 'wrapped-gift',
  dinosaur: 't-rex',
};

/** Variants of one person, and drawings that are nothing for children. */
const LEFT_OUT =
  /-(?:light|medium|medium-light|medium-dark|dark)$|cigarette|middle-finger|beer|wine|cocktail|clinking|sake|tumbler|syringe|pregnant|breast|kiss|biting|bikini|briefs|eighteen|love-hotel|button-blood|^input-|^japanese-|^keycap|-oclock$|-thirty$|coffin|funeral/;

let loaded: IconSet | null = null;

/** Read at the first drawing only: the set is big. */
function iconSet(): IconSet {
  if (loaded) return loaded;
  const require = createRequire(import.meta.url);
  const { icons } = require('@iconify-json/fluent-emoji-flat/icons.json');
  const chars = require('@iconify-json/fluent-emoji-flat/chars.json');
  const heads = new Map<string, string>();
  for (const name of Object.keys(icons)) {
    const words = name.split('-');
    const head = words.at(-1)!;
    if (LEFT_OUT.test(name) || words.length > 2 || heads.has(head)) continue;
    heads.set(head, name);
  }
  loaded = { icons, chars, heads };
  return loaded;
}

/** The drawing of what these words name, such as "ice cream" or "dragons"; null when there is none. */
export function iconFor(words: string[]): Icon | null {
  const { icons, heads } = iconSet();
  const last = words.at(-1)!;
  const start = words.slice(0, -1);
  for (const one of singulars(last)) {
    const name = [...start, one].join('-');
    const known = [
      Object.hasOwn(OTHER_WORDS, name) ? OTHER_WORDS[name]! : name,
      `${name}-default`,
      iconOfEmoji(emojiOf(creature(name)?.name ?? item(name)?.name ?? name)),
      // "running" or "flying" says how something is, and names nothing.
      start.length === 0 && one.length > 2 && !one.endsWith('ing') ? heads.get(one) : undefined,
    ].find((each) => each && Object.hasOwn(icons, each) && !LEFT_OUT.test(each));
    if (known) return { name: known, body: icons[known]!.body };
  }
  return null;
}

/** The drawing of an emoji that stands in the text itself. */
export function iconOf(emoji: string): Icon | null {
  const name = iconOfEmoji(emoji);
  return name && !LEFT_OUT.test(name) ? { name, body: iconSet().icons[name]!.body } : null;
}

const SMALL = 48;

/** The same drawing in another colour, as `#rrggbb`. */
export function painted({ name, body }: Icon, color: string): Icon {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32">${body}</svg>`;
  const { pixels } = new Resvg(svg, {
    fitTo: { mode: 'width', value: SMALL },
    font: { loadSystemFonts: false },
  }).render();
  return { name, body: recolor(body, pixels, color) };
}

function iconOfEmoji(emoji: string | null): string | undefined {
  if (!emoji) return;
  const { icons, chars } = iconSet();
  const codes = [...emoji].map((letter) => letter.codePointAt(0)!.toString(16));
  const plain = codes.filter((code) => code !== 'fe0f').join('-');
  const name = chars[codes.join('-')] ?? chars[plain];
  return name && Object.hasOwn(icons, name) ? name : undefined;
}

function singulars(word: string): string[] {
  return [
    ...new Set([word, word.replace(/ies$/, 'y'), word.replace(/s$/, ''), word.replace(/es$/, '')]),
  ];
}
