import type { Edit } from '../code/edits';
import type { Ask } from '../wish/asks';
import { emojisOf } from '../words/emoji';

/** "make the unicorn a cat": a game that draws with text shows another picture. */
export function swapPictures(page: string, ask: Ask): { edits: Edit[]; said: string } | null {
  if (ask.act !== 'swap') return null;
  const [old, next] = [ask.what, ask.into].map(({ creature, item }) => creature ?? item);
  const [picture] = next ? emojisOf(next.name) : [];
  if (!old || !next || !picture) return null;
  const edits = emojisOf(old.name).flatMap((shown) =>
    [...page.matchAll(new RegExp(shown, 'gu'))].map(({ index }) => ({
      at: index,
      end: index + shown.length,
      text: picture,
    })),
  );
  return edits.length > 0 ? { edits, said: `The ${old.name} is a ${next.name} now.` } : null;
}
