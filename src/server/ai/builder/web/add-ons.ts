import type { Edit } from '../code/edits';
import { template } from '../templates';
import type { Ask } from '../wish/asks';
import { areOrIs } from '../wish/crowds';
import { emojiOf } from '../words/emoji';
import { type Noun, nounIn } from '../words/noun';

/** A piece of page that brings something new to any game, without touching what is there. */
interface AddOn {
  html: string;
  said: string;
}

export const TOUCH_BUTTONS = template('web', 'touch-buttons.html');

/** What was added before: each piece says on its first line what it is. */
export const ADDED = /<!-- Added: ([^>]*?) -->\n?[\s\S]*?(?:<\/script>|<\/style>)\n?/g;
/** A page without any script of its own has no game. */
export const isEmpty = (page: string) => !/<script\b/i.test(page.replace(ADDED, ''));
const ONCE = {
  music: /^music/,
  timer: /clock|seconds/,
  seconds: /clock|seconds/,
  minutes: /clock|seconds/,
  snow: /^snow/,
  rain: /^rain/,
} as const;

/** What a wish wants to have in the game besides, also what `floats` over it; null when it asks for nothing of the kind. */
export function addTo(
  page: string,
  ask: Ask,
  floats = true,
): { edits: Edit[]; said: string } | null {
  const added = addOnFor(page, ask, floats);
  return added && { edits: added.html ? [atEnd(page, added.html)] : [], said: added.said };
}

function addOnFor(page: string, ask: Ask, floats: boolean): AddOn | null {
  const weather = ask.act === 'turn' && /^(?:snow|rain)(?=(?:ing|y)?$)/.exec(ask.into)?.[0];
  if (weather) return addOnFor(page, { act: 'add', what: nounIn(weather)!, adds: true }, floats);
  if (ask.act !== 'add' || ask.what.amount === 'fewer') return null;
  const { part, word, amount } = ask.what;
  const count = countOf(ask.what);
  // Two musics at once are none.
  const isThere = part !== null && part in ONCE && piecesOf(page, ask.what).length > 0;
  if (isThere) return { html: '', said: 'That is there already.' };
  if (part === 'music') return { html: template('web', 'music.html'), said: 'There is music now.' };
  if (part === 'timer' || (count && /^(?:seconds|minutes)$/.test(part ?? ''))) {
    const html = filled('clock.html', { SECONDS: count ?? 60 });
    return { html, said: `You have ${count ?? 60} seconds now.` };
  }
  if (part === 'snow' || part === 'rain' || /^(?:confetti|fireworks)$/.test(word))
    return falling(part ?? word);
  // "more lives" are no hearts to click.
  const isLife = part === 'hearts' && (amount || (count && !ask.adds) || !/^hearts?$/.test(word));
  const isNew = ask.adds || !amount || (amount === 'more' && !isShownIn(page, ask.what));
  // "no, the other letters"
  const isText = /^(?:letters?|words?|text|numbers?)$/.test(word);
  return floats && !ask.what.isMine && !isLife && !isText && isNew ? thingsFrom(ask.what) : null;
}

/** "it needs more stars", where none are. */
const isShownIn = (page: string, { word, item, creature }: Noun) =>
  page.includes(emojiOf((item ?? creature)?.name ?? word) ?? '\n\n') ||
  new RegExp(`\\b${word.replace(/e?s$/, '')}`, 'i').test(page.replace(/\bstart/gi, ''));

/** A clock counts seconds. */
const countOf = ({ count, part }: Noun) => count && count * (part === 'minutes' ? 60 : 1);

/** The pieces that this builder has added and that a word names. */
function piecesOf(
  page: string,
  { part, item, creature, word }: Noun,
): { at: number; end: number }[] {
  const once = part !== null && part in ONCE ? ONCE[part as keyof typeof ONCE] : null;
  const name = (item ?? creature)?.plural ?? word;
  return [...page.matchAll(ADDED)]
    .filter(([, about = '']) =>
      // "the house", of a school house
      once ? once.test(about) : about.startsWith(`${name} `) || about.includes(` ${word} in `),
    )
    .map(({ index, 0: all }) => ({ at: index, end: index + all.length }));
}

const SETTINGS: Record<string, [name: string, factor: number]> = {
  bigger: ['size', 1.5],
  smaller: ['size', 0.65],
  faster: ['speed', 1.5],
  slower: ['speed', 0.65],
  longer: ['seconds', 1.5],
  shorter: ['seconds', 0.65],
  more: ['amount|seconds', 1.5],
  fewer: ['amount|seconds', 0.65],
};
const MOST = 100;

/** "make the ghosts bigger", "20 ghosts", "more time": each piece has its numbers at its head. */
export function changeAddOn(page: string, ask: Ask): { edits: Edit[]; said: string } | null {
  if ((ask.act !== 'grade' && ask.act !== 'add') || !ask.what) return null;
  const { word, item, creature, amount = '', isOne } = ask.what;
  const how = ask.act === 'grade' ? ask.how : amount;
  const [name, factor] = SETTINGS[how] ?? ['amount|seconds', 0];
  const piece = piecesOf(page, ask.what).at(-1);
  const setting = new RegExp(`const (${name}) = (\\d+);`, 'd');
  const found = piece && setting.exec(page.slice(piece.at, piece.end));
  if (!found) return null;
  const old = Number(found[2]);
  const adds = ask.act === 'add' && (ask.adds || amount === 'more');
  // "add a ghost" is one more, "add a timer" no second more.
  const count = countOf(ask.what) ?? (adds && isOne && (item ?? creature) ? 1 : 0);
  const most = found[1] === 'amount' ? MOST : found[1] === 'seconds' ? 3600 : 900;
  const next = Math.min(count ? count + (adds ? old : 0) : Math.round(old * factor), most);
  if (next === 0 || next === old) return null;
  const [at, end] = found.indices![2]!.map((place) => piece.at + place) as [number, number];
  const things = (item ?? creature)?.plural;
  const said = {
    seconds: `You have ${next} seconds now.`,
    amount: things
      ? `There ${next === 1 ? `is one ${(item ?? creature)!.name}` : `are ${next} ${things}`} now.`
      : `There is ${how === 'fewer' ? 'less' : how} ${word} now.`,
  };
  return {
    edits: [{ at, end, text: String(next) }],
    said: said[found[1] as 'amount'] ?? `The ${word} ${isOne ? 'is' : 'are'} ${how} now.`,
  };
}

/** Takes out what was added; nothing that belongs to the game itself. */
export function takeOff(page: string, ask: Ask): { edits: Edit[]; said: string } | null {
  // "my ship looks weird" speaks of the one that one flies.
  if (ask.act !== 'remove' && (ask.act !== 'dislike' || ask.isUgly)) return null;
  // "30 seconds less" leaves the clock.
  if (ask.what.count && /^(?:seconds|minutes)$/.test(ask.what.part ?? '')) return null;
  const edits = piecesOf(page, ask.what).map((piece) => ({ ...piece, text: '' }));
  return edits.length > 0
    ? { edits, said: `There ${areOrIs(ask.what)} no ${ask.what.word} any more.` }
    : null;
}

function falling(what: string): AddOn {
  const how = { AMOUNT: 40, SPEED: 90, SIZE: 20, CATCHABLE: false };
  return {
    html: floating(what, emojiOf(what)!, how),
    said: `There ${what.endsWith('s') ? 'are' : 'is'} ${what} now.`,
  };
}

function thingsFrom({ item, creature, count, isOne }: Noun): AddOn | null {
  const named = [item, creature].find((each) => each && emojiOf(each.name));
  if (!named) return null;
  const amount = Math.min(count ?? (isOne ? 1 : 5), 40);
  const how = { AMOUNT: amount, SPEED: 70, SIZE: 42, CATCHABLE: true };
  return {
    html: floating(named.plural, emojiOf(named.name)!, how),
    said:
      amount === 1
        ? `One ${named.name} falls from the sky now. Tap or click it for points!`
        : `${amount} ${named.plural} fall from the sky now. Tap or click them for points!`,
  };
}

function floating(things: string, picture: string, how: Record<string, unknown>): string {
  return filled('floating.html', { THINGS: things, PICTURE: picture, ...how });
}

export function filled(name: string, values: Record<string, unknown>): string {
  return template('web', name).replace(/__([A-Z]+)__/g, (_, key) => String(values[key]));
}

/** What stands at the head of a page: behind it, a script runs before all others. */
const HEAD = /^\s*(?:(?:\s|<!--(?:(?!-->)[\s\S])*-->)*<(?:!doctype|html|head)\b[^>]*>\n?)*/i;

export function atStart(page: string, text: string): Edit {
  const at = HEAD.exec(page)![0].length;
  return { at, end: at, text };
}

export function atEnd(page: string, text: string): Edit {
  const body = page.toLowerCase().lastIndexOf('</body>');
  const at = body < 0 ? page.length : body;
  return { at, end: at, text };
}
