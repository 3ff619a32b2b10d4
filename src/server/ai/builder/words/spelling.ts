import { hasBadWord } from '../../../safety/bad-words';
import { COLORS } from './colors';
import { creature, pluralOf } from './creatures';
import { isEnglish, unpacked } from './english';
import { item } from './items';
import { onlyEnglish } from './languages';
import { withoutMixUps } from './mix-ups';
import { isNamed } from './named';
import { nearestWord } from './nearest-word';
import { isNoSlip } from './no-slips';
import { parted } from './run-together';
import { rarity } from './said-most';
import SLIPS_FOR from './slips.json';
import { byWord } from './word-list';

/** Short slips, and those that are nearer to another word than to the one that was meant, which stands before them. */
const SLIPS = byWord(SLIPS_FOR);

/** What wishes say most. Who slips in one of these means no rarer word, however near: "jups" is no jeep. */
const USUAL = unpacked(
  `jump/s/ed/ing run/s/ning eat/s/ing shoot/s/ing catch/es/ing collect/s/ing find/s fight/s/ing chase/s
  climb/s drive/s race/s play/s wear/s make/s remove change gem/s ghost/s star/s coin/s monster/s zombie/s
  dragon/s knight/s alien/s robot/s spider/s unicorn/s dinosaur/s horse/s snake/s mouse enemy enemies
  friend/s platform/s castle house maze lava water lives hearts game/s night faster pink blue green
  purple yellow orange like/s want/s need/s with this that there they little because should would change`,
);
/** These with a letter left out, written twice, or swapped with the next one. Of two words the first one wins. */
const SLIPS_IN_USUAL = new Map(
  USUAL.toReversed().flatMap((word) =>
    [...word].flatMap((letter, at) => {
      const [before, behind] = [word.slice(0, at), word.slice(at + 1)];
      const slips = [before + behind, before + letter + letter + behind];
      if (behind) slips.push(before + behind[0] + letter + behind.slice(1));
      // "an enemie" is only one.
      return slips.filter((slip) => `${slip}s` !== word).map((slip) => [slip, word] as const);
    }),
  ),
);

/** A name that somebody gives, up to the next thing that is said. */
const GIVEN =
  /(?:^(?:i think )?[a-z]+ (?=(?:is|would be) (?:also )?(?:(?:his|her) name|an? (?:\w+ )?name\b))|\ba name\b[,:?. ]*|\b(?:called|named|call (?:it|him|her|them|(?:the|my) \w+)|name (?:it|him|her|is|to|(?:should |to )?be))\b)(?:(?! (?:who|that|which|where|he|she|it|is|has|wants|lives|and (?:an?|the|his|her|he|she|it|they|you|i))\b)[^.,;:!?\n])*/gi;
const MY_OWN = /\b(?:my|his|her|our) [a-z]+ $/i;
/** Those of people and pets mostly end so. */
const LIKE_A_NAME = /[aiouy]$/;
/** In a short word such an ending is mostly a slip: "biger". */
const LONG = 8;
const WORD = /[\p{L}\p{N}'’]+/gu;

/** The player's words as they were meant: "a unicon and a dinasor" are a unicorn and a dinosaur. */
export function spelled(text: string): string {
  if (onlyEnglish(text)) return text;
  let wish = '';
  let end = 0;
  for (const name of text.matchAll(GIVEN)) {
    wish += corrected(text.slice(end, name.index)) + name[0];
    end = name.index + name[0].length;
  }
  return wish + corrected(text.slice(end));
}

function corrected(text: string): string {
  const words = text.replace(RUN_INTO_NUMBER, spaced).replace(WORD, (word, at: number) => {
    const plain = word.toLowerCase();
    if (!/^[a-z]{2,}$/.test(plain)) return word;
    return meant(plain, word, text.slice(0, at)) ?? word;
  });
  return withoutMixUps(words);
}

/** "3lives", but not "2nd" */
const RUN_INTO_NUMBER = /(?<![\p{L}\p{N}.,])(\d+)([a-z]{3,})(?![\p{L}\p{N}])/giu;
const spaced = (said: string, number: string, word: string) =>
  isEnglish(word.toLowerCase()) ? `${number} ${word}` : said;

/** "rocky says wuff" */
const SAYS = /\b(?:say|shout)s? $/i;

/** "write Ich liebe dich": whoever begins with a capital letter has thought of the words. */
const WRITES = /\b[Ww]rite:? ["“]?[A-Z][^.,;!?\n]*$/;

/** What a word stands for; null when it means what it says. */
function meant(word: string, written: string, before: string): string | null {
  // "sooo", "pleeease"
  if (/(.)\1\1/.test(word)) {
    const shorter = [2, 1].map((times) => short(word, times)).filter(isEnglish);
    // "innn" is no inn.
    const drawn = shorter.find((each) => rarity(each) < 1) ?? shorter[0];
    if (drawn) return drawn;
  }
  // "bzzzz", "eeeek"
  if (/(.)\1\1/.test(word) && (!/[aeiouy]/.test(word) || short(word, 1).length < 4)) return null;
  if (SLIPS[word]) return SLIPS[word];
  // "dinasors"
  const many = word.endsWith('s') && !isEnglish(word) && SLIPS[word.slice(0, -1)];
  if (many) return pluralOf(many);
  // "croses", "princeses"
  const doubled = word.replace(/(?<=[aeiou]s)(?=es$)/, 's');
  const isSlip = doubled !== word && !isEnglish(word) && !isNoSlip(word);
  if (isSlip && isEnglish(doubled)) return doubled;
  const plural = pluralMeant(word);
  if (plural) return plural;
  if (word.length < 3 || isEnglish(word) || isForm(word) || isNamed(word) || isNoSlip(word))
    return null;
  // "we play with Pingo", "my dog bruno"
  const isCapital =
    /^[A-Z][a-z]/.test(written) && /[a-z] $/.test(before) && !/\b(?:an?|the) $/i.test(before);
  if (isCapital || SAYS.test(before) || WRITES.test(before) || hasBadWord(word)) return null;
  // "jumpin"
  const near =
    word.endsWith('in') && isEnglish(`${word}g`)
      ? `${word}g`
      : (SLIPS_IN_USUAL.get(word) ?? nearest(word));
  // "my shirt yello" is no "my dog bruno".
  const isName = MY_OWN.test(before) && LIKE_A_NAME.test(word) && !COLORS[near ?? ''];
  return isName ? null : near;
}

function nearest(slip: string): string | null {
  const [word, words] = [nearestWord(slip), parted(slip)];
  return words && words.far < (word?.far ?? 1) ? words.word : (word?.word ?? null);
}

function short(word: string, times: number): string {
  return word.replace(/(.)\1{2,}/g, (_, letter: string) => letter.repeat(times));
}

/** Forms of a word that the lists do not have: "checkpoints", "skateboarder". */
function isForm(word: string): boolean {
  const one = word.replace(/(?<=s|x|ch|sh)es$|(?<![^aeiou]y)s$/, '');
  return isEnglish(one) || (word.length >= LONG && isEnglish(one.replace(/e?r$/, '')));
}

/** "sheeps" and "butterflys" */
function pluralMeant(word: string): string | null {
  const one = word.slice(0, -1);
  if (!word.endsWith('s') || (creature(one) ?? item(one))?.name !== one) return null;
  const plural = pluralOf(one);
  return plural === word || isEnglish(word) ? null : plural;
}
