/** Letters by their sound: whoever spells by ear writes "nite", "skool" and "kween". */
const SOUNDS: [RegExp, string][] = [
  [/z/g, 's'],
  // What is written and not heard.
  [/(?<=^i)s(?=l)|(?<=^s|ns)w(?=[eo]r)|(?<=b)u(?=i)|(?<=^[gr])h/g, ''],
  [/^[kg](?=n)|^w(?=r)|(?<=^w)h|(?<=m)b$|(?<=s)t(?=le)/g, ''],
  [/ign(?=s?$)/g, 'In'],
  [/ture(?=s?$)/g, 'cher'],
  [/ower(?=s?$)/g, 'our'],
  [/ow(?=[^aeiouys])/g, 'ou'],
  // A long vowel is a capital.
  [/(?:ey|(?<=...)(?:y|ie|i))(?=s?$)/g, 'E'],
  [/ee|ea|eo|ie(?=[^drs])/g, 'E'],
  [/igh|[iy](?=[^aeiouw]e[drs]?$)|(?<=^..?)(?:ie|y)$/g, 'I'],
  [/ai|ay|a(?=[^aeiouw]e[drs]?$)/g, 'A'],
  [/oa|ow?(?=s?$)|o(?=[^aeiouw]e[drs]?$)/g, 'O'],
  [/oo|ue|ew|u(?=[^aeiouw]e[drs]?$)/g, 'U'],
  // "monsta", "spidr", "docter"
  [/(?<=[aeiouAEIOU].*[^aeiou])(?:[aeo]?r|a)(?=s?$)/g, 'R'],
  [/(?<=[^aeioutd])ed$/g, 'd'],
  [/gh/g, ''],
  [/q(?!u)/g, 'kw'],
  [/(?<=s)ch(?=[eoOU])|ck|ch(?=r)|q/g, 'k'],
  [/t?ch/g, 'C'],
  [/sh|(?:t|ss?|c)i(?=on|al|ous)|cE(?=n)/g, 'S'],
  [/th/g, 'T'],
  [/ph/g, 'f'],
  [/x/g, 'ks'],
  [/c(?=[eiyEI])/g, 's'],
  [/c/g, 'k'],
  [/dge?|g(?=e)/g, 'j'],
  [/ku(?=[aeiAEI])/g, 'kw'],
  [/y/g, 'i'],
  [/(?<=..)e(?=s?$)/g, ''],
  [/(.)\1+/g, '$1'],
];

export function soundOf(word: string): string {
  return SOUNDS.reduce((sound, [letters, heard]) => sound.replace(letters, heard), word);
}

const VOWELS = 'aeiouAEIOU';
/** What is easily taken for each other. */
const ALIKE = ['bp', 'dt', 'kg', 'ck', 'fv', 'fT', 'sSC', 'sz', 'cs', 'jg', 'jC', 'mn', 'lr', 'iy'];
const TURNED = 0.3;

/** A vowel is often left out, and so is what is hardly heard. */
const MISSING = table((letter) => {
  if (VOWELS.includes(letter)) return 0.45;
  if ('hw'.includes(letter)) return 0.7;
  return 'mnr'.includes(letter) ? 0.8 : 1;
});
const SWAPPED = table((one) =>
  table((other) => {
    if (one === other) return 0;
    if (one.toLowerCase() === other.toLowerCase()) return 0.3;
    if (VOWELS.includes(one) && VOWELS.includes(other)) return 0.4;
    return ALIKE.some((sounds) => sounds.includes(one) && sounds.includes(other)) ? 0.6 : 1;
  }),
);

function table<T>(of: (letter: string) => T): T[] {
  return Array.from({ length: 128 }, (_, code) => of(String.fromCharCode(code)));
}

/** Used again and again: a wish is held against thousands of words. */
const rows = [0, 1, 2].map(() => new Float64Array(32));

/** How far two words are from each other by letters or sounds: 1 for each that is another one. */
export function distance(one: string, other: string): number {
  let [before, row, next] = rows as [Float64Array, Float64Array, Float64Array];
  const width = Math.min(other.length, 31);
  row[0] = 0;
  for (let j = 0; j < width; j++) row[j + 1] = row[j]! + MISSING[other.charCodeAt(j)]!;
  for (let i = 0; i < one.length; i++) {
    const letter = one.charCodeAt(i);
    const swapped = SWAPPED[letter]!;
    const left = MISSING[letter]!;
    next[0] = row[0]! + left;
    for (let j = 0; j < width; j++) {
      const there = other.charCodeAt(j);
      let cost = row[j]! + swapped[there]!;
      cost = Math.min(cost, row[j + 1]! + left, next[j]! + MISSING[there]!);
      const isTurned =
        i > 0 && j > 0 && letter === other.charCodeAt(j - 1) && one.charCodeAt(i - 1) === there;
      if (isTurned) cost = Math.min(cost, before[j - 1]! + TURNED);
      next[j + 1] = cost;
    }
    [before, row, next] = [row, next, before];
  }
  return row[width]!;
}
