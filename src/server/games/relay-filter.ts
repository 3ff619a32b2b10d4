import { isFitToRead } from '../safety/words';

/**
 * Letters that the word filter reads in a second, for all players of all games together: it shares the
 * computer with everything else here. Numbers, and texts that it knows, cost it nothing.
 */
const READ_A_SECOND = 50_000;
const KNOWN_TEXTS = 2000;
const DEPTH_MAX = 50;

/** A place or a size in whole numbers, unless the message is one that somebody has typed. */
const PLACE = /^(?:-?(?:0|[1-9]\d{0,3})(?: |$)){2,3}$/;
const TYPED = /chat|say|said|talk|text(?!ure)|message|msg/i;
/** What games call things by: rows of numbers, names with one, colors, squares of a board, long mixed words. */
const CODES =
  /^-?\d+(?:[;|]-?\d+)+$|(?<=^[a-z]+_)\d+$|#[\da-f]{6,8}\b|\b(?:[a-h][1-8]){2,}\b|[\w+/=-]{24,}/gi;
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

  /** `name`: what the game calls it, such as a "seed" or a "score". */
  const isFitText = (text: string, name = ''): boolean => {
    const all = `${name} ${text}`;
    if (known.has(all)) return true;
    const plain = text.replace(CODES, (code) =>
      code.length < 24 || MIXED.test(code) ? ' ' : code,
    );
    const said = `${name} ${plain}`;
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
    known.add(all);
    return true;
  };

  return (message: unknown): boolean => {
    const isTyped = TYPED.test(JSON.stringify(message) ?? '');
    return isFit(message);

    function isFit(value: unknown, name = '', depth = 0): boolean {
      if (typeof value === 'string') {
        const inside = inJson(value);
        if (inside !== undefined) return isFit(inside, name, depth + 1);
        const isPlace = PLACE.test(value) && !isTyped && !/name/i.test(name);
        return isPlace || isFitText(value, name);
      }
      if (value === null || typeof value !== 'object') return true;
      if (depth > DEPTH_MAX) return false;
      return Object.entries(value).every(([key, each]) =>
        Array.isArray(value)
          ? isFit(each, name, depth + 1)
          : isFitText(key) && isFit(each, key, depth + 1),
      );
    }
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
