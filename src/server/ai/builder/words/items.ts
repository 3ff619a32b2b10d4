import { type Look, pluralOf, singularOf, unknownCreature } from './creatures';
import type { Deed } from './deeds';
import { byWord, wordList } from './word-list';

/** A thing to collect; `parts/things.gd` draws its shape. */
export interface Item extends Partial<Omit<Look, 'name' | 'plural' | 'color'>> {
  name: string;
  plural: string;
  shape: string;
  color: string;
  /** It is not there to be found, but waits for the hero to do this. */
  deed?: Deed;
}

/** Shape and colour of each. */
const ITEMS = wordList<[shape: string, color: string]>({
  coin: ['coin', 'ffc62e'],
  star: ['star', 'ffd23c'],
  heart: ['heart', 'f0455a'],
  gem: ['gem', '45b8f0'],
  diamond: ['gem', '8fe3ff'],
  crystal: ['gem', 'b87af5'],
  ruby: ['gem', 'e8324a'],
  emerald: ['gem', '3cc86a'],
  jewel: ['gem', 'f07ae0'],
  apple: ['fruit', 'e8323c'],
  orange: ['fruit', 'ff9a2a'],
  cherry: ['fruit', 'd8203a'],
  strawberry: ['fruit', 'f03a50'],
  berry: ['fruit', '5a5ae8'],
  tomato: ['fruit', 'f0402a'],
  pumpkin: ['fruit', 'f58a20'],
  carrot: ['long', 'ff8a2a'],
  banana: ['banana', 'ffdb3a'],
  moon: ['banana', 'f7efb0'],
  fish: ['fish', '4aa8e8'],
  bone: ['bone', 'fbf3df'],
  flower: ['flower', 'ff7ab8'],
  mushroom: ['mushroom', 'e83a3a'],
  key: ['key', 'ffc62e'],
  donut: ['donut', 'ff8ac2'],
  doughnut: ['donut', 'ff8ac2'],
  pizza: ['donut', 'f0c04a'],
  cookie: ['coin', 'b9783f'],
  cake: ['cake', 'ff9ccf'],
  cupcake: ['cake', 'ff9ccf'],
  'ice cream': ['cake', 'fbe0f0'],
  egg: ['ball', 'fbf0dc'],
  ball: ['football', 'f0503c'],
  football: ['football', 'f6f7fa'],
  basketball: ['basketball', 'f08a3c'],
  'bowling ball': ['football', '3a3fa0'],
  'golf ball': ['football', 'ffffff'],
  puck: ['puck', '2a2a34'],
  fly: ['ball', '3a3f58'],
  pearl: ['ball', 'f7f3fb'],
  orb: ['ball', '5ce1ff'],
  candy: ['ball', 'ff5aa8'],
  sweet: ['ball', 'ff5aa8'],
  balloon: ['ball', 'f04a5a'],
  acorn: ['fruit', '9a6a3a'],
  nut: ['fruit', '9a6a3a'],
  cheese: ['coin', 'ffcf4a'],
  treasure: ['coin', 'ffc62e'],
  gold: ['coin', 'ffc62e'],
  money: ['coin', 'ffc62e'],
  present: ['cake', 'e84a5a'],
  gift: ['cake', 'e84a5a'],
  snowflake: ['star', 'd8f0ff'],
  potion: ['gem', 'a04af0'],
  honey: ['pot', 'f5a623'],
  milk: ['cup', 'fbfbfb'],
  lemonade: ['cup', 'ffe45a'],
  juice: ['cup', 'ff9a3a'],
  coffee: ['cup', '7a4a2a'],
  popcorn: ['cup', 'fbeeb0'],
  burger: ['burger', '7a4426'],
  hotdog: ['hotdog', 'c8503a'],
  hamburger: ['burger', '7a4426'],
  cheeseburger: ['burger', 'ffcf4a'],
  sandwich: ['burger', '7ac04a'],
  package: ['box', 'c89a62'],
  parcel: ['box', 'c89a62'],
  box: ['box', 'c89a62'],
  letter: ['box', 'fbf6ea'],
  book: ['box', '3a6fd0'],
  toy: ['box', 'f0503c'],
  brick: ['box', 'c8583a'],
  trash: ['box', '6a7a6a'],
  potato: ['fruit', 'c8a060'],
  tooth: ['gem', 'fbf6ea'],
  vegetable: ['long', '6ac04a'],
  treat: ['bone', 'e0a868'],
  ring: ['donut', 'ffc62e'],
  bubble: ['ball', 'b8ecff'],
  coconut: ['ball', '7a5236'],
  lemon: ['fruit', 'ffe03a'],
  pear: ['fruit', 'b8d84a'],
  peach: ['fruit', 'ffb088'],
  mango: ['fruit', 'ffa83a'],
  grape: ['fruit', '8a4ac0'],
  melon: ['fruit', '5ab84a'],
  watermelon: ['fruit', '3a9a4a'],
  pineapple: ['long', 'f0c040'],
  fruit: ['fruit', 'f0503c'],
  rose: ['flower', 'e83a4a'],
  sunflower: ['flower', 'ffc62e'],
  leaf: ['flower', '6ac04a'],
  feather: ['long', 'd8e8ff'],
  shell: ['heart', 'f8c8b0'],
  seashell: ['heart', 'f8c8b0'],
  rock: ['gem', '8a8f98'],
  stone: ['gem', '8a8f98'],
  muffin: ['cake', 'c88a5a'],
  lollipop: ['ball', 'f04ad0'],
  sushi: ['burger', 'fbfbfb'],
  pancake: ['coin', 'e8b060'],
  pie: ['cake', 'd89a50'],
  homework: ['box', 'fbf6ea'],
  food: ['fruit', 'f0a04a'],
  fuel: ['cup', 'e8502e'],
});

export const ITEM_NAMES = Object.keys(ITEMS).map((name) => name.replace('ice c', 'icec'));

const OTHER_WORDS = byWord({
  football: 'soccer',
  candy: 'sweets',
  leaf: 'leaves',
  trash: 'garbage rubbish litter plastic',
  letter: 'mail',
  box: 'boxes',
  rock: 'asteroid asteroids',
});

/** How one counts what has no plural of its own; `%` is its name. */
const COUNTED = byWord({
  'pieces of %': 'cheese sushi food',
  'pots of %': 'honey',
  'cups of %': 'milk lemonade juice coffee',
  'bags of %': 'money popcorn trash',
  'cans of %': 'fuel',
  '% coins': 'gold',
  leaves: 'leaf',
  fruit: 'fruit',
});

export function item(word: string): Item | null {
  const name = singularOf(OTHER_WORDS[word] ?? word, (one) => one in ITEMS);
  const known = ITEMS[name];
  if (!known) return null;
  return {
    name,
    plural: COUNTED[name]?.replace('%', name) ?? pluralOf(name),
    shape: known[0],
    color: known[1],
  };
}

/** Something that no list knows still gets its name; it looks like a ball. */
export function unknownItem(name: string): Item {
  const { plural, color } = unknownCreature(name);
  return { name, plural, shape: name === 'rainbow' ? name : 'ball', color };
}

/** A creature to catch or to save: a small one that stands where a coin would float. */
export function friendItem(look: Look): Item {
  return { ...look, shape: 'friend' };
}
