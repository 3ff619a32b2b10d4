import type { AnyNode, CallExpression } from 'acorn';
import type { Edit } from '../code/edits';
import { an } from '../replies/talk';
import { template } from '../templates';
import type { Ask } from '../wish/asks';
import { emojisOf, thingShownAs } from '../words/emoji';
import { type Noun, nounIn } from '../words/noun';
import { ADDED, atStart } from './add-ons';
import { countersIn } from './counters';
import { drawingsOf } from './drawings';
import { isPicture, kindOf, picturesOf } from './emojis';
import { readScripts } from './read-scripts';
import { type Drawing, type Name, type Scripts, wordsIn } from './script-facts';
import { showAs, styledIn } from './styles';
import { thingIn } from './things';

interface Change {
  edits: Edit[];
  said: string;
}

/** "make the unicorn a cat", "i want to be a rocket": a game shows another picture, also in place of a shape. */
export function swapPictures(page: string, ask: Ask): Change | null {
  // "can it be a car game", "i want to fly to the moon"
  if (ask.act === 'turn' && (/ game$/.test(ask.into) || nounIn(ask.into)?.world)) return null;
  const [what, into] = swapIn(ask);
  const [picture] = into ? picturesOf(into) : [];
  if (!into || !picture || (isOpen(what) && isCounted(page, into, ask))) return null;
  const name =
    (into.creature ?? into.item)?.name ?? (into.isOne ? into.word : into.word.replace(/s$/, ''));
  const isMe = ask.act === 'be' || what?.part === 'hero';
  const own = isMe ? null : swapAll(page, what, picture, name);
  if (own) return own;
  const scripts = readScripts(page);
  const noun = isMe ? ME : what;
  const thing = scripts && noun && thingIn(scripts, noun);
  const shown = thing ? pictured(page, scripts, thing, picture) : [];
  const styled = noun && shown.length === 0 ? styledIn(page, noun) : null;
  const edits = styled ? showAs(page, styled, picture) : shown;
  if (edits.length === 0)
    // Where ghosts come to be caught, one is none of them.
    return isMe && isSomebodyAlone(page) && scripts?.comes.length === 0
      ? swapAll(page, null, picture, name)
      : null;
  const said = isMe
    ? `You are ${an(name)} now.`
    : `The ${what!.word} ${what!.isOne ? 'is' : 'are'} ${what!.isOne ? an(name) : manyOf(into)} now.`;
  // "i want a blue car"
  return { edits, said: into.color ? `${said} But its picture has its own colours.` : said };
}

/** "i want to save my coins", where one has coins: nobody shall become one. */
function isCounted(page: string, { word }: Noun, { act }: Ask): boolean {
  const scripts = act === 'swap' ? readScripts(page) : null;
  return scripts !== null && countersIn(scripts, wordsIn(word)).length > 0;
}

const ME = nounIn('me')!;

const manyOf = ({ creature, item, word }: Noun) => (creature ?? item)?.plural ?? word;

/** Wherever the page shows the one, it shows the other. */
function swapAll(page: string, what: Noun | null, picture: string, name: string): Change | null {
  const shown = what && !isOpen(what) ? picturesOf(what) : emojisOf(onlyThingIn(page) ?? '');
  const edits = shown.flatMap((each) =>
    // The white bear is a bear and some ice.
    [...page.matchAll(new RegExp(`${each}(?:\\u200D\\p{RGI_Emoji})*`, 'gv'))].map(
      ({ index, 0: whole }) => ({ at: index, end: index + whole.length, text: picture }),
    ),
  );
  const old = thingShownAs(shown[0] ?? '') ?? '';
  const word =
    what && !isOpen(what) ? ((what.creature ?? what.item)?.name ?? (old || what.word)) : old;
  if (edits.length === 0) return null;
  if (!shown.includes(picture)) return { edits, said: `The ${word} is ${an(name)} now.` };
  // A robot cat has the picture of a cat.
  return name === word ? { edits: [], said: `The ${word} is ${an(name)} already.` } : null;
}

/** "make the cat orange", where it is a picture. */
export function keepsItsColor(page: string, ask: Ask): Change | null {
  if (ask.act !== 'paint') return null;
  const { word, part } = ask.what;
  const scripts = readScripts(page);
  const thing = scripts && thingIn(scripts, ask.what);
  const isDrawn = thing && drawingsOf(scripts, thing).some(({ how }) => how === 'letters');
  const isShown = !part && picturesOf(ask.what).some((each) => page.includes(each));
  const other = word.startsWith('cat') ? 'a dog' : ask.what.isOne ? 'a cat' : 'cats';
  const who = part === 'hero' ? 'You are' : `The ${word} ${ask.what.isOne ? 'is' : 'are'}`;
  const said = `${who} shown as a picture that has its own colours. Try “make ${part === 'hero' ? 'me' : `the ${word}`} ${other}”.`;
  return isDrawn || isShown ? { edits: [], said } : null;
}

/** The one picture of a page is whom one plays, or what one clicks, only if it is somebody. */
const isSomebodyAlone = (page: string) =>
  kindOf(emojisOf(onlyThingIn(page) ?? '')[0] ?? '') === 'somebody';

/** Who shall be somebody else, and whom. */
function swapIn(ask: Ask): [what: Noun | null, into: Noun | null] {
  if (ask.act === 'swap') return [ask.what, ask.into];
  if (ask.act === 'be') return [null, ask.what];
  return [null, ask.act === 'turn' ? nounIn(ask.into) : null];
}

/** "make it a dog", "i want to catch bananas" */
const isOpen = (what: Noun | null) => !what || /^(?:it|hero|item)$/.test(what.part ?? '');

/** Where there is only one, it is the one that is meant. */
export function onlyThingIn(page: string): string | null {
  const pictures = page.replace(ADDED, '').match(/\p{Extended_Pictographic}/gu) ?? [];
  const [thing, ...others] = new Set(pictures.flatMap((picture) => thingShownAs(picture) ?? []));
  return thing && others.length === 0 ? thing : null;
}

/** The pictures that a name is set to or drawn with, or else its shape. */
function pictured(page: string, scripts: Scripts, thing: Name, picture: string): Edit[] {
  const own = drawingsOf(scripts, thing);
  const set = scripts.sets
    .filter(({ name }) => thing.every((word, i) => name[i] === word))
    .map(({ value }) => value.node);
  const drawn = own.flatMap(({ how, call }) => (how === 'letters' ? call.arguments : []));
  const nodes = new Set([...set, ...drawn].filter(isPicture));
  // A whole set of pictures is no single thing.
  if (new Set([...nodes].map((node) => (node.type === 'Literal' ? node.value : ''))).size > 3)
    return [];
  if (nodes.size > 0)
    return [...nodes].map(({ start, end }) => ({ at: start + 1, end: end - 1, text: picture }));
  const [body, ...others] = own.filter(({ how }) => how !== 'letters');
  const shape = body && inPlaceOf(page, body, picture);
  if (!shape) return [];
  // Where one draws several, such as two paddles, each is one; what else belongs to one is its face.
  const bodies = others.filter(
    (each) => each.color?.node === body.color?.node && each.how === body.how,
  );
  const edits = [body, ...bodies].flatMap((each) => inPlaceOf(page, each, picture) ?? []);
  const rest = others.filter((each) => !bodies.includes(each));
  const gone = rest.map(({ call }) => ({ at: call.start, end: call.end, text: 'void 0' }));
  const helper = page.includes('window.showPicture =')
    ? []
    : [atStart(page, template('web', 'picture.html'))];
  return [...helper, ...edits, ...gone];
}

/** `fillRect(x, y, 40, 40)` becomes `showPicture(ctx, '🚀', x, y, 40, 40)`. */
function inPlaceOf(page: string, { call, outline }: Drawing, picture: string): Edit | null {
  if (call.callee.type !== 'MemberExpression') return null;
  const { object, property } = call.callee;
  const does = property.type === 'Identifier' ? property.name : '';
  const place =
    does === 'drawImage'
      ? call.arguments.slice(1)
      : does.endsWith('Rect')
        ? call.arguments
        : cornersIn(outline);
  if (place.length < 3) return null;
  const text = (node: AnyNode) => page.slice(node.start, node.end);
  return {
    at: call.start,
    end: call.end,
    text: `showPicture(${[text(object), `'${picture}'`, ...place.map(text)].join(', ')})`,
  };
}

function cornersIn(outline: CallExpression[]): AnyNode[] {
  const called = (call: CallExpression) =>
    call.callee.type === 'MemberExpression' && call.callee.property.type === 'Identifier'
      ? call.callee.property.name
      : '';
  const whole = outline.find((call) => /^(?:arc|ellipse|rect|roundRect)$/.test(called(call)));
  if (whole) return whole.arguments.slice(0, /^(?:arc|ellipse)$/.test(called(whole)) ? 3 : 4);
  return outline
    .filter((call) => /^(?:move|line)To$/.test(called(call)))
    .flatMap((call) => call.arguments);
}
