import { existsSync } from 'node:fs';
import { basename, join } from 'node:path';
import { gameTexts, MEDIA } from '../../engines';

/** A text in double quotes, or what may hold such quotes and names nothing: other texts and comments. */
const QUOTED = /(?<!\\)"([^"\\]*(?:\\[\s\S][^"\\]*)*)"|(?<!\\)'(?:\\.|[^'\\\n])*'|#.*|^;.*/gm;
const FILE = /^res:\/\/([^\n]+)$/i;
/** What people read beside a game, and the file that names its icon, for which no game waits. */
const NOTES = /\.(?:md|txt)$|^project\.godot$/i;

/**
 * The pictures, sounds, fonts and models that a game asks for and does not have. The account brings a game's
 * texts to another computer; what the player added to it stays on the first one.
 */
export function missingMedia(root: string): string[] {
  const texts = Object.entries(gameTexts(root).files).filter(([path]) => !NOTES.test(path));
  const named = texts.flatMap(([, text]) =>
    [...text.matchAll(QUOTED)].flatMap(([, quoted = '']) => FILE.exec(quoted)?.[1] ?? []),
  );
  return [...new Set(named)]
    .filter((path) => MEDIA.test(path) && !existsSync(join(root, path)))
    .map((path) => basename(path));
}
