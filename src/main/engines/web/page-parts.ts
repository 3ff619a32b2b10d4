import { attribute, readTags, type Tag } from './markup';

// What a page is made of besides its markup: its scripts, and the addresses that it loads things from.

interface InlineScript {
  text: string;
  sourceType: 'script' | 'module';
}

/** Any other type holds data, such as a shader or a level. */
const JAVASCRIPT = /^(?:(?:text|application)\/(?:x-)?(?:java|ecma|j|live)script[\d.]*)?$/i;

export function inlineScripts(html: string): InlineScript[] {
  return readTags(html)
    .filter((tag) => tag.name === 'script' && tag.textEnd !== undefined)
    .filter((tag) => attribute(tag, 'src') === undefined)
    .flatMap((tag) => {
      const type = (attribute(tag, 'type') ?? '').trim();
      const isModule = type.toLowerCase() === 'module';
      if (!isModule && !JAVASCRIPT.test(type)) return [];
      const text = html.slice(tag.end, tag.textEnd);
      return [{ text, sourceType: isModule ? 'module' : 'script' } as const];
    });
}

const LOADS: Record<string, readonly string[]> = {
  script: ['src'],
  img: ['src'],
  audio: ['src'],
  video: ['src', 'poster'],
  source: ['src'],
  input: ['src'],
  image: ['href', 'xlink:href'],
  use: ['href', 'xlink:href'],
};
/** A picture that is written out in the styles may hold the other quotes, brackets and a `url(` of its own. */
const IN_STYLES =
  /url\(\s*(?:(?:"([^"]*)"|'([^']*)')\s*|([^"'()\s][^"'()]*))\)|@import\s+(?:"([^"]+)"|'([^']+)')/gi;
/** Without them a game has plainer letters, and plays. */
const FONTS =
  /@font-face\s*\{[^}]*\}?|@import\s+(?:url\(\s*)?(?:["']\s*)?(?:https?:)?\/\/[^"'()\s]*/gi;
const IMPORTS = /^[ \t\xa0]*(?:import|export)\b[^"'`;=(]{0,5000}(["'])([^"'\n]+)\1/gm;
const IMPORTS_LATER = /\bimport\s*\(\s*(["'])([^"'\n]+)\1/g;
const IN_SCRIPTS =
  /(?:\.src\s*=|\bnew\s+(?:Audio|Worker)\s*\()\s*(["'`])((?=[^"'`$\n./]*[./])[^"'`$\n]*)\1/g;
/** Lists of pictures that are loaded later; what the player may save has such names, too. */
const NAMED_IN_SCRIPTS =
  /(?<!\bdownload\b["']?\s*[=,:]\s*)(["'`])([^"'`$\n]*[^"'`$\n/]\.(?:png|jpe?g|gif|webp|svg|mp3|ogg|wav|m4a|mp4|webm))\1/gi;
/** Any address of the internet counts, wherever it stands; but links load nothing. */
const OUTSIDE = /\bsrc\s*=\s*(["'])\s*((?:https?:)?\/\/[^"']*)/gi;
const NETWORK =
  /\bfetch(?=\s*\()|XMLHttpRequest|WebSocket(?=\s*\()|navigator\.sendBeacon|EventSource(?=\s*\()/g;
const INSIDE = /^(?:data:|blob:|about:|javascript:|#|$)/i;

const found = (pattern: RegExp, text: string) =>
  [...text.matchAll(pattern)].map((match) => match[2]!);
const importsOf = ({ text, sourceType }: InlineScript) =>
  sourceType === 'module' ? found(IMPORTS, text) : [];

/** Whether all of the game lies in other files: a module that imports one never begins without it. */
export function isWithoutGame(html: string): boolean {
  const begins = (script: InlineScript) =>
    script.text.trim() !== '' && !importsOf(script).some((from) => /^\.{0,2}\/(?!\/)/.test(from));
  const isFile = (address: string) => !INTERNET.test(address);
  return loadedScripts(html).some(isFile) && !inlineScripts(html).some(begins);
}

/** Each address that the page loads something from and that is not the page itself. */
export function loadedAddresses(html: string): string[] {
  return outsidePage([
    ...found(OUTSIDE, html),
    ...readTags(html).flatMap((tag) => (tag.closing ? [] : addressesOf(tag, html))),
    ...loadedScripts(html),
    ...inlineScripts(html).flatMap(({ text }) => found(IN_SCRIPTS, text)),
  ]);
}

/** Those of them without which the game may not even begin. */
function loadedScripts(html: string): string[] {
  return outsidePage([
    ...readTags(html).flatMap((tag) => (tag.name === 'script' && attribute(tag, 'src')) || []),
    ...inlineScripts(html).flatMap((script) => [
      ...importsOf(script),
      ...found(IMPORTS_LATER, script.text),
    ]),
  ]);
}

/** The ways into the network that a page would take. */
export function networkCalls(html: string): string[] {
  return html.match(NETWORK) ?? [];
}

const SOUND = /\.(?:mp3|ogg|wav|m4a)(?:[?#]|$)/i;

/** What the game also plays without. Whoever draws a picture that is not there draws nothing more. */
export function loadedExtras(html: string): string[] {
  const scripts = loadedScripts(html);
  const others = loadedAddresses(html).filter((address) => !scripts.includes(address));
  const draws = /\bdrawImage\s*\(/.test(html);
  return [...networkCalls(html), ...others.filter((address) => !draws || SOUND.test(address))];
}

function outsidePage(addresses: string[]): string[] {
  const plain = addresses.map((address) => address.replace(/^(?:\s|&quot;|&#39;)+/, '').trim());
  return [...new Set(plain)].filter((address) => !INSIDE.test(address));
}

const INTERNET = /^(?:https?:)?\/\//i;

/** What did not come along with a page. */
export function missingFrom(html: string): { files: string[]; fromInternet: boolean } {
  const named = inlineScripts(html).flatMap(({ text }) => found(NAMED_IN_SCRIPTS, text));
  const addresses = [...loadedAddresses(html), ...outsidePage(named)];
  const names = addresses
    .filter((address) => !INTERNET.test(address))
    .map((address) => address.split(/[?#]/)[0]!.split(/[\\/]/).findLast(Boolean) ?? address);
  // Libraries and counters of visitors are scripts.
  const fromInternet = addresses.some(
    (each) => INTERNET.test(each) && !/[./]m?js(?:\?|$)/i.test(each),
  );
  return { files: [...new Set(names)], fromInternet };
}

function addressesOf(tag: Tag, html: string): string[] {
  const styles = [attribute(tag, 'style') ?? ''];
  if (tag.name === 'style') styles.push(html.slice(tag.end, tag.textEnd));
  const names = Object.hasOwn(LOADS, tag.name) ? LOADS[tag.name]! : [];
  return [
    ...names.flatMap((name) => attribute(tag, name) ?? []),
    ...(isStylesheet(tag) ? [attribute(tag, 'href') ?? ''] : []),
    ...styles.flatMap((css) =>
      [...css.replace(FONTS, '').matchAll(IN_STYLES)].map(
        (match) => match.slice(1).find(Boolean) ?? '',
      ),
    ),
  ];
}

function isStylesheet(tag: Tag): boolean {
  return tag.name === 'link' && /stylesheet|preload/i.test(attribute(tag, 'rel') ?? '');
}
