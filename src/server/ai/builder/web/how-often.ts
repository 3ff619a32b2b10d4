import type { AnyNode, ArrayExpression } from 'acorn';
import type { Edit } from '../code/edits';
import type { Ask } from '../wish/asks';
import { nounIn } from '../words/noun';
import { countersIn } from './counters';
import { drawingsOf } from './drawings';
import { numberIn, put, scaleValue } from './numbers';
import { BRINGS, readScripts } from './read-scripts';
import { isSame, type Name, type Rhythm, type Scripts, wordsIn } from './script-facts';
import { calledIn, thingIn } from './things';

/** Steps of the game itself, such as its pictures, follow each other that fast. */
const SHORTEST = 100;
const ME = nounIn('me')!;

/**
 * "more rocks", "too many aliens", "no bombs": how often the game brings another one, or how many it has. What it
 * brings is its own, and takes part in it.
 */
export function changeHowOften(page: string, ask: Ask): { edits: Edit[]; said: string } | null {
  if ((ask.act !== 'add' && ask.act !== 'remove') || ask.what.part === 'hero') return null;
  const { word, amount, isOne } = ask.what;
  const scripts = readScripts(page);
  if (!scripts) return null;
  const comes = (name: Name) => scripts.comes.some(({ who }) => isSame(who, name));
  const thing = thingIn(scripts, ask.what) ?? calledIn(ask.what, comes);
  if (!thing) return null;
  // The parts of a worm come and go, and it stays one.
  const isHero = isSame(thing, thingIn(scripts, ME) ?? []);
  const found = isHero ? null : rhythmOf(scripts, thing);
  // `squares[i + 1]` would be missed where there are fewer.
  const called = scripts.declared.find(({ name }) => isSame(name, thing))?.word ?? thing[0];
  const isBoard = new RegExp(`\\b${called}\\[(?!\\w+\\])`).test(page);
  const rhythm = isBoard && found?.how === 'most' ? null : found;
  const isMore = !/^(?:fewer|half|only|none)$/.test(amount ?? '');
  const list = scripts.lists.find(
    ({ name, node }) => isSame(name, thing) && node.elements[0]?.type === 'ObjectExpression',
  );
  if (ask.act === 'remove') {
    // The others come just as often without them.
    const gone = rhythm?.how === 'chance' ? scaleValue(scripts, rhythm, 0) : [];
    // Whoever takes one of them out would find none.
    const isAsked = new RegExp(`\\b${called}(?:\\[|\\.length\\b)|[(,]\\s*${called}\\s*[),]`).test(
      page,
    );
    const edits = list && gone.length === 0 && !isAsked ? [put(list.node, '[]')] : gone;
    return edits.length > 0 ? { edits, said: `There are no ${word} any more.` } : null;
  }
  if (list && !rhythm && !isHero) {
    const edits = isMore ? [copies(page, list.node)] : fewerOf(list.node);
    return { edits, said: `There are ${isMore ? 'more' : 'fewer'} ${word} now.` };
  }
  const edits = rhythm ? changed(scripts, rhythm, isMore ? 1.5 : 0.65) : [];
  if (!rhythm || edits.length === 0) {
    // "more money" is no other coin.
    if (countersIn(scripts, thing).length > 0) return null;
    const isOwn = isSame(wordsIn(word), thing) || !isOne;
    const isSeen =
      drawingsOf(scripts, thing).length > 0 ||
      new RegExp(`\\bid=["']${thing.join('-?')}["']`, 'i').test(page);
    // `this.ghosts.push(…)`
    const isList = new RegExp(`\\b${thing.join('')}s(?:\\.push\\b| = \\[)`, 'i').test(page);
    const isOnly =
      isOwn && isMore && (!amount || amount === 'more') && isSeen && !isList && !ask.what.part;
    return isOnly
      ? {
          edits: [],
          said: `This game knows only one ${thing.join(' ')}, and I cannot bring another one into it.`,
        }
      : null;
  }
  const many = isOne && !word.endsWith('s') ? `${word}s` : word;
  const said = /^(?:most|each)$/.test(rhythm.how)
    ? `There are ${isMore ? 'more' : 'fewer'} ${many} now.`
    : `${many[0]!.toUpperCase()}${many.slice(1)} come ${isMore ? 'more' : 'less'} often now.`;
  return { edits, said };
}

/** `[{ x: 250, y: 90 }]`: another one beside each. */
function copies(page: string, { elements }: ArrayExpression): Edit {
  const end = elements.at(-1)!.end;
  const text = elements.flatMap((each) => {
    if (each?.type !== 'ObjectExpression') return [];
    const numberOf = (key: RegExp) =>
      each.properties.flatMap((own) =>
        own.type === 'Property' && own.key.type === 'Identifier' && key.test(own.key.name)
          ? (numberIn(own.value) ?? [])
          : [],
      )[0];
    const [x, width] = [numberOf(/^x$/), numberOf(/^(?:w|width|size)$/)];
    const own = page.slice(each.start, each.end);
    if (!x) return `, ${own}`;
    const at = x.start - each.start;
    return `, ${own.slice(0, at)}${x.value + (width?.value ?? 25) + 20}${own.slice(at + x.end - x.start)}`;
  });
  return { at: end, end, text: text.join('') };
}

/** Without every third of a list. */
function fewerOf({ elements }: ArrayExpression): Edit[] {
  return elements.flatMap((each, i) => {
    const next = elements[i + 1];
    return each && next && i % 3 === 1 ? { at: each.start, end: next.start, text: '' } : [];
  });
}

function changed(scripts: Scripts, rhythm: Rhythm, factor: number): Edit[] {
  const { how, from } = rhythm;
  if (how === 'each') {
    const list = scripts.lists.find(({ name }) => isSame(name, from));
    return list && factor < 1 ? fewerOf(list.node) : [];
  }
  // The longer the pause, the fewer come.
  const by = /^(?:timer|pause|steps)$/.test(how) ? Number((1 / factor).toFixed(2)) : factor;
  return scaleValue(scripts, rhythm, by, how === 'steps' || how === 'most');
}

/** What decides how many of them there are; null where that is not clear. */
export function rhythmOf(scripts: Scripts, thing: Name): Rhythm | null {
  const comes = scripts.comes.filter(
    ({ who, in: by }) =>
      isSame(who, thing) || (BRINGS.test(by) && wordsIn(by).includes(thing.at(-1)!)),
  );
  const found = comes.flatMap(({ in: by, rhythm }) => rhythm ?? rhythmsOfCall(scripts, by, []));
  const all = found.filter((each) => !isLoop(scripts, each));
  const often = all.filter(({ how }) => !/^(?:most|each)$/.test(how));
  const [one] = often.length > 0 ? often : all;
  return one ?? null;
}

/** The same for a function: how often it is called. */
function rhythmsOfCall({ runs }: Scripts, name: string, seen: string[]): Rhythm[] {
  if (!name || seen.includes(name)) return [];
  return runs
    .filter((run) => run.name === name)
    .flatMap((run) => run.rhythm ?? rhythmsOfCall({ runs } as Scripts, run.in, [...seen, name]));
}

/** `setInterval(draw, 1000 / 60)` */
function isLoop({ sets }: Scripts, { how, node, from }: Rhythm): boolean {
  const set = sets.filter(({ name }) => isSame(name, from)).map(({ value }) => value.node);
  return how === 'timer' && ![node, ...set].some(isLong);
}

function isLong(node: AnyNode): boolean {
  if (node.type === 'BinaryExpression' && node.operator !== '/')
    return isLong(node.left) || isLong(node.right);
  return (numberIn(node)?.value ?? 0) >= SHORTEST;
}
