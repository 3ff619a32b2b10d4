import type { Edit } from '../code/edits';
import { emojisOf } from '../words/emoji';
import { clausesOf } from '../words/mentions';

const SWAPS = /\b(?:make|turn|change|replace|swap)\b.*\b(?:an?|into|to|with|by)\b/;

/** "make the unicorn a cat": a game that draws with text shows another picture. `left`: the rest. */
export function swapPictures(page: string, wish: string) {
  const all = { edits: [] as Edit[], said: [] as string[], left: [] as string[] };
  for (const { text, mentions } of clausesOf(wish)) {
    const [old, next] = mentions.map(({ creature, item }) => creature ?? item);
    const [picture] = next ? emojisOf(next.name) : [];
    const edits =
      old && picture && SWAPS.test(text)
        ? emojisOf(old.name).flatMap((shown) =>
            [...page.matchAll(new RegExp(shown, 'gu'))].map(({ index }) => ({
              at: index,
              end: index + shown.length,
              text: picture,
            })),
          )
        : [];
    if (edits.length === 0) {
      all.left.push(text);
      continue;
    }
    all.edits.push(...edits);
    all.said.push(`The ${old!.name} is a ${next!.name} now.`);
  }
  return all;
}
