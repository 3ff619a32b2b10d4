import type { Edit } from '../code/edits';
import { an } from '../replies/talk';
import type { Ask } from '../wish/asks';
import { emojisOf, thingShownAs } from '../words/emoji';
import { type Noun, nounIn } from '../words/noun';
import { ADDED } from './add-ons';

/** "make the unicorn a cat": a game that draws with text shows another picture. */
export function swapPictures(page: string, ask: Ask): { edits: Edit[]; said: string } | null {
  const [what, into] = swapIn(ask);
  const next = into?.creature ?? into?.item;
  const old = (what?.creature ?? what?.item)?.name ?? (isOpen(what) ? onlyThingIn(page) : null);
  const [picture] = next ? emojisOf(next.name) : [];
  if (!old || !next || !picture) return null;
  const edits = emojisOf(old).flatMap((shown) =>
    [...page.matchAll(new RegExp(shown, 'gu'))].map(({ index }) => ({
      at: index,
      end: index + shown.length,
      text: picture,
    })),
  );
  return edits.length > 0 ? { edits, said: `The ${old} is ${an(next.name)} now.` } : null;
}

/** Who shall be somebody else, and whom. */
function swapIn(ask: Ask): [what: Noun | null, into: Noun | null] {
  if (ask.act === 'swap') return [ask.what, ask.into];
  if (ask.act === 'be') return [null, ask.what];
  return [null, ask.act === 'turn' ? nounIn(ask.into) : null];
}

/** "make it a dog", "i want to catch bananas" */
const isOpen = (what: Noun | null) => !what || /^(?:it|hero|item)$/.test(what.part ?? '');

/** Where there is only one, it is the one that is meant. */
function onlyThingIn(page: string): string | null {
  const pictures = page.replace(ADDED, '').match(/\p{Extended_Pictographic}/gu) ?? [];
  const [thing, ...others] = new Set(pictures.flatMap((picture) => thingShownAs(picture) ?? []));
  return thing && others.length === 0 ? thing : null;
}
