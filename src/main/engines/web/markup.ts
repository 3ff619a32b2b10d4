/**
 * One tag of a page, read the way browsers read it: `i < frame` is no tag, a `>` inside a quoted
 * value ends none, and the text of scripts, styles and comments holds none. One pass, however the
 * page was made.
 */
export interface Tag {
  /** In small letters. */
  name: string;
  closing: boolean;
  selfClosing: boolean;
  attributes: Attribute[];
  start: number;
  end: number;
  /** Of a script or style with its closing tag: where its text ends. */
  textEnd?: number;
}

export interface Attribute {
  /** In small letters. */
  name: string;
  value: string;
  start: number;
  end: number;
  /** Without the quotes. */
  valueStart: number;
  valueEnd: number;
}

const TAG_NAME = /<(\/?)([a-z][^\t\n\f\r />]*)/iy;
const BETWEEN_ATTRIBUTES = /[\t\n\f\r /]*/y;
const ATTRIBUTE_NAME = /[^\t\n\f\r />][^\t\n\f\r />=]*/y;
const EQUALS = /[\t\n\f\r ]*=[\t\n\f\r ]*/y;
const BARE_VALUE = /[^\t\n\f\r >]*/y;
const COMMENT = /<!--(?:-?>|)/y;
const CLOSING = { script: /<\/script(?=[\t\n\f\r />])/gi, style: /<\/style(?=[\t\n\f\r />])/gi };

export function readTags(html: string): Tag[] {
  const tags: Tag[] = [];
  for (let at = html.indexOf('<'); at >= 0; at = html.indexOf('<', at)) {
    const tag = readTag(html, at);
    if (tag === 'cut off') break;
    if (!tag) {
      const next = afterComment(html, at);
      if (next < 0) break;
      at = next;
      continue;
    }
    tags.push(tag);
    at = tag.end;
    if (!tag.closing && (tag.name === 'script' || tag.name === 'style')) {
      const closing = CLOSING[tag.name];
      closing.lastIndex = at;
      const found = closing.exec(html);
      if (!found) break;
      tag.textEnd = found.index;
      at = found.index;
    }
  }
  return tags;
}

/** The value of the first attribute of that name, as browsers take it. */
export function attribute(tag: Tag, name: string): string | undefined {
  return tag.attributes.find((one) => one.name === name)?.value;
}

/** Null when no tag begins here; a page that ends inside a tag ends before it. */
function readTag(html: string, start: number): Tag | 'cut off' | null {
  const [found, slash, name] = match(TAG_NAME, html, start) ?? [];
  if (!found || !name) return null;
  const attributes: Attribute[] = [];
  let at = start + found.length;
  for (;;) {
    at += match(BETWEEN_ATTRIBUTES, html, at)![0].length;
    if (at >= html.length) return 'cut off';
    if (html[at] === '>') break;
    const next = readAttribute(html, at);
    if (!next) return 'cut off';
    attributes.push(next);
    at = next.end;
  }
  return {
    name: name.toLowerCase(),
    closing: slash === '/',
    selfClosing: html[at - 1] === '/',
    attributes,
    start,
    end: at + 1,
  };
}

/** Null when its quote never closes. */
function readAttribute(html: string, start: number): Attribute | null {
  const name = match(ATTRIBUTE_NAME, html, start)![0];
  let at = start + name.length;
  const equals = match(EQUALS, html, at);
  let quote = '';
  let valueEnd = at;
  if (equals) {
    at += equals[0].length;
    if (html[at] === '"' || html[at] === "'") quote = html[at++]!;
    valueEnd = quote ? html.indexOf(quote, at) : at + match(BARE_VALUE, html, at)![0].length;
    if (valueEnd < 0) return null;
  }
  return {
    name: name.toLowerCase(),
    value: html.slice(at, valueEnd),
    start,
    end: valueEnd + quote.length,
    valueStart: at,
    valueEnd,
  };
}

/** Where the page goes on behind a `<` that begins no tag; -1 when a comment never ends. */
function afterComment(html: string, at: number): number {
  const comment = match(COMMENT, html, at)?.[0];
  if (comment?.endsWith('>')) return at + comment.length;
  if (comment) {
    const end = /--!?>/g;
    end.lastIndex = at + comment.length;
    return end.test(html) ? end.lastIndex : -1;
  }
  if (!/[!?/]/.test(html[at + 1] ?? '')) return at + 1;
  const end = html.indexOf('>', at);
  return end < 0 ? -1 : end + 1;
}

function match(pattern: RegExp, html: string, at: number): RegExpExecArray | null {
  pattern.lastIndex = at;
  return pattern.exec(html);
}
