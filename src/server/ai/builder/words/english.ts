import words from './english-words.json';

/** The lines of the lists by the two letters with which their words begin, and those read so far as words. */
const lines = new Map<string, string>();
const read = new Map<string, Set<string>>();

/** Whether a word is one. Few of the many words are ever looked at, so they are unpacked as they are needed. */
export function isEnglish(word: string): boolean {
  const start = word.slice(0, 2);
  let words = read.get(start);
  if (!words) {
    words = new Set(unpacked(linesBy(start)));
    read.set(start, words);
  }
  return words.has(word);
}

/** One of several that no list knows: "batteries" are more than a battery. */
export function oneOf(many: string): string {
  const word = many.split(' ').at(-1)!;
  const ones = [word.replace(/s$/, ''), word.replace(/es$/, ''), word.replace(/ies$/, 'y')];
  const one = ones.find((each) => each !== word && isEnglish(each));
  return many.replace(word, one ?? word.replace(/(?<=[^isu])s$/, ''));
}

function linesBy(start: string): string {
  if (lines.size === 0) {
    for (const line of [...words.usual, ...words.others]) {
      const begin = line.slice(0, 2);
      lines.set(begin, `${lines.get(begin) ?? ''} ${line}`);
    }
  }
  return lines.get(start) ?? '';
}

/** "jump/s/ed" is "jump", "jumps" and "jumped". */
export function unpacked(list: string): string[] {
  return list.split(/\s+/).flatMap((family) => {
    const [word, ...endings] = family.split('/');
    return [word!, ...endings.map((ending) => word + ending)];
  });
}
