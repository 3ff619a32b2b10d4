import { type Alarm, RING_MS } from '../../../common/social/alarms';
import type { Store } from '../../store';
import type { Who } from '../friends';
import { nextRing } from './next-ring';

/** What of an alarm is kept, and the event that it reminds of. */
type Row = Omit<Alarm, 'on' | 'snoozed' | 'event_id' | 'last_rang'> & {
  is_on: number;
  snoozed: number;
  event_id: number | null;
  last_rang: number | null;
  on_date: string | null;
};

/** The alarms of all accounts, and when each rings next. */
export function createAlarmStore(store: Store, now: () => number) {
  store.tables('alarms', [
    `create table alarms (
      id integer primary key autoincrement,
      account integer not null references accounts on delete cascade,
      is_on integer not null,
      hh integer not null,
      mm integer not null,
      label text not null,
      days integer not null,
      on_date text,
      event_id integer,
      next_at integer,
      snoozed integer not null default 0,
      snooze_min integer not null,
      tone text not null,
      tz text not null,
      last_rang integer
    );
    create index alarms_account on alarms (account)`,
    `-- A reminder goes with its event.
    alter table alarms add column event integer references events on delete cascade;
    update alarms set event = event_id where event_id in (select id from events);
    delete from alarms where event_id is not null and event is null;
    alter table alarms drop column event_id;
    alter table alarms rename column event to event_id;
    create index alarms_event on alarms (event_id)`,
  ]);

  const read = ({ is_on, event_id, last_rang, snoozed, ...row }: Row): Alarm => ({
    ...row,
    on: !!is_on,
    snoozed: !!snoozed,
    ...(event_id !== null && { event_id }),
    ...(last_rang !== null && { last_rang }),
  });

  const alarms = {
    /** In the order of the day. One that nobody heard goes on to the next time that can still ring. */
    of(account: Who): Alarm[] {
      const silent = now() - RING_MS;
      return store
        .all<Row>(
          `select id, is_on, hh, mm, label, days, on_date, event_id, next_at, snoozed, snooze_min, tone,
            tz, last_rang
          from alarms where account = ? order by hh, mm, id`,
          account.id,
        )
        .map(read)
        .map((alarm) =>
          isDue(alarm, silent) ? alarms.save(account, goneBy(alarm, silent)) : alarm,
        );
    },

    save(account: Who, alarm: Omit<Alarm, 'id'> & { id?: number }): Alarm {
      const { id = null, on, event_id = null, last_rang = null, snoozed, ...rest } = alarm;
      const { id: saved } = store.run(
        `insert into alarms (id, account, is_on, hh, mm, label, days, on_date, event_id, next_at, snoozed,
          snooze_min, tone, tz, last_rang)
        values (:id, :account, :is_on, :hh, :mm, :label, :days, :on_date, :event_id, :next_at, :snoozed,
          :snooze_min, :tone, :tz, :last_rang)
        on conflict (id) do update set is_on = :is_on, hh = :hh, mm = :mm, label = :label, days = :days,
          on_date = :on_date, next_at = :next_at, snoozed = :snoozed, snooze_min = :snooze_min,
          tone = :tone, tz = :tz, last_rang = :last_rang`,
        {
          id,
          account: account.id,
          is_on: on,
          event_id,
          last_rang,
          snoozed,
          hh: rest.hh,
          mm: rest.mm,
          label: rest.label,
          days: rest.days,
          tz: rest.tz,
          on_date: rest.on_date ?? null,
          next_at: rest.next_at ?? null,
          snooze_min: rest.snooze_min ?? 5,
          tone: rest.tone,
        },
      );
      return { ...alarm, id: id ?? saved };
    },

    remove(account: Who, id: number): void {
      store.run('delete from alarms where account = ? and id = ?', account.id, id);
    },
  };
  return alarms;
}

export const isDue = ({ on, next_at }: Alarm, at: number): boolean =>
  on && !!next_at && next_at <= at;

/** Set to ring after `after`; off when there is no such time. */
export function setFor<Times extends Omit<Alarm, 'id'>>(alarm: Times, after: number): Times {
  const next = alarm.on ? nextRing({ ...alarm, on_date: alarm.on_date ?? null }, after) : null;
  return { ...alarm, snoozed: false, on: !!next, next_at: null, ...next };
}

/** The same; where its day has passed, it rings at the next such time. */
export function setNext<Times extends Omit<Alarm, 'id'>>(alarm: Times, after: number): Times {
  const set = setFor(alarm, after);
  return alarm.on && !set.on ? setFor({ ...alarm, on_date: null }, after) : set;
}

/** What rings once has done so; the others go on to their next time. */
export function goneBy(alarm: Alarm, at: number): Alarm {
  return setFor({ ...alarm, on: alarm.on && !!alarm.days }, at);
}

/**
 * The same alarm for a device in another time zone. Two of them may be on, one at home and one on a journey, and
 * each asks for its own zone: what rings once does so in each place at its time, or the wrong one would use it up.
 */
export function movedTo(alarm: Alarm, tz: string, at: number): Alarm {
  const { on, days, on_date, last_rang = 0 } = alarm;
  if (days || !on_date) return setFor({ ...alarm, tz }, at);
  const there = setFor({ ...alarm, tz, on: true }, at);
  if (there.on) return there;
  // Its time has gone by there. On a journey that skips it, it still has to ring.
  const isSkipped = on && setFor({ ...there, on: true }, last_rang).on;
  return isSkipped ? { ...setNext({ ...there, on }, at), on_date } : there;
}
