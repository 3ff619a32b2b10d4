import { afterAll, beforeAll, expect, test } from 'vitest';
import { type LocalServer, localServer } from '../server/local-server';
import { befriend, grownUp, onPhone, type Person, PHONE } from '../server/people';
import { type PanelPlace, replies, usePanels } from './social-panel';

let server: LocalServer;
const openPanel = usePanels();
let ann: Person;
let bob: Person;

const phone: PanelPlace = {
  width: 390,
  height: 800,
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
  await page.getByText(/^now · ⏳ Gone in (1h|60m)$/).waitFor();

  await bobs!.control((panel) => panel.show('chats'));
  await bobs!.page.locator('.vs-chatrow', { hasText: 'Secret chats' }).getByText('1').click();
  await bobs!.page.getByText('🔒 ann').click();
  await bobs!.page.getByText('The treasure is in the cave').waitFor();
  await page.getByText('Seen · gone in').waitFor();

  await page.getByRole('button', { name: 'End', exact: true }).click();
  await page.getByRole('button', { name: 'End and delete' }).click();
  await page.getByText('No secret chats yet.').waitFor();
  // The other one's next question finds it gone, and says so.
  await bobs!.page.getByText('This secret chat has ended.').first().waitFor();
  expect(await bobs!.page.getByText('The treasure').count()).toBe(0);
});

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
  for (const view of ['secrets', 'secret'] as const) {
    await panel.control((it, name) => it.show(name), view);
    await panel.page.getByRole('heading', { name: 'Chats', exact: true }).waitFor();
  }
  await panel.control((it) => it.poll());
  const asked = panel.asked.map(([request]) => request);
  expect(asked).toContain('GET /social/messages/bob');
  expect(asked.filter((request) => /social\/(secret|dating)/.test(request))).toEqual([]);
});

test('a new sign-in is told to the server once more, and a failed question changes nothing', async () => {
  let known = 0;
  let isBroken = false;
  const chat = { with: { username: 'bob', display_name: 'Bob', avatar: {} }, ttl: 'seen' };
  const panel = await openPanel(
    replies({
      'GET /social/inbox': { chats: [] },
      'POST /social/secret/phone': () => {
        known += 1;
        return {};
      },
      'GET /social/secret': { allowed: true, unread: 0, chats: [] },
      'GET /social/secret/7': () => {
        if (known < 2) return { status: 403, code: 'phone_only' };
        if (isBroken) {
          isBroken = false;
          return { status: 500, error: 'Oops.' };
        }
        return { ...chat, now: Date.now(), messages: [] };
      },
    }),
    phone,
  );
  await panel.control((it) => {
    it.state.secretId = '7';
    return it.show('secret');
  });
  await panel.page.getByText('No messages right now.').waitFor();
  expect(known).toBe(2);
  const field = panel.page.getByLabel('Secret message');
  await field.fill('I know where');
  isBroken = true;
  await expect.poll(() => isBroken).toBe(false);
  const count = () => panel.asked.filter(([request]) => request === 'GET /social/secret/7').length;
  const before = count();
  await expect.poll(count).toBeGreaterThan(before);
  expect(await field.inputValue()).toBe('I know where');
});
