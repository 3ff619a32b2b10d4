import type { Edit } from '../code/edits';
import type { Ask } from '../wish/asks';
import { colorName } from '../words/colors';
import type { Noun } from '../words/noun';
import {
  type Drawing,
  isNumber,
  isSame,
  type Name,
  readScripts,
  type Scripts,
  wordsIn,
} from './read-scripts';

const SIZE = /^(?:size|radius|width|height|w|h|r)$/;
const SPEED = /^(?:speed|velocity)$/;
const PACE = /^(?:[dv][xy]|(?:speed|velocity|vel) [xy])$/;

type Change = (scripts: Scripts, thing: Name) => Edit[];
const GRADES: Record<string, Change> = {
  bigger: (scripts, thing) => resize(scripts, thing, 1.5),
  smaller: (scripts, thing) => resize(scripts, thing, 0.65),
  faster: (scripts, thing) => quicken(scripts, thing, 1.5),
  slower: (scripts, thing) => quicken(scripts, thing, 0.65),
};
/** Who it may be that one plays. */
const HEROES = ['player', 'hero', 'character', 'ship', 'bird', 'paddle', 'basket'];
/** Bigger ones would close the way. */
const STAND_STILL = /^(?:platform|wall|block|brick|tile|ground|floor|pipe|obstacle|maze|gap)$/;

/**
 * "make the ball red", "make the paddle bigger": what the game's author named after just that thing. All else
 * stays as it is: after one wrong guess nobody can play any more.
 */
export function changeThing(page: string, ask: Ask): { edits: Edit[]; said: string } | null {
  if ((ask.act !== 'paint' && ask.act !== 'add' && ask.act !== 'grade') || !ask.what) return null;
  const { what } = ask;
  // "a gold paddle"
  const color = ask.act === 'paint' ? ask.color : ask.act === 'add' && !ask.adds && what.color;
  const how = color ? colorName(color) : ask.act === 'grade' ? ask.how : '';
  const change: Change | undefined = color
    ? (scripts, thing) => repaint(scripts, thing, color)
    : GRADES[how];
  const scripts = change ? readScripts(page) : null;
  const thing = scripts && thingIn(scripts, what);
  const edits = change && thing ? change(scripts, thing) : [];
  if (edits.length === 0) return null;
  const word = /^(?:he|him|she|her)$/.test(what.word) ? 'player' : what.word;
  const who = word === 'me' ? 'You are' : `The ${word} ${what.isOne ? 'is' : 'are'}`;
  return { edits, said: `${who} ${how} now.` };
}

/** What can be asked of the game's own things, one wish for each. */
export function wishesFor(page: string): string[] {
  const scripts = readScripts(page);
  if (!scripts) return [];
  // `ball.x`: a name alone may be that of a step of the game.
  const things = scripts.drawings.flatMap(({ names }) =>
    names.flatMap(([first, second]) => (first && second === 'x' ? first : [])),
  );
  return [...new Set(things)].flatMap((thing) => {
    const how = ['bigger', 'faster'].find((each) => GRADES[each]!(scripts, [thing]).length > 0);
    const color = repaint(scripts, [thing], 'ff0000').length > 0 && 'blue';
    return how || color ? `make the ${thing} ${how ?? color}` : [];
  });
}

function thingIn({ sets, drawings }: Scripts, { word, part }: Noun): Name | null {
  if (part !== 'hero') return wordsIn(word);
  const all = [...sets.map(({ name }) => name), ...drawings.map(({ by }) => by)];
  const hero = HEROES.find((one) => all.some(([first]) => first === one));
  return hero ? [hero] : null;
}

function isOf(thing: Name, { by, names }: Drawing): boolean {
  return isSame(by, thing) || names.some((name) => /^[xy]$/.test(restOf(name, thing)));
}

/** What a name says of a thing: "radius" of `ball.radius`, "color" of `COLORS.ball`; nothing when it says more. */
function restOf(name: Name, thing: Name): string {
  const rest = name.filter((word) => !thing.includes(word));
  return rest.length === 1 && name.length === thing.length + 1 ? rest[0]! : '';
}

/** Changes its colour, where it has only one, and nothing else has the same. */
function repaint({ sets, drawings }: Scripts, thing: Name, color: string): Edit[] {
  const own = drawings.filter((drawing) => isOf(thing, drawing));
  const fills = own.filter(({ how }) => how === 'fill');
  // The edge of what is filled may stay as it is; letters, pictures and bare lines show no other colour.
  const isFilled = (names: Name[]) => fills.some((fill) => `${fill.names}` === `${names}`);
  if (!own.every(({ how, names }) => how === 'fill' || (how === 'edge' && isFilled(names))))
    return [];
  const nodes = fills.flatMap(({ color: each }) =>
    // `ball.color` and `COLORS.ball` are set elsewhere.
    each && restOf(each.from, thing) === 'color'
      ? sets.filter(({ name }) => isSame(name, each.from)).map(({ value }) => value.node)
      : each?.node,
  );
  const texts = nodes.filter((node) => node?.type === 'Literal');
  const isOnly =
    texts.length === nodes.length &&
    new Set(texts.map(({ value }) => value)).size === 1 &&
    !drawings.some((each) => nodes.includes(each.color?.node) && !own.includes(each));
  if (!isOnly) return [];
  const text = `#${color}`;
  return [...new Set(texts)].map(({ start, end }) => ({ at: start + 1, end: end - 1, text }));
}

/** Changes the size that the game draws it with and reckons with. */
function resize(scripts: Scripts, thing: Name, factor: number): Edit[] {
  const own = scripts.drawings.filter((drawing) => isOf(thing, drawing));
  // What is drawn with other numbers stays as big as it is.
  const isDrawn = own.every(({ names }) => names.some((name) => SIZE.test(restOf(name, thing))));
  if (own.length === 0 || !isDrawn || STAND_STILL.test(thing.join())) return [];
  const edits = scale(scripts, thing, SIZE, factor);
  return edits.length > 0 ? [...edits, ...feetLeft(scripts, thing, factor)] : [];
}

function quicken(scripts: Scripts, thing: Name, factor: number): Edit[] {
  const { sets, reckons, pauses } = scripts;
  // Who turns only where a tile begins would miss it.
  const isOnTiles = reckons.some(
    ({ operator, name }) => operator === '%' && /^[xy]$/.test(restOf(name, thing)),
  );
  // More of a pause is slower.
  const isPause = pauses.some((name) => SPEED.test(restOf(name, thing)));
  if (isOnTiles || isPause) return [];
  const hasSteps = sets.some(
    ({ name, value }) =>
      /^[dv][xy]$/.test(restOf(name, thing)) &&
      !isNumber(value.node, 0) &&
      !SPEED.test(restOf(value.from, thing)),
  );
  const edits = hasSteps ? [] : scale(scripts, thing, SPEED, factor);
  return edits.length > 0 ? edits : hurry(scripts, thing, factor);
}

/** Changes the numbers that are called so, if they are all known and say nothing else. */
function scale({ sets, reckons }: Scripts, thing: Name, called: RegExp, factor: number): Edit[] {
  const isIt = (name: Name) => called.test(restOf(name, thing));
  const found = sets.filter(({ name }) => isIt(name));
  // Things may stand side by side, or go on after so much time.
  const isMore = reckons.some(
    ({ operator, name, other }) =>
      isIt(name) &&
      ((/[*%]/.test(operator) && /^(?:Identifier|Member)/.test(other.type)) ||
        (/[<>]/.test(operator) && other.type === 'BinaryExpression')),
  );
  if (isMore || !found.every(({ value }) => isNumber(value.node) || isIt(value.from))) return [];
  return found.flatMap(({ value: { node } }) =>
    isNumber(node) ? { at: node.start, end: node.end, text: `${scaled(node.value, factor)}` } : [],
  );
}

/** Lets it go further at each step. Whoever falls would jump higher, too: they only walk faster. */
function hurry({ adds }: Scripts, thing: Name, factor: number): Edit[] {
  const isPace = (name: Name) =>
    isSame(name.slice(0, thing.length), thing) && PACE.test(name.slice(thing.length).join(' '));
  const pushes = adds.filter(({ name }) => isPace(name));
  const down = pushes.filter(({ name }) => name.at(-1)!.endsWith('y'));
  const falls =
    down.length > 0 &&
    (down.length === pushes.length || down.some(({ names }) => names.flat().includes('gravity')));
  if (falls && !HEROES.includes(thing.join())) return [];
  return adds
    .filter(
      ({ name, value, names }) =>
        (falls ? /^x$/ : /^[xy]$/).test(restOf(name, thing)) &&
        names.some(isPace) &&
        (value.type !== 'BinaryExpression' || value.operator === '*'),
    )
    .map(({ value: { end } }) => ({ at: end, end, text: ` * ${factor}` }));
}

function scaled(value: number, factor: number): number {
  const next = value * factor;
  return value >= 3 && Number.isInteger(value) ? Math.round(next) : Number(next.toFixed(2));
}

/** Whoever stands on the ground goes on standing on it: what is taller begins further up. */
function feetLeft({ sets, reckons }: Scripts, thing: Name, factor: number): Edit[] {
  const heights = sets
    .filter(({ name }) => /^h(?:eight)?$/.test(restOf(name, thing)))
    .flatMap(({ value: { node } }) => (isNumber(node) ? node.value : []));
  const [height = 0, ...others] = new Set(heights);
  const taller = scaled(height, factor) - height;
  if (others.length > 0 || taller === 0) return [];
  const places = [
    ...sets.map(({ name, value }) => ({ name, node: value.node })),
    ...reckons
      .filter(({ operator }) => /[<>]/.test(operator))
      .map(({ name, other }) => ({ name, node: other })),
  ];
  return places.flatMap(({ name, node }) =>
    restOf(name, thing) === 'y' && isNumber(node) && node.value > 2 * height
      ? { at: node.start, end: node.end, text: `${node.value - taller}` }
      : [],
  );
}
