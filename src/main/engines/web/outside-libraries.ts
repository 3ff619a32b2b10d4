import { attribute, readTags } from './markup';

const OUTSIDE = /^\s*(?:https?:)?\/\//i;
/** What a file's name says besides the library's: "p5.min.js", "phaser-3.60.js", "three.module.js". */
const BUILD = /(?:[.@-](?:min|umd|esm|module|global|core|slim|all|latest|v?\d[\w.]*))+$/i;
/** Names that every library gives its files. */
const NO_NAME = /^(?:index|main|bundle|dist|build|lib|js|min|cdn|npm|ajax|libs)$/i;

/** The libraries that a page loads from other websites, by the names that people know: "p5.js". */
export function outsideLibraries(html: string): string[] {
  const names = readTags(html)
    .filter(({ name, closing }) => name === 'script' && !closing)
    .map((tag) => attribute(tag, 'src') ?? '')
    .filter((address) => OUTSIDE.test(address))
    .map(libraryIn);
  return [...new Set(names)];
}

function libraryIn(address: string): string {
  const [host, ...path] = address
    .trim()
    .replace(/^(?:https?:)?\/\//i, '')
    .split(/[?#]/)[0]!
    .split('/');
  const names = path.map((part) => part.replace(/\.m?js$/i, '').replace(BUILD, ''));
  const name = names.findLast((part) => /[a-z]/i.test(part) && !NO_NAME.test(part));
  return name ? `${name.replace(/\.js$/i, '')}.js` : host!;
}
