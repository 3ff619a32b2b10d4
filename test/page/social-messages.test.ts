/*
 * Tests private and group chats of the panel against message lists that the tests extend while it
 * is open. thread() turns such a list into replies that read it anew at each request, so a message
 * pushed to it can show up with the next poll(). `open` holds the current panel and must be
 * assigned before show(), poll(), texts(), field() or sent() is used. Much of it is about sends
 * whose answer is late or lost: a message may not appear twice, be sent twice or leave the wrong
 * text in the field.
 */
import { expect, test } from 'vitest';
import type { ChatMessage } from '../../src/common/social/messages';
import { replies, type TestPanel, usePanels } from './social-panel';
import { later } from './use-pages';

const openPanel = usePanels();
let open: TestPanel;

const message = (id: number, text: string, more: Partial<ChatMessage> = {}): ChatMessage => ({
  id,
  kind: 'text',
  mine: false,
  text,
  at: Date.now(),
  ...more,
});
const person = (username: string) => ({
  username,
  display_name: username,
  avatar: {},
  online: true,
});

/** A thread as the server would answer it, whole or from `after` on. */
function thread(username: string, messages: ChatMessage[], more = {}) {
  // Filters at the time of the request, so later pushes count: with ids 10, 11 and 12, after=10
  // gives 11 and 12. `more` is spread last and can replace any field, and changes to that object
  // show in later answers too.
  const answer = (after = 0) => ({
    with: person(username),
    seen_id: 0,
    can_send: true,
    can_call: false,
    typing: false,
    now: 1000,
    messages: messages.filter(({ id }) => id > after),
    ...more,
  });
  // replies() looks requests up by their whole text first, hence a key for each `after` from 0 to
  // 29. since=1000 repeats the `now` of the answer. A higher id would fall back to the key without
  // a query and get the whole thread.
  return {
    [`GET /social/messages/${username}`]: () => answer(),
    ...Object.fromEntries(
      [...Array(30).keys()].map((after) => [
        `GET /social/messages/${username}?after=${after}&since=1000`,
        () => answer(after),
      ]),
    ),
  };
}

const show = (username: string) =>
  open.control((panel, name) => panel.show('chat', name as string), username);
const poll = () => open.control((panel) => panel.poll());
const texts = () => open.page.locator('.vs-msg > .vs-text').allTextContents();
const field = () => open.page.locator('.vs-write textarea');
const sent = (path: string) => open.asked.filter(([request]) => request === `POST ${path}`);

test('a send whose answer is late adds one bubble, in the chat that it was sent to', async () => {
  const ann = [message(10, 'Hi')];
  const bob = [message(20, 'Hello')];
  const late = later<object>();
  open = await openPanel(
    replies({
      ...thread('ann', ann),
      ...thread('bob', bob),
      'POST /social/messages/ann': () => late.reply,
    }),
  );
  await show('ann');
  await field().fill('My turn');
  await field().press('Enter');
  // Ann wrote a moment before; the poll brings both.
  const mine = message(12, 'My turn', { mine: true });
  // The server has the message although its answer is still open, so this poll delivers id 12
  // before the send does.
  ann.push(message(11, 'Look!'), mine);
  await poll();
  expect(await texts()).toEqual(['Hi', 'Look!', 'My turn']);

  expect(await field().inputValue()).toBe('');
  await show('bob');
  await field().fill('For Bob');
  late.give({ message: mine });
  // The answer has been dealt with once `busy` is false. It belongs to ann's chat, so neither
  // bob's messages nor the text being written to him may change.
  await expect.poll(() => open.control(({ state }) => state.busy)).toBe(false);
  bob.push(message(21, 'Are you there?'));
  await poll();
  expect(await texts()).toEqual(['Hello', 'Are you there?']);
  expect(await field().inputValue()).toBe('For Bob');

  await show('ann');
  expect(await texts()).toEqual(['Hi', 'Look!', 'My turn']);
  expect(await field().inputValue()).toBe('');
});

test('what somebody wrote just before my own message shows above it, after the next poll', async () => {
  const ann = [message(10, 'Hi')];
  open = await openPanel(
    replies({
      ...thread('ann', ann),
      'POST /social/messages/ann': () => {
        // The answer tells of 12 but not of 11. If the panel then asked with after=12, 11 would
        // not come; it has to ask from before 11 and sort it in above.
        const mine = message(12, 'My turn', { mine: true });
        ann.push(message(11, 'Look!'), mine);
        return { message: mine };
      },
    }),
  );
  await show('ann');
  await field().fill('My turn');
  await open.page.click('.vs-write .vs-gold');
  await expect.poll(texts).toEqual(['Hi', 'My turn']);
  await poll();
  expect(await texts()).toEqual(['Hi', 'Look!', 'My turn']);
  expect(await field().inputValue()).toBe('');
});

test('words that are not sent yet outlive a look at Build; typing is told now and then', async () => {
  open = await openPanel(
    replies({ ...thread('ann', [message(10, 'Hi')]), 'POST /social/typing': {} }),
    { clock: true },
  );
  await show('ann');
  // With the clock stopped no time passes between the keys, so the ten of 'ten letter' make a
  // single notice. Blanks alone make none.
  await open.stopClock();
  await field().pressSequentially('   ');
  expect(sent('/social/typing')).toEqual([]);
  await field().fill('');
  await field().pressSequentially('ten letter');
  expect(sent('/social/typing')).toEqual([['POST /social/typing', { username: 'ann' }]]);

  await open.page.getByText('↩ Reply').click();
  await open.control((panel) => {
    panel.setVisible(false);
    panel.setVisible(true);
  });
  // Waits until coming back has asked for news, so that the field and the quote are checked after
  // that.
  await expect.poll(() => open.asked.some(([path]) => path.includes('/ann?after=10'))).toBe(true);
  expect(await field().inputValue()).toBe('ten letter');
  expect(await open.page.textContent('.vs-quotebar')).toContain('Replying to ann');

  // 499 letters and an emoji of two UTF-16 units would make 501, one over the limit. Cutting at
  // 500 would split the pair, and encodeURIComponent throws on half of one.
  await field().fill('x'.repeat(499));
  await open.page.click('.vs-write [title="Emoji"]');
  await open.page.getByRole('option', { name: '😀' }).click();
  const value = await field().inputValue();
  expect(value.length).toBeLessThanOrEqual(500);
  // Half an emoji has no UTF-8.
  expect(() => encodeURIComponent(value)).not.toThrow();
});

test('a message request can be read, answered and reported, and nothing else', async () => {
  open = await openPanel(
    replies({
      ...thread('eve', [message(10, 'I like your game')], {
        can_send: false,
        request: 'incoming',
      }),
      'POST /social/msgrequests/accept': { status: 403, error: 'Not now.' },
    }),
  );
  await show('eve');
  // can_send: false leaves no field to write in, and the right click below opens no dialog, but
  // reporting stays possible.
  expect(await open.page.locator('.vs-acts, .vs-write').count()).toBe(0);
  await open.page.locator('.vs-msg > .vs-text').click({ button: 'right' });
  expect(await open.page.locator('.vs-dialog').count()).toBe(0);
  expect(await open.page.getByLabel('Report this message').count()).toBe(1);
  await open.page.getByText('✔ Accept').click();
  await expect.poll(() => open.page.textContent('.vs-reqbar')).toContain('Not now.');
});

// The looks are wrapped in functions because `open` has no panel yet when this table is built.
test.each([
  ['the next look', () => poll()],
  ['another press', () => field().press('Enter')],
])(
  '%s finds a message that arrived without an answer, and it is not sent again',
  async (_what, look) => {
    const ann = [message(10, 'Hi')];
    open = await openPanel(
      replies({
        ...thread('ann', ann),
        'POST /social/messages/ann': () => {
          // The message is stored and then the answer fails, so the panel cannot tell a lost
          // message from a lost answer until it looks again.
          ann.push(message(11, 'My turn', { mine: true }));
          return { status: 504 };
        },
      }),
    );
    await show('ann');
    await field().fill('My turn');
    await field().press('Enter');
    await open.page.getByText('Could not reach Vellumo.').waitFor();
    expect(await field().inputValue()).toBe('My turn');
    await look();
    await expect.poll(() => field().inputValue()).toBe('');
    expect(await texts()).toEqual(['Hi', 'My turn']);
    expect(await open.page.getByText('Could not reach Vellumo.').count()).toBe(0);
  },
);

test('a reply in a thread that arrived without an answer is not sent again', async () => {
  // An older reply has the very same words, so text alone cannot tell whether the new one arrived;
  // that 12 was not there before can.
  const found = [message(11, 'Me too', { mine: true })];
  open = await openPanel(
    replies({
      ...thread('ann', [message(10, 'I like cats', { thread: { count: 1 } })]),
      'GET /social/thread/dm/10': () => ({
        root: message(10, 'I like cats'),
        replies: found,
        can_send: true,
      }),
      'POST /social/messages/ann': () => {
        found.push(message(12, 'Me too', { mine: true }));
        return { status: 504 };
      },
    }),
  );
  await show('ann');
  await open.page.getByTitle('Open the thread').click();
  const box = open.page.getByRole('dialog', { name: '🧵 Thread' });
  await box.getByLabel('Reply').fill('Me too');
  await box.getByRole('button', { name: 'Send' }).click();
  await box.getByText('Could not reach Vellumo.').waitFor();
  await box.getByRole('button', { name: 'Send' }).click();
  await box.getByText('2 replies').waitFor();
  expect(await box.getByLabel('Reply').inputValue()).toBe('');
  expect(sent('/social/messages/ann')).toHaveLength(1);
});

test('a new group chat that was lost on the way is not taken for another one of its name', async () => {
  const last = message(1, 'Hi');
  // Chat 3 is with tom and chat 4 with ann: made[3 - 3] is 'tom', made[4 - 3] is 'ann'. Both are
  // called Club, so the name cannot tell them apart.
  const made = ['tom', 'ann'];
  const members = (id: number) => [{ ...person('mia'), me: true }, person(made[id - 3]!)];
  const chat = (id: number) => () => ({ ...thread('', []), name: 'Club', members: members(id) });
  // A request is noted before it is answered, so the first POST counts one entry and gets 504, and
  // the second counts two and gets id 4.
  open = await openPanel(
    replies({
      'GET /social/friends': { friends: [person('ann')] },
      'GET /social/inbox': { chats: [{ type: 'group', id: 3, display_name: 'Club', last }] },
      'GET /social/chat/3': chat(3),
      'GET /social/chat/4': chat(4),
      'POST /social/chat': () => (sent('/social/chat').length > 1 ? { id: 4 } : { status: 504 }),
    }),
  );
  const { page } = open;
  await open.control((panel) => panel.show('chats'));
  await page.getByRole('button', { name: '✏️ New group' }).click();
  await page.getByLabel('Group name').fill('Club');
  await page.getByRole('checkbox', { name: 'ann' }).check();
  const start = page.getByRole('button', { name: 'Start chat' });
  await start.click();
  await page.getByText('Could not reach Vellumo.').waitFor();
  await start.click();
  await start.waitFor({ state: 'detached' });
  expect(sent('/social/chat')).toHaveLength(2);
});

test('an open group chat tells what it is called now, and how many are in it', async () => {
  const members = [person('mia'), person('ann')];
  const chat = { title: 'Club', members, messages: [message(1, 'Hi')], can_send: true, typing: [] };
  open = await openPanel(replies({ 'GET /social/chat/3': () => chat }));
  await open.control((panel) => panel.show('gchat', 3));
  await open.page.getByText('2 people').waitFor();
  Object.assign(chat, { title: 'Pals', members: [...members, person('tom')] });
  await poll();
  expect(await open.page.locator('.vs-talkhead').textContent()).toContain('Pals3 people');
  expect(await field().getAttribute('placeholder')).toBe('Message Pals');
});

test('whoever reads further up stays there when somebody writes, and is told', async () => {
  const messages = Array.from({ length: 25 }, (_, at) => message(at + 1, `Line ${at + 1}`));
  // Kept as an object so that the name can change later; the new name in the head shows that the
  // poll has been drawn.
  const ann = { with: person('ann') };
  open = await openPanel(replies(thread('ann', messages, ann)), { height: 500 });
  await show('ann');
  const { page } = open;
  const line = (text: string) => page.getByText(text, { exact: true });
  await line('Line 5').scrollIntoViewIfNeeded();
  // Messages have their true heights only once they come into view.
  const top = () =>
    line('Line 5').evaluate(async (it) => {
      // Waits until the line has kept its place for nine frames after its last move. A move sets
      // `still` to 0, which the loop raises to 1, and it ends at 10.
      let place = 0;
      for (let still = 0; still < 10; still++) {
        await new Promise(requestAnimationFrame);
        const now = it.getBoundingClientRect().top;
        if (now !== place) still = 0;
        place = now;
      }
      return Math.round(place);
    });
  const before = await top();
  messages.push(message(26, 'Are you there?'));
  ann.with.display_name = 'Annie';
  await poll();
  await line('Annie').waitFor();
  await page.getByRole('button', { name: '⬇ New messages' }).waitFor();
  expect(await top()).toBe(before);
  await field().pressSequentially('I am');
  await page.getByRole('button', { name: '⬇ New messages' }).click();
  await expect.poll(() => line('Are you there?').isVisible()).toBe(true);
  expect(await page.getByRole('button', { name: '⬇ New messages' }).count()).toBe(0);
  // Whoever is writing writes on.
  await page.keyboard.type(' here');
  // keyboard.type() goes to whatever has the focus, so ' here' arrives just if the field has it
  // after the press on the button.
  expect(await field().inputValue()).toBe('I am here');
});
