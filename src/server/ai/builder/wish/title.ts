import type { Settings } from '../settings';

const LETTER = `(?:[^"”'.,!?\\n]|(?<=\\w)['’](?=\\w))`;
/** Behind these words the wish goes on. */
const END = `(?=\\s(?:with|where|that|who|which|in which|and|but|he|she|you|they)\\s|["”'.,!?\\n]|$)`;
const NAMED = new RegExp(
  `\\b(?:called|named|name it|call it|(?:name|title)(?: (?:to|is|should be)|(?=\\s+["“])))\\s+(?:["“']([^"”'\\n]{2,40})["”']?|(${LETTER}{2,40}?${END}|${LETTER}{40}))`,
  'i',
);

/** What is left of a wish without the name that it gives: a name says nothing of the game. */
export function withoutTitle(text: string): string {
  return text.replace(NAMED, ' ');
}

/** The name that the player gives the game. */
export function titleIn(text: string): string | null {
  const [, quoted, plain] = NAMED.exec(text) ?? [];
  const title = quoted ?? plain;
  if (!title?.trim()) return null;
  // Many write without capitals; a title looks better with them.
  return /\p{Lu}/u.test(title) ? title.trim() : capitals(title.trim());
}

export function titleFor({ KIND, HERO, ENEMIES, ITEMS, DANGER, WORLD }: Settings): string {
  const hero = capitals(HERO.name);
  const [things] = ITEMS;
  const [foes] = ENEMIES;
  return {
    jump: `${hero} Jumps over ${capitals(DANGER.name)}`,
    collect: `${hero} and the ${capitals(things?.plural ?? 'garden')}`,
    race: `${hero} Kart Race`,
    shoot: `${hero} against the ${capitals(foes?.count === 1 ? foes.name : (foes?.plural ?? 'rest'))}`,
    maze: `${hero} in the ${WORLD === 'meadow' ? 'Big' : capitals(WORLD)} Maze`,
  }[KIND];
}

const SMALL = /^(?:a|an|the|of|and|in|on|to|for)$/;

export function capitals(name: string): string {
  return name
    .split(' ')
    .map((word, i) =>
      i > 0 && SMALL.test(word)
        ? word
        : word.replace(/(^|-)\p{L}/gu, (letter) => letter.toUpperCase()),
    )
    .join(' ');
}
