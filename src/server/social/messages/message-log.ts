import type { ChatKind, MessageKind } from '../../../common/social/messages';
import type { Store } from '../../store';
import type { Who } from '../friends';

/**
 * Every message of every conversation, whatever kind of conversation it is. What is in here are rows:
 * who may read and write them, and how they look to somebody, is for the rooms and for `may.ts` to say.
 *
 * A conversation is named by a key: "dm 3 7", "chat 12", "group 5".
 */
export type MessageLog = ReturnType<typeof createMessageLog>;

export interface MessageRow {
  id: number;
  room: string;
  author: number;
  kind: MessageKind;
  text: string;
  at: number;
  edited_at: number;
  /** The message that it answers. */
  quote: number | null;
  /** The message whose thread it stands in. */
  root: number | null;
  card_kind: 'game' | 'post' | null;
  card: string | null;
}

/** Where one account stands in a conversation. */
export interface Place {
  /** The highest message that it has read. */
  read_id: number;
  /** Messages up to here are not shown to it: it came later, or has deleted them for itself. */
  from_id: number;
  /** Put away, until a message comes that is newer than this one. */
  archived_id: number;
  is_pinned: number;
}

export type NewMessage = Partial<
  Pick<MessageRow, 'kind' | 'quote' | 'root' | 'card_kind' | 'card'>
> &
  Pick<MessageRow, 'text'>;

/** A conversation is answered whole, up to this many of its newest messages. */
const MOST_MESSAGES = 500;

const TABLES = [
  `create table messages (
    id integer primary key autoincrement,
    room text not null,
    author integer not null references accounts on delete cascade,
    kind text not null,
    text text not null,
    at integer not null,
    edited_at integer not null default 0,
    -- When anything about it was last other than before, its reactions and replies too.
    changed_at integer not null,
    quote integer,
    root integer,
    card_kind text,
    card text
  );
  create index messages_room on messages (room, id);
  create index messages_changed on messages (room, changed_at);
  create index messages_root on messages (root) where root is not null;
  create table message_reactions (
    id integer primary key,
    message integer not null references messages on delete cascade,
    account integer not null references accounts on delete cascade,
    emoji text not null,
    unique (message, account)
  );
  create table message_places (
    room text not null,
    account integer not null references accounts on delete cascade,
    read_id integer not null default 0,
    from_id integer not null default 0,
    archived_id integer not null default 0,
    is_pinned integer not null default 0,
    primary key (room, account)
  ) without rowid;
  create index message_places_account on message_places (account)`,
];

const NOWHERE: Place = { read_id: 0, from_id: 0, archived_id: 0, is_pinned: 0 };
/** There, and somebody's own words. */
const LIVE = "kind in ('text', 'invite')";

export function createMessageLog(store: Store, now: () => number) {
  store.tables('messages', TABLES);

  const find = (id: number) => store.get<MessageRow>('select * from messages where id = ?', id);

  const touch = (id: number) =>
    void store.run('update messages set changed_at = ? where id = ?', now(), id);

  const newestId = (room: string): number =>
    store.get<{ id: number | null }>('select max(id) as id from messages where room = ?', room)
      ?.id ?? 0;

  /** Those after a message, newest first. */
  const newest = (room: string, after: number, limit: number, skip = 0): MessageRow[] =>
    store.all<MessageRow>(
      'select * from messages where room = ? and id > ? order by id desc limit ? offset ?',
      room,
      after,
      limit,
      skip,
    );

  const placeOf = (room: string, { id }: Who): Place =>
    store.get<Place>('select * from message_places where room = ? and account = ?', room, id) ??
    NOWHERE;

  function setPlace(room: string, { id }: Who, change: Partial<Place>): void {
    const place = { ...placeOf(room, { id }), ...change };
    store.run(
      `insert or replace into message_places
       values (:room, :id, :read_id, :from_id, :archived_id, :is_pinned)`,
      {
        room,
        id,
        read_id: place.read_id,
        from_id: place.from_id,
        archived_id: place.archived_id,
        is_pinned: place.is_pinned,
      },
    );
  }

  return {
    find,
    newestId,
    newest,

    /** So that the conversation is found among an account's own. What was there before counts as read. */
    join: (room: string, { id }: Who, readId: number): void =>
      void store.run(
        'insert or ignore into message_places (room, account, read_id) values (?, ?, ?)',
        room,
        id,
        readId,
      ),

    isIn: (room: string, { id }: Who): boolean =>
      store.get('select 1 from message_places where room = ? and account = ?', room, id) !==
      undefined,

    placeOf,
    setPlace,

    add(room: string, author: Who, message: NewMessage): MessageRow {
      const { text, kind = 'text', quote, root, card_kind, card } = message;
      return store.transaction(() => {
        const { id } = store.run(
          `insert into messages (room, author, kind, text, at, changed_at, quote, root, card_kind, card)
           values (:room, :author, :kind, :text, :now, :now, :quote, :root, :card_kind, :card)`,
          {
            room,
            author: author.id,
            kind,
            text,
            now: now(),
            quote: quote ?? null,
            root: root ?? null,
            card_kind: card_kind ?? null,
            card: card ?? null,
          },
        );
        if (root) touch(root);
        return find(id)!;
      });
    },

    /** Oldest first: those after a message, or all; the newest ones, where there are too many. */
    list: (room: string, after: number): MessageRow[] =>
      newest(room, after, MOST_MESSAGES).reverse(),

    /** Of those that were listed already, after `from` and up to `last`. */
    changedSince: (room: string, since: number, from: number, last: number): MessageRow[] =>
      store.all<MessageRow>(
        `select * from messages where room = ? and changed_at >= ? and id > ? and id <= ?
         order by id desc limit ?`,
        room,
        since,
        from,
        last,
        MOST_MESSAGES,
      ),

    by: (room: string, authors: number[], from: number, last: number): MessageRow[] =>
      store.all<MessageRow>(
        `select * from messages where room = ? and id > ? and id <= ?
         and author in (select value from json_each(?)) order by id desc limit ?`,
        room,
        from,
        last,
        JSON.stringify(authors),
        MOST_MESSAGES,
      ),

    /** All texts after a message, newest first, to search in. */
    texts: (room: string, after: number): MessageRow[] =>
      store.all<MessageRow>(
        "select * from messages where room = ? and id > ? and kind = 'text' order by id desc",
        room,
        after,
      ),

    writtenBy: ({ id }: Who): MessageRow[] =>
      store.all<MessageRow>(`select * from messages where author = ? and ${LIVE} order by id`, id),

    /** The replies to a message, oldest first. */
    replies: (root: number): MessageRow[] =>
      store.all<MessageRow>('select * from messages where root = ? order by id', root),

    /** How many replies each of these has, but for those of some authors. */
    replyCounts(ids: number[], without: number[]): Map<number, number> {
      const rows = store.all<{ root: number; count: number }>(
        `select root, count(*) as count from messages
         where root in (select value from json_each(?)) and ${LIVE}
           and author not in (select value from json_each(?)) group by root`,
        JSON.stringify(ids),
        JSON.stringify(without),
      );
      return new Map(rows.map(({ root, count }) => [root, count]));
    },

    findAll: (ids: number[]): MessageRow[] =>
      store.all<MessageRow>(
        'select * from messages where id in (select value from json_each(?))',
        JSON.stringify(ids),
      ),

    /** In the order in which each emoji came first. */
    reactions: (ids: number[]) =>
      store.all<{ message: number; emoji: string; account: number }>(
        `select message, emoji, account from message_reactions
         where message in (select value from json_each(?)) order by id`,
        JSON.stringify(ids),
      ),

    react(id: number, { id: account }: Who, emoji: string): void {
      store.transaction(() => {
        store.run('delete from message_reactions where message = ? and account = ?', id, account);
        if (emoji) {
          store.run(
            'insert into message_reactions (message, account, emoji) values (?, ?, ?)',
            id,
            account,
            emoji,
          );
        }
        touch(id);
      });
    },

    edit(id: number, text: string): number {
      const at = now();
      store.run(
        'update messages set text = ?, edited_at = ?, changed_at = ? where id = ?',
        text,
        at,
        at,
        id,
      );
      return at;
    },

    /** Nothing of what it said is kept. */
    takeAway(id: number, kind: 'unsent' | 'removed'): void {
      store.transaction(() => {
        store.run('delete from message_reactions where message = ?', id);
        store.run(
          `update messages set kind = ?, text = '', edited_at = 0, quote = null, card_kind = null,
             card = null, changed_at = ? where id = ?`,
          kind,
          now(),
          id,
        );
        const root = find(id)?.root;
        if (root) touch(root);
      });
    },

    /** A conversation that nobody is in any more. */
    removeRoom(room: string): void {
      store.transaction(() => {
        store.run('delete from messages where room = ?', room);
        store.run('delete from message_places where room = ?', room);
      });
    },

    leave: (room: string, { id }: Who): void =>
      void store.run('delete from message_places where room = ? and account = ?', room, id),

    /** Its conversations whose key begins with this, the one with the newest message first. */
    roomsOf: ({ id }: Who, kind: ChatKind) =>
      store.all<Place & { room: string; last: number }>(
        `select message_places.*, (select max(id) from messages
           where messages.room = message_places.room and messages.id > from_id) as last
         from message_places where account = ? and room >= ? and room < ? and last is not null
         order by last desc`,
        id,
        `${kind} `,
        `${kind}!`,
      ),

    /** What others have written there since this account last looked. */
    unread: (
      room: string,
      { id }: Who,
      { read_id, from_id }: Place,
      hidden: number[],
    ): MessageRow[] =>
      store.all<MessageRow>(
        `select * from messages where room = ? and id > ? and author <> ? and ${LIVE}
         and author not in (select value from json_each(?)) order by id desc limit 1000`,
        room,
        Math.max(read_id, from_id),
        id,
        JSON.stringify(hidden),
      ),
  };
}
