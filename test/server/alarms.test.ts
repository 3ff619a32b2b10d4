/*
 * Follows alarms through ringing, snoozing, stopping and changes of time zone, with a clock that
 * the tests set by hand. The server turns an hour and minute in a zone into next_at, a moment in
 * UTC milliseconds. Devices then report what rang, or which zone they are in, and the tests
 * compare the alarm that comes back. Each test needs the clock back at 11:00 UTC, noon in Paris,
 * one hour before the School alarm.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Alarm } from '../../src/common/social/alarms';
import { kid, type Person } from './people';
import { useServer } from './use-server';

const MINUTE = 60_000;
let mia: Person;

const { server, clock } = useServer('2026-03-06T11:00:00Z');
beforeEach(async () => {
  mia = await kid(server, 'mia');
});

const list = async (): Promise<Alarm[]> =>
  (await mia('GET /social/alarms?tz=Europe%2FParis')).j.alarms;
const at = (text: string) => Date.parse(text);
/**
 * In March, before summer time, 13:00 in Paris is 12:00 UTC. The expected times below rest on
 * this.
 */
const SCHOOL = { hh: 13, mm: 0, label: 'School', tone: 'birds', on: true, tz: 'Europe/Paris' };

test('an alarm rings, snoozes and goes on to its next day, or turns off', async () => {
  // 127 has seven bits set and rings daily. 0 rings once, on the day in on_date.
  const make = async (days: number) =>
    (await mia('POST /social/alarms', { ...SCHOOL, days })).j.alarm as Alarm;
  const daily = await make(127);
  const once = await make(0);
  expect(once).toMatchObject({ next_at: at('2026-03-06T12:00Z'), on_date: '2026-03-06' });

  clock.time = at('2026-03-06T12:00Z') + 2000;
  // Both claims name the same next_at. The second must change nothing, or the daily alarm would
  // skip the 7th and go on to the 8th.
  for (const { id, next_at } of [daily, once]) {
    await mia(`POST /social/alarms/${id}/rang`, { at: next_at });
    // Another window of the same account claims it too.
    await mia(`POST /social/alarms/${id}/rang`, { at: next_at });
  }
  expect(await list()).toMatchObject([
    { on: true, next_at: at('2026-03-07T12:00Z'), last_rang: at('2026-03-06T12:00Z') },
    { on: false, next_at: null },
  ]);
  const snoozed = (await mia(`POST /social/alarms/${once.id}/snooze`, {})).j.alarm as Alarm;
  // A snooze turns the alarm on again although it had ended, and counts from the clock: 12:00:02
  // becomes 12:05:02.
  expect(snoozed).toMatchObject({ on: true, snoozed: true, next_at: clock.time + 5 * MINUTE });
  await mia(`POST /social/alarms/${once.id}/rang`, { at: snoozed.next_at });
  expect((await list())[1]).toMatchObject({ on: false, snoozed: false });

  const again = (await mia(`POST /social/alarms/${once.id}`, { on: true })).j.alarm;
  // 13:00 has passed in Paris on the 6th, so the alarm takes the next day.
  expect(again).toMatchObject({ on: true, on_date: '2026-03-07' });
});

test('one that nobody heard stays silent, and the rest move with the device', async () => {
  await mia('POST /social/alarms', { ...SCHOOL, days: 127 });
  // An alarm stays due for a while after its time. At 14 minutes it still shows 12:00, at 15 it
  // has gone on to the next day.
  clock.time = at('2026-03-06T12:14Z');
  expect((await list())[0]!.next_at).toBe(at('2026-03-06T12:00Z'));
  clock.time += MINUTE;
  expect((await list())[0]!.next_at).toBe(at('2026-03-07T12:00Z'));

  // The sign in Etc zones is turned round: GMT+7 lies seven hours behind UTC. It is 05:15 there,
  // so 13:00 is still to come on the 6th, at 20:00 UTC.
  const moved = (await mia('POST /social/alarms/tz', { tz: 'Etc/GMT+7' })).j.alarms;
  expect(moved[0]).toMatchObject({ hh: 13, next_at: at('2026-03-06T20:00Z') });
  // Whoever missed that one, too, is woken by the next.
  clock.time = at('2026-03-07T20:00Z') + 2000;
  expect((await list())[0]!.next_at).toBe(at('2026-03-07T20:00Z'));
  expect((await mia('POST /social/alarms/tz', { tz: 'Mars/Base' })).status).toBe(400);
});

test('what is due rings where the same time has another name, and no day passes on a journey', async () => {
  const move = async (tz: string): Promise<Alarm[]> =>
    (await mia('POST /social/alarms/tz', { tz })).j.alarms;
  for (const days of [127, 0]) await mia('POST /social/alarms', { ...SCHOOL, days });
  clock.time = at('2026-03-06T12:00Z') + 2000;
  // Berlin and Paris share their offset, so 13:00 is the same moment in both. Working it out anew
  // from 12:00:02 would lose the ring that is due now.
  const due = { on: true, tz: 'Europe/Berlin', next_at: at('2026-03-06T12:00Z') };
  expect(await move('Europe/Berlin')).toMatchObject([due, due]);

  const stopped = await mia(`POST /social/alarms/${(await list())[0]!.id}/stop`, {});
  expect(stopped.j.alarm).toMatchObject({ on: true, next_at: at('2026-03-07T12:00Z') });

  const { id } = (await mia('POST /social/alarms', { ...SCHOOL, hh: 14, days: 0 })).j.alarm;
  // There it is 9 in the evening.
  const moved = (await move('Asia/Tokyo')).find((alarm) => alarm.id === id);
  // 14:00 has passed in Tokyo on the 6th. The alarm is not dropped but rings at 14:00 on the 7th,
  // which is 05:00 UTC.
  expect(moved).toMatchObject({ on: true, next_at: at('2026-03-07T05:00Z') });
});

test('with a computer at home and a phone on a journey, what rings once does so in each place, and never again', async () => {
  // 7:00 is 06:00 UTC in Berlin and 12:00 UTC in New York on the 7th, so home rings six hours
  // earlier.
  const [HOME, AWAY] = ['Europe/Berlin', 'America/New_York'];
  /** What a device there has after it asked for its alarms. */
  const seenIn = async (tz: string, time: string) => {
    clock.time = at(time);
    return (await mia('POST /social/alarms/tz', { tz })).j.alarms[0] as Alarm;
  };
  const off = { on: false, next_at: null };
  const begin = async () =>
    (await mia('POST /social/alarms', { ...SCHOOL, hh: 7, days: 0, tz: AWAY })).j.alarm as Alarm;
  const there = { on: true, next_at: at('2026-03-07T12:00Z'), on_date: '2026-03-07' };
  clock.time = at('2026-03-06T20:00Z');
  const { id } = await begin();
  expect(await seenIn(HOME, '2026-03-07T05:00Z')).toMatchObject({
    next_at: at('2026-03-07T06:00Z'),
  });
  clock.time = at('2026-03-07T06:00Z');
  // Nobody is at home to stop it.
  await mia(`POST /social/alarms/${id}/rang`, { at: clock.time });
  // The ring at home used up only the one in Berlin. New York still has its own ahead.
  expect(await seenIn(AWAY, '2026-03-07T06:02Z')).toMatchObject(there);
  expect(await seenIn(HOME, '2026-03-07T06:04Z')).toMatchObject(off);
  expect(await seenIn(AWAY, '2026-03-07T11:57Z')).toMatchObject(there);
  // Home is the last to ask before New York rings. The claim at 12:00 must still count for New
  // York.
  await seenIn(HOME, '2026-03-07T11:59Z');
  clock.time = at('2026-03-07T12:00Z');
  await mia(`POST /social/alarms/${id}/rang`, { at: clock.time });
  // Both places have rung, so asking from either, in any order, must not bring the alarm back.
  for (const tz of [AWAY, HOME, AWAY]) {
    expect(await seenIn(tz, '2026-03-07T12:03Z')).toMatchObject(off);
  }

  // Set again, and stopped where it rings first.
  await mia(`POST /social/alarms/${id}`, { on: true, tz: HOME });
  clock.time = at('2026-03-08T06:00Z');
  await mia(`POST /social/alarms/${id}/rang`, { at: clock.time });
  await mia(`POST /social/alarms/${id}/stop`, {});
  // A stop ends the alarm in every place, while a ring that nobody stopped left the other place
  // its own.
  expect(await seenIn(AWAY, '2026-03-08T06:02Z')).toMatchObject(off);
});

test('20 are the most, and nobody reaches another account’s', async () => {
  for (let i = 0; i < 20; i++) await mia('POST /social/alarms', SCHOOL);
  expect((await mia('POST /social/alarms', SCHOOL)).status).toBe(400);
  const [{ id }] = (await list()) as [Alarm];
  const tom = await kid(server, 'tom');
  // 404, the answer for an alarm that does not exist. The count below shows that it was not
  // deleted.
  expect((await tom(`POST /social/alarms/${id}/delete`, {})).status).toBe(404);
  expect(await list()).toHaveLength(20);
});
