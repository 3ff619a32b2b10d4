import { isDeepStrictEqual } from 'node:util';
import { type Kind, MEANING, type Settings } from './settings';
import { an } from './talk';
import { addOnsFor } from './web/add-ons';
import { asksForNewGame, changeGame, newGame, titleIn } from './wish';
import { colorName } from './words/colors';
import { creature } from './words/creatures';

const FEWEST = 3;
const MOST = 6;

/** Changes that suit each kind of game. */
export const IDEAS: Record<Kind, string[]> = {
  jump: ['make the level longer', 'add 3 slimes', 'make it night'],
  collect: ['make the world bigger', 'make it snow', 'make the player faster'],
  race: ['add another lap', 'make the kart gold', 'make the rivals faster'],
  shoot: ['add another wave', 'make the zaps pink', 'make it night'],
  maze: ['make the maze bigger', 'add 2 ghosts', 'make the walls orange'],
};
const IDEAS_FOR_PAGES = ['add 10 stars', 'add music', 'add a timer'];

/**
 * A wish in steps, each of which this builder can build after those before it. None when it can do
 * nothing of what is asked. `openGame` is what the application tells of it.
 */
export function planSteps(wish: string, openGame: string): string[] {
  const isNew = !openGame || asksForNewGame(wish);
  const steps = isNew ? newGameSteps(wish) : changeSteps(wish, openGame);
  return steps.slice(0, MOST).map((step) => step.charAt(0).toUpperCase() + step.slice(1));
}

/** The open game, as far as its summary and its last Builds tell. */
export function gameFrom(note: string): Settings {
  const told = [...note.matchAll(/^(?:What it is: (.+)|- "(.+?)".*)$/gm)];
  const [first = '', ...changes] = told.map(([, summary, build]) => summary ?? build!);
  return changes.reduce((game, change) => changeGame(game, change).settings, newGame(first));
}

// ---- A new game: first its heart, then what else it has ----

function newGameSteps(wish: string): string[] {
  const wanted = newGame(wish);
  const title = titleIn(wish);
  const first = `make a game where ${heartOf(wanted)}${title ? `, called ${title}` : ''}`;
  const start = newGame(first);
  const changes = commandsIn(wish).filter((piece) => VERB.test(piece) && !/\bgame\b/i.test(piece));
  return [first, ...withIdeas(start, [...featuresOf(wanted, start), ...changes], FEWEST - 1)];
}

const PLACES: Record<string, string> = {
  snow: ' in the snow',
  desert: ' in the desert',
  candy: ' in candyland',
  space: ' in space',
  lava: ' on a volcano',
  water: ' underwater',
};

/** "a red knight shoots dragons in space": enough to make such a game anew. */
function heartOf({ KIND, HERO, ITEM, ENEMY, DANGER, WORLD }: Settings): string {
  const finds = ITEM.name === 'coin' ? '' : ` and collects ${ITEM.plural}`;
  const does = {
    jump: `jumps over ${DANGER.name}${finds}`,
    collect: `collects ${ITEM.plural}`,
    race: `races against ${ENEMY.plural}${finds}`,
    shoot: `shoots ${ENEMY.plural}${finds}`,
    maze: `looks for ${ITEM.plural} in a maze`,
  }[KIND];
  const usual = creature(HERO.name);
  const color = HERO.coat ?? HERO.color;
  const isPainted = usual && color !== (usual.coat ?? usual.color);
  const hero = isPainted ? `${colorName(color)} ${HERO.name}` : HERO.name;
  return `${an(hero)} ${does}${PLACES[WORLD] ?? ''}`;
}

function featuresOf(wanted: Settings, heart: Settings): string[] {
  const { KIND, ITEM, ITEMS, ENEMY, ENEMIES, LENGTH, HEARTS, PAINT, SECONDS, WEATHER } = wanted;
  const { paint, length } = MEANING[KIND];
  const features: [names: (keyof Settings)[], step: string | false][] = [
    [['ENEMY', 'ENEMIES'], ENEMIES > 0 && `add ${ENEMIES} ${ENEMY.plural}`],
    [['ITEM', 'ITEMS'], `add ${ITEMS} ${ITEM.plural}`],
    [['LENGTH'], `give it ${LENGTH} ${length}`],
    [['HEARTS'], `give me ${HEARTS} hearts`],
    [['SECONDS'], SECONDS > 0 && 'add a timer'],
    [['WEATHER'], WEATHER !== 'none' && `make it ${WEATHER}`],
    [['PAINT'], `make ${paint.replace('your', 'the')} ${colorName(PAINT)}`],
  ];
  return features.flatMap(([names, step]) =>
    step && names.some((name) => !isDeepStrictEqual(wanted[name], heart[name])) ? [step] : [],
  );
}

// ---- Changes to the open game ----

function changeSteps(wish: string, openGame: string): string[] {
  const changes = commandsIn(wish);
  const game = gameFrom(openGame);
  if (openGame.includes('(Web game')) {
    const known = changes.filter(
      (step) => addOnsFor(step).length > 0 || changeGame(game, step).said.length > 0,
    );
    const ideas = IDEAS_FOR_PAGES.slice(0, Math.max(0, FEWEST - known.length));
    return known.length > 0 ? [...new Set([...known, ...ideas])] : [];
  }
  return effective(game, changes).length > 0 ? withIdeas(game, changes, FEWEST) : [];
}

const NEXT_MATTER = /[.,;!?\n]+|\b(?:and then|and also|and|then|also|plus|as well as)\b/i;
const VERB = /^(?:make|add|turn|change|paint|put|give me|remove)\b/i;
const THING = /^(?:\d+|an?|some|more)\b/i;

/** "make the cat faster and the sky pink" asks for two changes; each gets its verb. */
function commandsIn(wish: string): string[] {
  let verb = '';
  return wish
    .split(NEXT_MATTER)
    .map((piece) => piece.trim())
    .filter(Boolean)
    .map((piece) => {
      const own = VERB.exec(piece)?.[0];
      verb = own ?? verb;
      return own ? piece : `${verb || (THING.test(piece) ? 'add' : '')} ${piece}`.trim();
    });
}

/** The changes that have an effect, filled up with ideas until there are `fewest`. */
function withIdeas(game: Settings, changes: string[], fewest: number): string[] {
  const steps = effective(game, [...changes, ...IDEAS[game.KIND]]);
  return steps.slice(0, Math.max(fewest, effective(game, changes).length));
}

/** The changes that this builder understands and that are not there yet, each after those before it. */
function effective(start: Settings, changes: string[]): string[] {
  let game = start;
  return changes.filter((change) => {
    const before = game;
    const { settings, said } = changeGame(before, change);
    game = settings;
    return said.length > 0 && !isDeepStrictEqual(settings, before);
  });
}
