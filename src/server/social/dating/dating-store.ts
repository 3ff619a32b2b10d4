/*
 * Keeps the tables of dating and the queries on them: profiles, swipes, matches, messages and
 * pairs set apart. A swipe is recorded once, and the second of two mutual likes creates the match
 * to which messages belong. Parting deletes that match and leaves a row that keeps the two out of
 * each other's unseen profiles. Tables about a pair hold one row for both directions, so their
 * lookups by two accounts go through the same ordering helper.
 */
import { randomBytes } from 'node:crypto';
import type { DatingProfile } from '../../../common/social/dating';
import type { Store } from '../../store';
import type { Who } from '../friends';

export interface ProfileRow {
  /** Others know the person by this alone. */
  id: string;
  account: number;
  name: string;
  area: string;
  bio: string;
  /**
   * Stored as JSON text; profileIn turns it back into an array, so a row read without it has a
   * string here.
   */
  interests: string[];
  c: number;
  f: number;
  is_paused: number;
}

/**
 * one and two are account ids, the smaller first, whoever swiped first. To find the other person,
 * compare both with one's own id.
 */
export interface MatchRow {
  id: string;
  one: number;
  two: number;
  at: number;
}

export interface MessageRow {
  /**
   * Counts up over all matches together, so ids within one match can have gaps but keep their
   * order. It is the cursor for messages: with ids 1 to 500 in a match, after 0 and the default
   * most of 200 give 301 to 500.
   */
  id: number;
  author: number;
  text: string;
  at: number;
}

type ProfileWords = Pick<DatingProfile, 'name' | 'area' | 'bio' | 'interests'> & {
  c: number;
  f: number;
  isPaused: boolean;
};

const HOUR = 3_600_000;

/**
 * The keys carry rules that the methods lean on: the unique account lets save update in place, and
 * the primary key of dating_swipes makes a first decision final. No constraint enforces the order
 * of one and two, so whatever writes them has to use pair.
 */
const TABLES = [
  `create table dating_profiles (
    id text primary key,
    account integer not null unique references accounts on delete cascade,
    name text not null,
    area text not null,
    bio text not null,
    interests text not null,
    c integer not null,
    f integer not null,
    is_paused integer not null
  );
  create table dating_swipes (
    swiper integer not null references accounts on delete cascade,
    swiped integer not null references accounts on delete cascade,
    is_like integer not null,
    at integer not null,
    primary key (swiper, swiped)
  ) without rowid;
  -- In these two the account with the smaller id comes first.
  create table dating_matches (
    id text primary key,
    one integer not null references accounts on delete cascade,
    two integer not null references accounts on delete cascade,
    at integer not null,
    unique (one, two)
  );
  create index dating_matches_two on dating_matches (two);
  -- Those who never meet again.
  create table dating_apart (
    one integer not null references accounts on delete cascade,
    two integer not null references accounts on delete cascade,
    primary key (one, two)
  ) without rowid;
  create table dating_messages (
    id integer primary key autoincrement,
    match text not null references dating_matches on delete cascade,
    author integer not null,
    text text not null,
    at integer not null
  );
  create index dating_messages_match on dating_messages (match, id)`,
];

/** Who looks for somebody, who liked whom, and what matches write. Who may do that is asked before. */
export function createDatingStore(store: Store, now: () => number) {
  store.tables('dating', TABLES);
  // Accounts 7 and 3 give [3, 7] in either order. Without this, unique (one, two) would let the
  // same two people have two rows.
  const pair = (a: Who, b: Who) => [Math.min(a.id, b.id), Math.max(a.id, b.id)];
  // Passes a missing row on as undefined, so of and byId need no check of their own.
  const profileIn = (row?: Omit<ProfileRow, 'interests'> & { interests: string }) =>
    row && ({ ...row, interests: JSON.parse(row.interests) } as ProfileRow);
  // One direction only: a has liked b. A recorded no counts as not liked.
  const hasLiked = (a: Who, b: Who): boolean =>
    store.get(
      'select 1 from dating_swipes where swiper = ? and swiped = ? and is_like',
      a.id,
      b.id,
    ) !== undefined;

  return {
    of: ({ id }: Who) =>
      profileIn(store.get('select * from dating_profiles where account = ?', id)),
    byId: (id: string) => profileIn(store.get('select * from dating_profiles where id = ?', id)),

    // The first save creates the row. Later ones meet the unique account and update it, dropping
    // the fresh random id, so the id others know stays the same. The rowid stays as well, so
    // editing a profile does not move it up in unseen.
    save({ id: account }: Who, words: ProfileWords): void {
      const { interests, isPaused, ...rest } = words;
      store.run(
        `insert into dating_profiles
         values (:id, :account, :name, :area, :bio, :interests, :c, :f, :isPaused)
         on conflict (account) do update set name = :name, area = :area, bio = :bio,
           interests = :interests, c = :c, f = :f, is_paused = :isPaused`,
        {
          id: randomBytes(12).toString('hex'),
          account,
          ...rest,
          interests: JSON.stringify(interests),
          isPaused,
        },
      );
    },

    /** Those whom this account has not decided about, newest first. */
    unseen: ({ id }: Who): ProfileRow[] =>
      store
        .all<Omit<ProfileRow, 'interests'> & { interests: string }>(
          `select * from dating_profiles where account <> :id and not is_paused
             and account not in (select swiped from dating_swipes where swiper = :id)
             and account not in (select two from dating_apart where one = :id)
             and account not in (select one from dating_apart where two = :id)
           order by rowid desc`,
          { id },
        )
        .map((row) => profileIn(row)!),

    // Counts likes and refusals of a sliding hour. With now at 10,000,000, swipes later than
    // 6,400,000 count, and one at exactly that time does not.
    swipesLately: ({ id }: Who): number =>
      store.get<{ count: number }>(
        'select count(*) as count from dating_swipes where swiper = ? and at > ?',
        id,
        now() - HOUR,
      )!.count,

    /** Answers the match when both like each other now. What was decided once stays. */
    swipe(who: Who, other: Who, isLike: boolean): MatchRow | undefined {
      // In one transaction, so that a match is not stored without the like that completed it.
      return store.transaction(() => {
        const { changes } = store.run(
          'insert or ignore into dating_swipes values (?, ?, ?, ?)',
          who.id,
          other.id,
          isLike,
          now(),
        );
        // No changes means that the pair was decided earlier. Without that check, repeating a like
        // after a match would insert the pair again and break its unique key. Example: 3 likes 7
        // and gets undefined; 7 then likes 3 and gets a match with one 3 and two 7.
        if (!changes || !isLike || !hasLiked(other, who)) return;
        const id = randomBytes(12).toString('hex');
        store.run('insert into dating_matches values (?, ?, ?, ?)', id, ...pair(who, other), now());
        return store.get<MatchRow>('select * from dating_matches where id = ?', id);
      });
    },

    matches: ({ id }: Who): MatchRow[] =>
      store.all<MatchRow>('select * from dating_matches where :id in (one, two)', { id }),
    // The account is part of the condition, so the id of a match between two others answers
    // undefined, just like an unknown id.
    match: ({ id }: Who, match: string): MatchRow | undefined =>
      store.get<MatchRow>('select * from dating_matches where id = :match and :id in (one, two)', {
        id,
        match,
      }),
    matchOf: (a: Who, b: Who): MatchRow | undefined =>
      store.get<MatchRow>('select * from dating_matches where one = ? and two = ?', ...pair(a, b)),

    areApart: (a: Who, b: Who): boolean =>
      store.get('select 1 from dating_apart where one = ? and two = ?', ...pair(a, b)) !==
      undefined,
    /** For good, and what they wrote is deleted. */
    part(a: Who, b: Who): void {
      // Both steps happen or neither does, so no pair is set apart while its match remains.
      // Parting twice, or without a match, does no harm: the insert is ignored or the delete finds
      // nothing.
      store.transaction(() => {
        store.run('insert or ignore into dating_apart values (?, ?)', ...pair(a, b));
        store.run('delete from dating_matches where one = ? and two = ?', ...pair(a, b));
      });
    },

    // The author is not compared with the two in the match; a caller that got the row from match
    // with the same account has that settled.
    add({ id: match }: MatchRow, { id: author }: Who, text: string): MessageRow {
      const { id } = store.run(
        'insert into dating_messages (match, author, text, at) values (?, ?, ?, ?)',
        match,
        author,
        text,
        now(),
      );
      return { id, author, text, at: now() };
    },
    /** Oldest first; the newest ones, where there are too many. */
    messages: ({ id }: MatchRow, after: number, most = 200): MessageRow[] =>
      store
        .all<MessageRow>(
          'select * from dating_messages where match = ? and id > ? order by id desc limit ?',
          id,
          after,
          most,
        )
        .reverse(),
    // Covers all matches of the account that still exist; messages of a parted match went with it.
    writtenBy: ({ id }: Who): Pick<MessageRow, 'text' | 'at'>[] =>
      store.all('select text, at from dating_messages where author = ? order by id', id),
  };
}
