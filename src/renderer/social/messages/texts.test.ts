/*
 * Checks the functions that put the state of a chat into short texts: who has read a message, who
 * is typing, where a search hit stands, how old it is, and what a chat's last line says. Plain
 * objects go in and the returned text or parts are compared, so nothing is drawn and no panel is
 * needed. The time counted from is passed in too, so the results do not hang on the day of the
 * run.
 */
import { expect, test } from 'vitest';
import { dayText, hitLine } from './chat-find';
import { typingText } from './compose';
import { seenBy } from './group-chat-view';
import { lastLine } from './inbox-view';

const member = (name: string, read_id: number) => ({ display_name: name, read_id });
const ME = { display_name: 'Me', read_id: 9, me: true };
const MINE = { id: 9, kind: 'text', mine: true } as const;
const ALL = ['Ann', 'Ben', 'Cy', 'Dee', 'Eve'].map((name) => member(name, 9));

// A message counts as read from its own id on: against id 9, a read_id of 8 leaves it at “Sent”
// and 10 is as good as 9. A single reader is named even when that is everyone. With five readers
// out of six, three are named and the other two become “+2”. The viewer's own entry is passed
// along each time and never shows up in the text.
test.each([
  [[member('Ann', 9)], 'Seen by Ann'],
  [[member('Ann', 8)], 'Sent'],
  [[member('Ann', 9), member('Ben', 9), member('Cy', 3)], 'Seen by Ann, Ben'],
  [[member('Ann', 9), member('Ben', 10)], 'Seen by everyone'],
  [[...ALL, member('Fay', 0)], 'Seen by Ann, Ben, Cy +2'],
])('who has read the newest message: %#', (others, text) => {
  expect(seenBy(MINE, [ME, ...others])).toBe(text);
  // The same readers give no line at all once the message is somebody else's.
  expect(seenBy({ ...MINE, mine: false }, [ME, ...others])).toBeNull();
});

test.each([
  [['Ann'], 'Ann is typing…'],
  [['Ann', 'Ben'], 'Ann and Ben are typing…'],
  [['Ann', 'Ben', 'Cy'], '3 people are typing…'],
  [[''], null],
])('%j typing', (names, text) => {
  expect(typingText(names)).toBe(text);
});

test('a found message shows a little of what stands before the words', () => {
  const text = `${'a'.repeat(100)}Castle and more`;
  // Of the 100 letters before the hit 40 are kept, with an ellipsis for the rest. The match keeps
  // the spelling of the text, not that of the search.
  expect(hitLine(text, 'castle')).toEqual({
    before: `…${'a'.repeat(40)}`,
    match: 'Castle',
    after: ' and more',
  });
  expect(hitLine('The castle', 'CASTLE').before).toBe('The ');
  expect(hitLine('The castle', 'dragon')).toEqual({ before: '', match: '', after: 'The castle' });
});

test('the time of a found message is its age, then its day, then its year too', () => {
  const now = Date.parse('2026-03-10T12:00:00');
  expect(dayText(now - 3_600_000, now)).toBe('1h');
  // 37 days back but in the same year, so the year is left out.
  expect(dayText(Date.parse('2026-02-01T12:00:00'), now)).not.toContain('2026');
  expect(dayText(Date.parse('2025-02-01T12:00:00'), now)).toContain('2025');
});

test('the last line of a chat says who wrote it', () => {
  const last = { kind: 'text', mine: false, text: 'Hi', at: 0, from: 'Ann' } as const;
  expect(lastLine({ last })).toBe('Hi');
  expect(lastLine({ type: 'group', last })).toBe('Ann: Hi');
  expect(lastLine({ last: { ...last, mine: true } })).toBe('You: Hi');
  // A system line gets no “You: ” even when it is marked as the viewer's own, and an invite shows
  // a fixed text in place of its own.
  expect(lastLine({ last: { ...last, mine: true, kind: 'system' } })).toBe('Hi');
  expect(lastLine({ last: { ...last, mine: true, kind: 'invite' } })).toBe('🎮 Game invite');
});
