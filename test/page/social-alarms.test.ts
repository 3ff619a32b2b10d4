/*
 * Tests the alarms of the social panel: when one rings, how it is stopped or snoozed, and how it
 * is made and edited. Each test puts its panel in the shared variable, from which card and asked
 * read. With open, the alarm list and the server's time are read anew for each question, so a test
 * changes what the server says by pushing to the list or moving a shift. It then has the panel ask
 * again, for example through openAlarms.
 */
import { expect, test } from 'vitest';
import type { Alarm } from '../../src/common/social/alarms';
import { replies, type TestPanel, usePanels } from './social-panel';

declare const window: {
  BvlCall: { init(options: object): void };
  BvlDating: { open(options: object): Promise<void> };
};

const openPanel = usePanels();
let panel: TestPanel;

const MINUTE = 60_000;
/**
 * The id is also the minute, so alarm(1) is the one at 7:01, by which its switch is found. days
 * has a bit for each weekday, 127 being all seven. next_at is ten hours ahead, so an alarm stays
 * silent unless a test says otherwise.
 */
const alarm = (id: number, given: Partial<Alarm> = {}): Alarm => ({
  id,
  on: true,
  hh: 7,
  mm: id,
  label: `Alarm ${id}`,
  days: 127,
  tz: zone(),
  snoozed: false,
  snooze_min: 5,
  tone: 'beeps',
  next_at: Date.now() + 600 * MINUTE,
  ...given,
});
const zone = () => Intl.DateTimeFormat().resolvedOptions().timeZone;
const card = () => panel.page.getByRole('alertdialog');
const asked = (path: string) => panel.asked.filter(([request]) => request.includes(path));

async function open(
  list: Alarm[],
  more: Parameters<typeof replies>[0] = {},
  now = () => Date.now(),
) {
  panel = await openPanel(
    replies({
      'GET /social/feed': { posts: [], more: false },
      'GET /social/alarms': () => ({ alarms: list, max: 20, now: now() }),
      ...more,
    }),
  );
}

test('what was due rings by the server’s clock, one after the other, unless it is long past', async () => {
  // The server's clock is two minutes ahead, and at counts from it. Alarm 3, one minute past
  // there, is still a minute ahead on the page's own clock, so it rings only if the server's time
  // counts. Of the older ones, 14 minutes past still rings and 20 does not; alarm 4 is off.
  const ahead = 2 * MINUTE;
  const at = (minutes: number) => Date.now() + ahead + minutes * MINUTE;
  const due = [
    alarm(1, { next_at: at(-20) }),
    alarm(2, { next_at: at(-14) }),
    alarm(3, { next_at: at(-1), label: '' }),
    alarm(4, { next_at: at(-1), on: false }),
  ];
  // The at in the body says which ring is meant, and the answer is the first alarm with that
  // next_at. This at hides the function above.
  const rang = ({ at }: { at?: number } = {}) => ({ alarm: due.find((a) => a.next_at === at) });
  await open(
    due,
    {
      'POST /social/alarms/2/rang': rang,
      'POST /social/alarms/3/rang': rang,
      'POST /social/alarms/2/stop': { alarm: due[1] },
      'POST /social/alarms/3/stop': { alarm: due[2] },
    },
    () => at(0),
  );
  await card().getByText('Alarm 2').waitFor();
  for (const key of ['Escape', 'Escape', 'Escape']) await panel.page.keyboard.press(key);
  await card().getByRole('button', { name: '✔ Stop' }).click();
  // Alarm 3 has no label, so its card is called plain Alarm; exact keeps 'Alarm 2' from matching.
  await card()
    .and(panel.page.getByLabel('Alarm', { exact: true }))
    .waitFor();
  await card().getByRole('button', { name: '✔ Stop' }).click();
  expect(asked('/rang')).toHaveLength(2);
  expect(await card().count()).toBe(0);
});

test('dating and a call that open while an alarm rings leave the alarm in reach', async () => {
  await open([alarm(1, { next_at: Date.now() - 1 })]);
  const stop = card().getByRole('button', { name: '✔ Stop' });
  await stop.waitFor();
  await panel.page.evaluate(() => {
    const me = { profile: null, interests: [], limits: {} };
    return window.BvlDating.open({ call: async () => ({ ok: true, status: 200, j: me }) });
  });
  // A trial click checks that the button can be reached and is not covered, without pressing it,
  // so the alarm rings on for the call that follows.
  await stop.click({ trial: true });
  await panel.page.evaluate(() => {
    const other = { username: 'ann', display_name: 'Ann', avatar: {} };
    const call = { id: '1', video: false, role: 'callee', other, status: 'ringing' };
    window.BvlCall.init({ call: async () => ({ ok: true, status: 200, j: { call } }) });
  });
  await panel.page.getByText('is calling you…').waitFor();
  await stop.click();
  await panel.page.getByRole('button', { name: 'Decline' }).click();
});

test('an alarm is stopped by no key of who types on, and gives the keyboard back', async () => {
  const list: Alarm[] = [];
  await open(list, { 'POST /social/alarms/1/stop': { alarm: alarm(1) } });
  const field = panel.page.getByRole('textbox').first();
  await field.pressSequentially('Look');
  // Waits for the first, empty list. The alarm pushed below then comes with the next question,
  // which the visibility event sets off.
  await expect.poll(() => panel.control((ctl) => ctl.state.alarms.list)).toEqual([]);
  list.push(alarm(1, { next_at: Date.now() - 1 }));
  await panel.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await card().waitFor();
  // The keys must do nothing: none stops the alarm, and neither the h nor an extra space turns up
  // in the text at the end.
  for (const key of ['h', 'Space', 'Enter']) await panel.page.keyboard.press(key);
  await card().getByRole('button', { name: '✔ Stop' }).click();
  // Typed without a click, so it lands in the field only if the focus came back.
  await panel.page.keyboard.type(' at this');
  expect(await field.inputValue()).toBe('Look at this');
});

test('what was deleted elsewhere does not ring, and what the server cannot be asked for does', async () => {
  // A queue of answers: one alarm, then none, then a 504 for as long as it is empty.
  let lists: Alarm[][] = [[alarm(1, { next_at: Date.now() + 2 * MINUTE })], []];
  panel = await openPanel(
    replies({
      'GET /social/feed': { posts: [], more: false },
      'GET /social/alarms': () => {
        const alarms = lists.shift();
        return alarms ? { alarms } : { status: 504 };
      },
    }),
    { clock: true },
  );
  const { clock } = panel.page;
  const known = () => panel.control((ctl) => ctl.state.alarms.list?.length);
  await panel.stopClock();
  await clock.runFor(2000);
  await expect.poll(known).toBe(1);
  while (lists.length > 0) await clock.runFor(5000);
  await expect.poll(known).toBe(0);
  expect(await card().count()).toBe(0);

  lists = [[alarm(2, { next_at: Date.now() + 10 * MINUTE })]];
  await clock.runFor(6 * MINUTE);
  await expect.poll(known).toBe(1);
  // 6 and 4 minutes make the ten. The one good answer is used up, so the alarm rings from the list
  // the panel last got.
  await clock.runFor(4 * MINUTE);
  await card().getByText('Alarm 2').waitFor();
});

test('a snooze that the server does not hear of rings again', async () => {
  let shift = 0;
  await open([alarm(1, { next_at: Date.now() - 1 })], {}, () => Date.now() + shift);
  await card().getByRole('button', { name: '😴 Snooze 5 min' }).click();
  expect(await card().count()).toBe(0);
  await panel.control((ctl) => ctl.openAlarms());
  await panel.page.getByText('Snoozed · Rings in 5 min').waitFor();
  await panel.control((ctl) => {
    // Two minutes more on the server's clock turn the 5 left into 3.
    ctl.state.alarms.skew += 120_000;
    return ctl.poll();
  });
  await panel.page.getByText('Snoozed · Rings in 3 min').waitFor();
  shift = 6 * MINUTE;
  await panel.control((ctl) => ctl.openAlarms());
  await card().getByText('Snoozed alarm').waitFor();
});

test('a snooze that the computer slept through does not keep the alarm from its next time', async () => {
  const list = [alarm(1, { next_at: Date.now() - 1 })];
  let shift = 0;
  await open(list, {}, () => Date.now() + shift);
  await card().getByRole('button', { name: '😴 Snooze 5 min' }).click();
  await panel.control((ctl) => ctl.openAlarms());
  await panel.page.getByText('Snoozed · Rings in 5 min').waitFor();
  // An hour on, the snooze has been over for 55 minutes and the alarm's own next time is due. The
  // card has to say 'Alarm 1', not 'Snoozed alarm'.
  shift = 60 * MINUTE;
  list[0]!.next_at = Date.now() + shift;
  await panel.control((ctl) => ctl.openAlarms());
  await card().getByText('Alarm 1').waitFor();
});

test('the alarms of the one before never ring for the next account', async () => {
  await open([alarm(1, { next_at: Date.now() - 1 })]);
  await card().waitFor();
  await panel.control((ctl) => ctl.accountChanged());
  expect(await card().count()).toBe(0);
  // null and not an empty list: for the next account no alarms are known yet.
  expect(await panel.control((ctl) => ctl.state.alarms.list)).toBeNull();
});

test('an alarm is made, changed and switched', async () => {
  const list: Alarm[] = [alarm(1, { days: 0, on_date: '2026-03-08' })];
  const save = (body: Record<string, unknown> = {}) => ({ alarm: { ...alarm(2), ...body } });
  // A save from the dialog carries hh and is refused; the switch sends none and gets the alarm
  // back turned off.
  await open(list, {
    'POST /social/alarms': save,
    'POST /social/alarms/1': (body = {}) =>
      'hh' in body
        ? { status: 400, error: 'Not today.' }
        : { alarm: { ...list[0], on: false, next_at: null } },
  });
  const { page } = panel;
  await panel.control((ctl) => ctl.openAlarms());
  await page.getByRole('button', { name: '+ Add alarm' }).click();
  const box = page.getByRole('dialog', { name: 'New alarm' });
  await box.getByText('Rings once at the next').waitFor();
  await box.getByRole('button', { name: 'Every day' }).click();
  // Sunday is taken out again: 127 less 1 is the 126 sent below.
  await box.getByRole('button', { name: 'Sunday' }).click();
  await box.getByText('Repeats: Mo Tu We Th Fr Sa').waitFor();
  await box.getByLabel('Alarm time').fill('');
  await box.getByRole('button', { name: 'Set alarm' }).click();
  await box.getByText('Pick a time.').waitFor();
  await box.getByLabel('Alarm time').fill('16:05');
  await box.getByRole('button', { name: 'Set alarm' }).click();
  await page.getByText('Alarm saved · Rings in 10 h').waitFor();
  // The first post already has 16:05, so the try with an empty time was stopped in the box and not
  // sent.
  expect(panel.asked.find(([request]) => request === 'POST /social/alarms')?.[1]).toEqual({
    hh: 16,
    mm: 5,
    label: '',
    days: 126,
    snooze_min: 5,
    tone: 'chime',
    on: true,
    tz: zone(),
  });

  await page.getByRole('button', { name: /^Edit alarm.*Alarm 1/ }).click();
  const edit = page.getByRole('dialog', { name: 'Edit alarm' });
  await edit.getByLabel('Alarm time').fill('08:00');
  await edit.getByRole('button', { name: 'Save' }).click();
  await edit.getByText('Not today.').waitFor();
  await edit.getByRole('button', { name: 'One time' }).click();
  await edit.getByLabel('Alarm time').fill('09:00');
  await edit.getByRole('button', { name: 'Save' }).click();
  await expect.poll(() => asked('/alarms/1').length).toBe(2);
  // Both saves send on_date as null: the date of the old one-time alarm is not carried over.
  expect(asked('/alarms/1').map(([, body]) => body)).toMatchObject([
    { hh: 8, on_date: null },
    { hh: 9, on_date: null },
  ]);
  await edit.getByRole('button', { name: 'Close Edit alarm' }).click();

  await page.getByRole('switch', { name: /7:01/ }).click();
  await page.getByText('Once · Sun, Mar 8 · Off').waitFor();
});

test('the second try of a switch takes the red line of the first away, and no other one', async () => {
  const list = [alarm(1), alarm(2)];
  let isAway = true;
  panel = await openPanel(
    replies({
      'GET /social/alarms': { alarms: list, max: 20, now: Date.now() },
      'POST /social/alarms/1': () =>
        isAway ? { status: 504 } : { alarm: { ...list[0], on: false, next_at: null } },
      'POST /social/alarms/2': { status: 400, error: 'Not today.' },
    }),
    { view: 'alarms', clock: true },
  );
  const flip = panel.page.getByRole('switch', { name: /7:01/ });
  const red = panel.page.locator('.vs-flash.vs-err');
  await flip.waitFor();
  // With the clock stopped no timer can remove the red line, so its going is the work of the
  // second try.
  await panel.stopClock();
  await flip.click();
  await red.waitFor();
  isAway = false;
  await flip.click();
  await red.waitFor({ state: 'detached' });

  isAway = true;
  await flip.click();
  await red.waitFor();
  // The line now belongs to alarm 2, so the success of alarm 1 must leave it.
  await panel.page.getByRole('switch', { name: /7:02/ }).click();
  await red.filter({ hasText: 'Not today.' }).waitFor();
  isAway = false;
  await flip.click();
  await expect.poll(() => flip.isEnabled()).toBe(true);
  expect(await red.textContent()).toBe('Not today.');
});

test('an alarm that was set without an answer is not set a second time', async () => {
  const list = [alarm(1)];
  await open(list, {
    'POST /social/alarms': (body = {}) => {
      // The alarm is stored with the sent values although the answer is a 504. The second press
      // has to find it in the list and make do with that, so a single post is expected at the end.
      list.push(alarm(2, { ...body, next_at: Date.now() + 60 * MINUTE }));
      return { status: 504 };
    },
  });
  const { page } = panel;
  await panel.control((ctl) => ctl.openAlarms());
  await page.getByRole('button', { name: '+ Add alarm' }).click();
  await page.getByRole('button', { name: 'Set alarm' }).click();
  await page.getByText('Could not reach Vellumo.').waitFor();
  await page.getByRole('button', { name: 'Set alarm' }).click();
  await page.getByText('Alarm saved · Rings in 1 h').waitFor();
  expect(asked('POST /social/alarms')).toHaveLength(1);
});
