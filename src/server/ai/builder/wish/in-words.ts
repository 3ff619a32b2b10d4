/*
 * Turns a game's settings into one English sentence: the hero with an article, what he does in
 * this kind of game, and the place. Items and enemies are first joined into phrases, which the
 * wording for each kind then shares.
 */
import { an } from '../replies/talk';
import type { Settings } from '../settings';
import { colorName } from '../words/colors';
import { creature, type Look } from '../words/creatures';
import type { Item } from '../words/items';

/**
 * Each phrase brings its own leading space, as it is joined straight onto the sentence; a world
 * without an entry adds nothing.
 */
const PLACES: Record<string, string> = {
  snow: ' in the snow',
  desert: ' in the desert',
  candy: ' in candyland',
  space: ' in space',
  lava: ' on a volcano',
  water: ' underwater',
};

const BALL_GAMES = {
  goal: 'plays soccer',
  keeper: 'is the goalkeeper',
  hoop: 'plays basketball',
  pins: 'goes bowling',
};

/** "a red knight shoots dragons in space": enough to make such a game anew. */
export function inWords(settings: Settings): string {
  const { KIND, HERO, ITEMS, ENEMIES, DANGER, WORLD, TARGET, LEARN, WEAPON } = settings;
  const all = (groups: (Look | Item)[]) => groups.map(manyOf).join(' and ');
  const things = all(ITEMS);
  // Only the first word is inflected, and only the first item counts; without a deed this is
  // undefined and the wordings below fall back to their own verb.
  const deed = ITEMS[0]?.deed?.does.replace(/^\w+/, thirdPerson);
  const foes = all(ENEMIES);
  const finds = things === 'coins' ? '' : ` and collects ${things}`;
  const flees = foes && foes !== 'ghosts' ? ` and runs away from ${foes}` : '';
  // All six wordings are built before KIND picks one, so each must work with any settings, even
  // with no enemies.
  const does = {
    jump: `jumps over ${DANGER.name}${finds}`,
    collect: LEARN.about
      ? `practises ${LEARN.about}${flees}`
      : `${deed ?? 'collects'} ${things}${flees}`,
    race: `races against ${foes}${finds}`,
    shoot: `${/^(?:shoot|fire)/.test(WEAPON.does) ? 'shoots' : 'fights'} ${foes}${finds}`,
    maze: `${deed ?? 'looks for'} ${things} in a maze${flees}`,
    ball: BALL_GAMES[TARGET] + (foes && ` against ${foes}`),
  }[KIND];
  const usual = creature(HERO.name);
  const color = HERO.coat ?? HERO.color;
  // The colour is said only if it differs from the creature's usual one; a hero unknown to
  // creature() gets none.
  const isPainted = usual && color !== (usual.coat ?? usual.color);
  const hero = isPainted ? `${colorName(color)} ${HERO.name}` : HERO.name;
  return `${an(hero)} ${does}${PLACES[WORLD] ?? ''}`;
}

/** "washes", "carries", "feeds" */
function thirdPerson(verb: string): string {
  // "carry" becomes "carries", but "play" has a vowel before its y and becomes "plays".
  return /[^aeiou]y$/.test(verb)
    ? verb.replace(/y$/, 'ies')
    : `${verb}${/(?:sh|ch|s|x)$/.test(verb) ? 'es' : 's'}`;
}

/** "honey" for "pots of honey". */
function manyOf({ name, plural }: Look | Item): string {
  return / /.test(plural) && !/ /.test(name) ? name : plural;
}
