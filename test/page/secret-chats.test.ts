/*
 * Tests secret chats in the phone panel, in two ways. The first tests run ann and bob against one
 * shared local server, so both sides of a chat are seen. The later ones open a panel on answers
 * made by the test, mostly through openSecret, so that failures, lost answers and expiry can be
 * brought about at will. With openSecret the page's clock is stopped and moved by hand, and a move
 * of 4 seconds lets the panel ask again.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type LocalServer, localServer } from '../server/local-server';
import { befriend, grownUp, onPhone, type Person, PHONE } from '../server/people';
import { type PanelPlace, replies, usePanels } from './social-panel';

let server: LocalServer;
const openPanel = usePanels();
let ann: Person;
let bob: Person;

/**
 * Three things make the panel a phone's with secret chats: the phone option, the secret option and
 * the phone's user agent. The table further down takes some of them away in each row.
 */
const phone: PanelPlace = {
  width: 390,
  height: 760,
  layout: 'full',
  view: 'chats',
  options: { phone: true, secret: true },
  device: { userAgent: PHONE['user-agent'] },
};

beforeAll(async () => {
  server = await localServer();
  // Grown-ups, to whom the server would give everything.
  [ann, bob] = [await grownUp(server, 'ann'), await grownUp(server, 'bob')];
  await befriend(ann, bob);
});
afterAll(() => server?.close());

test('two friends begin a secret chat, write, and end it', async () => {
  const [anns, bobs] = await Promise.all(
    [ann, bob].map(async (who) => openPanel(await onPhone(server, who), phone)),
  );
  const { page } = anns!;
  await page.getByText('Only on your phone · messages disappear').click();
  await page.getByRole('button', { name: 'Pick a friend' }).click();
  await anns!.control((panel) => panel.show('profile', 'bob'));
  await page.getByRole('button', { name: 'Secret chat with bob' }).click();
  await page.getByText('⏱ 1 hour').click();
  await page.getByRole('button', { name: 'Start secret chat' }).click();
  await page.getByText('Secret · gone in 1h').waitFor();
  const field = page.getByLabel('Secret message');
  await field.fill('The treasure is in the cave');
  // A phone's Enter key begins a new line.
  await field.press('Enter');
  await page.locator('.vs-compose .vs-gold').click();
  // Right after sending, the time left is a moment under one hour, so it may read as 1h or as 60m.
  await page.getByText(/^now · ⏳ Gone in (1h|60m)$/).waitFor();
  // The phone's keyboard stays for the next message.
  expect(await field.evaluate((it) => it === document.activeElement)).toBe(true);

  await bobs!.control((panel) => panel.show('chats'));
  await bobs!.page.locator('.vs-chatrow', { hasText: 'Secret chats' }).getByText('1').click();
  await bobs!.page.getByText('🔒 ann').click();
  await bobs!.page.getByText('The treasure is in the cave').waitFor();
  await page.getByText('Seen · gone in').waitFor();

  // Names match by part and without regard to case, so a plain End would also find 'End and
  // delete' or a Send button.
  await page.getByRole('button', { name: 'End', exact: true }).click();
  await page.getByRole('button', { name: 'End and delete' }).click();
  await page.getByText('No secret chats yet.').waitFor();
  // The other one's next question finds it gone, and says so.
  await bobs!.page.getByText('This secret chat has ended.').first().waitFor();
  expect(await bobs!.page.getByText('The treasure').count()).toBe(0);
});

// Each row lacks something: the computer is given neither the options nor a phone's user agent,
// the shell has both options but another user agent, and the last one has no secret option.
test.each<[string, PanelPlace]>([
  ['a computer', { layout: 'page', width: 1000 }],
  [
    'a phone’s options in the desktop shell',
    { ...phone, device: { userAgent: 'Electron Mobile' } },
  ],
  ['a phone without them', { ...phone, options: { phone: true } }],
])('%s never asks for secret chats or dating', async (_where, place) => {
  const panel = await openPanel(ann, { ...place, view: 'chats' });
  for (const view of ['profile', 'chat'] as const) {
    await panel.control((it, name) => it.show(name, 'bob'), view);
  }
  // These views are asked for by name, past all buttons, and must end at the plain Chats heading.
  for (const view of ['secrets', 'secret'] as const) {
    await panel.control((it, name) => it.show(name), view);
    await panel.page.getByRole('heading', { name: 'Chats', exact: true }).waitFor();
  }
  await panel.control((it) => it.poll());
  const asked = panel.asked.map(([request]) => request);
  // Shows that requests were noted at all; without it the empty result below would prove little.
  expect(asked).toContain('GET /social/messages/bob');
  expect(asked.filter((request) => /social\/(secret|dating)/.test(request))).toEqual([]);
});

/** A secret chat of a phone, whose next answers are the test's. */
async function openSecret(answer: () => object, more: Parameters<typeof replies>[0] = {}) {
  // The answer is a function called for each question, so a test can change what it gives midway;
  // more is spread last and can replace a reply. The returned asked counts exact matches and takes
  // the place of the panel's own list of that name.
  const panel = await openPanel(
    replies({
      'GET /social/inbox': { chats: [] },
      'POST /social/secret/phone': {},
      'GET /social/secret': { allowed: true, unread: 0, chats: [] },
      'GET /social/secret/7': answer,
      ...more,
    }),
    { ...phone, clock: true },
  );
  await panel.control((it) => {
    // show is given no chat id, so the state must hold it first.
    it.state.secretId = '7';
    return it.show('secret');
  });
  await panel.stopClock();
  const asked = (request: string) => panel.asked.filter(([each]) => each === request).length;
  return { ...panel, asked };
}

const BOB = { with: { username: 'bob', display_name: 'Bob', avatar: {} }, ttl: 'seen' };
const NOW = Date.parse('2026-03-06T12:00Z');
/**
 * Seconds are counted from NOW: secret(1, 10) is gone ten seconds later, one without a number
 * after ten minutes.
 */
const secret = (id: number, seconds = 600) => ({
  id,
  mine: false,
  text: `Secret ${id}`,
  at: NOW,
  expires_at: NOW + seconds * 1000,
  seen: true,
});

test('a new sign-in is told to the server once more', async () => {
  // The first question is refused, the next is answered. The two posts counted below are the one
  // at opening and the one after the refusal.
  let isKnown = false;
  const { page, asked } = await openSecret(() => {
    if (isKnown) return { ...BOB, now: NOW, messages: [] };
    isKnown = true;
    return { status: 403, code: 'phone_only' };
  });
  await page.getByText('No messages right now.').waitFor();
  expect(asked('POST /social/secret/phone')).toBe(2);
});

test('opened while the server is away, a secret chat comes by itself', async () => {
  let isAway = true;
  // isAway is read at each request, so flipping it below changes the answers already handed to the
  // panel.
  const given = (reply: object) => () => (isAway ? { status: 503, error: 'Away.' } : reply);
  const { page, control } = await openPanel(
    replies({
      'POST /social/secret/phone': given({}),
      'GET /social/secret/7': given({ ...BOB, now: NOW, messages: [] }),
    }),
    phone,
  );
  await control((it) => {
    it.state.secretId = '7';
    return it.show('secret');
  });
  await page.getByText('Away.', { exact: true }).waitFor();
  isAway = false;
  await control((it) => it.poll());
  await page.getByText('No messages right now.').waitFor();
});

test('only its end takes a secret chat from who writes, and what has had its time goes without the server', async () => {
  // The three failing rounds of 4 seconds make 12, past the 10 that Secret 1 has and far from the
  // 600 of Secret 2. No good answer comes in that time, so the panel has to drop Secret 1 by
  // itself.
  const chat = { ...BOB, now: NOW, messages: [secret(1, 10), secret(2)] };
  let answer: object = chat;
  const { page } = await openSecret(() => answer);
  const field = page.getByLabel('Secret message');
  await field.pressSequentially('I know');
  for (const status of [503, 429, 400]) {
    answer = { status, error: `Trouble ${status}.` };
    await page.clock.runFor(4000);
    await page.getByText(`Trouble ${status}.`).waitFor();
  }
  await page.keyboard.type(' where');
  expect(await field.inputValue()).toBe('I know where');
  expect(await page.locator('.vs-msg > .vs-text').allTextContents()).toEqual(['Secret 2']);
  answer = { ...chat, now: NOW + 12_000 };
  await page.clock.runFor(4000);
  await expect.poll(() => page.getByText('Trouble').count()).toBe(0);

  // Deleted for both, also before the eyes of who is still writing.
  answer = { status: 404, error: 'This secret chat has ended.' };
  await page.clock.runFor(4000);
  await page.getByText('This secret chat has ended.').waitFor();
  expect(await page.getByText('Secret 2').count()).toBe(0);
  expect(await field.inputValue()).toBe('I know where');
});

test('a secret message whose answer is lost on the way arrives once, and says once that nothing gets through', async () => {
  const messages = [{ ...secret(1), mine: true, text: 'Boo' }];
  // free lets everything through, blocked nothing. With one way the message reaches the list but
  // its sender gets the 503 back, and reading the chat still works.
  let road = 'free';
  const away = { status: 503, error: 'No connection.' };
  const { page, asked } = await openSecret(
    () => (road === 'blocked' ? away : { ...BOB, now: NOW, messages }),
    {
      'POST /social/secret/7/send': (body) => {
        if (road !== 'blocked')
          messages.push({ ...secret(2), mine: true, text: String(body?.text) });
        return road === 'free' ? {} : away;
      },
    },
  );
  const field = page.getByLabel('Secret message');
  const send = page.locator('.vs-compose .vs-gold');
  // The same as before, so what stands there already is not it.
  await field.fill('Boo');
  road = 'blocked';
  await page.clock.runFor(4000);
  await send.click();
  await page.clock.runFor(4000);
  // The send and the later poll both fail with the same words, which must stand there only once.
  expect(await page.getByText('No connection.').count()).toBe(1);
  road = 'one way';
  await send.click();
  await expect.poll(() => asked('POST /social/secret/7/send')).toBe(2);
  expect(await field.inputValue()).toBe('Boo');
  road = 'free';
  await send.click();
  await expect.poll(() => field.inputValue()).toBe('');
  expect(await page.locator('.vs-msg > .vs-text').allTextContents()).toEqual(['Boo', 'Boo']);
  // Still two: one send was lost and one arrived unanswered, and after the third press the field
  // empties without another. Of the two Boos one was there from the start.
  expect(asked('POST /social/secret/7/send')).toBe(2);
  expect(await page.getByText('No connection.').count()).toBe(0);
});

test('the newest secret message stays in sight above the keyboard, and who reads further up stays there', async () => {
  // Each answer hands out this same array, so a later push is what the next poll brings.
  const messages = Array.from({ length: 30 }, (_, at) => secret(at));
  const { page } = await openSecret(() => ({ ...BOB, now: NOW, messages }));
  const list = page.locator('.vs-msgs');
  await page.getByText('Secret 29').waitFor();
  await page.setViewportSize({ width: 390, height: 430 });
  const isSeen = () =>
    page.getByText('Secret 29').evaluate((it) => {
      const [message, around] = [it, it.closest('.vs-msgs')!].map((each) =>
        each.getBoundingClientRect(),
      );
      return message!.bottom <= around!.bottom;
    });
  await expect.poll(isSeen).toBe(true);
  // The list hears of it one frame later.
  await list.evaluate((it) => {
    // The listener has to be there before scrollTo, or the event could be missed and the promise
    // would stay open.
    const heard = new Promise<void>((done) => it.addEventListener('scroll', () => done()));
    it.scrollTo(0, 0);
    return heard;
  });
  messages.push(secret(30));
  await page.clock.runFor(4000);
  await page.getByRole('button', { name: '⬇ New messages' }).click();
  await page.getByText('Secret 30').waitFor();
});
