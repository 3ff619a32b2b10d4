/*
 * Plays events and groups through the social panel as two friends, ann and tom, against a local
 * server that keeps its state from test to test. open passes the panel's requests on as one of
 * them, while direct calls to ann or tom change things without the panel. The order counts: the
 * first test needs a server without events and deletes the one it makes, and the second takes the
 * first event listed as its jam. The play night test uses canned replies instead.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type LocalServer, localServer } from '../server/local-server';
import { befriend, type Person, teen } from '../server/people';
import { publishPack } from '../server/publish-pack';
import { replies, usePanels } from './social-panel';

const HOUR = 3_600_000;
const openPanel = usePanels();
let server: LocalServer;
/**
 * Milliseconds by which the server's clock runs ahead of the real one; the page's clock does not
 * follow. The value outlasts a test, so one that needs the present has to set it back to 0.
 */
let ahead = 0;
/**
 * Both are undefined until beforeAll has run, hence the ! in the tests.
 */
let [ann, tom]: Person[] = [];

beforeAll(async () => {
  server = await localServer({ now: () => Date.now() + ahead });
  [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(ann, tom);
  await publishPack(tom);
});
afterAll(() => server?.close());

const open = (who: Person, view: 'events' | 'groups' | 'notifs') =>
  openPanel((request, body) => who(request, body), { view, width: 300 });

test('a game jam is planned, and deleted again', async () => {
  const hers = await open(ann!, 'events');
  const { page } = hers;
  await page.getByText('No events yet. Plan a play night').waitFor();
  await page.getByRole('button', { name: '➕ New event' }).click();
  await page.getByRole('button', { name: '🏁 Game jam' }).click();
  await page.getByLabel('Event name').fill('Lava jam');
  await page.getByLabel('Starts').fill('');
  await page.getByRole('button', { name: 'Make event' }).click();
  await page.getByText('Pick a start time.').waitFor();
  // The field takes local time without a zone, but toISOString writes UTC, so the zone is added
  // first. At UTC+2 the offset is -120 minutes: 10:00 local is 08:00 UTC, and 2 hours plus 2 for
  // the zone give 12:00, which the field reads as local noon. The slice drops the seconds.
  const inTwoHours = new Date(Date.now() + 2 * HOUR - new Date().getTimezoneOffset() * 60_000);
  await page.getByLabel('Starts').fill(inTwoHours.toISOString().slice(0, 16));
  await page.getByRole('button', { name: 'Make event' }).click();
  await page.locator('.vs-event').getByText('Lava jam').waitFor();
  const [, made] = hers.asked.find(([request]) => request === 'POST /social/events')!;
  const { starts_at, ends_at, group_id } = made as Record<string, number>;
  expect([ends_at! - starts_at!, group_id]).toEqual([48 * HOUR, null]);
  // The field holds no seconds, so up to a minute is lost, besides the time the clicks take.
  expect(Math.abs(starts_at! - Date.now() - 2 * HOUR)).toBeLessThan(120_000);

  await page.getByRole('button', { name: 'Delete event' }).click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await page.getByText('No events yet.').waitFor();
});

test('friends come to a jam, are reminded, enter a game there, and play it', async () => {
  // The next full hour plus one: at 10:20, ceil(10.33 + 1) is 12, so the jam starts at 12:00.
  // Being one to two hours away, it leaves the reminder 15 minutes earlier still to come, and a
  // server 3 hours ahead is inside the jam.
  const starts_at = Math.ceil(Date.now() / HOUR + 1) * HOUR;
  const jam = { kind: 'jam', title: 'Lava jam', starts_at, ends_at: starts_at + 48 * HOUR };
  await ann!('POST /social/events', jam);
  const his = await open(tom!, 'notifs');
  await his.page.getByText('ann planned “Lava jam”').click();
  const answer = (name: string) => his.page.getByRole('button', { name, pressed: true });
  await answer('Can’t go').waitFor();
  expect(await his.page.getByRole('button', { name: '⏰ Remind me' }).count()).toBe(0);
  await his.page.getByRole('button', { name: '✔ Going' }).click();
  await answer('✔ Going').waitFor();
  await his.page.getByRole('button', { name: '⏰ Remind me' }).click();
  await his.page.getByText('We’ll ring 15 minutes before').waitFor();
  const { alarms } = (await tom!('GET /social/alarms?tz=UTC')).j;
  expect(alarms).toMatchObject([{ next_at: starts_at - 15 * 60_000 }]);

  ahead = 3 * HOUR;
  const hers = { game_id: (await publishPack(ann!, undefined, { title: 'Ice Run' })).id };
  const [event] = (await ann!('GET /social/events')).j.events;
  await ann!(`POST /social/events/${event.id}/enter`, hers);
  // ann entered her game by a direct call, so tom's panel has to ask before it can show the entry
  // and the start.
  await his.control((it) => it.poll());
  await his.page.getByText('● On now').waitFor();
  await his.page.locator('.vs-entry').getByRole('button', { name: '▶ Play' }).click();
  await expect.poll(() => his.host).toEqual([['open', expect.stringContaining(hers.game_id)]]);
  await his.page.getByRole('button', { name: '➕ Enter a game' }).click();
  await his.page.getByRole('button', { name: /Lava Run/ }).click();
  await his.page.getByText('🏁 Entries (2)').waitFor();
  // Only his own has such a button.
  await his.page.getByRole('button', { name: 'Take out' }).click();
  await his.page.getByText('🏁 Entries (1)').waitFor();
});

test('the owner of a group has a thread posted there every week', async () => {
  // The weekday below comes from the real date. With the server still 3 hours ahead, a run after
  // 21:00 would find it on the next day already.
  ahead = 0;
  const { group } = (await ann!('POST /social/groups', { name: 'Pets' })).j;
  const panel = await open(ann!, 'groups');
  const { page } = panel;
  await panel.control((it, id) => it.show('group', id, 'manage'), group.id as number);
  await page.getByLabel('Post a weekly thread').check();
  const today = new Date().toLocaleDateString('en', { weekday: 'long' });
  await page.getByLabel('Day', { exact: true }).selectOption(`Every ${today}`);
  await page.getByLabel('Topic').selectOption('Ask for help');
  const weekly = page.locator('.vs-card', { hasText: '📌 Weekly thread' });
  await weekly.getByRole('button', { name: 'Save' }).click();
  await weekly.getByText(`A new thread comes every ${today}.`).waitFor();
  await page.getByRole('tab', { name: 'Posts' }).click();
  await page.getByText(`Ask for help ${today}!`).waitFor();
  await page.getByRole('button', { name: 'Group events' }).click();
  await page.getByText('Plan a play night or a game jam for the group!').waitFor();
  await page.getByRole('button', { name: '➕ New event' }).click();
  // Waiting for a field of the form makes the 0 below mean that the choice is left out, not that
  // the form is yet to come.
  await page.getByLabel('How long').waitFor();
  expect(await page.getByLabel('Who can see it').count()).toBe(0);
});

test('a play night for a group begins with the next full hour and lasts two', async () => {
  const panel = await openPanel(
    replies({
      'GET /social/events': { events: [], can_group: true },
      'GET /social/groups': { groups: [{ id: 7, name: 'Pets' }] },
      'POST /social/events': { status: 403, error: 'Ask a mod' },
    }),
    { view: 'events' },
  );
  const { page, asked } = panel;
  // From 23:30 the next full hour falls on another day, so the start must carry the date over to
  // 00:00, and the end is 02:00.
  await page.clock.setFixedTime(new Date('2026-03-11T23:30'));
  await page.getByRole('button', { name: '➕ New event' }).click();
  await page.getByLabel('Event name').fill(' Races ');
  await page.getByLabel('Who can see it').selectOption('👥 Pets');
  await page.getByRole('button', { name: 'Make event' }).click();
  await page.getByText('Ask a mod').waitFor();
  const starts_at = new Date('2026-03-12T00:00').getTime();
  expect(asked.findLast(([request]) => request.startsWith('POST'))).toEqual([
    'POST /social/events',
    {
      kind: 'play',
      title: 'Races',
      about: '',
      group_id: 7,
      starts_at,
      ends_at: starts_at + 2 * HOUR,
    },
  ]);
});

test('a group chat, a group, an event and a shared post whose answer is lost on the way are there once', async () => {
  let isLost = true;
  const { page, control, asked } = await openPanel(
    async (request, body) => {
      // The server carries the request out before its answer is swapped for a 504, so the thing
      // exists although the panel is told otherwise.
      const answer = await ann!(request, body);
      const made = /^POST \/social\/(chat|groups|events|share-chat)$/.test(request);
      return made && isLost ? { status: 504, j: { error: 'No answer.' } } : answer;
    },
    { view: 'chats' },
  );
  const button = (name: string) =>
    page.locator('#tested').getByRole('button', { name, exact: true });
  // Presses the button once with the answer lost and once with it let through. The dialog must
  // keep its input after the first press and go away after the second.
  const makeTwice = async (name: string) => {
    isLost = true;
    await button(name).click();
    await page.getByText('No answer.').waitFor();
    isLost = false;
    await button(name).click();
    await page.getByRole('dialog').waitFor({ state: 'detached' });
  };
  await button('✏️ New group').click();
  await page.getByLabel('Group name').fill('Dragon club');
  await page.getByRole('checkbox', { name: 'tom' }).check();
  await makeTwice('Start chat');
  await control((panel) => panel.show('groups'));
  await button('➕ Create a group').click();
  await page.getByLabel('Group name').fill('Dragon club');
  await makeTwice('Create');
  await control((panel) => panel.show('events'));
  await button('➕ New event').click();
  await page.getByLabel('Event name').fill('Dragon race');
  await makeTwice('Make event');
  await page.locator('.vs-event').getByText('Dragon race').waitFor();

  await tom!('POST /social/posts', { text: 'Who comes?', privacy: 'friends' });
  await control((panel) => panel.show('feed'));
  await button('More options').first().click();
  await button('💬 Send in a chat').click();
  isLost = true;
  await button('Send').first().click();
  await page.getByText('No answer.').waitFor();
  isLost = false;
  await button('Send').first().click();
  await page.getByText('Sent to').waitFor();
  // The pattern matches share-chat as well, so four things are made with one POST each. A second
  // press that posted to the same path again would raise the count.
  expect(asked.filter(([request]) => /^POST.*(chat|groups|events)$/.test(request))).toHaveLength(4);
});
