import type { Edit } from '../code/edits';
import type { Ask } from '../wish/asks';
import { COLORS } from '../words/colors';
import { nounIn } from '../words/noun';
import { WORLDS } from '../words/worlds';
import { changeLooks, isBlack } from './looks';

const BACKGROUND = nounIn('the background')!;
const [DARK, BRIGHT] = ['1b1b33', 'e4f2ff'];
/** There one sees more of the sky than of the ground. */
const OPEN = /^(?:space|moon|water|candy)$/;

/** "a dark background", "make it look like a beach": a page has a colour for it. */
export function changeScene(page: string, ask: Ask): { edits: Edit[]; said: string } | null {
  const [color, how] = sceneIn(ask) ?? [];
  const own =
    /"background":\{"color":"#(\w{6})"/.exec(page)?.[1] ??
    COLORS[/\bbody ?\{[^}]*\bbackground(?:-color)?: ?(\w+)/.exec(page)?.[1] ?? ''];
  // "make it a bit darker", of a green page: it stays green.
  if (color && own && own !== DARK && ask.act === 'grade' && ask.slight) {
    const next = blended(own, color === DARK ? 0 : 255);
    const change = changeLooks(page, { act: 'paint', what: BACKGROUND, color: next });
    return change && { ...change, said: `The background is ${ask.how} now.` };
  }
  // A night sky would make it brighter.
  if (color === DARK && isBlack(page))
    return { edits: [], said: 'The background cannot get any darker.' };
  // "even darker"
  const isDark = color === DARK && page.includes(`"background":{"color":"#${DARK}"`);
  const change = color
    ? changeLooks(page, { act: 'paint', what: BACKGROUND, color: isDark ? COLORS.black! : color })
    : null;
  if (!change || change.edits.length === 0) return change;
  return { ...change, said: `The background is ${how} now.` };
}

/** A colour, a third of the way to black or white. */
const blended = (color: string, to: number) =>
  [0, 2, 4]
    .map((at) => Math.round((2 * Number.parseInt(color.slice(at, at + 2), 16) + to) / 3))
    .map((part) => part.toString(16).padStart(2, '0'))
    .join('');

function sceneIn(ask: Ask): [color: string, how: string] | null {
  if (ask.act === 'grade' && /^(?:dark|bright)er$/.test(ask.how)) {
    const isBehind =
      /^(?:sky|it|game|all|world|undefined)$/.test(`${ask.what?.part}`) ||
      /^(?:water|sea|ocean|page|screen)$/.test(ask.what?.word ?? '');
    return isBehind ? (ask.how === 'darker' ? [DARK, 'dark'] : [BRIGHT, 'bright']) : null;
  }
  const isSky = ask.act === 'swap' && ask.what.part === 'sky';
  const into = isSky ? ask.into : ask.act === 'turn' ? nounIn(ask.into) : null;
  // "make it snow"
  if (!into || (!isSky && /^(?:snow|rain)/.test(into.word))) return null;
  if (into.part === 'night') return [DARK, 'as dark as at night'];
  const world = into.world ? WORLDS[into.world] : undefined;
  return world
    ? [OPEN.test(world.world) ? world.sky : world.ground, `in the colour for “${into.word}”`]
    : null;
}
