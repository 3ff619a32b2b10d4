/*
 * Turns stored rows into what one viewer may see of them. `show` first drops the rows that the
 * viewer must not learn of, then loads reactions, reply counts, quoted rows and authors for the
 * rest, and builds one message from each row. The two sides of a block differ: who has blocked the
 * viewer vanishes, while whom the viewer has blocked leaves an empty hidden message. `newest` and
 * `updates` use the same filter, so neither gives away a row that `show` would drop.
 */
import { cut } from '../../../common/cut';
import { TAG } from '../../../common/social/feed';
import type {
  ChatMessage,
  MessageCard,
  MessageQuote,
  MessageReaction,
  MessageUpdate,
} from '../../../common/social/messages';
import type { PersonSummary } from '../../../common/social/people';
import type { Account } from '../../accounts/accounts';
import { readOn } from '../../read-on';
import type { Social } from '../core';
import type { MessageLog, MessageRow } from './message-log';
import type { Room } from './room';

const QUOTE_CHARS = 120;
const GONE = 'That message is not there any more.';

/**
 * Names the same kinds as `LIVE` in the message log. Change both together, or reply counts would
 * cover other messages than those that can be quoted.
 */
export const isLive = ({ kind }: Pick<MessageRow, 'kind'>): boolean =>
  kind === 'text' || kind === 'invite';

/** Messages as one member of a conversation sees them. */
export function createShownMessages(social: Social, log: MessageLog) {
  const { people, may, games, desk } = social;

  /**
   * Who has blocked the viewer. Nothing stands in the place of what they write, for that would tell of the
   * block; only whom the viewer has blocked leaves a hidden message.
   */
  const goneFor = (viewer: Account, { hidden }: Room): number[] =>
    hidden.filter((id) => !may.hasBlocked(viewer, { id }));

  /** Nor is there a line of the service that names somebody behind a block. */
  function isThere(viewer: Account, room: Room): (row: MessageRow) => boolean {
    // Worked out once here, because the returned test runs for every row.
    const gone = goneFor(viewer, room);
    // One name that the viewer can't find drops the whole line, while a line without names passes,
    // as `every` holds for an empty list. `matchAll` throws unless `TAG` has the global flag.
    return ({ author, kind, text }) =>
      !gone.includes(author) &&
      (kind !== 'system' ||
        [...text.matchAll(TAG)].every(([, name]) => people.find(viewer, name) !== undefined));
  }

  // Keeps the order of `all`, but may return fewer. Own messages up to `seenId` are marked as
  // read: with 41, message 41 is and 42 is not, and the default 0 marks none.
  function show(viewer: Account, room: Room, all: MessageRow[], seenId = 0): ChatMessage[] {
    const rows = all.filter(isThere(viewer, room));
    const ids = rows.map(({ id }) => id);
    const reactions = reactionsOf(viewer, room, ids);
    // Replies by people whom the viewer has blocked still count, since the thread shows them as
    // hidden messages.
    const replies = log.replyCounts(ids, goneFor(viewer, room));
    // Fetched in one query. The choice of `quote ?? root` must match `answers` below, or `quoteOf`
    // would miss the row and call it gone.
    const quoted = new Map(
      log
        .findAll(rows.flatMap(({ quote, root }) => quote ?? root ?? []))
        .map((row) => [row.id, row]),
    );
    const authors = new Map<number, PersonSummary | undefined>();
    const authorOf = (id: number) => {
      // Asks `has` and not `get`, so that an author who was not found is remembered too and not
      // looked up again.
      if (!authors.has(id)) {
        const found = people.byId(id);
        authors.set(id, found && people.summary(viewer, found));
      }
      return authors.get(id);
    };

    const quoteOf = (id: number): MessageQuote => {
      const row = quoted.get(id);
      // A quote passes checks of its own, as its row was not filtered with the others. Whether it
      // is missing, in another room, too old, hidden or taken back, the answer is the same and
      // doesn't tell which.
      if (!row || row.room !== room.key || !isSeen(room, row) || !isLive(row)) {
        return { id, name: '', text: GONE, gone: true };
      }
      const text =
        row.kind === 'invite' ? '🎮 Game invite' : cut(wordsOf(viewer, row), QUOTE_CHARS);
      return { id, name: authorOf(row.author)?.display_name ?? '', text };
    };

    return rows.map((row): ChatMessage => {
      const { id, kind, at, edited_at, quote, root } = row;
      const text = wordsOf(viewer, row);
      const mine = row.author === viewer.id && kind !== 'system';
      // Returns before words or author are put in. A removed message goes on, for its text was
      // emptied when it was taken away.
      if (room.hidden.includes(row.author) && kind !== 'removed') {
        return { id, at, mine: false, text: '', kind: 'hidden', hidden: true };
      }
      const author = kind === 'system' ? undefined : authorOf(row.author);
      const message = { id, kind, mine, text, at, ...(author && { author }) };
      if (kind === 'system') return message;
      // Ends here, so a message that was taken away shows no quote, card, reactions or reply
      // count.
      if (!isLive(row)) return { ...message, text: takenText(kind, mine) };
      const answers = quote ?? root;
      const count = replies.get(id);
      // Spreading a false or 0 adds nothing, so fields that don't apply are absent; an `edited_at`
      // of 0 means never edited.
      return {
        ...message,
        ...(edited_at && { edited_at }),
        ...(mine && id <= seenId && { read: true }),
        ...(answers && { quote: quoteOf(answers) }),
        ...(row.card &&
          (kind === 'invite' ? { game: gameOf(viewer, row.card) } : { card: cardOf(viewer, row) })),
        ...(reactions.has(id) && { reactions: reactions.get(id)! }),
        ...(count && { thread: { count } }),
        ...(room.kind === 'group' && { can_delete: mine || Boolean(room.moderates) }),
      };
    });
  }

  // Sums up reactions by emoji, in the order the log gives. Two from others and then the viewer's
  // own of the same emoji become `n: 3, mine: true`. Hidden accounts are not counted, and a
  // message without reactions gets no entry.
  function reactionsOf(viewer: Account, room: Room, ids: number[]): Map<number, MessageReaction[]> {
    const found = new Map<number, MessageReaction[]>();
    for (const { message, emoji, account } of log.reactions(ids)) {
      if (room.hidden.includes(account)) continue;
      const list = found.get(message) ?? [];
      found.set(message, list);
      const mine = account === viewer.id;
      const one = list.find(({ e }) => e === emoji);
      if (one) Object.assign(one, { n: one.n + 1, mine: one.mine || mine });
      else list.push({ e: emoji, n: 1, mine });
    }
    return found;
  }

  function gameOf(viewer: Account, id: string) {
    const game = games.find(viewer, id);
    if (!game) return { id, title: 'A game that is not there any more', badges: [] };
    const { title, badges = [] } = games.summary(game);
    return { id, title, badges };
  }

  /** What the server itself writes names people and shared games, which may be gone for this viewer. */
  function wordsOf(viewer: Account, { kind, text, card, card_kind }: MessageRow): string {
    if (kind === 'system') {
      return text.replace(TAG, (_tag, name) => people.nameFor(viewer, people.byName(name)!));
    }
    // The first word is the only sign that `share-chat` filled in the text, so both places must
    // keep the same wording.
    const isOurs = kind === 'invite' || (card_kind === 'game' && text.startsWith('Shared '));
    // The stored text holds the game's title, which is held back from a viewer who can't find the
    // game.
    return isOurs && !games.find(viewer, card!) ? 'Shared a game' : text;
  }

  function cardOf(viewer: Account, { card, card_kind }: MessageRow): MessageCard {
    if (card_kind === 'post') {
      const gone = { kind: 'post', gone: true, text: 'That post can’t be seen any more.' } as const;
      return desk.feed.postCard(viewer, card!) ?? gone;
    }
    const game = games.find(viewer, card!);
    if (!game) return { kind: 'game', gone: true, text: 'That game is not there any more.' };
    const maker = people.byId(game.account);
    // An empty `by` leaves the maker unnamed, but the card is still shown.
    const by = maker && may.seeMaker(viewer, maker) ? people.displayName(maker) : '';
    return { kind: 'game', by, ...gameOf(viewer, game.id) };
  }

  // `updates` spells out empty reactions and a thread count of 0, which `show` leaves out, so that
  // losing the last one is told as a change too.
  return {
    show,
    reactionsOf,

    /** What a list of chats shows of this one. */
    newest: (viewer: Account, room: Room): MessageRow | undefined =>
      readOn(
        1,
        (limit, skip) => log.newest(room.key, room.place.from_id, limit, skip),
        isThere(viewer, room),
      )[0],

    /** Changes to messages that the viewer has: only what may be other than before. */
    updates: (viewer: Account, room: Room, rows: MessageRow[]): MessageUpdate[] =>
      show(viewer, room, rows).map(({ id, kind, text, edited_at, reactions = [], thread }) => ({
        id,
        kind,
        text,
        reactions,
        ...(edited_at && { edited_at }),
        thread: thread ?? { count: 0 },
      })),
  };
}

/** Not from before the viewer came, nor of somebody who is hidden from them. */
export const isSeen = ({ place, hidden }: Room, { id, author }: MessageRow): boolean =>
  id > place.from_id && !hidden.includes(author);

/**
 * Called only for rows that are neither live nor of the system, so whatever is not `removed`
 * counts as unsent.
 */
function takenText(kind: MessageRow['kind'], mine: boolean): string {
  if (kind === 'removed') return 'Message removed';
  return mine ? 'You unsent a message' : 'Message unsent';
}
