/*
 * Checks planned events, their reminders and the weekly thread of a group by sending requests as
 * several people and moving the server's clock by hand. An event passes from planned to live to
 * over purely by that clock, so each jump decides which requests are allowed next. What somebody
 * sees depends on friendship and group membership, which the tests set up first and later take
 * away. The thread test also restarts the server and fakes its intervals, because the thread is
 * made by the server itself and not by a request.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { befriend, openKid, type Person, teen } from './people';
import { publishPack } from './publish-pack';
import { useServer } from './use-server';

/**
 * In milliseconds, like clock.time and all times that events send and return.
 */
const HOUR = 3_600_000;
const DAY = 24 * HOUR;

// A Wednesday at noon, wherever this runs.
const { server, clock } = useServer('2026-03-11T12:00');

/**
 * Plans a jam that starts in three hours and lasts two days. The clock is read on each call, so
 * the times stay in the future after a jump, and fields in more replace the defaults.
 */
const plan = (who: Person, more = {}) =>
  who('POST /social/events', {
    kind: 'jam',
    title: 'Lava jam',
    about: '',
    group_id: null,
    starts_at: clock.time + 3 * HOUR,
    ends_at: clock.time + 3 * HOUR + 2 * DAY,
    ...more,
  });
const eventsOf = async (who: Person, query = '') => (await who(`GET /social/events${query}`)).j;

test('a game jam from its making to its end', async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(ann, tom);
  const { id } = (await plan(ann)).j.event;
  const ask = async (who: Person, what: string, body?: object) =>
    who(`POST /social/events/${id}/${what}`, body);

  // Kept until the end of the test, where the alert must vanish together with the event.
  const [alert] = (await tom('GET /social/notifications')).j.items;
  expect(alert).toMatchObject({ text: 'ann planned “Lava jam”', target: { kind: 'event' } });
  // The maker counts as going without an answer, hence 1 before anybody has replied.
  expect((await eventsOf(tom)).events).toMatchObject([
    { id, live: false, going: 1, friends_going: [{ username: 'ann' }], can_enter: false },
  ]);
  const { event } = (await ask(tom, 'rsvp', { status: 'going' })).j;
  expect(event).toMatchObject({ my_rsvp: 'going', going: 2 });
  const reminder = { event_id: id, before_min: 15, tz: 'UTC' };
  const { alarm } = (await tom('POST /social/alarms', reminder)).j;
  expect(alarm).toMatchObject({ label: 'Lava jam', next_at: event.starts_at - 15 * 60_000 });
  // Saying no takes the reminder away with it. After "maybe" a new one may be set, so being unsure
  // is enough for a reminder.
  await ask(tom, 'rsvp', { status: 'no' });
  expect((await tom('GET /social/alarms?tz=UTC')).j.alarms).toEqual([]);
  await ask(tom, 'rsvp', { status: 'maybe' });
  expect((await tom('POST /social/alarms', reminder)).status).toBe(200);

  const game = (await publishPack(tom)).id;
  // Entries open with the event: tom is refused now and accepted after the jump of four hours, one
  // hour past the start.
  expect((await ask(tom, 'enter', { game_id: game })).status).toBe(403);
  clock.time += 4 * HOUR;
  // A game can be entered only by its maker; for ann, tom's game is not found even though the
  // event is hers.
  expect((await ask(ann, 'enter', { game_id: game })).status).toBe(404);
  expect((await ask(tom, 'enter', { game_id: game })).j.event.entries).toMatchObject([
    { id: game, mine: true, by: { username: 'tom' }, play_url: expect.stringContaining(game) },
  ]);
  // The maker of the event tries to remove somebody else's entry. It is still listed afterwards,
  // with mine false because ann is looking.
  await ask(ann, 'leave-entry', { game_id: game });
  expect((await eventsOf(ann)).events[0]).toMatchObject({ live: true, entries: [{ mine: false }] });
  expect((await tom('GET /social/profile/tom')).j.stats.stats.jams).toBe(1);

  // The jam ran from hour 3 to hour 51 and the clock now stands at hour 76, so it is over. Answers
  // are refused from here on, but an entry can still be withdrawn.
  clock.time += 3 * DAY;
  expect((await ask(tom, 'rsvp', { status: 'no' })).status).toBe(400);
  expect((await eventsOf(tom)).events[0]).toMatchObject({ over: true, can_enter: false });
  expect((await ask(tom, 'leave-entry', { game_id: game })).j.event.entries).toEqual([]);
  expect((await ask(tom, 'delete')).status).toBe(403);
  // Only the maker may delete, even after the end. The alert and the reminder that tom still had
  // go with the event, so neither leads to something that is gone.
  expect((await ask(ann, 'delete')).status).toBe(200);
  expect((await tom(`GET /social/events/${id}`)).status).toBe(404);
  expect((await tom('GET /social/notifications')).j.items).not.toContainEqual(alert);
  expect((await tom('GET /social/alarms?tz=UTC')).j.alarms).toEqual([]);
});

test('a reminder can ring earlier, but stays on the day of its event', async () => {
  const ann = await teen(server, 'ann');
  const starts_at = Date.parse('2026-03-14T18:00Z');
  const { id } = (await plan(ann, { kind: 'play', starts_at, ends_at: starts_at + HOUR })).j.event;
  const { alarm } = (await ann('POST /social/alarms', { event_id: id, before_min: 15, tz: 'UTC' }))
    .j;
  // Asks for 17:00 on repeating days. The time is taken over, so it rings a full hour before the
  // start and not 15 minutes, but days comes back as 0 and the date as that of the event.
  const moved = { hh: 17, mm: 0, days: 127, on: true, on_date: null };
  expect((await ann(`POST /social/alarms/${alarm.id}`, moved)).j.alarm).toMatchObject({
    next_at: starts_at - HOUR,
    days: 0,
    on_date: '2026-03-14',
  });
  // The clock is set to the very moment of ringing, so that stop ends a reminder that is due.
  // Switching it on again is refused although the event itself is still an hour away.
  clock.time = starts_at - HOUR;
  await ann(`POST /social/alarms/${alarm.id}/stop`, {});
  // Over with its event, and not every day from then on.
  expect((await ann(`POST /social/alarms/${alarm.id}`, { on: true })).status).toBe(400);
});

test('an event is for friends, or for one group, and names nobody whom a kid does not know', async () => {
  const [mia, ann] = [await openKid(server, 'mia'), await teen(server, 'ann')];
  const [tom, eve] = [await teen(server, 'tom'), await teen(server, 'eve')];
  // Mia and tom each know ann but not each other, which is what the checks on names below depend
  // on. Eve knows nobody.
  for (const friend of [mia, tom]) await befriend(ann, friend);
  const { id } = (await plan(ann)).j.event;
  clock.time += 4 * HOUR;
  const game = (await publishPack(tom)).id;
  await tom(`POST /social/events/${id}/rsvp`, { status: 'going' });
  await tom(`POST /social/events/${id}/enter`, { game_id: game });
  // The count still includes tom, so mia sees 2, but his entry is left out. Searching the whole
  // reply for his name also covers fields that are not checked one by one.
  const seen = (await mia(`GET /social/events/${id}`)).j.event;
  expect(seen).toMatchObject({ going: 2, entries: [] });
  expect(JSON.stringify(seen)).not.toContain('tom');
  expect((await eve(`GET /social/events/${id}`)).status).toBe(404);
  expect((await eve(`POST /social/events/${id}/rsvp`, { status: 'going' })).status).toBe(404);

  const made = { name: 'Pets', privacy: 'open' };
  const group = (await ann('POST /social/groups', made)).j.group.id as number;
  await eve(`POST /social/groups/${group}/join`, {});
  expect((await plan(tom, { group_id: group })).status).toBe(403);
  // Membership decides here, not friendship: eve is in the group and no friend of its owner, while
  // tom, a friend of the owner, was refused for not being in it.
  expect((await plan(eve, { group_id: group, title: 'Pet jam' })).status).toBe(200);
  // The optional chaining turns a refused request into undefined, which keeps "may not look" apart
  // from an empty list.
  const titles = async (who: Person, query?: string) =>
    (await eventsOf(who, query)).events?.map(({ title }: { title: string }) => title);
  expect(await titles(ann, `?group=${group}`)).toEqual(['Pet jam']);
  expect(await titles(ann)).toEqual(['Lava jam', 'Pet jam']);
  expect(await titles(tom)).toEqual(['Lava jam']);
  expect(await titles(tom, `?group=${group}`)).toBeUndefined();
  // A mute in the group also stops somebody from planning events there.
  await ann(`POST /social/groups/${group}/mute`, { username: 'eve', for: '1h' });
  expect((await plan(eve, { group_id: group })).status).toBe(403);
  await ann('POST /social/friends/remove', { username: 'tom' });
  // Tom had said he was going and had entered a game, yet neither keeps the event in his list once
  // the friendship ends.
  expect(await titles(tom)).toEqual([]);
});

// The numbers are hours from now for start and end. Each row breaks one rule only: yesterday's
// start, for example, has an end one hour ahead, so the end is not what is refused.
test.each([
  ['no name', 1, 2, { title: ' ' }],
  ['a phone number', 1, 2, { about: 'call 555 123 4567' }],
  ['no start', 1, 2, { starts_at: null }],
  ['a start of yesterday', -24, 25, {}],
  ['an end before its start', 2, 1, {}],
  ['a play night of seven hours', 1, 8, { kind: 'play' }],
])('an event with %s is refused', async (_what, starts, ends, more) => {
  const times = { starts_at: clock.time + starts * HOUR, ends_at: clock.time + ends * HOUR };
  expect((await plan(await teen(server, 'ann'), { ...times, ...more })).status).toBe(400);
});

test('the weekly thread comes once in its week, also after days without the server', async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  const made = { name: 'Pets', privacy: 'open' };
  const group = (await ann('POST /social/groups', made)).j.group.id as number;
  await tom(`POST /social/groups/${group}/join`, {});
  // Cuts each post from its first exclamation mark to the end of that line, leaving the topic and
  // the day to compare.
  const threads = async () =>
    (await tom(`GET /social/feed?group=${group}&flair=weekly`)).j.posts.map(
      ({ text }: { text: string }) => text.replace(/!.*/, ''),
    );
  // Day 0 with topic 0 gives "Show your build Monday", as the results below show; day 4 is Friday.
  const set = (who: Person, body: object) =>
    who(`POST /social/groups/${group}/weekly`, { on: true, day: 0, topic: 0, ...body });
  expect((await tom(`GET /social/groups/${group}/weekly`)).j).toMatchObject({
    on: false,
    can_edit: false,
    days: expect.arrayContaining(['Monday']),
  });
  expect((await set(tom, {})).status).toBe(403);
  await set(ann, {});
  // Monday was two days ago.
  expect(await threads()).toEqual([]);

  // Friday of next week.
  clock.time += 9 * DAY;
  // The first restart makes up for the Monday that passed meanwhile; the second must find that
  // thread and not write another.
  await server.restart();
  await server.restart();
  expect(await threads()).toEqual(['Show your build Monday']);
  // Another day does not bring a second one in the same week.
  await set(ann, { day: 4, topic: 1 });
  expect(await threads()).toHaveLength(1);

  // Registered before the timers are faked, so that they become real again even when an
  // expectation fails halfway.
  onTestFinished(() => void vi.useRealTimers());
  // Only the intervals are faked, so requests, which need other timers, keep working. The restart
  // has to follow, because only intervals set after this line can be moved by hand.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  await server.restart();
  // Moves the server's clock to the next Friday; the step after it makes the interval fire, since
  // changing the clock alone runs nothing.
  clock.time += 7 * DAY;
  vi.advanceTimersByTime(3 * 60_000);
  vi.useRealTimers();
  expect(await threads()).toEqual(['Work in progress Friday', 'Show your build Monday']);
});
