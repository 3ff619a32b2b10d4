import { type Attribute, attribute, readTags, type Tag } from './markup';

/** The one file of a web game. */
export const MAIN = 'index.html';
/** Below what the AI's `read_file` shows, so that it sees a page whole. */
export const MAX_BYTES = 200_000;

type CleanedPage = { ok: true; html: string; removed: string[] } | { ok: false; error: string };

/** What was taken out, in the words for the player and the AI, and in the order in which it is named. */
const REMOVED = {
  frame: 'an embedded frame or plugin',
  policy: 'a page redirect or policy tag',
  base: 'a <base> tag',
  script: 'an outside script',
  link: 'an outside stylesheet or link',
  prefetch: 'a prefetch link',
  javascript: 'a javascript: link',
  form: 'a form address',
  target: 'a link that leaves the game',
} as const;
type Removal = keyof typeof REMOVED;

interface Cut {
  start: number;
  end: number;
  replacement?: string;
}

const PAGE_TAG = /<\s*(?:html|body|head|canvas|script|div|svg|style|main|button)\b/i;
/** Programs may hold tags, too, above all those that were written for React. */
const CODE_FIRST = /^\s*(?:(?:import|export|const|let|var|function|class|def)\s|\/[/*])/;
const FRAMES = new Set(['iframe', 'frame', 'frameset', 'object', 'embed', 'applet', 'portal']);
const POLICY = /^\s*(?:refresh|content-security-policy|set-cookie)/i;
const OUTSIDE = /^\s*(?:https?:)?\/\//i;
const PREFETCH = /^\s*(?:import|prefetch|preconnect|dns-prefetch|manifest|prerender)/i;
const ADDRESSES = new Set(['href', 'src', 'action', 'formaction', 'xlink:href']);
const JAVASCRIPT = /^\s*javascript:[^"'>\s]*$/i;
const OTHER_PAGE = /^\s*_(?:top|parent)\s*$/i;

export function looksLikeHtml(text: string): boolean {
  return PAGE_TAG.test(text) && !CODE_FIRST.test(text);
}

/** Absent when the folder or the account's copy is a game of another kind. */
export function isWeb(files: Record<string, unknown>): boolean {
  return typeof files[MAIN] === 'string' && typeof files['project.godot'] !== 'string';
}

/**
 * Takes out of a page's markup what could reach beyond it. Scripts and styles stay as they are: the
 * played page's content policy and its sealed window keep them harmless.
 */
export function sanitizeHtml(input: unknown): CleanedPage {
  const html = pageIn(input);
  if (!html.trim()) return { ok: false, error: 'Paste the HTML of a game first.' };
  if (html.length > MAX_BYTES) {
    const error = 'That HTML is too big (more than 200 KB). Paste a smaller game.';
    return { ok: false, error };
  }
  if (!looksLikeHtml(html)) {
    const error =
      'That does not look like HTML. Paste the whole page, starting with <html> or <!doctype html>.';
    return { ok: false, error };
  }

  const removed = new Set<Removal>();
  const cuts: Cut[] = [];
  const tags = readTags(html);
  const frameEnds = closingTags(tags);
  let behind = 0;
  for (const tag of tags) {
    if (tag.closing || tag.start < behind) continue;
    const why = unwelcome(tag, html);
    if (!why) {
      cuts.push(...attributeCuts(tag, html, removed));
      continue;
    }
    behind = frameEnds.get(tag) ?? (why === 'script' ? endOfScript(tag, html) : tag.end);
    removed.add(why);
    cuts.push({ start: beforeBrackets(html, tag.start), end: behind });
  }
  const names = (Object.keys(REMOVED) as Removal[]).filter((one) => removed.has(one));
  return { ok: true, html: apply(cuts, html), removed: names.map((one) => REMOVED[one]) };
}

const FENCED = /^[ \t]*```.*\n([\s\S]*?)(?:^[ \t]*```|(?![\s\S]))/gm;
const WHOLE_PAGE = /^\s*<(?:!doctype|html)\b/i;
const PAGE_ON_A_LINE = /(?:<!doctype[^<>]*>\s*)?^[ \t]*<(?:!doctype|html)\b/im;
/** A script may write pages itself. */
const PAGE_OR_SCRIPT = /<(?:!doctype|html|(script))\b/i;
const WORDS_FIRST = /^\s*[^<\s]/;

/** A page that is copied out of a chat comes with what was said around it: "Sure! Here is your game". */
export function pageIn(input: unknown): string {
  const text = String(input ?? '')
    .replace(/^\uFEFF/, '')
    .replaceAll('\0', '');
  const blocks = WORDS_FIRST.test(text) ? [...text.matchAll(FENCED)].map(([, code]) => code!) : [];
  const copied =
    blocks.find((code) => WHOLE_PAGE.test(code)) ??
    blocks.find(looksLikeHtml) ??
    (blocks.length > 0 ? text.replace(FENCED, '') : text);
  const page = WORDS_FIRST.test(copied) ? copied.slice(startBehindWords(copied)) : copied;
  const end = readTags(page).find(
    (tag) => tag.closing && tag.name === 'html' && WORDS_FIRST.test(page.slice(tag.end)),
  );
  return page.slice(0, end?.end);
}

/** Talk names tags, too, so a page that begins its own line comes first. 0: the words are the page's. */
function startBehindWords(text: string): number {
  const found = PAGE_ON_A_LINE.exec(text) ?? PAGE_OR_SCRIPT.exec(text);
  return found && !found[1] ? found.index : 0;
}

/** The text of the page's title; empty when there is none worth showing. */
export function titleOf(html: string): string {
  const tags = readTags(html);
  const at = tags.findIndex((tag) => tag.name === 'title' && !tag.closing);
  const [open, close] = [tags[at], tags[at + 1]];
  if (at < 0 || !open || close?.name !== 'title') return '';
  const title = html.slice(open.end, close.start);
  return title.length <= 80 && !title.includes('<') ? plainText(title) : '';
}

const ENTITIES: Record<string, string> = {
  amp: '&',
  lt: '<',
  gt: '>',
  quot: '"',
  apos: "'",
  nbsp: ' ',
  ndash: '–',
  mdash: '—',
  hellip: '…',
  lsquo: '‘',
  rsquo: '’',
  ldquo: '“',
  rdquo: '”',
};

/** The text as a browser would show it. */
function plainText(markup: string): string {
  return markup
    .replace(/&(?:#(\d{1,7})|#x([\da-f]{1,6})|(\w+));/gi, (whole, decimal, hex, name) => {
      const code = decimal ? Number(decimal) : hex ? Number.parseInt(hex, 16) : 0;
      if (code > 0 && code <= 0x10ffff) return String.fromCodePoint(code);
      return Object.hasOwn(ENTITIES, name ?? '') ? ENTITIES[name]! : whole;
    })
    .replace(/\s+/g, ' ')
    .trim();
}

/** Why a whole element has to go. */
function unwelcome(tag: Tag, html: string): Removal | null {
  if (FRAMES.has(tag.name)) return 'frame';
  if (tag.name === 'base') return 'base';
  if (tag.name === 'meta') return POLICY.test(attribute(tag, 'http-equiv') ?? '') ? 'policy' : null;
  if (tag.name === 'link') {
    if (OUTSIDE.test(attribute(tag, 'href') ?? '')) return 'link';
    return PREFETCH.test(attribute(tag, 'rel') ?? '') ? 'prefetch' : null;
  }
  const empty = tag.textEnd !== undefined && !html.slice(tag.end, tag.textEnd).trim();
  const outside = tag.name === 'script' && OUTSIDE.test(attribute(tag, 'src') ?? '');
  return empty && outside ? 'script' : null;
}

/** Where each frame's element ends. One that is never closed loses only its own tag. */
function closingTags(tags: Tag[]): Map<Tag, number> {
  const ends = new Map<Tag, number>();
  const next = new Map<string, Tag>();
  for (const tag of tags.toReversed()) {
    if (!FRAMES.has(tag.name)) continue;
    const following = next.get(tag.name);
    if (!tag.closing && !tag.selfClosing && following?.closing) ends.set(tag, following.end);
    next.set(tag.name, tag);
  }
  return ends;
}

function endOfScript(tag: Tag, html: string): number {
  return html.indexOf('>', tag.textEnd) + 1 || html.length;
}

/** A `<` left in front of a cut would make a new tag of the text behind it. */
function beforeBrackets(html: string, start: number): number {
  while (html[start - 1] === '<') start--;
  return start;
}

function attributeCuts(tag: Tag, html: string, removed: Set<Removal>): Cut[] {
  const cuts: Cut[] = [];
  for (const one of tag.attributes) {
    const script = ADDRESSES.has(one.name) && JAVASCRIPT.test(one.value);
    if (script) removed.add('javascript');
    if (tag.name === 'form' && one.name === 'action') {
      removed.add('form');
      cuts.push(withBlanks(one, html));
    } else if (script) {
      cuts.push({ start: one.valueStart, end: one.valueEnd, replacement: '#' });
    } else if (one.name === 'target' && OTHER_PAGE.test(one.value)) {
      removed.add('target');
      cuts.push(withBlanks(one, html));
    }
  }
  return cuts;
}

function withBlanks({ start, end }: Attribute, html: string): Cut {
  while (/\s/.test(html[start - 1] ?? '')) start--;
  return { start, end };
}

function apply(cuts: Cut[], html: string): string {
  let at = 0;
  let kept = '';
  for (const { start, end, replacement = '' } of cuts) {
    kept += html.slice(at, start) + replacement;
    at = end;
  }
  return kept + html.slice(at);
}
