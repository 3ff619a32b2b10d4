import type { AnyNode } from 'acorn';
import type { Edit } from '../code/edits';
import { an } from '../replies/talk';
import { type Ask, isEquipment } from '../wish/asks';
import { areOrIs } from '../wish/crowds';
import { type Noun, nounIn } from '../words/noun';
import { ADDED } from './add-ons';
import { isPicture, kindOf, picturesOf } from './emojis';
import { put } from './numbers';
import { readScripts } from './read-scripts';
import { isSame, type Scripts } from './script-facts';

interface Change {
  edits: Edit[];
  said: string;
}

const ANY_OF_THEM = '].sort(() => Math.random() - 0.5)[0]';
/** With as many, any picture will do: such as on the cards of a memory game. */
const MANY = 4;

/**
 * "also grapes", where apples fall: they come among the pictures that the game shows, and not over it. What is no
 * fruit falls over it as before: in the basket it would count as one.
 */
export function joinPictures(page: string, ask: Ask): Change | null {
  if (ask.act !== 'add' || ask.what.amount || ask.what.mood === 'cross') return null;
  // "can i have a laser" is no wish for one that falls down.
  if (isEquipment(ask.what)) return null;
  const picture = pictureOf(ask.what);
  const scripts = picture ? readScripts(page) : null;
  if (!picture || !scripts) return null;
  const { word, isOne } = ask.what;
  const said = `There ${isOne ? `is ${an(word)}` : `are ${word}`} among them now.`;
  // "2 sharks", where one swims already: that is no fish.
  if (page.replace(ADDED, '').includes(picture)) return null;
  const [list] = picturesIn(page, scripts);
  if (list) {
    const shown = list.elements.map((each) => textOf(each));
    const isFit = shown.length >= MANY || shown.some((each) => kindOf(each) === kindOf(picture));
    if (shown.includes(picture)) return null;
    const { end } = list.elements.at(-1)!;
    return isFit ? { edits: [{ at: end, end, text: `, '${picture}'` }], said } : null;
  }
  const one = oneIn(page, scripts);
  if (!one || kindOf(textOf(one.node)) !== kindOf(picture) || textOf(one.node) === picture)
    return null;
  const any = `['${textOf(one.node)}', '${picture}'${ANY_OF_THEM}`;
  return { edits: [put(one.node, one.of ? `(${one.of}.picture ??= ${any})` : any)], said };
}

/** What a set of pictures can have besides, or in its place. */
const SETS: Record<string, string[]> = {
  somebody: [...'🐶🐱🐰🦊🐻🐼🐸🐵🦁🐯🐷🐮🐨🦄🐧🐙'],
  food: [...'🍎🍌🍓🍇🍕🍩🍪🍉🍒🥕🧁🍔🍋🍍🥨🍦'],
  thing: [...'🚗🚀⚽🎈🎁🎸🚲🌈⭐🚂⛵🪁🥁🏀🎩🔔'],
};
/** What all its pictures may be called together. */
const KINDS: Record<string, RegExp> = {
  somebody: /^animals?$/,
  food: /^(?:food|fruit|fruits|snacks)$/,
  thing: /^(?:toys?|things|vehicles|objects)$/,
};

/** "more cards", "fewer cards", "food not animals": a game with a set of pictures gets two more, or other ones. */
export function changeSet(page: string, ask: Ask): Change | null {
  const scripts = ask.act === 'add' || ask.act === 'swap' ? readScripts(page) : null;
  const [list] = scripts ? picturesIn(page, scripts) : [];
  if (!list || list.elements.length < MANY) return null;
  const shown = list.elements.map((each) => textOf(each));
  const { word } = (ask as { what: Noun }).what;
  const own = kindOf(shown[0]!);
  if (
    ask.act === 'add' &&
    (/^(?:more|fewer)$/.test(ask.what.amount ?? '') || ask.what.count) &&
    (/^(?:card|picture|pair|emoji)s?$/.test(word) || KINDS[own]!.test(word))
  ) {
    const { count } = ask.what;
    // Two cards have the same picture.
    const pictures = count && (/^card/.test(word) ? count / 2 : count);
    const many = pictures
      ? Math.round(pictures) - shown.length
      : ask.what.amount === 'fewer'
        ? -2
        : 2;
    if (many < 0 && shown.length + many > 1) {
      const [first, last] = [list.elements[shown.length + many - 1]!, list.elements.at(-1)!];
      return {
        edits: [{ at: first.end, end: last.end, text: '' }],
        said: count ? `There are ${count} ${word} now.` : 'There are two fewer pictures now.',
      };
    }
    const more = SETS[own]!.filter((each) => !shown.includes(each)).slice(0, many);
    const { end } = list.elements.at(-1)!;
    const text = more.map((each) => `, '${each}'`).join('');
    return more.length > 0
      ? {
          edits: [{ at: end, end, text }],
          said: count ? `There are ${count} ${word} now.` : 'There are two more pictures now.',
        }
      : null;
  }
  const kind =
    ask.act === 'swap' ? Object.keys(KINDS).find((each) => KINDS[each]!.test(ask.into.word)) : null;
  if (!kind || kind === own || shown.length > SETS[kind]!.length) return null;
  const edits = list.elements.map((each, i) => put(each, `'${SETS[kind]![i]}'`));
  return { edits, said: `The pictures are ${(ask as { into: Noun }).into.word} now.` };
}

/** "no monkeys": they go from the pictures that the game shows. */
export function dropPictures(page: string, ask: Ask): Change | null {
  if (ask.act !== 'remove' && (ask.act !== 'dislike' || ask.isUgly)) return null;
  const picture = pictureOf(ask.what);
  const scripts = picture ? readScripts(page) : null;
  const [list] = scripts ? picturesIn(page, scripts) : [];
  const at = list ? list.elements.findIndex((each) => textOf(each) === picture) : -1;
  if (!list || at < 0) return null;
  const said = `There ${areOrIs(ask.what)} no ${ask.what.word} any more.`;
  // "also oranges", and then "no oranges": one picture stands there as before.
  if (list.elements.length === 2) {
    const [first, last] = [list.elements[0]!, list.elements[1]!];
    const isOurs = page.slice(last.end).startsWith(ANY_OF_THEM);
    const text = `'${textOf(at === 0 ? last : first)}'`;
    const edit = { at: first.start - 1, end: last.end + ANY_OF_THEM.length, text };
    return isOurs ? { edits: [edit], said } : null;
  }
  const [before, own, behind] = [list.elements[at - 1], list.elements[at]!, list.elements[at + 1]];
  const edit = behind
    ? { at: own.start, end: behind.start, text: '' }
    : { at: before!.end, end: own.end, text: '' };
  return { edits: [edit], said };
}

/** "only cookies", where donuts come as well */
export function keepOnly(page: string, text: string): Change | null {
  const [, word] =
    /^(?:(?:no|now|i want|make it|there should be) )*(?:only|just) (?:the )?(\w+)(?: please)?$/.exec(
      text,
    ) ?? [];
  const noun = word ? nounIn(word) : null;
  const picture = noun && pictureOf(noun);
  const scripts = picture ? readScripts(page) : null;
  const [list] = scripts ? picturesIn(page, scripts) : [];
  const [first, last] = [list?.elements[0], list?.elements.at(-1)];
  if (!list?.elements.some((each) => textOf(each) === picture) || !first || !last) return null;
  if (!page.slice(last.end).startsWith(ANY_OF_THEM)) return null;
  const edit = { at: first.start - 1, end: last.end + ANY_OF_THEM.length, text: `'${picture}'` };
  return { edits: [edit], said: `Only ${word} come now.` };
}

const pictureOf = (noun: Noun) => picturesOf(noun)[0];

const textOf = (node: AnyNode | null) => (node?.type === 'Literal' ? `${node.value}` : '');

/** The one list of pictures, unless the game knows some of them by name. */
function picturesIn(page: string, { lists }: Scripts) {
  const found = lists.flatMap(({ node }) => {
    const elements = node.elements.flatMap((each) => (isPicture(each) ? each : []));
    const isAll = elements.length === node.elements.length && elements.length > 1;
    const isOnce = elements.every((each) => page.split(textOf(each)).length === 2);
    return isAll && isOnce ? { elements } : [];
  });
  return found.length === 1 ? found : [];
}

/** The one picture that each newcomer gets, or with which each of them is drawn. */
function oneIn(
  page: string,
  { comes, entries, drawings }: Scripts,
): { node: AnyNode; of?: string } | null {
  const those = comes.filter(({ who }) => who.length > 0);
  const given = entries
    .filter(({ name }) => those.some(({ who }) => isSame(who, name)))
    .flatMap(({ node }) =>
      node.properties.flatMap((each) =>
        each.type === 'Property' && isPicture(each.value) ? { node: each.value } : [],
      ),
    );
  const drawn = drawings
    .filter(
      ({ how, names }) =>
        how === 'letters' &&
        names.some((name) => those.some(({ who }) => isSame(name.slice(0, -1), who))),
    )
    .flatMap(({ call }) => {
      const node = call.arguments.find(isPicture);
      const place = call.arguments.flatMap(memberIn)[0];
      return node && place ? { node, of: page.slice(place.start, place.end) } : [];
    });
  const all = [...given, ...drawn];
  return all.length === 1 ? all[0]! : null;
}

/** Whose `x` it is. */
function memberIn(node: AnyNode): AnyNode[] {
  if (node.type === 'MemberExpression')
    return /^(?:Identifier|ThisExpression)$/.test(node.object.type) ? [node.object] : [];
  return node.type === 'BinaryExpression' ? [...memberIn(node.left), ...memberIn(node.right)] : [];
}
