import { existsSync } from 'node:fs';
import { basename, join } from 'node:path';
import { gameTexts } from '../../engines';

const NAMED = /"res:\/\/([^"\n]+\.(?:png|jpe?g|webp|svg|ogg|wav|mp3|glb))"/gi;

/**
 * The pictures, sounds and models that a game asks for and does not have. The account brings a game's
 * texts to another computer; what the player added to it stays on the first one.
 */
export function missingMedia(root: string): string[] {
  const texts = Object.values(gameTexts(root).files);
  const named = texts.flatMap((text) => [...text.matchAll(NAMED)].map(([, path]) => path!));
  return [...new Set(named)]
    .filter((path) => !existsSync(join(root, path)))
    .map((path) => basename(path));
}
