import { isFitToRead } from '../safety/words';

/**
 * Letters that the word filter reads in a second, for all players of all games together: it shares the
 * computer with everything else here. Numbers, and texts that it knows, cost it nothing.
 */
const READ_A_SECOND = 50_000;
const KNOWN_TEXTS = 2000;
const DEPTH_MAX = 50;

/** What games call things by: places, colors, squares of a board, and long words with numbers in them. */
const CODES = /^-?\d{1,4} -?\d{1,4}$|#[\da-f]{6,8}\b|\b(?:[a-h][1-8]){2,}\b|[\w+/=-]{24,}/gi;
const MIXED = /(?:(?:[a-z]\d|\d[a-z]).*?){4}/i;

/**
 * Tells whether other players may get a message. It looks at the texts in it that are for people: numbers
 * are a game's moves, also where they are sent as text.
 */
export function createRelayFilter(now: () => number) {
  /** Games say the same few words again and again. */
  const known = new Set<string>();
  let second = 0;
  let left = 0;

  const isFitText = (text: string): boolean => {
    if (known.has(text)) return true;
    const said = text.replace(CODES, (code) => (code.length < 24 || MIXED.test(code) ? ' ' : code));
    // One letter may stand for many.
    const letters = said.normalize('NFKC').length;
    if (second !== Math.floor(now() / 1000)) {
      second = Math.floor(now() / 1000);
      left = READ_A_SECOND;
    }
    if (letters > left) return false;
    left -= letters;
    if (!isFitToRead(said)) return false;
    if (known.size >= KNOWN_TEXTS) known.clear();
    known.add(text);
    return true;
  };

  return function isFit(value: unknown, depth = 0): boolean {
    if (typeof value === 'string') {
      const inside = inJson(value);
      return inside === undefined ? isFitText(value) : isFit(inside, depth + 1);
    }
    if (value === null || typeof value !== 'object') return true;
    if (depth > DEPTH_MAX) return false;
    return Object.entries(value).every(
      ([key, each]) => (Array.isArray(value) || isFitText(key)) && isFit(each, depth + 1),
    );
  };
}

/** What a text holds that a game has packed; nothing for all others. */
function inJson(text: string): object | undefined {
  if (!/^\s*[[{]/.test(text)) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
