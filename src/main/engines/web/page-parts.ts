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
  /url\(\s*(?:"([^"]*)"|'([^']*)'|([^"'()\s][^"'()]*))\s*\)|@import\s+(?:"([^"]+)"|'([^']+)')/gi;
const IMPORTS = /^\s*(?:import|export)\b[^"'`;=(]*(["'])([^"'\n]+)\1/gm;
const IN_SCRIPTS = [
  /\bimport\s*\(\s*(["'])([^"'\n]+)\1/g,
  /(?:\.src\s*=|\bnew\s+(?:Audio|Worker)\s*\()\s*(["'`])([^"'`$\n]*[./][^"'`$\n]*)\1/g,
];
/** Any address of the internet counts, wherever it stands. */
const OUTSIDE = /\b(?:src|href)\s*=\s*(["'])\s*((?:https?:)?\/\/[^"']*)/gi;
const INSIDE = /^(?:data:|blob:|about:|javascript:|#|$)/i;

/** Each address that the page loads something from and that is not the page itself. */
export function loadedAddresses(html: string): string[] {
  const found = [
    ...[...html.matchAll(OUTSIDE)].map((match) => match[2]!),
    ...readTags(html).flatMap((tag) => (tag.closing ? [] : addressesOf(tag, html))),
    ...inlineScripts(html).flatMap(({ text, sourceType }) =>
      [...IN_SCRIPTS, ...(sourceType === 'module' ? [IMPORTS] : [])].flatMap((pattern) =>
        [...text.matchAll(pattern)].map((match) => match[2]!),
      ),
    ),
  ].map((address) => address.replace(/^(?:\s|&quot;|&#39;)+/, '').trim());
  return [...new Set(found)].filter((address) => !INSIDE.test(address));
}

const INTERNET = /^(?:https?:)?\/\//i;

/** The names of the files that should lie beside the page. Only the page itself comes here. */
export function missingFiles(html: string): string[] {
  const names = loadedAddresses(html)
    .filter((address) => !INTERNET.test(address))
    .map((address) => address.split(/[?#]/)[0]!.split(/[\\/]/).findLast(Boolean) ?? address);
  return [...new Set(names)];
}

function addressesOf(tag: Tag, html: string): string[] {
  const styles = [attribute(tag, 'style') ?? ''];
  if (tag.name === 'style') styles.push(html.slice(tag.end, tag.textEnd));
  const names = Object.hasOwn(LOADS, tag.name) ? LOADS[tag.name]! : [];
  return [
    ...names.flatMap((name) => attribute(tag, name) ?? []),
    ...(isStylesheet(tag) ? [attribute(tag, 'href') ?? ''] : []),
    ...styles.flatMap((css) =>
      [...css.matchAll(IN_STYLES)].map((match) => match.slice(1).find(Boolean) ?? ''),
    ),
  ];
}

function isStylesheet(tag: Tag): boolean {
  return tag.name === 'link' && /stylesheet|preload/i.test(attribute(tag, 'rel') ?? '');
}
