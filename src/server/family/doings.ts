import type { Account } from '../accounts/accounts';
import type { Store } from '../store';

type Who = Pick<Account, 'id'>;

const DAY_MS = 24 * 60 * 60_000;
/** The application reports each minute; a longer time was made up. */
const LONGEST_PLAY_S = 3600;

export type Doings = ReturnType<typeof createDoings>;

/** How much players build and play, for their parents. */
export function createDoings(store: Store, now: () => number) {
  store.tables('doings', [
    `create table doings (
      account integer not null references accounts on delete cascade,
      -- The day's first moment, where this server runs.
      day integer not null,
      builds integer not null default 0,
      play_s integer not null default 0,
      primary key (account, day)
    ) without rowid`,
  ]);

  const today = () => new Date(now()).setHours(0, 0, 0, 0);
  const add = ({ id }: Who, builds: number, seconds: number): void =>
    void store.run(
      `insert into doings values (:id, :day, :builds, :seconds)
       on conflict do update set builds = builds + :builds, play_s = play_s + :seconds`,
      { id, day: today(), builds, seconds },
    );
  const since = ({ id }: Who, day: number) =>
    store.get<{ builds: number; seconds: number }>(
      `select coalesce(sum(builds), 0) as builds, coalesce(sum(play_s), 0) as seconds
       from doings where account = ? and day >= ?`,
      id,
      day,
    )!;

  return {
    noteBuild: (who: Who): void => add(who, 1, 0),

    notePlay(who: Who, seconds: unknown): void {
      if (typeof seconds !== 'number' || !(seconds > 0)) return;
      add(who, 0, Math.min(Math.round(seconds), LONGEST_PLAY_S));
    },

    today: (who: Who) => since(who, today()),
    /** With today. */
    lastWeek: (who: Who) => since(who, today() - 6.5 * DAY_MS),
  };
}
