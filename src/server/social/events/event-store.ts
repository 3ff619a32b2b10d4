/*
 * Keeps events, the answers to them and the games entered in them in three tables, and hands out
 * the queries on them. Events are read through SELECT, so that each row comes with its maker's
 * username. Nothing here checks who may see or change an event, so callers must do so first.
 * Answers and entries hang on their event by cascading references, and their primary keys decide
 * what a repeated answer or entry does.
 */
import type { EventKind, Rsvp } from '../../../common/social/events';
import type { Account } from '../../accounts/accounts';
import type { Store } from '../../store';
import type { Who } from '../friends';

export interface EventRow {
  id: number;
  account: number;
  /**
   * Not a column of events: SELECT joins it from accounts.
   */
  username: string;
  kind: EventKind;
  title: string;
  about: string;
  /** Null: for the maker's friends. */
  grp: number | null;
  /**
   * In milliseconds, on the same clock as the `now` that callers compare it with.
   */
  starts_at: number;
  ends_at: number;
}

type NewEvent = Pick<EventRow, 'kind' | 'title' | 'about' | 'grp' | 'starts_at' | 'ends_at'>;

/**
 * The key of event_answers allows one answer for each account and event. The key of event_entries
 * allows a game once in an event, while one account may enter several games.
 */
const TABLES = [
  `create table events (
    id integer primary key autoincrement,
    account integer not null references accounts on delete cascade,
    kind text not null,
    title text not null,
    about text not null,
    grp integer references social_groups on delete cascade,
    starts_at integer not null,
    ends_at integer not null
  );
  create index events_account on events (account);
  create index events_group on events (grp);
  create table event_answers (
    event integer not null references events on delete cascade,
    account integer not null references accounts on delete cascade,
    status text not null,
    primary key (event, account)
  ) without rowid;
  create table event_entries (
    event integer not null references events on delete cascade,
    game text not null references published_games on delete cascade,
    account integer not null references accounts on delete cascade,
    at integer not null,
    primary key (event, game)
  ) without rowid;
  create index event_entries_account on event_entries (account)`,
];

const SELECT = 'select events.*, username from events join accounts on accounts.id = account';

/** Events as they are written down, with who comes and which games were entered. */
export function createEvents(store: Store, now: () => number) {
  store.tables('events', TABLES);

  return {
    // What is not a number becomes 0, which matches nothing, as autoincrement ids start at 1.
    find: (id: unknown): EventRow | undefined =>
      store.get<EventRow>(`${SELECT} where events.id = ?`, Number(id) || 0),

    /** Those of these groups, and of these people for their friends, that end after a time. */
    list: (groups: number[], makers: number[], endsAfter: number): EventRow[] =>
      store.all<EventRow>(
        `${SELECT} where ends_at > :endsAfter and (
           grp in (select value from json_each(:groups))
           or (grp is null and account in (select value from json_each(:makers))))`,
        { endsAfter, groups: JSON.stringify(groups), makers: JSON.stringify(makers) },
      ),
    // Includes events that are over; callers that want the coming ones filter by ends_at.
    madeBy: ({ id }: Who): EventRow[] => store.all<EventRow>(`${SELECT} where account = ?`, id),

    add: ({ id }: Who, event: NewEvent): number =>
      store.run(
        `insert into events (account, kind, title, about, grp, starts_at, ends_at)
         values (:id, :kind, :title, :about, :grp, :starts_at, :ends_at)`,
        { id, ...event },
      ).id,
    remove: (id: number): void => void store.run('delete from events where id = ?', id),

    // Replaces the row with the same event and account, so the last answer counts.
    answer: (event: number, { id }: Who, status: Rsvp): void =>
      void store.run('insert or replace into event_answers values (?, ?, ?)', event, id, status),
    answers: (event: number): (Account & { status: Rsvp })[] =>
      store.all(
        `select id, username, status from event_answers join accounts on id = account
         where event = ? order by username`,
        event,
      ),

    // Entering the same game again changes nothing: the first row keeps its time, and with it its
    // place in `entries`.
    enter: (event: number, { id }: Who, game: string): void =>
      void store.run(
        'insert or ignore into event_entries values (?, ?, ?, ?)',
        event,
        game,
        id,
        now(),
      ),
    // The account is part of the condition, so nobody takes out a game that another account
    // entered. Where no row matches, nothing happens.
    takeOut: (event: number, { id }: Who, game: string): void =>
      void store.run(
        'delete from event_entries where event = ? and account = ? and game = ?',
        event,
        id,
        game,
      ),
    // In the order of entering; the game id settles ties within one millisecond.
    entries: (event: number): (Account & { game: string })[] =>
      store.all(
        `select id, username, game from event_entries join accounts on id = account
         where event = ? order by at, game`,
        event,
      ),
    // Two games in one jam count once. A count gives a row even when there is nothing to count,
    // hence the `!`.
    jamsEntered: ({ id }: Who): number =>
      store.get<{ count: number }>(
        'select count(distinct event) as count from event_entries where account = ?',
        id,
      )!.count,
  };
}
