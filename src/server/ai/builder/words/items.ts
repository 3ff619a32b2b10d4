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
  /** "eat": what one does with it where it lies about; else one collects it. */
  verb?: string;
}

/** All things by their looks: shape and colour. */
const ITEMS = wordList<string>({
  ...byWord({
    'coin ffc62e': 'coin treasure gold money medal penny dollar badge token bell trophy',
    'star ffd23c': 'star firework sparkler comet',
    'heart f0455a': 'heart',
    'gem 45b8f0': 'gem sapphire',
    'gem 8fe3ff': 'diamond icicle',
    'gem b87af5': 'crystal amethyst',
    'gem e8324a': 'ruby',
    'gem 3cc86a': 'emerald',
    'gem f07ae0': 'jewel kite',
    'fruit e8323c': 'apple pomegranate pepper',
    'fruit ff9a2a': 'orange tangerine clementine mandarin apricot nectarine',
    'fruit d8203a': 'cherry',
    'fruit f03a50': 'strawberry raspberry cranberry',
    'fruit 5a5ae8': 'berry blueberry blackberry',
    'fruit f0402a': 'tomato radish',
    'fruit f58a20': 'pumpkin',
    'long ff8a2a': 'carrot',
    'banana ffdb3a': 'banana boomerang croissant',
    'banana f7efb0': 'moon',
    'fish 4aa8e8': 'fish',
    'bone fbf3df': 'bone skull',
    'flower ff7ab8': 'flower tulip lotus orchid lavender blossom carnation bouquet',
    'mushroom e83a3a': 'mushroom toadstool',
    'key ffc62e': 'key',
    'donut ff8ac2': 'donut doughnut',
    'donut f0c04a': 'pizza',
    'coin b9783f': 'cookie cracker brownie biscuit nugget',
    'cake ff9ccf': 'cake cupcake pastry eclair macaron macaroon cheesecake pudding',
    'ball fbf0dc': 'egg',
    'football f0503c': 'ball',
    'football f6f7fa': 'football',
    'basketball f08a3c': 'basketball',
    'puck 2a2a34': 'puck',
    'ball 3a3f58': 'fly',
    'ball f7f3fb': 'pearl eyeball snowball',
    'ball 5ce1ff': 'orb',
    'ball ff5aa8': 'candy sweet gumball jellybean bubblegum marshmallow',
    'ball f04a5a': 'balloon yoyo',
    'fruit 9a6a3a': 'acorn nut peanut walnut almond hazelnut chestnut pistachio pinecone',
    'coin ffcf4a': 'cheese chips crisps nacho butter',
    'cake e84a5a': 'present gift',
    'star d8f0ff': 'snowflake',
    'gem a04af0': 'potion',
    'pot f5a623':
      'honey soup stew porridge ramen spaghetti pasta noodle vase teapot bucket jam ketchup mustard oatmeal salad jar bowl',
    'cup fbfbfb': 'milk milkshake yogurt cup bottle',
    'cup ffe45a': 'lemonade',
    'cup ff9a3a': 'juice smoothie soda cola',
    'cup 7a4a2a': 'coffee cocoa tea mug',
    'cup fbeeb0': 'popcorn fries rice cereal',
    'burger 7a4426': 'burger hamburger',
    'hotdog c8503a': 'hotdog bacon sausage ham',
    'burger ffcf4a': 'cheeseburger',
    'burger 7ac04a': 'sandwich taco burrito kebab falafel',
    'box c89a62': 'package parcel box suitcase toolbox lunchbox',
    'box fbf6ea':
      'letter homework envelope newspaper sticker ticket pillow blanket dice stamp soap towel',
    'box 3a6fd0': 'book notebook diary comic dictionary laptop radio phone tablet calculator',
    'box f0503c': 'toy pinata eraser battery',
    'box c8583a': 'brick',
    'box 6a7a6a': 'trash',
    'fruit c8a060': 'potato onion garlic dumpling turnip',
    'gem fbf6ea': 'tooth',
    'long 6ac04a':
      'vegetable cucumber zucchini courgette celery asparagus broccoli cactus pea pickle leek',
    'bone e0a868': 'treat steak meat drumstick',
    'donut ffc62e': 'ring bagel',
    'ball b8ecff': 'bubble marble',
    'ball 8ac04a': 'fart snot',
    'coin f4f4f8': 'plate',
    'ball 7a5236': 'coconut meatball cannonball',
    'fruit ffe03a': 'lemon grapefruit',
    'fruit b8d84a': 'pear kiwi avocado booger',
    'fruit ffb088': 'peach brain',
    'fruit ffa83a': 'mango papaya guava',
    'fruit 8a4ac0': 'grape plum fig eggplant aubergine beetroot lychee',
    'fruit 5ab84a': 'melon cabbage lettuce cauliflower lime olive',
    'fruit 3a9a4a': 'watermelon',
    'long f0c040': 'pineapple corn',
    'fruit f0503c': 'fruit',
    'flower e83a4a': 'rose',
    'flower ffc62e': 'sunflower dandelion daffodil buttercup marigold',
    'flower 6ac04a': 'leaf clover shamrock seaweed spinach herb',
    'long d8e8ff': 'feather',
    'heart f8c8b0': 'shell seashell clam oyster',
    'gem 8a8f98': 'rock stone pebble boulder meteorite coal',
    'cake c88a5a': 'muffin poop poo',
    'ball f04ad0': 'lollipop lolly popsicle',
    'burger fbfbfb': 'sushi',
    'coin e8b060': 'pancake waffle tortilla crepe pretzel',
    'cake d89a50': 'pie toast lasagna bread loaf',
    'fruit f0a04a': 'food',
    'cup e8502e': 'fuel',
    'banana f0503c': 'sock horseshoe',
    'drop ffb13a': 'candle lightbulb',
    'tool f0503c':
      'wrench screwdriver pencil crayon pen paintbrush lipstick marker spoon fork scissors toothbrush',
  }),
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

/** A creature to catch or to save: a small one that stands where a coin would float. */
export function friendItem(look: Look): Item {
  return { ...look, shape: 'friend' };
}
