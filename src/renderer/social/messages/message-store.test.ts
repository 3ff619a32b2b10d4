/*
 * Checks the message store as a conversation lives through it: full listings, polls for what is
 * new, own messages added between them, and removals. The tests hold on to a question and give it
 * its answer later, which plays out replies that arrive late or out of order without any network.
 * They look at both the change that is reported and the messages then held, since the list on
 * screen draws from the two together.
 */
import { expect, test } from 'vitest';
import type { ChatMessage } from '../../../common/social/messages';
import { messageStore } from './message-store';

/**
 * The time equals the id, so two messages built from the same arguments are equal and count as
 * unchanged.
 */
const message = (id: number, more: Partial<ChatMessage> = {}): ChatMessage => ({
  id,
  kind: 'text',
  mine: false,
  text: `message ${id}`,
  at: id,
  ...more,
});
const ids = (messages: readonly ChatMessage[]) => messages.map(({ id }) => id);

/** A conversation that the server has listed up to here. */
function opened(...held: number[]) {
  // The listing sets the point to ask from: opened(9, 10) leaves after at 10 and since at 1000.
  const store = messageStore();
  store.askAll().take({ messages: held.map((id) => message(id)), now: 1000 });
  return store;
}

test('what somebody wrote just before my own message shows, and mine is there once', () => {
  const store = opened(9, 10);
  store.add(message(12, { mine: true }));
  const poll = store.askNew();
  // Still 10 although 12 is held: asking from 12 would miss message 11, which somebody else wrote
  // in between.
  expect(poll.query).toBe('?after=10&since=1000');

  const change = poll.take({ messages: [message(11), message(12, { mine: true })], now: 2000 });
  // Message 12 is listed too, but it equals the held copy, so it is neither added nor changed.
  expect(ids(change!.added)).toEqual([11]);
  expect(ids(store.messages)).toEqual([9, 10, 11, 12]);
  expect(store.askNew().query).toBe('?after=12&since=2000');
});

test('a reaction to a message that was only just sent shows', () => {
  const store = opened(10);
  store.add(message(11, { mine: true }));
  const reactions = [{ e: '🎉', n: 1, mine: false }];
  const listed = message(11, { mine: true, reactions });
  // The listed copy has the same id but differs by its reactions, so it replaces the held one and
  // is reported as changed.
  expect(ids(store.askNew().take({ messages: [listed] })!.changed)).toEqual([11]);
  expect(store.find(11)).toMatchObject({ reactions });
  const again = store.askAll().take({ messages: [message(10), { ...listed }] })!;
  // A full listing drops held messages up to its last id, here 11, and puts them in afresh. That
  // is why both count as added.
  expect(ids(again.added)).toEqual([10, 11]);
});

test('a message that a poll brought before the reply to its sending is added once', () => {
  const store = opened(10);
  store.askNew().take({ messages: [message(11, { mine: true })] });
  expect(store.add(message(11, { mine: true })).added).toEqual([]);
  expect(ids(store.messages)).toEqual([10, 11]);
});

test('an answer that an older question gets late changes nothing', () => {
  const store = opened(10);
  const slow = store.askNew();
  store.askAll().take({ messages: [message(10, { text: 'edited' })] });
  // The full question was asked later and answered first, so the older turn is refused as a whole:
  // message 11 is not put in and after stays at 10.
  expect(slow.take({ messages: [message(11)] })).toBeNull();
  expect(store.messages).toMatchObject([{ id: 10, text: 'edited' }]);
  expect(store.after).toBe(10);
});

test('a message that is sent while the whole conversation is on its way stays', () => {
  const store = opened(10);
  const whole = store.askAll();
  store.add(message(11, { mine: true }));
  // The listing ends at 10, and what is held beyond that id is kept, so 11 survives.
  whole.take({ messages: [message(10)] });
  expect(ids(store.messages)).toEqual([10, 11]);
});

test('what was taken out does not come back', () => {
  const store = opened(10, 11);
  const slow = store.askNew();
  expect(store.remove(11).gone).toEqual([11]);
  // The poll was asked before the removal and still counts as an answer, but the store remembers
  // id 11 as taken away and skips it.
  slow.take({ messages: [message(11)] });
  expect(ids(store.messages)).toEqual([10]);
});

test.each(['unsent', 'removed', 'hidden'] as const)(
  'a message that is %s keeps nothing of what it said',
  (kind) => {
    const store = messageStore();
    const secret = message(5, {
      quote: { id: 1, name: 'Ann', text: 'secret' },
      game: { id: 'a', title: 'secret', badges: [] },
      card: { kind: 'game', id: 'a', title: 'secret', by: '', badges: [] },
      reactions: [{ e: '👍', n: 1, mine: false }],
    });
    store.askAll().take({ messages: [secret] });
    const change = store.askNew().take({ messages: [], updates: [{ id: 5, kind, text: 'Gone.' }] });
    expect(ids(change!.changed)).toEqual([5]);
    // Only the id, time and ownership are left beside the new kind and text.
    expect(store.find(5)).toEqual({ id: 5, kind, text: 'Gone.', mine: false, at: 5 });
  },
);

test('an update changes what it names, and one that is told again changes nothing', () => {
  const store = opened(5);
  const reactions = [{ e: '👍', n: 3, mine: true }];
  // Gives one update through a fresh poll and returns the ids reported as changed. The update is
  // spread last, so it can name another id than 5.
  const tell = (update: object) =>
    ids(
      store.askNew().take({ messages: [], updates: [{ id: 5, kind: 'text', ...update }] })!.changed,
    );

  // Text without an edit time is ignored; the change reported here comes from the reactions alone.
  expect(tell({ text: 'not edited', reactions })).toEqual([5]);
  expect(tell({ reactions })).toEqual([]);
  expect(store.find(5)).toMatchObject({ text: 'message 5', reactions });
  expect(tell({ text: 'edited', edited_at: 7 })).toEqual([5]);
  expect(store.find(5)).toMatchObject({ text: 'edited', edited_at: 7, reactions });
  expect(tell({ id: 4, text: 'unknown', edited_at: 7 })).toEqual([]);
});
