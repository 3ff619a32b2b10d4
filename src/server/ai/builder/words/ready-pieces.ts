import type { Kind, Piece } from '../settings';
import { byWord } from './word-list';

/** A ready script that can join a game, what children call it, and what the player reads. */
interface ReadyPiece extends Omit<Piece, 'name'> {
  words: string;
  kinds: Kind[];
  said: string;
  gone: string;
}

const ON_FOOT: Kind[] = ['collect', 'jump', 'maze'];
const ANYWHERE: Kind[] = [...ON_FOOT, 'race', 'shoot'];

/** Who asks for one of these gets a sword, and is told so. */
const INSTEAD_OF_SWORD =
  'gun guns pistol pistols rifle rifles bow bows crossbow axe axes hammer hammers lightsaber lightsabers spear spears knife knives wand wands';

export const READY_PIECES: Readonly<Record<string, ReadyPiece>> = {
  // In a game of this builder's own it is what one fights with.
  sword: {
    words: `sword swords weapon weapons ${INSTEAD_OF_SWORD}`,
    script: 'player_attack.gd',
    kinds: [],
    said: 'You have a sword now. Click or press E to swing it at whoever is in your way.',
    gone: 'The sword is gone.',
  },
  'double jump': {
    words: 'double-jump',
    script: 'parts/double_jump.gd',
    kinds: [...ON_FOOT, 'shoot'],
    said: 'You can jump once more in the air now: press Space twice.',
    gone: 'You can no longer jump in the air.',
  },
  'hat shop': {
    words: 'shop shops store hat-shop',
    script: 'parts/hat_shop.gd',
    kinds: [...ON_FOOT, 'shoot'],
    said: 'A hat shop goes along with you now: every 4 things that you find buy you a hat.',
    gone: 'The shop is gone.',
  },
  map: {
    words: 'mini-map compass radar',
    script: 'parts/small_map.gd',
    kinds: ANYWHERE,
    said: 'There is a small map in the corner now.',
    gone: 'The map is gone.',
  },
  fog: {
    words: 'fog foggy mist misty',
    script: 'weather.gd',
    options: { kind: 'fog', fog_strength: 0.4 },
    kinds: ANYWHERE,
    said: 'There is fog now.',
    gone: 'The fog is gone.',
  },
  storm: {
    words: 'thunder lightning lightnings thunderstorm thunderstorms',
    script: 'weather.gd',
    options: { kind: 'storm' },
    kinds: ANYWHERE,
    said: 'There is a storm with thunder and lightning now.',
    gone: 'The storm is over.',
  },
  'day and night': {
    words: 'day-night',
    script: 'day_night.gd',
    options: { day_length: 90, start_hour: 13 },
    kinds: ANYWHERE,
    said: 'The sun moves now: after the day comes the night, and then a new day.',
    gone: 'The sun stands still now.',
  },
  'speed pad': {
    words: 'speed-boost turbo nitro',
    script: 'boost_pad.gd',
    kinds: ['collect'],
    said: 'A pad beside the start makes you fast for a moment now.',
    gone: 'The pad is gone.',
  },
  car: {
    words: 'car cars jeep jeeps taxi taxis',
    script: 'sports_car.gd',
    kinds: ['collect'],
    said: 'A car stands beside you at the start now. Press E to get in and out.',
    gone: 'The car is gone.',
  },
};

const BY_WORD = byWord<string>(
  Object.fromEntries(Object.entries(READY_PIECES).map(([name, { words }]) => [name, words])),
);

/** The name of the ready piece that a word means; nothing when none does. */
export function pieceName(word: string): string | undefined {
  return BY_WORD[word];
}

/** "There are no guns here": what comes instead of a thing that this builder lacks. */
export function notThat(word: string): string {
  if (!INSTEAD_OF_SWORD.split(' ').includes(word)) return '';
  const many = word.replace(/([^s])$/, '$1s').replace('knifes', 'knives');
  return `There are no ${many} here, but a sword helps, too. `;
}
