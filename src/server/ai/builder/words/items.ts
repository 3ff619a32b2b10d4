import { type Look, pluralOf, singularOf, unknownCreature } from './creatures';
import type { Deed } from './deeds';
import looks from './items.json';
import { byWord, wordList } from './word-list';

/** A thing to collect; `parts/things.gd` draws its shape. */
export interface Item extends Partial<Omit<Look, 'name' | 'plural' | 'color'>> {
  name: string;
  plural: string;
  shape: string;
  color: string;
  /** It comes from above. */
  falls?: boolean;
  /** It is not there to be found, but waits for the hero to do this. */
  deed?: Deed;
  /** "eat": what one does with it where it lies about; else one collects it. */
  verb?: string;
}

/** All things by their looks: shape and colour. */
const ITEMS = wordList<string>({
  ...byWord(looks),
  'ice cream': 'cake fbe0f0',
  'bowling ball': 'football 3a3fa0',
  'golf ball': 'football ffffff',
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
  'pieces of %': 'cheese sushi food toast lasagna meat bacon coal garlic seaweed bubblegum',
  'pots of %': 'honey soup stew porridge ramen spaghetti pasta rice cereal',
  'cups of %': 'milk lemonade juice coffee tea cocoa soda cola yogurt',
  'bags of %': 'money popcorn trash fries chips crisps corn',
  'cans of %': 'fuel',
  '% coins': 'gold',
  leaves: 'leaf',
  fruit: 'fruit',
});

export function item(word: string): Item | null {
  const name = singularOf(OTHER_WORDS[word] ?? word, (one) => one in ITEMS);
  const [shape, color] = ITEMS[name]?.split(' ') ?? [];
  if (!shape || !color) return null;
  return {
    name,
    plural: COUNTED[name]?.replace('%', name) ?? pluralOf(name),
    shape,
    color,
  };
}

/** Something that no list knows still gets its name; it looks like a ball. */
export function unknownItem(name: string): Item {
  const { plural, color } = unknownCreature(name);
  return { name, plural, shape: name === 'rainbow' ? name : 'ball', color };
}

/** A creature to catch or to save: a small one that stands where a coin would float, and hurts nobody. */
export function friendItem({ mood: _, ...look }: Look): Item {
  return { ...look, shape: 'friend' };
}
