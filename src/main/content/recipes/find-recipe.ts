import type { Recipe } from './recipe';

/** Well-known games, as children type them, and the whole game of ours that comes nearest. */
const ALIASES: readonly [phrases: RegExp, id: string][] = [
  [/\b(?:mine ?craft|minecraf|craft ?world|terraria)\b/i, 'block_world'],
  [
    /\b(?:fort ?nite|pubg|free ?fire|apex|warzone|battle ?royale|last (?:one|man) standing)\b/i,
    'battle_royale',
  ],
  [
    /\b(?:among ?us|amogus|impost[eo]r|sus|murder ?mystery|mm2|hide (?:and|n|&) ?seek|hide ?n ?seek)\b/i,
    'hide_seek',
  ],
  [/\b(?:bloons|btd|tds|tower ?defen[sc]e|tower ?battles)\b/i, 'tower_defense'],
  [
    /\b(?:pet ?sim[a-z]*|adopt ?me|egg ?hatch[a-z]*|hatch(?:ing)? eggs?|pet collect[a-z]*)\b/i,
    'pet_sim',
  ],
  [
    /\b(?:tycoon ?game|(?:whole|full) tycoon|tycoon template|(?:lumber|restaurant|theme ?park) ?tycoon)\b/i,
    'tycoon_game',
  ],
  [/\b(?:freeze ?tag|tag game|play tag|you['’]?re it|it game)\b/i, 'tag_game'],
  [
    /\b(?:tower ?of ?hell|toh|obby ?game|(?:whole|full) obby|parkour ?game|mega ?obby|mega fun ?obby|escape ?obby)\b/i,
    'obby_game',
  ],
];

/** Less than half of the words in common is no match. */
const GOOD_ENOUGH = 0.5;

/** Finds one of these recipes by a loose name: "Coins", "kill-brick", "lava", "a red door". */
export function findRecipe(recipes: readonly Recipe[], name: string): Recipe | undefined {
  const wanted = name.trim().toLowerCase();
  const id = wanted.replace(/[\s-]+/g, '_');
  const alias = aliasFor(name);
  return (
    recipes.find((recipe) => recipe.id === id || recipe.id === singular(id)) ??
    recipes.find((recipe) => recipe.id === alias) ??
    bestMatch(recipes, wanted)
  );
}

export function aliasFor(name: string): string | undefined {
  return ALIASES.find(([phrases]) => phrases.test(name))?.[1];
}

function bestMatch(recipes: readonly Recipe[], wanted: string): Recipe | undefined {
  const query = words(wanted);
  if (query.length === 0) return undefined;
  let best: Recipe | undefined;
  let bestScore = 0;
  for (const recipe of recipes) {
    const { tags, title, id } = recipe;
    const known = new Set(words([...tags, title, id.replaceAll('_', ' ')].join(' ')));
    const hits = query.filter((word) => known.has(word) || known.has(singular(word))).length;
    const score = (tags.includes(wanted) ? 2 : 0) + hits / query.length;
    // The earlier one wins a tie.
    if (score > bestScore) [best, bestScore] = [recipe, score];
  }
  return bestScore >= GOOD_ENOUGH ? best : undefined;
}

function words(text: string): string[] {
  return text
    .toLowerCase()
    .split(/[^a-z0-9]+/)
    .filter((word) => word.length > 1);
}

function singular(word: string): string {
  return word.replace(/s$/, '');
}
