import type { Relation } from '../../common/social/people';
import type { Account } from '../accounts/accounts';
import type { Store } from '../store';

/**
 * Who is whose friend, who has asked whom, who blocked whom, and the list of close friends. This is only
 * what is written down: whether two may have to do with each other now is for `may.ts` to say, which
 * also looks at ages, switches and blocks. Routes ask there.
 */
export type Friends = ReturnType<typeof createFriends>;
export type Who = Pick<Account, 'id'>;

const TABLES = [
  `create table friendships (
    -- Each friendship stands here twice, once for each of the two.
    account integer not null references accounts on delete cascade,
    friend integer not null references accounts on delete cascade,
    since integer not null,
    primary key (account, friend)
  ) without rowid;
  create table friend_requests (
    asker integer not null references accounts on delete cascade,
    asked integer not null references accounts on delete cascade,
    at integer not null,
    primary key (asker, asked)
  ) without rowid;
  create index friend_requests_asked on friend_requests (asked);
  create table blocks (
    blocker integer not null references accounts on delete cascade,
    blocked integer not null references accounts on delete cascade,
    at integer not null,
    primary key (blocker, blocked)
  ) without rowid;
  create index blocks_blocked on blocks (blocked);
  create table close_friends (
    account integer not null references accounts on delete cascade,
    friend integer not null references accounts on delete cascade,
    primary key (account, friend)
  ) without rowid`,
  `create table turned_away (
    account integer not null references accounts on delete cascade,
    other integer not null references accounts on delete cascade,
    primary key (account, other)
  ) without rowid`,
  `-- Asked by a match of the dating part, who does not learn the other one's user name before the yes.
  alter table friend_requests add column by_match integer not null default 0`,
  `-- Whose request was an alert. One is enough, until the two are friends.
  create table announced_requests (
    asker integer not null references accounts on delete cascade,
    asked integer not null references accounts on delete cascade,
    primary key (asker, asked)
  ) without rowid`,
  `-- What the blocker reads in place of a user name that they never learned.
  alter table blocks add column alias text`,
];

export function createFriends(store: Store, now: () => number) {
  store.tables('friends', TABLES);

  const since = (a: Who, b: Who): number | undefined =>
    store.get<{ since: number }>(
      'select since from friendships where account = ? and friend = ?',
      a.id,
      b.id,
    )?.since;
  const areFriends = (a: Who, b: Who): boolean => since(a, b) !== undefined;
  const hasAsked = (asker: Who, asked: Who): boolean =>
    store.get('select 1 from friend_requests where asker = ? and asked = ?', asker.id, asked.id) !==
    undefined;
  const hasBlocked = (blocker: Who, blocked: Who): boolean =>
    store.get('select 1 from blocks where blocker = ? and blocked = ?', blocker.id, blocked.id) !==
    undefined;

  /** Whom an account has asked by their user name, newest first. */
  const askedBy = ({ id }: Who) =>
    store.all<Account>(
      `select id, username from friend_requests join accounts on id = asked
       where asker = ? and not by_match order by at desc`,
      id,
    );

  /** Takes back whatever has been asked between two. */
  const forgetRequests = (a: Who, b: Who) =>
    store.run(
      `delete from friend_requests
       where (asker = :a and asked = :b) or (asker = :b and asked = :a)`,
      { a: a.id, b: b.id },
    );

  const turnAway = (a: Who, b: Who): void =>
    void store.run('insert or ignore into turned_away values (?, ?)', a.id, b.id);
  const forgive = (a: Who, b: Who): void =>
    void store.run('delete from turned_away where account = ? and other = ?', a.id, b.id);

  /** Ends what is between two, as `a` wishes. True when `b` is turned away, not when `a` takes a request back. */
  const part = (a: Who, b: Who): boolean =>
    store.transaction(() => {
      const isNo = areFriends(a, b) || hasAsked(b, a);
      if (isNo) turnAway(a, b);
      forgetRequests(a, b);
      for (const table of ['friendships', 'close_friends'] as const) {
        store.run(PART[table], { a: a.id, b: b.id });
      }
      return isNo;
    });

  function befriend(a: Who, b: Who): void {
    store.transaction(() => {
      forgetRequests(a, b);
      for (const [one, other] of [
        [a, b],
        [b, a],
      ] as const) {
        store.run('insert or ignore into friendships values (?, ?, ?)', one.id, other.id, now());
        forgive(one, other);
        store.run('delete from announced_requests where asker = ? and asked = ?', one.id, other.id);
      }
    });
  }

  return {
    areFriends,
    /** When two became friends, if they are. */
    since,
    hasAsked,
    hasBlocked,
    befriend,
    /** No friends any more, and nothing asked between them. */
    part,
    /** Somebody who was turned away may ask again. */
    forgive,
    /** The first one has ended a friendship with the other, said no to a request, or blocked them. */
    hasTurnedAway: (account: Who, other: Who): boolean =>
      store.get(
        'select 1 from turned_away where account = ? and other = ?',
        account.id,
        other.id,
      ) !== undefined,

    relation(viewer: Who, other: Who): Relation {
      if (viewer.id === other.id) return 'self';
      if (areFriends(viewer, other)) return 'friends';
      if (hasAsked(other, viewer)) return 'incoming';
      return askedBy(viewer).some(({ id }) => id === other.id) ? 'requested' : 'none';
    },

    /** Sorted by name. */
    of: ({ id }: Who) =>
      store.all<Account>(
        `select id, username from friendships join accounts on id = friend
         where account = ? order by username`,
        id,
      ),

    /** Newest first. */
    whoAsked: ({ id }: Who) =>
      store.all<Account>(
        `select id, username from friend_requests join accounts on id = asker
         where asked = ? order by at desc`,
        id,
      ),
    askedBy,
    /** By the names that the blocker knows. */
    blockedBy: ({ id }: Who) =>
      store.all<Account>(
        `select id, coalesce(alias, username) as username from blocks join accounts on id = blocked
         where blocker = ? order by at desc`,
        id,
      ),

    /** Everybody between whom and this account is a block, whoever of the two made it. */
    apartFrom: ({ id }: Who): number[] =>
      store
        .all<{ id: number }>(
          `select blocked as id from blocks where blocker = :id
           union select blocker from blocks where blocked = :id`,
          { id },
        )
        .map((row) => row.id),

    /** Two who ask each other are friends. `byMatch`: the one who asks does not know the user name. */
    ask(asker: Who, asked: Who, byMatch = false): 'friends' | 'requested' {
      if (hasAsked(asked, asker)) {
        befriend(asker, asked);
        return 'friends';
      }
      store.run(
        `insert into friend_requests (asker, asked, at, by_match) values (?, ?, ?, ?)
         on conflict do update set by_match = min(by_match, excluded.by_match)`,
        asker.id,
        asked.id,
        now(),
        byMatch,
      );
      return 'requested';
    },

    /** With the match goes what one has asked the other by it, which only the asked one sees. */
    forgetMatch: (a: Who, b: Who): boolean =>
      store.run(
        `delete from friend_requests
         where by_match and ((asker = :a and asked = :b) or (asker = :b and asked = :a))`,
        { a: a.id, b: b.id },
      ).changes > 0,

    /** Whether this one is still to be told of a request of the other's. */
    announce: (asker: Who, asked: Who): boolean =>
      store.run('insert or ignore into announced_requests values (?, ?)', asker.id, asked.id)
        .changes > 0,

    block(blocker: Who, blocked: Who, alias?: string): void {
      store.transaction(() => {
        part(blocker, blocked);
        turnAway(blocker, blocked);
        store.run(
          `insert into blocks values (?, ?, ?, ?)
           on conflict do update set alias = null where excluded.alias is null`,
          blocker.id,
          blocked.id,
          now(),
          alias ?? null,
        );
      });
    },
    unblock: (blocker: Who, blocked: Who): void =>
      void store.run(
        'delete from blocks where blocker = ? and blocked = ?',
        blocker.id,
        blocked.id,
      ),

    /** Whether `friend` stands on the list that only `account` sees. */
    isClose: (account: Who, friend: Who): boolean =>
      store.get(
        'select 1 from close_friends where account = ? and friend = ?',
        account.id,
        friend.id,
      ) !== undefined,
    setClose: (account: Who, friend: Who, on: boolean): void =>
      void store.run(
        on
          ? 'insert or ignore into close_friends values (?, ?)'
          : 'delete from close_friends where account = ? and friend = ?',
        account.id,
        friend.id,
      ),
  };
}

const PART = {
  friendships:
    'delete from friendships where (account = :a and friend = :b) or (account = :b and friend = :a)',
  close_friends:
    'delete from close_friends where (account = :a and friend = :b) or (account = :b and friend = :a)',
};
