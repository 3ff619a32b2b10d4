import { parseRecord } from '../../common/record';
import { type Refusal, refuse } from './answers';

/** In a body's JSON. What is big are long texts; millions of tiny values keep everybody waiting. */
const MOST_VALUES = 250_000;
const DEEPEST = 500;

export const TOO_BIG = refuse(413, 'That is too big to send.');
const UNREADABLE = refuse(400, 'The server cannot read that. Please try again.');

/** Thrown where a route reads a body that is none for any route. */
export class BadBody extends Error {
  constructor(readonly refusal: Refusal) {
    super(refusal.json.error);
  }
}

/** The record in a body, whose values a route may take for texts or numbers, whatever they are. */
export function bodyIn(bytes: Buffer): Record<string, unknown> {
  if (hasMoreValues(bytes, MOST_VALUES)) throw new BadBody(TOO_BIG);
  const body = parseRecord(bytes.toString('utf8'));
  if (!canBeText(body)) throw new BadBody(UNREADABLE);
  return body;
}

/** `String()` and `Number()` fail on what brings its own `toString`, and on lists without end in each other. */
function canBeText(value: unknown, depth = 0): boolean {
  if (typeof value !== 'object' || value === null) return true;
  if (depth === DEEPEST || Object.hasOwn(value, 'toString')) return false;
  return Object.values(value).every((each) => canBeText(each, depth + 1));
}

const [QUOTE, BACKSLASH, COMMA, LIST, RECORD] = Buffer.from('"\\,[{');

/** Whether a JSON text has more values than that, by what stands before each of them. */
function hasMoreValues(json: Buffer, most: number): boolean {
  let count = 0;
  for (let at = 0; at < json.length; at++) {
    const sign = json[at];
    if (sign === QUOTE) at = endOfText(json, at);
    else if ((sign === COMMA || sign === LIST || sign === RECORD) && ++count > most) return true;
  }
  return false;
}

function endOfText(json: Buffer, start: number): number {
  for (let end = start; ; ) {
    end = json.indexOf(QUOTE!, end + 1);
    if (end < 0) return json.length;
    let before = end;
    while (json[before - 1] === BACKSLASH) before--;
    if ((end - before) % 2 === 0) return end;
  }
}
