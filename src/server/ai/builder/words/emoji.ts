import lists from './emoji.json';

/** Pictures for each thing, the best one first, for games that draw with text. */
const EMOJI = new Map(
  Object.entries(lists.shown).map(([word, pictures]) => [word, pictures.split('/')]),
);

export function emojiOf(name: string): string | null {
  return emojisOf(name)[0] ?? null;
}

/** All pictures that a game may show of it, the best one first. */
export function emojisOf(name: string): string[] {
  // A "robot dog" is shown as a dog.
  return EMOJI.get(name) ?? EMOJI.get(name.split(' ').at(-1)!) ?? [];
}

const BY_PICTURE = new Map([
  ...[...EMOJI]
    .flatMap(([word, pictures]) =>
      pictures.map((picture): [string, string] => [bare(picture), word]),
    )
    .reverse(),
  // Those that only children use, for what no game shows as text.
  ...Object.entries(lists.said),
]);

export const thingShownAs = (picture: string) => BY_PICTURE.get(bare(picture));

/** Without the sign that only asks for colours. */
function bare(picture: string): string {
  return picture.replace(/\uFE0F/g, '');
}

/** "🦄🌈" is a wish like any other; beside words a picture only says them again. */
export function inWords(text: string): string {
  if (/\p{L}/u.test(text)) return text;
  const pictures = [...new Intl.Segmenter('en').segment(text)].map(({ segment }) => segment);
  const words = pictures.flatMap((picture) => BY_PICTURE.get(bare(picture)) ?? []);
  return words.length > 0 ? [...new Set(words)].join(' ') : text;
}
