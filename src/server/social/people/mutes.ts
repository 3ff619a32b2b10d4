/*
 * Stores who has muted whom, one row for each pair, with an optional end. Nothing clears away a
 * mute that has run out: reading compares `until` with the clock handed in, so it simply stops
 * counting.
 */
import type { Account } from '../../accounts/accounts';
import type { Store } from '../../store';
import type { Who } from '../friends';

const DAY_MS = 24 * 60 * 60_000;

/** Whose posts somebody keeps out of the home feed, for some days or until further notice. */
export function createMutes(store: Store, now: () => number) {
  store.tables('mutes', [
    `create table mutes (
      account integer not null references accounts on delete cascade,
      author integer not null references accounts on delete cascade,
      -- Null for no end.
      until integer,
      primary key (account, author)
    ) without rowid`,
  ]);

  return {
    /** Ask it for the home feed only: profiles and groups show everything. */
    isMuted: ({ id }: Who, author: Who): boolean =>
      store.get(
        'select 1 from mutes where account = ? and author = ? and (until is null or until > ?)',
        id,
        author.id,
        now(),
      ) !== undefined,

    // 0 days means no end and is stored as null. Muting again replaces the earlier term and does
    // not add to it: 7 days, then 1 day, leaves 1 day from now.
    mute: ({ id }: Who, author: Who, days: number): void =>
      void store.run(
        'insert or replace into mutes values (?, ?, ?)',
        id,
        author.id,
        days ? now() + days * DAY_MS : null,
      ),
    unmute: ({ id }: Who, author: Who): void =>
      void store.run('delete from mutes where account = ? and author = ?', id, author.id),

    // Has the same test of `until` as `isMuted`, and the two must stay alike, or the list would
    // show mutes that no longer work.
    list: ({ id }: Who): (Account & { until: number | null })[] =>
      store.all(
        `select id, username, until from mutes join accounts on id = author
         where account = ? and (until is null or until > ?) order by username`,
        id,
        now(),
      ),
  };
}
