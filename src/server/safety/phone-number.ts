const DIGITS = 'zero one two three four five six seven eight nine'.split(' ');
const DIGIT = `(?:(double|triple) )?(oh|${DIGITS.join('|')})`;
const ONE_DIGIT = new RegExp(DIGIT, 'gi');
const IN_WORDS = new RegExp(`\\b${DIGIT}(?:[\\s,-]{1,2}${DIGIT})*\\b`, 'gi');
const TIMES: Record<string, number> = { double: 2, triple: 3 };

/** Behind "call me" or "my number is", seven digits are a phone number, however they are written. */
const TO_CALL = (() => {
  const digits = String.raw`\d(?:[^\p{L}\d]{0,5}\d){6,15}`;
  const call = String.raw`\b(?:call|text|ring|dial|reach|phone)`;
  const me = '(?: me| us| him| her)';
  const number = String.raw`\b(?:number|num|nr|phone|cell|mobile|tel)\b`;
  const between = String.raw`(?:\W|\b(?:is|its|at|on|home|here|now|please|pls)\b){0,9}?`;
  const behind = String.raw`[^\p{L}\d]{0,5}(?:${call}${me}\b|is my ${number})`;
  return new RegExp(`(?:${call}${me}?\\b|${number})${between}${digits}|${digits}${behind}`, 'giu');
})();

/** A day, or from when to when. */
const DATE =
  /(?<!\d)\d{1,2}([-./])\d{1,2}\1(?:19|20)\d\d(?!\d)|(?<!\d[ .:-]?)(?:1?\d|2[0-3])([.:])[0-5]\d ?- ?(?:1?\d|2[0-3])\2[0-5]\d(?![ .:-]?\d)/g;
/** Two small numbers with a sign between, such as a result or a time; decimals; what is below zero. */
const SMALL =
  /(?<!\d[-.:]?)(?:\d{1,2}(?:-| ?: ?)\d{1,2}|(?<!\d )\d{1,2} - \d{1,2}(?! \d)|(?:0|[1-9]\d*)\.\d+|\d\d\.\d\d)(?![-.:]?\d)|(?<=^|[\s,;(])-\d{1,4}(?![\d-])/g;

/** With + or 0 in front, or in the blocks of North America. Between commas, only these begin with 0. */
const SURE = [
  /(?:\+|(?<!\d)0)\d(?: ?\d){7,13}(?!\d)/g,
  /(?<!\d)\d{3}(?: \d{3} ?|\d{3} )\d{4}(?!\d)/g,
  /(?<!\d)\d{3}, ?\d{3}, ?0\d{3}(?!\d)/g,
];

/**
 * The blocks of local numbers and of other countries, and last those of a bank card. 9 stands for any
 * digit, 2 and 5 for one from there on.
 */
const BLOCKS = [
  ...['299 9999', '599 999 999', '29 99 99 99', '299 99 99 99', '5999 9999', '59999 99999'],
  ...['999 999 99 99', '9 999 999 99 99', '99 9999 9999', '99 9999 999999', '99 99999 9999'],
  ...['199 9999 9999', '9999 9999 9999 9999'],
].map((shape) => shape.replace(/[259]/g, (least) => (least === '9' ? '\\d' : `[${least}-9]`)));
const ONE_BY_ONE = String.raw`(?<!\d, ?)\d(?:(?: |, ?)\d(?!\d)){6,14}(?!, ?\d)`;
const LIKELY = new RegExp(
  String.raw`(?<!\d ?)(?:[2-9]\d{6,12}|1\d{10}|${ONE_BY_ONE}|${BLOCKS.join('|')})(?! ?\d)`,
  'g',
);
/** So many coins, a score or a seed: what says that, is none. Some words only look like a plural. */
const COUNTS =
  /^ ?(?:(?!th|guys|boys|girls|lets|yours|works|always)\p{L}{3,}s|gold|xp|robux|money|people|damage|hp|km)\b/iu;
const IS =
  /\b(?:(?:high ?)?score[ds]?|records?|points|marks?|grades?|dice|rolled|stars|ratings?|levels?|(?:rbxasset)?ids?|songs?|item|decal|badge|seed|base|spawn|coords|tp)\b/i;
const AMOUNT = /\b(?:got|have|has|had|made|won|need) $/i;
const NEAR = 20;

/** Whether there is a phone number in a text, in words, too. `read` is the text as people read it. */
export function hasPhoneNumber(read: string): boolean {
  const text = inDigits(read).replace(DATE, 'x');
  const isAny = (found?: string[] | null) => found?.some((each) => !isCounting(each));
  // "Guess the number 2 4 8 16 32 64" calls nobody.
  const isPuzzle = (found: string) => found.match(/\d+/g)!.length > 5 && isRow(found);
  if (isAny(text.match(TO_CALL)?.filter((found) => !isPuzzle(found)))) return true;
  const blocks = inBlocks(text.replace(SMALL, 'x'));
  if (SURE.some((pattern) => isAny(blocks.match(pattern)))) return true;
  return Array.from(blocks.matchAll(LIKELY)).some(({ 0: found, index }) => {
    const before = blocks.slice(Math.max(0, index - NEAR), index);
    const after = blocks.slice(index + found.length, index + found.length + NEAR);
    // With its area, it is too long for most counts.
    const isAmount = found.length < 10 && (COUNTS.test(after) || AMOUNT.test(before));
    const isNamed = isAmount || IS.test(`${before} ${after}`);
    return !isNamed && !isCounting(found) && !isRow(found);
  });
}

/** With digits for words, and for letters that look like them. */
function inDigits(read: string): string {
  return read
    .replace(IN_WORDS, (words) =>
      Array.from(words.matchAll(ONE_DIGIT), ([, times = '', word]) => {
        const digit = Math.max(0, DIGITS.indexOf(word!.toLowerCase()));
        return String(digit).repeat(TIMES[times.toLowerCase()] ?? 1);
      }).join(''),
    )
    .replace(/(?<=\d[^\p{L}\d]?)o(?=[^\p{L}\d]?[\dl])/giu, '0')
    .replace(/(?<=\d)[li](?=\d)/gi, '1');
}

/** Puts a blank between the blocks of a number, for one of the usual signs or the same one each time. */
function inBlocks(text: string): string {
  return text
    .replace(/(?<!\d)\d+([^\p{L}\d,]{1,5}|[a-z])\d+(?:\1\d+)+/gu, (run, sign: string) =>
      run.replaceAll(sign, ' '),
    )
    .replace(/(?<=\d)[\s()./\p{Pd}]{1,5}(?=\d)/gu, ' ');
}

/** Round numbers, bits and moves, and who counts. */
function isCounting(found: string): boolean {
  const blocks = found.match(/\d+/g)!;
  const digits = blocks.join('');
  return (
    /^(?:[0-3]+|\d{1,3}0{4,})$/.test(digits) ||
    new Set(digits).size < 3 ||
    '12345678910111213'.startsWith(digits) ||
    (blocks.length > 1 && blocks.every((block) => /^[1-9]\d*0$/.test(block)))
  );
}

/** Numbers that only go up, and digits that only go down. */
function isRow(found: string): boolean {
  const blocks = found.match(/\d+/g)!;
  const row = (blocks.length === 1 ? [...found] : blocks).map(Number);
  const goes = (way: number) =>
    row.every((each, at) => at === 0 || (each - row[at - 1]!) * way >= 0);
  return row.length > 3 && (goes(1) || (row.every((each) => each < 10) && goes(-1)));
}
