/*
 * Answers a signed-in account's requests to list, make, change, snooze, stop and delete its alarms
 * and reminders. Ringing itself is left to the devices, which report it with `rang`. Each request
 * first reads the account's alarms through `alarmsOf`; the store moves on those that nobody heard
 * while it reads them, so a handler works with current times. The handlers that change one then
 * build a new alarm, mostly with the pure functions of the store, save it and answer with what was
 * saved.
 */
import { DateTime, IANAZone } from 'luxon';
import { type Alarm, LABEL_LENGTH, RING_MS } from '../../../common/social/alarms';
import type { Replies } from '../../../common/social/replies';
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, refuse, text } from '../../http';
import type { Area, SocialRoutes } from '../area';
import type { Social } from '../core';
import { createAlarmStore, goneBy, isDue, movedTo, setFor, setNext } from './alarm-store';

const MAX = 20;
const MINUTE = 60_000;
const GONE = refuse(404, 'That alarm isn’t there anymore.');
const FULL = refuse(400, `You have ${MAX} alarms, the most you can have. Delete one first.`);
const NO_TIME = refuse(400, 'Pick a time.');
const NO_ZONE = refuse(400, 'This device’s time zone isn’t one we know.');
const NO_EVENT = refuse(404, 'That event isn’t there anymore.');
const BEGUN = refuse(400, 'That event starts too soon for a reminder.');
const PASSED = refuse(400, 'That time has passed already.');

/** Private alarms and reminders of events. They ring where the application is open. */
export function alarmsArea({ accounts, desk, store, now }: Social): Area {
  const alarms = createAlarmStore(store, now);

  /** A reminder is there while its event is, and while one means to go there. */
  const alarmsOf = (account: Account) =>
    alarms
      .of(account)
      .filter(({ event_id }) => event_id === undefined || desk.events.event(account, event_id));
  const listOf = (account: Account) => alarmsOf(account).map(withItsDay);

  // Looks for the id among the account's own alarms alone, so an id of somebody else's, a deleted
  // one or one that is no number all end in `GONE`.
  const change = <Reply>(
    answer: (account: Account, alarm: Alarm, request: ApiRequest) => NoInfer<Answer<Reply>>,
  ) =>
    accounts.signedIn<Reply>((request, account) => {
      const alarm = alarmsOf(account).find(({ id }) => id === Number(request.params.id));
      return alarm ? answer(account, alarm, request) : GONE;
    });

  function remind(
    account: Account,
    body: ApiRequest['body'],
  ): Answer<Replies['POST /social/alarms']> {
    const event = desk.events.event(account, Number(body.event_id));
    if (!event) return NO_EVENT;
    const tz = zone(body.tz);
    if (!tz) return NO_ZONE;
    // Anything but a whole number from 0 to 1440 counts as 15; a sent 0 stays 0. With 15, an event
    // at 18:00 gives a reminder with `hh` 17 and `mm` 45.
    const before = whole(body.before_min, 0, 24 * 60) ?? 15;
    const at = DateTime.fromMillis(event.startsAt - before * MINUTE, { zone: tz });
    const own = alarmsOf(account);
    // One event has one reminder: asking again reuses its id, so the save overwrites it, and that
    // works even at the limit.
    const there = own.find(({ event_id }) => event_id === event.id);
    if (!there && own.length >= MAX) return FULL;
    const reminder = setFor(
      {
        id: there?.id,
        on: true,
        days: 0,
        event_id: event.id,
        tz,
        snoozed: false,
        hh: at.hour,
        mm: at.minute,
        on_date: at.toISODate(),
        label: event.title.slice(0, LABEL_LENGTH),
        snooze_min: 5,
        tone: 'chime',
      },
      now(),
    );
    // `setFor` switches off what has no time left on its day. Nothing is saved yet, so an earlier
    // reminder of the event stays as it was.
    if (!reminder.on) return BEGUN;
    return ok({
      alarm: alarms.save(account, reminder),
      text: `⏰ We’ll ring ${before} minutes before it starts, while Vellumo is open.`,
    });
  }

  return {
    routes: {
      'GET /social/alarms': accounts.signedIn(({ query }, account) => {
        const tz = zone(query.get('tz'));
        return ok({
          alarms: listOf(account),
          tz_offset: tz === null ? null : DateTime.fromMillis(now(), { zone: tz }).offset,
          max: MAX,
          push_devices: 0,
          now: now(),
        });
      }),

      'POST /social/alarms': accounts.signedIn(({ body }, account) => {
        if (body.event_id !== undefined) return remind(account, body);
        if (listOf(account).length >= MAX) return FULL;
        const sent = times(body);
        if (!sent) return NO_TIME;
        const tz = zone(body.tz);
        if (!tz) return NO_ZONE;
        // Later parts win: `looks` holds only what was sent and valid, so a bad tone leaves the
        // one in `BLANK`. `setFor` adds `next_at`.
        const made = setFor({ ...BLANK, ...looks(body), ...sent, tz }, now());
        return ok({ alarm: alarms.save(account, made) });
      }),

      'POST /social/alarms/tz': accounts.signedIn(({ body }, account) => {
        const tz = zone(body.tz);
        if (!tz) return NO_ZONE;
        for (const alarm of alarmsOf(account)) {
          // A reminder's hour and minute were worked out from the event's moment in its own zone.
          // Read in another zone, they would mean another moment.
          if (alarm.event_id !== undefined || alarm.tz === tz) continue;
          // A snooze ends when it was said to, and what is due still has to ring.
          const stays = alarm.snoozed || isDue(alarm, now());
          alarms.save(account, stays ? { ...alarm, tz } : movedTo(alarm, tz, now()));
        }
        return ok({ alarms: listOf(account) });
      }),

      'POST /social/alarms/:id': change((account, alarm, { body }) => {
        const isReminder = alarm.event_id !== undefined;
        const sent = times(body);
        const tz = isReminder ? alarm.tz : (zone(body.tz) ?? alarm.tz);
        // Without a valid hour and minute, `sent` is undefined and the old time and days stay.
        // Leaving out `on` counts as on; only `false` switches off.
        const changed: Alarm = { ...alarm, ...looks(body), ...sent, tz, on: body.on !== false };
        // A reminder may ring earlier or later, but on the day of its event alone.
        if (isReminder) changed.days = 0;
        const isFree = !isReminder && (sent?.days || body.on_date === null || !changed.on);
        const on_date = isFree ? null : alarm.on_date;
        const wanted = { ...changed, on_date };
        // Has to come before `setNext`, which drops a day that has passed and would let the
        // reminder ring on a later one.
        if (isReminder && wanted.on && !setFor(wanted, now()).on) return PASSED;
        return ok({ alarm: alarms.save(account, setNext(wanted, now())) });
      }),

      'POST /social/alarms/:id/rang': change((account, alarm, { body }) => {
        const isNext = body.at === alarm.next_at;
        // Another device may have claimed the same ring, or have the alarm at its own time by now.
        const last_rang = isNext ? alarm.next_at : whole(body.at, now() - RING_MS, now());
        // A ring that is neither the next one nor within the last `RING_MS` changes nothing.
        if (!last_rang) return ok({ alarm });
        // Only the next ring is used up: an alarm with days goes on to its following time, one
        // without is switched off. For an earlier ring, `next_at` stays and just `last_rang` is
        // noted.
        const rang = isNext ? goneBy(alarm, now()) : alarm;
        return ok({ alarm: alarms.save(account, { ...rang, last_rang }) });
      }),

      'POST /social/alarms/:id/snooze': change((account, alarm) => {
        const minutes = alarm.snooze_min ?? 5;
        const next_at = now() + minutes * MINUTE;
        // `on` has to be set, since `rang` may already have switched off an alarm that rings once.
        // `hh` and `mm` stay, so `goneBy` later returns to the usual time. Snoozed at 7:02 for 5
        // minutes, it rings at 7:07.
        const snoozed = alarms.save(account, { ...alarm, on: true, snoozed: true, next_at });
        return ok({ alarm: snoozed, text: `😴 Snoozed for ${minutes} minutes.` });
      }),

      'POST /social/alarms/:id/stop': change((account, alarm) => {
        // That it rang may not have arrived: it would ring on at every other device.
        const rings = alarm.snoozed || isDue(alarm, now());
        const stopped = rings ? goneBy(alarm, now()) : alarm;
        // Somebody has heard it, so it rings in no other place either. A reminder keeps the day of its event.
        const staysOnDay = stopped.on || alarm.event_id !== undefined;
        // With its day kept, `movedTo` could switch a stopped alarm on again for a zone where the
        // time is still to come. Without a day, it stays off there.
        const on_date = staysOnDay ? stopped.on_date : null;
        return ok({ alarm: alarms.save(account, { ...stopped, on_date }) });
      }),

      // A phone cannot reach a server that lives on one computer.
      'GET /social/push/key': accounts.signedIn(() =>
        ok({ enabled: false, key: '', types: [], prefs: {}, devices: 0 }),
      ),

      'POST /social/alarms/:id/delete': change((account, { id }) => {
        alarms.remove(account, id);
        return ok({});
      }),
    } satisfies SocialRoutes,

    takeOut: (account) => ({ alarms: alarmsOf(account) }),
  };
}

/** On a journey that skipped its time, one that rings once does so a day later than it was set for. */
function withItsDay(alarm: Alarm): Alarm {
  // For the list only, the stored day stays. A snooze is left out because it can cross midnight:
  // 23:58 plus 5 minutes falls on the next day.
  const { on_date, next_at, snoozed, tz } = alarm;
  if (!on_date || !next_at || snoozed) return alarm;
  return { ...alarm, on_date: DateTime.fromMillis(next_at, { zone: tz }).toISODate() };
}

const BLANK = {
  on: true,
  hh: 7,
  mm: 0,
  label: '',
  days: 0,
  on_date: null as string | null,
  snoozed: false,
  snooze_min: 5,
  tone: 'chime',
};

/**
 * Both bounds are included, and text such as '7' is refused. As 0 is a proper result, callers have
 * to compare with undefined or use `??`.
 */
function whole(value: unknown, least: number, most: number): number | undefined {
  const fits = Number.isInteger(value) && Number(value) >= least && Number(value) <= most;
  return fits ? Number(value) : undefined;
}

function zone(name: unknown): string | null {
  return typeof name === 'string' && IANAZone.isValidZone(name) ? name : null;
}

/**
 * Hour and minute count only together: an hour of 24 makes the whole result undefined. Missing or
 * unfit days become 0, which means ringing once.
 */
function times(body: ApiRequest['body']) {
  const [hh, mm] = [whole(body.hh, 0, 23), whole(body.mm, 0, 59)];
  if (hh === undefined || mm === undefined) return undefined;
  return { hh, mm, days: whole(body.days, 0, 127) ?? 0 };
}

/** What was sent of how it is called, sounds and snoozes. */
function looks({ label, snooze_min, tone }: ApiRequest['body']) {
  return {
    ...(label !== undefined && { label: text(label).trim().slice(0, LABEL_LENGTH) }),
    ...((snooze_min === 5 || snooze_min === 10) && { snooze_min }),
    ...(typeof tone === 'string' && /^[a-z]{1,12}$/.test(tone) && { tone }),
  };
}
