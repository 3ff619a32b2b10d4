import type { Account } from '../accounts/accounts';
import type { Store } from '../store';

export type PictureWork = 'read' | 'make';

/** How many pictures one account may have read, and made, in an hour. */
export const PER_HOUR: Record<PictureWork, number> = { read: 60, make: 30 };

const TABLES = [
  `create table picture_work (
    id integer primary key,
    account integer not null references accounts on delete cascade,
    work text not null,
    at integer not null
  );
  create index picture_work_of on picture_work (account, work, at)`,
];
const HOUR = 60 * 60 * 1000;

/** Keeps the limits that the server tells. */
export function createHourly(store: Store, now: () => number) {
  store.tables('pictures', TABLES);

  function left({ id }: Account, work: PictureWork): number {
    const { used } = store.get<{ used: number }>(
      'select count(*) as used from picture_work where account = ? and work = ? and at > ?',
      id,
      work,
      now() - HOUR,
    )!;
    return Math.max(0, PER_HOUR[work] - used);
  }

  return {
    left,

    /** Takes one of them, before the work begins; the answer gives it back. Null when none is left. */
    take(account: Account, work: PictureWork): (() => void) | null {
      if (left(account, work) === 0) return null;
      store.run('delete from picture_work where at <= ?', now() - HOUR);
      const { id } = store.run(
        'insert into picture_work (account, work, at) values (?, ?, ?)',
        account.id,
        work,
        now(),
      );
      return () => void store.run('delete from picture_work where id = ?', id);
    },
  };
}
