import type { DirectReply } from '../../../common/social/messages';
import type { Account } from '../../accounts/accounts';
import type { Social } from '../core';
import type { Who } from '../friends';
import type { MessageLog } from './message-log';
import { NOT_NOW, type Room } from './room';
import { isLive } from './shown-messages';

/**
 * Chats of two. Who is no friend gets one message through, which waits until the other one accepts it or
 * deletes it. Neither an open request nor a deleted one tells its sender whether it was read.
 */
export type DirectChats = ReturnType<typeof createDirectChats>;

interface Standing {
  canSend: boolean;
  request?: DirectReply['request'];
  /** No friends, but one has accepted the other's request, or they are: an ordinary chat. */
  isOpen: boolean;
}

interface Request {
  asker: number;
  asked: number;
  state: 'waiting' | 'accepted' | 'deleted';
  at: number;
}

const CLOSED: Standing = { canSend: false, isOpen: false };

export function createDirectChats({ store, may, people, friends, now }: Social, log: MessageLog) {
  store.tables('message-requests', [
    `create table message_requests (
      asker integer not null references accounts on delete cascade,
      asked integer not null references accounts on delete cascade,
      state text not null,
      at integer not null,
      primary key (asker, asked)
    ) without rowid;
    create index message_requests_asked on message_requests (asked)`,
  ]);

  const keyOf = (a: Who, b: Who): string => `dm ${Math.min(a.id, b.id)} ${Math.max(a.id, b.id)}`;

  const between = (a: Who, b: Who) =>
    store.get<Request>(
      `select * from message_requests
       where (asker = :a and asked = :b) or (asker = :b and asked = :a) limit 1`,
      { a: a.id, b: b.id },
    );

  const forget = (a: Who, b: Who) =>
    void store.run(
      `delete from message_requests
       where (asker = :a and asked = :b) or (asker = :b and asked = :a)`,
      { a: a.id, b: b.id },
    );

  function standing(viewer: Who, other: Who): Standing {
    if (may.message(viewer, other)) return { canSend: true, isOpen: true };
    const asked = between(viewer, other);
    if (asked?.state === 'accepted') {
      const canSend = may.goOnWriting(viewer, other, asked.asker === other.id);
      return { canSend, isOpen: canSend };
    }
    if (asked?.asker === viewer.id) {
      const [last] = log.newest(keyOf(viewer, other), 0, 1);
      // Whoever has taken the words back has asked nothing, and still gets no second try.
      return last && isLive(last) ? { ...CLOSED, request: 'outgoing' } : CLOSED;
    }
    if (asked?.state === 'waiting' && may.requestMessage(other, viewer)) {
      return { ...CLOSED, request: 'incoming' };
    }
    if (may.requestMessage(viewer, other)) return { ...CLOSED, canSend: true, request: 'start' };
    return CLOSED;
  }

  return {
    keyOf,
    standing,

    room(viewer: Account, other: Account): Room {
      const key = keyOf(viewer, other);
      return {
        kind: 'dm',
        key,
        members: [viewer, other],
        scope: '',
        hidden: [],
        place: log.placeOf(key, viewer),
        closed: standing(viewer, other).isOpen ? null : NOT_NOW,
      };
    },

    /** A request is not a chat before it is accepted. */
    isAsked: (viewer: Account, { kind, members }: Room): boolean =>
      kind === 'dm' && standing(viewer, members[1]!).request === 'incoming',

    /** The other one of a chat, from its key. */
    otherIn(key: string, viewer: Who): Account | undefined {
      const [, a, b] = key.split(' ').map(Number);
      if (a !== viewer.id && b !== viewer.id) return;
      return people.byId(a === viewer.id ? b! : a!);
    },

    begin: (asker: Who, asked: Who): void =>
      void store.transaction(() => {
        forget(asker, asked);
        store.run(
          "insert into message_requests values (?, ?, 'waiting', ?)",
          asker.id,
          asked.id,
          now(),
        );
      }),

    /** Those that wait for this account, newest first. One whose words were taken back asks nothing. */
    waiting: (account: Account): (Account & { text: string; at: number })[] =>
      store
        .all<Request>(
          "select * from message_requests where asked = ? and state = 'waiting' order by at desc",
          account.id,
        )
        .flatMap(({ asker, at }) => {
          const from = people.byId(asker);
          if (!from || standing(account, from).request !== 'incoming') return [];
          const key = keyOf(account, from);
          const last = log.list(key, log.placeOf(key, account).from_id).filter(isLive).at(-1);
          return last ? [{ ...from, text: last.text, at }] : [];
        }),

    answer(account: Account, asker: Account, state: 'accepted' | 'deleted'): void {
      store.run(
        'update message_requests set state = ? where asker = ? and asked = ?',
        state,
        asker.id,
        account.id,
      );
      if (state === 'accepted') return;
      // Gone for the one who deleted it; the other one must not notice.
      const key = keyOf(account, asker);
      log.setPlace(key, account, { from_id: log.newestId(key) });
    },

    /**
     * Friends need no request. Nor does an accepted one outlast a friendship: whoever is no friend any
     * more has the rights of one who never was.
     */
    settle(account: Who): void {
      const all = store.all<Request>(
        'select * from message_requests where asker = :id or asked = :id',
        { id: account.id },
      );
      for (const { asker, asked } of all) {
        if (friends.areFriends({ id: asker }, { id: asked })) forget({ id: asker }, { id: asked });
      }
    },
  };
}
