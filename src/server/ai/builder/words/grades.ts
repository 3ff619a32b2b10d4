import { byWord } from './word-list';

/** What a game can have more and less of, in all words for it. Two by two they are opposites. */
const WORDS = {
  faster: 'faster fast quick quicker speedy speedier fastest rapid zippy zippier zoomy',
  slower: 'slower slow slowest slowly sluggish',
  bigger:
    'bigger big large larger huge giant wide wider widest tall taller tallest massive gigantic enormous fat fatter fattest biggest ginormous',
  smaller:
    'smaller small tiny tinier little littler mini smallest narrow narrower thin thinner skinny skinnier slim',
  higher: 'higher high highest',
  lower: 'lower low',
  longer: 'longer long longest',
  shorter: 'shorter short',
  harder: 'harder hard difficult tricky trickier tough tougher challenging impossible hardest',
  easier: 'easier easy simple simpler easiest',
  brighter: 'brighter bright light lighter',
  darker: 'darker dark',
  scarier: 'scarier scary spooky spookier creepy creepier scariest',
  nicer: 'nicer',
  louder: 'louder loud noisy',
  quieter: 'quieter quiet',
  more: 'more many much',
  fewer: 'fewer few less',
};
const GRADES = byWord(WORDS);
const ALL = Object.keys(WORDS);

/** "big", "bigger" and "huge" are all "bigger"; null for what is no quality. */
export function gradeOf(word: string): string | null {
  return GRADES[word] ?? null;
}

export function opposite(word: string): string {
  const at = ALL.indexOf(GRADES[word]!);
  return ALL[at % 2 === 0 ? at + 1 : at - 1]!;
}

/** Any word for a quality, to be put into a pattern. */
export const GRADE = `(?:${Object.keys(GRADES)
  .sort((a, b) => b.length - a.length)
  .join('|')})`;
