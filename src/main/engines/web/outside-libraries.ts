import { attribute, readTags } from './markup';

const OUTSIDE = /^\s*(?:https?:)?\/\//i;
/** What a file's name says besides the library's: "p5.min.js", "phaser-3.60.js", "three.module.js". */
const BUILD = /(?:[.@-](?:min|umd|esm|module|global|core|slim|all|latest|v?\d[\w.]*(?![\w.])))+$/i;
/** `import kaboom from "https://…"`, `import "https://…"`, `import("https://…")` */
const IMPORT =
  /(?<!@)\bimport\b(?:[\w\s{},*$]{1,5000}\bfrom\b)?\s*(?:\(\s*)?["'`]([^"'`\s]+)["'`]/g;
/** An address that ends in a slash leads to more of a library that has an entry of its own. */
const MAPPED = /:\s*"([^"\s]+[^"\s/])"/g;
/** Names that every library gives its files. */
const NO_NAME = /^(?:index|main|bundle|dist|build|lib|js|min|cdn|npm|ajax|libs)$/i;

/** The libraries that a page loads from other websites, by the names that people know: "p5.js". */
export function outsideLibraries(html: string): string[] {
  const scripts = readTags(html).filter(({ name, closing }) => name === 'script' && !closing);
  const sources = scripts.map((tag) => attribute(tag, 'src') ?? '');
  const imported = [...html.matchAll(IMPORT)].map((match) => match[1]!);
  const map = scripts.find((tag) => /importmap/i.test(attribute(tag, 'type') ?? ''));
  const text = map ? html.slice(map.end, map.textEnd) : '';
  const mapped = [...text.matchAll(MAPPED)].map((match) => match[1]!);
  const names = [...sources, ...imported, ...mapped]
    .filter((address) => OUTSIDE.test(address))
    .map(libraryIn);
  // "p5.sound.js" only adds to "p5.js".
  const isAddOn = (name: string) =>
    names.some((other) => name !== other && name.startsWith(other.replace(/js$/, '')));
  return [...new Set(names)].filter((name) => !isAddOn(name));
}

function libraryIn(address: string): string {
  const [host, ...path] = address
    .trim()
    .slice(0, 500)
    .replace(/^(?:https?:)?\/\//i, '')
    .split(/[?#]/)[0]!
    .split('/');
  const names = path.map((part) => part.replace(/\.m?js$/i, '').replace(BUILD, ''));
  const name = names.findLast((part) => /[a-z]/i.test(part) && !NO_NAME.test(part));
  return name ? `${name.replace(/\.js$/i, '')}.js` : host!;
}
