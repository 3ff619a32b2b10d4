import type { Edit } from '../code/edits';
import type { Ask } from '../wish/asks';
import { areOrIs } from '../wish/crowds';
import { COLORS, colorName } from '../words/colors';
import { isEnglish } from '../words/english';
import { drawingsOf, redraw, repaint, resizeLetters, restOf, SIZE } from './drawings';
import { numbersCalled, scaled, scaleValue } from './numbers';
import { readScripts } from './read-scripts';
import { isNumber, isSame, type Name, type Scripts } from './script-facts';
import { resizeStyle, restyle, restyleButton, shownIn, styledIn } from './styles';
import { HEROES, shownThing, thingIn } from './things';

const SPEED = /^(?:speed|velocity)$/;
const PACE = /^(?:[dv][xy]|(?:speed|velocity|vel) [xy])$/;

const FACTORS: Record<string, number> = {
  bigger: 1.5,
  smaller: 0.65,
  faster: 1.5,
  slower: 0.65,
  longer: 1.5,
  shorter: 0.65,
};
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
  if (!color && !FACTORS[how]) return null;
  const scripts = readScripts(page);
  const thing = scripts && thingIn(scripts, what);
  const styled = styledIn(page, what);
  const shown = scripts && shownThing(scripts, what);
  // `fishSpeed` is about the fish, and so is the picture of one that is called `school[i]`.
  const edits =
    [thing, shown]
      .map((each) => (scripts && each ? changed(page, scripts, each, how, color || null) : []))
      .find(({ length }) => length > 0) ?? [];
  if (edits.length === 0 && color) edits.push(...restyleButton(page, what.word, color));
  if (edits.length === 0 && styled && color) edits.push(...restyle(page, styled, color));
  else if (edits.length === 0 && styled && !/^(?:fast|slow)er$/.test(how))
    edits.push(...resizeStyle(page, styled, FACTORS[how]!));
  // A worm that begins with one part alone
  const isShortest =
    scripts && thing && edits.length === 0 && FACTORS[how]! < 1 && !/^slower$/.test(how)
      ? lengthen(page, scripts, thing, true).length > 0
      : false;
  if (isShortest) return { edits, said: `The ${what.word} cannot begin any ${how}.` };
  if (edits.length === 0) return null;
  const word = /^(?:he|him|she|her)$/.test(what.word) ? 'player' : what.word;
  const who = word === 'me' ? 'You are' : `The ${word} ${areOrIs(what)}`;
  return { edits, said: `${who} ${how} now.` };
}

function changed(
  page: string,
  scripts: Scripts,
  thing: Name,
  how: string,
  color: string | null,
): Edit[] {
  if (color) return repaint(page, scripts, thing, color);
  const factor = FACTORS[how]!;
  if (/^(?:fast|slow)er$/.test(how)) return quicken(scripts, thing, factor);
  const edits = lengthen(page, scripts, thing, factor > 1);
  if (edits.length > 0) return edits;
  edits.push(...resize(scripts, thing, factor, /^(?:long|short)er$/.test(how)));
  if (edits.length > 0 || STAND_STILL.test(thing.join())) return edits;
  // `ctx.font = bunny.size + 'px serif'`
  const size = new RegExp(`\\b${thing.join('')}\\.size\\b`, 'i');
  const isInFont = drawingsOf(scripts, thing).some(
    ({ font }) => font && size.test(page.slice(font.node.start, font.node.end)),
  );
  if (isInFont) return scale(scripts, thing, /^size$/, factor);
  const letters = resizeLetters(page, scripts, thing, factor);
  return letters.length > 0 ? letters : redraw(page, scripts, thing, factor > 1 ? 1.4 : 0.7);
}

/** `snake = [{ x: 5, y: 5 }]` moves on by a new head: more parts at its start stretch out by themselves. */
function lengthen(page: string, { lists, runs }: Scripts, thing: Name, isMore: boolean): Edit[] {
  const isMoving =
    runs.some(({ name }) => name === 'unshift') && runs.some(({ name }) => name === 'pop');
  const own = lists.filter(
    ({ name, node }) => isSame(name, thing) && node.elements[0]?.type === 'ObjectExpression',
  );
  if (!isMoving) return [];
  return own.flatMap(({ node: { elements } }) => {
    const { start, end } = elements.at(-1)!;
    if (isMore) return { at: end, end, text: `, ${page.slice(start, end)}`.repeat(3) };
    const left = elements[Math.ceil(elements.length / 2) - 1]!;
    return left.end < end ? { at: left.end, end, text: '' } : [];
  });
}

/** What can be asked of the game's own things, one wish for each. */
export function wishesFor(page: string): string[] {
  const scripts = readScripts(page);
  if (!scripts) return [];
  // `ball.x`: a name alone may be that of a step of the game.
  const things = scripts.drawings.flatMap(({ names }) =>
    names.flatMap(([first, second]) => (first && second === 'x' && isEnglish(first) ? first : [])),
  );
  const drawn = [...new Set(things)].flatMap((thing) => {
    const how = ['bigger', 'faster', 'blue'].find(
      (each) => changed(page, scripts, [thing], each, COLORS[each] ?? null).length > 0,
    );
    return how ? `make the ${thing} ${how}` : [];
  });
  return [...drawn, ...shownIn(page).map((thing) => `make the ${thing} bigger`)];
}

/** Changes the size that the game draws it with and reckons with. */
function resize(scripts: Scripts, thing: Name, factor: number, isLength: boolean): Edit[] {
  // What is drawn with other numbers stays as big as it is.
  const isDrawn = drawingsOf(scripts, thing).some(({ names }) =>
    names.some((name) => SIZE.test(restOf(name, thing))),
  );
  if (isDrawn && factor > 1 && /^(?:platform|ground)$/.test(thing.join()))
    return scale(scripts, thing, WIDE, 1.25);
  if (!isDrawn || STAND_STILL.test(thing.join())) return [];
  const side = isLength ? longSide(scripts, thing) : null;
  if (side) return scale(scripts, thing, side, factor);
  const edits = scale(scripts, thing, SIZE, factor);
  return edits.length > 0 ? [...edits, ...feetLeft(scripts, thing, factor)] : [];
}

/** A paddle that stands upright is long from top to bottom. */
function longSide(scripts: Scripts, thing: Name): RegExp | null {
  const [wide = 0, high = 0] = [WIDE, HIGH].map(
    (side) => numbersCalled(scripts, (name) => side.test(restOf(name, thing)))[0]?.value,
  );
  return wide === high ? null : wide > high ? WIDE : HIGH;
}
const [WIDE, HIGH] = [/^w(?:idth)?$/, /^h(?:eight)?$/];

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
  if (edits.length > 0) return edits;
  const further = hurry(scripts, thing, factor);
  return further.length > 0 ? further : stride(scripts, thing, factor);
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

/** `if (keys.ArrowLeft) player.vx = -moveSpeed`: how far a key takes whoever one plays. */
function stride(scripts: Scripts, thing: Name, factor: number): Edit[] {
  const own = scripts.steps.filter(
    ({ name, axis, by }) =>
      isSame(name, thing) &&
      /^[vd]?x$/.test(axis) &&
      !isNumber(by.node, 0) &&
      by.node.type !== 'CallExpression',
  );
  const edits = own.flatMap(({ by }) => scaleValue(scripts, by, factor));
  return [...new Map(edits.map((edit) => [edit.at, edit])).values()];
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
