import type { Edit } from '../code/edits';
import { template } from '../templates';
import { nounIn } from '../words/noun';
import { ADDED, atEnd, TOUCH_BUTTONS } from './add-ons';
import { readScripts } from './read-scripts';
import { isSame } from './script-facts';
import { thingIn } from './things';

const KEYS: [name: string, inPage: RegExp][] = [
  ['the arrow keys', /\bArrow(?:Up|Left)\b|\bkeyCode\W{1,5}3[78]\b|\bcase 3[78]:/],
  ['W, A, S and D', /['"](?:[wW]|KeyW)['"]/],
  ['Space', /['"]Space(?:bar)?['"]|\[['"] ['"]\]|key ?={2,3} ?['"] ['"]|\bkeyCode\W{1,5}32\b/],
  ['the mouse', /\b(?:on)?(?:click|mousemove|mousedown|pointerdown|pointermove)\b/],
];
/** Of the game's own scripts, and not of what was brought to it. */
export const keysIn = (page: string) =>
  KEYS.flatMap(([name, inPage]) => (inPage.test(page.replace(ADDED, '')) ? name : []));

const OTHER_KEYS =
  /^(?!.*\b(?:fine|ok|good|understand|know|already)\b).*\b(?:with|use|using|have|want|press|add|move|prefers?|rather)\b.*\b(?:arrow ?keys?|arrows|wasd|w a s d|a and d|w and s)\b/;
const MOUSE =
  /\bcant (?:use|reach|press|find|play with) (?:the )?(?:arrow )?(?:keyboard|keys|arrows)\b|\b(?:with|use|using|by|follow|follows)\b.*\b(?:mouse|finger|touchpad)\b/;
const UP_AND_DOWN =
  /^(?!.*\b(?:points?|score|coins|money|price|numbers?)\b).*\b(?:move|go|walk|fly|drive) (?:\w+ )?(?:up|down)\b/;

/** "make arrows on the screen", "he plays it on a tablet without a keyboard" */
export const NO_KEYS =
  /\bfingers?\b.*\b(?:phone|tablet|ipad)\b|\b(?:phone|tablet|ipad)\b.*\bfingers?\b|\buse (?:my |his |her |a )?fingers?\b|\b(?:arrows?|buttons?|keys|controls?)\b.* (?:on|for) (?:the |my |his |her |our )?(?:screen|phone|tablet|ipad)\b|\b(?:no|without an?|doesnt have an?|dont have an?) keyboard\b|\b(?:phone|tablet|ipad)\b.*\bno buttons\b/;
/** "the basket goes out of the picture" */
const FIELD = '(?:the |my )?(?:picture|screen|sides?|page|edge|game|field|window|view)';
const LEAVES = new RegExp(
  `^(?!.*\\b(?:die|dead|lose|other side)\\b).*\\b(?:goe?s?|going|went|moves?|drives?|fl(?:y|ies)|runs?|disappears?|leaves?|stuck)\\b (?:out|out of|off|outside|over|behind)? ?${FIELD}\\b|\\bstays? (?:in|inside|on) ${FIELD}\\b`,
);

/** "can i play with the mouse", "use wasd", "i want to move up and down": another way to steer whoever one plays. */
export function changeKeys(page: string, text: string): { edits: Edit[]; said: string } | null {
  if (OTHER_KEYS.test(text)) {
    const there = keysIn(page);
    if (there.includes('the arrow keys') && there.includes('W, A, S and D'))
      return { edits: [], said: 'The game listens to both already.' };
    if (!there.includes('the arrow keys') && !there.includes('W, A, S and D')) return null;
    const edits = [atEnd(page, template('web', 'other-keys.html'))];
    return { edits, said: 'You can play with the arrow keys or with W, A, S and D now.' };
  }
  if (NO_KEYS.test(text)) {
    if (keysIn(page).join() === 'the mouse')
      return { edits: [], said: 'This game needs no keys: tap instead of clicking.' };
    if (page.includes('<!-- Added: buttons for phones'))
      return { edits: [], said: 'On phones and tablets there are such buttons already.' };
    const said = 'On phones and tablets there are buttons to play with.';
    return { edits: [atEnd(page, TOUCH_BUTTONS)], said };
  }
  if (
    /^(?:can i|could i|i want to|let me) (?:use|play|press)\b.*\bspace(?: ?bar)?$/.test(text) &&
    keysIn(page).includes('Space')
  )
    return { edits: [], said: 'The game listens to Space already.' };
  const isMouse = MOUSE.test(text);
  const isToStay = LEAVES.test(text);
  const scripts = isMouse || isToStay || UP_AND_DOWN.test(text) ? readScripts(page) : null;
  const hero = scripts && thingIn(scripts, nounIn('me')!);
  const own = scripts?.declared.find(({ name, isLocal }) => hero && !isLocal && isSame(name, hero));
  // `const player = { x: 230, y: 440 }`, which the game itself moves by its keys.
  const has = (key: string) =>
    scripts?.sets.some(({ name }) => `${name}` === `${[...(hero ?? []), key]}`);
  const isMoved = scripts?.steered.some((name) => `${name}` === `${hero}`);
  const isFixed = !own || !has('x') || !has('y') || !isMoved;
  if (
    isFixed &&
    /\b(?:use|using|with|by) (?:the |my |a )?mouse\b|\bkeyboard\b/.test(text) &&
    keysIn(page).length > 0
  )
    return {
      edits: [],
      said: keysIn(page).includes('the mouse')
        ? 'This game is played with the mouse already.'
        : `This game can only be played with ${keysIn(page).join(' and ')}.`,
    };
  if (isFixed) return null;
  // "the rocks fly out of the picture"
  const isOther = (word: string) => {
    const thing = thingIn(scripts!, nounIn(`the ${word}`) ?? nounIn('me')!);
    return thing !== null && !isSame(thing, hero!);
  };
  if (!isMouse && text.split(/\W+/).some(isOther)) return null;
  const { word, end } = own;
  const [script, said] = isMouse
    ? [mouse(word), 'You go where the mouse is now.']
    : isToStay
      ? [inside(word), `The ${word} stays in the picture now.`]
      : [upAndDown(word), 'You can move up and down now.'];
  return { edits: [{ at: end, end, text: `\n${script}` }], said };
}

const mouse = (who: string) => `addEventListener('mousemove', (event) => {
  if (!${who}) return;
  const field = document.querySelector('canvas');
  const { left, width } = field.getBoundingClientRect();
  const wide = ${who}.width ?? ${who}.w ?? ${who}.size ?? 0;
  const x = ((event.clientX - left) * field.width) / width - wide / 2;
  ${who}.x = Math.max(0, Math.min(field.width - wide, x));
});`;

const upAndDown = (who: string) => `addEventListener('keydown', (event) => {
  if (!${who}) return;
  const way = { ArrowUp: -1, ArrowDown: 1 }[event.key] ?? 0;
  const high = ${who}.height ?? ${who}.h ?? ${who}.size ?? 0;
  const most = document.querySelector('canvas').height - high;
  ${who}.y = Math.max(0, Math.min(most, ${who}.y + way * 2 * (${who}.speed ?? 8)));
});`;

const inside = (who: string) => `setInterval(() => {
  if (!${who}) return;
  const wide = ${who}.width ?? ${who}.w ?? ${who}.size ?? 0;
  ${who}.x = Math.max(0, Math.min(document.querySelector('canvas').width - wide, ${who}.x));
}, 20);`;
