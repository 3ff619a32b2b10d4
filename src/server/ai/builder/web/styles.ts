import type { Edit } from '../code/edits';
import { thingShownAs } from '../words/emoji';
import type { Noun } from '../words/noun';
import { ADDED } from './add-ons';
import { picturesOf } from './emojis';
import { isSame, type Name, wordsIn } from './script-facts';
import { calledIn } from './things';

/** A rule of the page's own styles: whom it is about, and where what it says stands. */
export interface Rule {
  who: Name;
  /** As the page writes it: `cards` may hold each `card`. */
  name: string;
  at: number;
  text: string;
}

const SHEET = /<style\b[^<>]*>([\s\S]*?)<\/style>/dgi;
const RULE = /([^{}]+)\{([^{}]*)\}/dg;
/** `.shop .card`: the cards. `.card:hover` and `.card.open` only say how they are at times. */
const SUBJECT = /(?:^|[\s>+~])[.#]?([\w-]+)$/;

const blank = (text: string) => text.replace(/[^\n]/g, ' ');

export function rulesOf(page: string): Rule[] {
  const own = page.replace(ADDED, blank).replace(/\/\*[\s\S]*?\*\//g, blank);
  return [...own.matchAll(SHEET)].flatMap(({ 1: sheet = '', indices }) =>
    [...sheet.matchAll(RULE)].flatMap(({ 1: selectors = '', 2: text = '', indices: within }) =>
      selectors.split(',').flatMap((selector) => {
        const [, name] = SUBJECT.exec(selector.trim()) ?? [];
        return name ? { who: wordsIn(name), name, at: indices![1]![0] + within![2]![0], text } : [];
      }),
    ),
  );
}

function rulesFor(page: string, thing: Name): Rule[] {
  const all = rulesOf(page).filter(({ who }) => isSame(who, thing));
  const ones = all.filter(({ name }) => !name.endsWith('s'));
  return ones.length > 0 ? ones : all;
}

/** `.player` may only say whose turn it is, and `.ghost` is a button that one hardly sees. */
const isThing = ({ text }: Rule, { part }: Noun) =>
  !/background\s*:\s*(?:transparent|none)/.test(text) &&
  (part !== 'hero' || /position\s*:\s*(?:absolute|fixed)/.test(text));

/** Whom of a wish the styles speak. */
export function styledIn(page: string, noun: Noun): Name | null {
  const isKnown = (name: Name) => rulesFor(page, name).some((rule) => isThing(rule, noun));
  const called = calledIn(noun, isKnown);
  if (called) return called;
  // `<div id="cat">🦄</div>`: by now that is the unicorn.
  const shown = picturesOf(noun).flatMap((each) => [
    ...page.matchAll(new RegExp(`\\b(?:id|class)=["']([\\w-]+)["'][^<>]*>\\s*${each}`, 'gu')),
  ]);
  return shown.map(([, name]) => wordsIn(name!)).find(isKnown) ?? null;
}

/** The value of a property, and where it stands. */
function valueIn({ at, text }: Rule, property: string): { value: string; at: number } | null {
  const found = new RegExp(`(?<![\\w-])(?:${property})\\s*:\\s*([^;]*[^;\\s])`, 'di').exec(text);
  return found && { value: found[1]!, at: at + found.indices![1]![0] };
}

const put = ({ value, at }: { value: string; at: number }, text: string): Edit => ({
  at,
  end: at + value.length,
  text,
});

const RAINBOW = 'tomato, orange, gold, limegreen, dodgerblue, orchid';

/** `.hole { background: brown }`: the colour of what the page names so. */
export function restyle(page: string, thing: Name, color: string | null): Edit[] {
  const text = color === null ? `linear-gradient(90deg, ${RAINBOW})` : `#${color}`;
  return rulesFor(page, thing).flatMap((rule) => {
    const found = valueIn(rule, 'background|background-color');
    // A picture is not to be lost, and letters alone have no ground.
    if (found) return /url\(/.test(found.value) ? [] : put(found, text);
    const isBox = /\b(?:display|padding|border)\b/.test(rule.text);
    return isBox ? { at: rule.at, end: rule.at, text: ` background: ${text};` } : [];
  });
}

/** "the upgrade button": only that one, where the page has several. */
export function restyleButton(page: string, word: string, color: string): Edit[] {
  const [, name] = /^(\w+) button$/.exec(word) ?? [];
  if (!name) return [];
  const own = [...page.matchAll(/<button\b[^<>]*(?=>)[^<]*/gi)].filter(([tag]) =>
    tag.toLowerCase().includes(name),
  );
  return own.slice(0, 1).map(({ index }) => {
    const at = index + '<button'.length;
    return { at, end: at, text: ` style="background: #${color}"` };
  });
}

const ELEMENT =
  /\b(?:id|class)=["']([\w-]+)["'][^<>]*>\s*((?:\p{Emoji_Presentation}|\p{Extended_Pictographic}\uFE0F?)[^<]{0,6}?)\s*</dgu;

/** Who is shown as a picture: `<div id="cat">🐱</div>`. */
export const shownIn = (page: string): string[] =>
  [...page.matchAll(ELEMENT)].flatMap(([, , picture]) => thingShownAs(picture!) ?? []);

/** `.food { background: red }` shows a picture in its place. */
export function showAs(page: string, thing: Name, picture: string): Edit[] {
  // `<div class="monster">👹</div>`
  const letters = [...page.matchAll(ELEMENT)].filter(([, name]) => isSame(wordsIn(name!), thing));
  if (letters.length > 0)
    return letters.map(({ indices }) => {
      const [at, end] = indices![2]!;
      return { at, end, text: picture };
    });
  const drawn = `<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 100 100'><text y='84' font-size='86'>${picture}</text></svg>`;
  return rulesFor(page, thing).flatMap((rule) => {
    const found = valueIn(rule, 'background|background-color|background-image');
    const text = `url("data:image/svg+xml,${drawn}") center / contain no-repeat`;
    if (found) return put(found, text);
    // `balloon.style.background = colour`
    const isSized = valueIn(rule, 'width') && valueIn(rule, 'height');
    return isSized ? { at: rule.at, end: rule.at, text: ` background: ${text} !important;` } : [];
  });
}

const PIXELS = /\b(\d+(?:\.\d+)?)px/g;

/** What is as wide and high as its rule says; a board has room for what lies on it. */
export function resizeStyle(page: string, thing: Name, factor: number): Edit[] {
  const rules = rulesFor(page, thing);
  const grown = (text: string, which = (_: string) => true) =>
    text.replace(PIXELS, (all, size: string) =>
      which(size) ? `${Math.round(Number(size) * factor)}px` : all,
    );
  const sizes = rules.flatMap((rule) =>
    ['width', 'height', 'font-size', 'line-height'].flatMap(
      (property) => valueIn(rule, property) ?? [],
    ),
  );
  const edits = sizes
    .filter(({ value }) => value.includes('px'))
    .map((each) => put(each, grown(each.value)));
  const [rule] = rules;
  if (edits.length === 0 && rule && /\b(?:padding|border)\b/.test(rule.text)) {
    const zoom = valueIn(rule, 'zoom');
    const text = `${Number((Number(zoom?.value ?? 1) * factor).toFixed(2))}`;
    return [zoom ? put(zoom, text) : { at: rule.at, end: rule.at, text: ` zoom: ${text};` }];
  }
  if (edits.length === 0) return [];
  const own = new Set(sizes.map(({ value }) => Number.parseFloat(value)));
  const boards = rulesOf(page).flatMap(
    (rule) => valueIn(rule, 'grid-template-columns|grid-template-rows|grid-template') ?? [],
  );
  return [
    ...edits,
    ...boards.map((each) =>
      put(
        each,
        grown(each.value, (size) => own.has(Number(size))),
      ),
    ),
  ];
}
