/*
 * Stores secret chats, their messages and the sign-ins noted as phones. Each message gets its
 * expiry when it is sent, and in a "seen" chat the first reading can bring that forward. Reading
 * leaves out expired messages by the clock, and forgetOld deletes them, so they are hidden even
 * before it runs. Deleting a chat takes its messages with it.
 */
import { randomBytes } from 'node:crypto';
import type { SecretTime } from '../../../common/social/secret';
import type { Store } from '../../store';
import type { Who } from '../friends';

export interface ChatRow {
  id: string;
  one: number;
  two: number;
  ttl: SecretTime;
  last_at: number;
}

export interface MessageRow {
  id: number;
  author: number;
  text: string;
  at: number;
  /**
   * Null until the other one opens the chat.
   */
  seen_at: number | null;
  /**
   * From this moment on the message is hidden, and the next forgetOld deletes it.
   */
  expires_at: number;
}

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
/** From sending on. What disappears once it was seen does not wait for that for ever. */
const STAYS: Record<SecretTime, number> = { seen: 7 * DAY, '1h': HOUR, '24h': DAY, '7d': 7 * DAY };
/**
 * How long a message in a "seen" chat stays once it was opened.
 */
const AFTER_SEEN = MINUTE;
/**
 * The query takes the newest and then turns them round: of 250 live messages it gives the 51st to
 * the 250th, in the order of sending.
 */
const MOST_SHOWN = 200;

const TABLES = [
  `create table secret_phones (
    -- A sign-in that was made on a phone; it ends with its token.
    sign_in text primary key references tokens (hash) on delete cascade
  );
  create table secret_chats (
    id text primary key,
    -- The account with the smaller id, and the other one.
    one integer not null references accounts on delete cascade,
    two integer not null references accounts on delete cascade,
    ttl text not null,
    last_at integer not null,
    unique (one, two)
  );
  create index secret_chats_two on secret_chats (two);
  create table secret_messages (
    id integer primary key autoincrement,
    chat text not null references secret_chats on delete cascade,
    author integer not null,
    text text not null,
    at integer not null,
    seen_at integer,
    expires_at integer not null
  );
  create index secret_messages_chat on secret_messages (chat, id);
  create index secret_messages_expiry on secret_messages (expires_at)`,
];

export type SecretStore = ReturnType<typeof createSecretStore>;

/**
 * Object.hasOwn refuses inherited names such as "toString", for which STAYS has no number of
 * milliseconds.
 */
export function isSecretTime(value: unknown): value is SecretTime {
  return typeof value === 'string' && Object.hasOwn(STAYS, value);
}

/** Secret chats and their messages. Who may have them is asked before. */
export function createSecretStore(store: Store, now: () => number) {
  store.tables('secret', TABLES);
  // Accounts 9 and 4 become 4 and 9 whichever comes first. Looking up and starting both need this
  // order, or the unique (one, two) would let two chats exist for the same two people.
  const pair = (a: Who, b: Who) => [Math.min(a.id, b.id), Math.max(a.id, b.id)];

  return {
    // Noting the same sign-in again changes nothing.
    notePhone: (signIn: string): void =>
      void store.run('insert or ignore into secret_phones values (?)', signIn),
    isPhone: (signIn: string): boolean =>
      store.get('select 1 from secret_phones where sign_in = ?', signIn) !== undefined,

    /** What has vanished is gone here, too. */
    forgetOld: (): void =>
      void store.run('delete from secret_messages where expires_at <= ?', now()),

    of: ({ id }: Who): ChatRow[] =>
      store.all<ChatRow>(
        'select * from secret_chats where :id in (one, two) order by last_at desc',
        { id },
      ),
    // Finds a chat only for one of its two members; anyone else gets undefined.
    find: ({ id }: Who, chat: string): ChatRow | undefined =>
      store.get<ChatRow>('select * from secret_chats where id = :chat and :id in (one, two)', {
        id,
        chat,
      }),
    between: (a: Who, b: Who): ChatRow | undefined =>
      store.get<ChatRow>('select * from secret_chats where one = ? and two = ?', ...pair(a, b)),

    start(a: Who, b: Who, ttl: SecretTime): string {
      const id = randomBytes(12).toString('hex');
      // The insert fails if the two already have a chat, so ask `between` first.
      store.run('insert into secret_chats values (?, ?, ?, ?, ?)', id, ...pair(a, b), ttl, now());
      return id;
    },

    /** With all of its messages. */
    end: ({ id }: ChatRow): void => void store.run('delete from secret_chats where id = ?', id),

    add(chat: ChatRow, author: Who, text: string): void {
      // One transaction, so that a message is not kept without its chat moving up in the list,
      // which is sorted by last_at.
      store.transaction(() => {
        store.run(
          `insert into secret_messages (chat, author, text, at, expires_at)
           values (:chat, :author, :text, :now, :until)`,
          {
            chat: chat.id,
            author: author.id,
            text,
            now: now(),
            until: now() + STAYS[chat.ttl],
          },
        );
        store.run('update secret_chats set last_at = ? where id = ?', now(), chat.id);
      });
    },

    /** The newest, oldest of them first. */
    messages: (chat: ChatRow): MessageRow[] =>
      store
        .all<MessageRow>(
          `select * from secret_messages where chat = ? and expires_at > ? order by id desc limit ?`,
          chat.id,
          now(),
          MOST_SHOWN,
        )
        .reverse(),

    /** The reader has the conversation open. */
    see(chat: ChatRow, reader: Who): void {
      // Only unseen messages of the other one are touched, so opening the chat again does not
      // start the minute anew. min lets the expiry move forward in time but not back: a message
      // with 20 seconds left keeps its 20 seconds. With the other times only seen_at is set.
      store.run(
        `update secret_messages set seen_at = :now,
           expires_at = iif(:soon, min(expires_at, :until), expires_at)
         where chat = :chat and author <> :reader and seen_at is null`,
        {
          chat: chat.id,
          reader: reader.id,
          now: now(),
          soon: chat.ttl === 'seen',
          until: now() + AFTER_SEEN,
        },
      );
    },
  };
}
