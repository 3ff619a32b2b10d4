import {
  DataSet,
  englishDataset,
  englishRecommendedTransformers,
  parseRawPattern,
  RegExpMatcher,
} from 'obscenity';
import { asRead } from './as-read';

/**
 * What the dataset does not know, and no child should read. `|` is the edge of a word and `[s]` may be
 * missing. A letter counts once however often it is written; b, e, g, l, o and s may stand twice.
 */
const ALSO_BAD = [
  ...['|kys|', '|cuming', 'kil[l] [y][o]ur[ ]self', 'hang [y][o]ur[ ]self', '|nude[s]|'],
  ...['naked pic', 'onlyfans', '|jiz|', 'biatch', 'ching chong', 'sieg heil', 'heil hitler'],
  // Slurs against peoples.
  ...['|spic[k][s]|', '|jap[s]|', '|wetback', '|gook[s]|', '|paki[s]|', '|raghead', '|towelhead'],
  ...['|beaner[s]|', '|dago[s]|', '|wog[s]|', '|gol[l]iwog', '|polack[s]|', '|chinaman|'],
  ...['|squaw[s]|', '|coon[s]|', '|kafir[s]|', '|injun[s]|', '|gypo[s]|', '|pikey[s]|', '|yid[s]|'],
  '|redskin',
];

/** What is harmless although a bad word seems to stand in it. */
const HARMLESS = [
  ...['analects', 'analges', 'annals', 'coriolanus', 'eridanus', 'georgy', 'oceanus'],
  ...['assonan', 'assort', 'assyria', 'feckless', 'fukuoka', 'fukush', 'fukuyama', 'niggard'],
  ...['booboo', 'booby prize', 'booby trap', 'booby-trap', 'boobytrap', 'footed boob'],
  ...['chink of light', 'chinks of light', 'chink in the armo', 'chinks in the armo'],
  ...['chink in his armo', 'chink in her armo', 'chink in its armo', 'chink in my armo'],
  ...['chink in your armo', 'chink in their armo', 'chink in our armo'],
  ...['cock crow', 'cocks crow', 'cock-crow', 'cock-a-', 'cock a doodle', 'cock robin'],
  ...['cockpit', 'cockscomb', 'cocksure', 'cum laude', 'cumin', 'cumple', 'cummerbund', 'cummings'],
  ...['cumquat', 'dickerson', 'dickey', 'dickie', 'dickinson', 'dickson', 'chappaquiddick'],
  ...['dick and harry', 'dick and jane', 'dick grayson', 'dick tracy', 'dick turpin'],
  ...['dick van dyke', 'dick whit', 'moby dick', 'riddick', 'spotted dick', 'klondyke', 'vandyke'],
  ...[
    'fagin',
    'rappel',
    'reanaly',
    'jaap',
    'kaffir lime',
    'maine coon',
    'penistone',
    'pissaro',
    'pissarro',
    'schinken',
  ],
  ...['prick her finger', 'prick his finger', 'prick my finger', 'prick your finger', 'prick up'],
  ...['pussy cat', 'pussy willow', 'pussycat', 'pussyfoot', 'rapeseed', 'rapped', 'retardant'],
  ...['redskin potato', 'shiitake', 'spic and span', 'spick and span', 'traffick'],
  ...['blue tit', 'blue tits', 'coal tit', 'great tit', 'marsh tit', 'tailed tit', 'willow tit'],
  ...['tit for tat', 'gondwanaland', 'wankel'],
];

const dataset = new DataSet<{ originalWord: string }>()
  .addAll(englishDataset)
  .addPhrase((phrase) => {
    for (const word of ALSO_BAD) phrase.addPattern(parseRawPattern(word));
    for (const term of HARMLESS) phrase.addWhitelistedTerm(term);
    return phrase;
  });
const badWords = new RegExpMatcher({ ...dataset.build(), ...englishRecommendedTransformers });
const STRETCH = 2000;
const AROUND = 60;

/**
 * Some write digits for letters ("b00"), but "455 coins" are coins: a number stands alone, or
 * is too long for the end of a word. The matcher takes a 9 for no letter.
 */
const withoutNumbers = (text: string): string =>
  text.replace(/\d+/g, (digits, at: number) => {
    const sides = [text[at - 1], text[at + digits.length]];
    const letters = sides.filter((side) => side && /[a-z]/i.test(side)).length;
    return letters === 2 || (letters === 1 && digits.length < 3) ? digits : '9';
  });

/**
 * The matcher holds each bad word against all harmless ones of a text. So a long text is read in stretches,
 * each with a little of what stands around it.
 */
function hasMatch(text: string): boolean {
  for (let from = 0; from < text.length; from += STRETCH) {
    const start = Math.max(0, from - AROUND);
    const matches = badWords.getAllMatches(text.slice(start, from + STRETCH + AROUND));
    const isHere = (at: number) => at >= from && at < from + STRETCH;
    if (matches.some(({ startIndex }) => isHere(start + startIndex))) return true;
  }
  return false;
}

/** `read` is a text as people read it. */
export function hasBadWordIn(read: string): boolean {
  // The matcher takes "(" for a "c", also in "(until", and "/" for an "l", also in "bus/utility".
  const text = withoutNumbers(read).replace(/(?<![a-z])\(|\//gi, ' ');
  // Written l i k e this, too.
  const joined = text.replace(/(?<![a-z\d])[a-z](?:[\s._*-]{1,3}[a-z](?![a-z\d])){2,}/gi, (word) =>
    word.replace(/[^a-z]/gi, ''),
  );
  // And with a star for its vowel.
  const guessed = Array.from('aeiou', (vowel) => text.replace(/(?<=[a-z])\*+(?=[a-z])/gi, vowel));
  return Array.from(new Set([text, joined, ...guessed])).some(hasMatch);
}

export const hasBadWord = (text: string): boolean => hasBadWordIn(asRead(text));
