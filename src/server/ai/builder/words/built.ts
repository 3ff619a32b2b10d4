import { byWord } from './word-list';

/** What `parts/built.gd` can put up in a game, by the words for it. */
const NAMES: Record<string, string> = {
  house:
    'house houses cabin cottage hut farmhouse barn stable kennel doghouse building buildings village school schools hospital hotel church museum',
  igloo: 'igloo igloos',
  fountain: 'fountain fountains',
  slide: 'slide slides',
  campfire: 'campfire campfires bonfire bonfires',
  bridge: 'bridge bridges arch',
  castle: 'castle castles palace tower towers sandcastle sandcastles',
  pool: 'pool pools pond ponds lake swimming-pool',
  tent: 'tent tents camp',
  rainbow: 'rainbow rainbows',
  clouds: 'cloud clouds',
  trampoline: 'trampoline trampolines',
};

const BY_WORD = byWord(NAMES);

/** What stands for a word; nothing when none of these does. */
export function builtName(word: string): string | undefined {
  return BY_WORD[word.replace('swimming pool', 'pool')];
}
