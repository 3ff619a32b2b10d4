/*
 * Checks the groups in the social panel against a table of answers, keyed by method and path. The
 * tests steer the panel through its controller or by presses, then compare what the page shows,
 * and often the requests it sent, with what is expected. The open panel is kept in one shared
 * variable, so the small helpers work only after open has run, and on the latest panel. Where an
 * answer has to change during a test it is a function that reads a local variable, and the next
 * request gets the new value.
 */
import { expect, test } from 'vitest';
import { type PanelPlace, replies, type TestPanel, usePanels } from './social-panel';
import { later } from './use-pages';

const openPanel = usePanels();
let panel: TestPanel;

async function open(given: Parameters<typeof replies>[0], place: PanelPlace = { view: 'groups' }) {
  panel = await openPanel(replies(given), place);
  return panel;
}
/**
 * Gives the bodies of all requests with exactly this method and path, in the order of panel.asked.
 * A path with a query string counts as another request.
 */
const sent = (request: string) =>
  panel.asked.filter(([asked]) => asked === request).map(([, body]) => body);
const press = (name: string) => panel.page.getByRole('button', { name, exact: true }).click();
/**
 * The same text may stand in several places, and Playwright refuses to wait on a locator with more
 * than one match, hence first.
 */
const says = (text: string) => panel.page.getByText(text).first().waitFor();

const PETS = { id: 7, name: 'Pets', avatar: { c: 1, e: 2 }, members: 2, privacy: 'open' };
const MINE = { can_create: true, can_find: true, kid: false, invites: [], groups: [] };
const TERMS = { rules: ['Be kind'], questions: ['Which pet?'], member_approval: true };
/**
 * more is spread last, so a test can override any of the defaults, such as me or friend.
 */
const person = (username: string, role: string, more = {}) => ({
  username,
  display_name: username,
  avatar: {},
  online: false,
  role,
  me: false,
  friend: false,
  ...more,
});
/**
 * Two sets of overrides: more changes the group itself, rest what stands beside it, such as
 * members or kid.
 */
const group = (more = {}, rest = {}) => ({
  group: { ...PETS, about: '', rules: [], questions: [], role: 'member', ...more },
  games: [],
  members: [],
  bans: [],
  kid: false,
  ...rest,
});
const message = (id: number, text: string, more = {}) => ({
  id,
  text,
  kind: 'text',
  mine: false,
  at: Date.now(),
  author: person('tom', 'member'),
  ...more,
});
const CHAT = { messages: [], can_send: true, now: 1 };

test('rules and questions are saved without the empty ones, and the screen stays', async () => {
  await open({
    'GET /social/groups': MINE,
    'GET /social/groups/7': group({ role: 'mod', requests: 2, pending_posts: 1 }),
    'GET /social/groups/7/requests': { requests: [], questions: [] },
    'GET /social/groups/7/pending': { status: 500, error: 'No posts today.' },
    'GET /social/groups/7/settings': { rules: [], questions: [] },
    'POST /social/groups/7/settings': {},
  });
  await panel.control((ctl) => ctl.show('group', 7, 'manage'));
  // The 3 is the sum of 2 requests to join and 1 waiting post.
  await says('🛠 Manage (3)');
  // The list of waiting posts answers with status 500. Its error is shown in its own place, and
  // the settings on the same screen must still work.
  await says('No posts today.');
  // The blank line and the outer blanks have to go: two trimmed rules are expected. The third
  // question, filled in alone, is sent as a list of one.
  await panel.page.getByLabel('Group rules').fill('Be kind\n\n  No spoilers ');
  await panel.page.getByLabel('Join question 3 (optional)').fill('Why?');
  // Counted right before saving. The same number afterwards shows that the group was not asked for
  // again.
  const paints = sent('GET /social/groups/7').length;
  await press('Save');
  await says('Saved.');
  expect(sent('POST /social/groups/7/settings')).toEqual([
    {
      rules: ['Be kind', 'No spoilers'],
      questions: ['Why?'],
      member_approval: false,
      post_approval: false,
    },
  ]);
  expect(sent('GET /social/groups/7')).toHaveLength(paints);
});

test('whoever goes on while the settings are saved keeps that, and each question its place', async () => {
  // The reply stays open until give is called, which leaves time to go on typing while the save is
  // under way.
  const saved = later<object>();
  const none = { rules: [], questions: [], member_approval: false, post_approval: false };
  let settings: object = none;
  await open({
    'GET /social/groups': MINE,
    'GET /social/groups/7': group({ role: 'owner' }),
    'GET /social/groups/7/requests': { requests: [] },
    'GET /social/groups/7/pending': { posts: [] },
    'GET /social/groups/7/settings': () => settings,
    'POST /social/groups/7/settings': async (body) => {
      // The body is stored before the reply comes, like a server that has saved but whose answer
      // is still on its way.
      settings = { ...none, ...body };
      return saved.reply;
    },
  });
  await panel.control((ctl) => ctl.show('group', 7, 'manage'));
  const { page } = panel;
  const questions = () =>
    page
      .getByLabel(/^Join question/)
      .evaluateAll((all) => all.map((each) => (each as HTMLInputElement).value));
  // Question 2 stays empty. The saved list has no gaps, so after the render below the text from
  // field 3 is expected in field 2.
  await page.getByLabel('Join question 1').fill('Why?');
  await page.getByLabel('Join question 3').fill('How old is your cat?');
  await press('Save');
  // toBe compares identity: settings is no longer the object none once the save has arrived.
  // Everything until give therefore happens after the sending and before the answer.
  await expect.poll(() => settings).not.toBe(none);
  await page.getByLabel('Mods approve new members').check();
  // The blank at the end matters. A field filled again from saved or trimmed rules would lose it,
  // and with it the place where somebody is typing.
  await page.getByLabel('Group rules').pressSequentially('Be kind ');
  saved.give({});
  await says('Saved.');
  expect(await page.getByLabel('Mods approve new members').isChecked()).toBe(true);
  expect(await page.getByLabel('Group rules').inputValue()).toBe('Be kind ');
  // Drawing everything anew must not fall back to the saved rules either, since the typed ones
  // have not been sent yet.
  await panel.control((ctl) => ctl.render());
  expect(await questions()).toEqual(['Why?', 'How old is your cat?', '']);
  expect(await page.getByLabel('Group rules').inputValue()).toBe('Be kind ');
});

test('two windows change one group: each keeps what the other did, and asks before both differ', async () => {
  const mine = { ...PETS, role: 'owner', about: 'Cats', avatar: { c: 1, e: 2 } };
  // now and settings are what the server holds. When the test assigns to them, that is the other
  // window at work. The POST handlers merge the body into them, so a field that the page leaves
  // out keeps the other window's value.
  let now = { ...mine };
  const rules = { rules: ['Be kind'], questions: [], member_approval: false, post_approval: false };
  // A copy, because Object.assign writes into it, while rules must stay as it is for the
  // comparison below.
  let settings = { ...rules };
  await open({
    'GET /social/groups': MINE,
    'GET /social/groups/7': () => group(now),
    'POST /social/groups/7/update': (body) => Object.assign(now, body) && {},
    'GET /social/groups/7/requests': { requests: [] },
    'GET /social/groups/7/pending': { posts: [] },
    'GET /social/groups/7/settings': () => settings,
    'POST /social/groups/7/settings': (body) => Object.assign(settings, body) && {},
  });
  await panel.control((ctl) => ctl.show('group', 7, 'manage'));
  const { page } = panel;
  await page.getByLabel('Mods approve new members').check();
  // The page has loaded "Be kind" and changed only the approval. If it sent all its fields, it
  // would put the old rule back over this new one.
  settings = { ...rules, rules: ['No spoilers'] };
  await press('Save');
  await says('Saved.');
  expect(settings).toEqual({ ...rules, rules: ['No spoilers'], member_approval: true });
  expect(await page.getByLabel('Group rules').inputValue()).toBe('No spoilers');

  await page.getByLabel('Group options').click();
  await page.getByText('Edit group').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Group name').fill('Best pets');
  // The name now differs in both windows, which calls for a question. The privacy was changed only
  // here, so it has to survive the save without one.
  now = { ...now, name: 'Pet club', privacy: 'invite' };
  await dialog.getByRole('button', { name: 'Save' }).click();
  await dialog.getByText('Meanwhile somebody else changed the name.').waitFor();
  expect(now.name).toBe('Pet club');
  // The first press left the other name in place and showed the notice. Pressing again with the
  // notice in view is the consent to overwrite it.
  await dialog.getByRole('button', { name: 'Save' }).click();
  await dialog.waitFor({ state: 'detached' });
  expect(now).toMatchObject({ name: 'Best pets', about: 'Cats', privacy: 'invite' });
});

test('what is typed is searched for in its plain letters, and a group’s terms come before joining', async () => {
  await open({
    'GET /social/groups': MINE,
    'GET /social/groups/find': { groups: [{ ...PETS, joined: false }] },
    'POST /social/groups/7/join': (body) =>
      body?.agree_rules
        ? { pending: true, text: 'Request sent!' }
        : { status: 400, code: 'rules_needed', error: 'Rules first.' },
    'GET /social/groups/7': group({ ...TERMS, role: undefined, requested: true }),
  });
  const field = panel.page.getByLabel('Find open groups');
  // Without its signs "?!" is empty and leaves no q in the path, while "pet s!" becomes pets. The
  // two words together may lead to just the two requests listed below.
  for (const typed of ['?!', 'pet s!']) {
    await field.fill(typed);
    await field.press('Enter');
    await says('Pets');
  }
  const finds = panel.asked.map(([asked]) => asked).filter((asked) => asked.includes('/find'));
  expect(finds).toEqual(['GET /social/groups/find', 'GET /social/groups/find?q=pets']);

  // This join goes out with an empty body and is refused with rules_needed, which brings up the
  // terms. The second join carries the consent and the trimmed answer.
  await press('Join');
  await panel.page.getByLabel('I’ll follow the group rules').check();
  await panel.page.getByLabel('Which pet?').fill(' A cat ');
  await press('Send request');
  await says('Request sent!');
  expect(sent('POST /social/groups/7/join')).toEqual([
    {},
    { agree_rules: true, answers: ['A cat'] },
  ]);
  // The request is only pending, yet the view has moved on from the list to the group.
  expect(await panel.control((ctl) => ctl.state.view)).toBe('group');
});

test('a group by its link, pasted or brought along at the start', async () => {
  await open({
    'GET /social/groups': MINE,
    'GET /social/group-link/abc123': {
      group: { id: 7, name: 'Pets', about: '', members: 1 },
      joined: false,
      rules: [],
      questions: [],
      member_approval: false,
      can_join: true,
    },
    'POST /social/group-link/abc123/join': { pending: false },
    'GET /social/groups/7': group(),
    'GET /social/groups/7/messages': CHAT,
  });
  const field = panel.page.getByLabel('Group link');
  await field.fill('ABC123');
  await press('Open');
  await says('That doesn’t look like a group link.');
  await field.fill('https://vellumo.example/Vellumo?glink=abc123');
  await press('Open');
  await says('1 member');
  await press('Join group');
  await says('Say hi to the group!');

  // As the page keeps it until somebody has signed in.
  await panel.page.evaluate(() => localStorage.setItem('bvl.glink', 'abc123'));
  // The change of account has to pick up the kept code and show the same preview as the pasted
  // link did. The code must then be gone, or the next change of account would find it again.
  await panel.control((ctl) => ctl.accountChanged());
  await says('1 member');
  expect(await panel.page.evaluate(() => localStorage.getItem('bvl.glink'))).toBe(null);
});

test('a kid makes a group that is invite only', async () => {
  await open({
    'GET /social/groups': { ...MINE, can_find: false, kid: true },
    'POST /social/groups': { group: { id: 7 } },
    'GET /social/groups/7': group({ role: 'owner' }),
    'GET /social/groups/7/messages': CHAT,
  });
  await press('➕ Create a group');
  await says('Your group is invite only: you choose who joins.');
  // No radio button means that no privacy can be chosen. The body sent below must carry "invite"
  // all the same.
  expect(await panel.page.getByRole('radio').count()).toBe(0);
  await panel.page.getByLabel('Group name').fill('Dragons');
  await press('Icon 🐉');
  // The number in the label is one more than the value sent: Colour 4 goes out as c: 3.
  await press('Colour 4');
  await press('Create');
  await says('you are the owner');
  expect(sent('POST /social/groups')).toEqual([
    { name: 'Dragons', about: '', avatar: { c: 3, e: 5 }, privacy: 'invite' },
  ]);
});

test('what the owner, a mod and a member can do about each other', async () => {
  const rows = [person('ann', 'owner'), person('ben', 'mod'), person('cat', 'member')];
  let role = '';
  await open({
    'GET /social/groups': MINE,
    'GET /social/groups/7': () => {
      // The row whose role equals the viewer's is marked as the viewer, so the same three people
      // serve for all three points of view.
      const members = rows.map((one) => ({ ...one, me: one.role === role }));
      return group({ role }, { members, kid: true });
    },
    'GET /social/groups/7/messages': CHAT,
  });
  // Shows the members as the given role sees them and gives back one string for each row: the
  // labels of its actions joined by commas, or an empty string where there are none.
  const actions = async (as: string) => {
    // Set before show, because the handler of the group reads it at the time of the request.
    role = as;
    await panel.control((ctl) => ctl.show('group', 7, 'members'));
    // Strangers are names without a way to them, for a kid.
    expect(await panel.page.locator('[data-user] > button').count()).toBe(1);
    return panel.page
      .locator('[data-user]')
      .evaluateAll((all) =>
        all.map((row) =>
          [...row.querySelectorAll('.vs-groupmore button')].map((each) => each.textContent).join(),
        ),
      );
  };
  expect(await actions('owner')).toEqual([
    '',
    'Remove mod,🔇 Mute,Kick,Ban',
    'Make mod,🔇 Mute,Kick,Ban',
  ]);
  // A mod has no actions on the owner or on the own row. On a member the same ones are left as for
  // the owner, except for "Make mod".
  expect(await actions('mod')).toEqual(['', '', '🔇 Mute,Kick,Ban']);
  expect(await actions('member')).toEqual(['', '', '']);
  // Who is a mod no more has nothing to manage.
  await panel.control((ctl) => ctl.show('group', 7, 'manage'));
  // The last call of actions left the role at member, so the request for the manage tab ends up in
  // the chat.
  await says('Say hi to the group!');
});

test('who has joined is counted and listed', async () => {
  let members = [person('mia', 'owner')];
  await open({
    'GET /social/groups': MINE,
    'GET /social/groups/7': () => group({ role: 'owner', members: members.length }, { members }),
    'GET /social/groups/7/messages': CHAT,
  });
  const head = () => panel.page.locator('.vs-grouphead small').textContent();
  // Both rounds do the same on another tab: 1 member becomes 2, then 3, and each time a poll has
  // to bring the new number into the head.
  for (const tab of ['members', 'chat']) {
    await panel.control((ctl, name) => ctl.show('group', 7, name), tab);
    members = [...members, person(`new_in_${tab}`, 'member')];
    await panel.control((ctl) => ctl.poll());
    await expect.poll(head).toContain(`${members.length} members`);
  }
  // The second newcomer came while the chat was open, so the list is shown again before its 3 rows
  // are counted.
  await panel.control((ctl) => ctl.show('group', 7, 'members'));
  expect(await panel.page.locator('.vs-list [data-user]').count()).toBe(members.length);
});

test('whoever makes a mod by keyboard goes on from there', async () => {
  let role = 'member';
  await open({
    'GET /social/groups': MINE,
    'GET /social/groups/7': () => group({ role: 'owner' }, { members: [person('cat', role)] }),
    'POST /social/groups/7/role': () => {
      role = 'mod';
      return {};
    },
  });
  await panel.control((ctl) => ctl.show('group', 7, 'members'));
  await panel.page.getByRole('button', { name: 'Make mod' }).press('Enter');
  // With the new role "Make mod" gives way to "Remove mod". If the focus were lost with the old
  // button, :focus would match nothing and the list would be empty.
  const held = () => panel.page.locator(':focus').allTextContents();
  await expect.poll(held).toEqual(['Remove mod']);
});

test('after an invite by keyboard Escape still closes the dialog', async () => {
  await open({
    'GET /social/groups': MINE,
    'GET /social/groups/7': group({ role: 'owner' }, { members: [person('mia', 'owner')] }),
    'GET /social/friends': { friends: [person('tom', 'member')] },
    'POST /social/groups/7/invite': { status: 'invited' },
  });
  await panel.control((ctl) => ctl.show('group', 7, 'members'));
  await press('➕ Invite friends');
  await panel.page.getByRole('button', { name: 'Invite tom' }).press('Enter');
  await expect.poll(() => sent('POST /social/groups/7/invite')).toHaveLength(1);
  // Escape is pressed only after the invite button, which had the focus, is disabled. That is the
  // moment at which the keyboard could lose its hold on the dialog.
  await panel.page.locator('.vs-dialog button:disabled').waitFor();
  await panel.page.keyboard.press('Escape');
  await panel.page.locator('.vs-dialog').waitFor({ state: 'detached' });
});

test('the chat: sent, removed by a mod, muted meanwhile', async () => {
  // Being the very object CHAT serves as a flag: until poll is exchanged below the group reports
  // no mute, and from then on it has muted_until.
  let poll: object = CHAT;
  await open({
    'GET /social/groups': MINE,
    'GET /social/groups/7': () => group({ muted_until: poll === CHAT ? undefined : 9e12 }),
    'GET /social/groups/7/messages': { ...CHAT, messages: [message(1, 'You are all stupid')] },
    'GET /social/groups/7/messages?after=1&since=1': () => poll,
    'POST /social/groups/7/messages': (body) => ({
      message: message(2, String(body?.text), { mine: true, can_delete: true }),
    }),
    'POST /social/groups/7/messages/2/delete': {},
  });
  await panel.control((ctl) => ctl.show('group', 7));
  const field = panel.page.getByLabel('Group message');
  // Blanks alone must not go out. If they did, the list of sent bodies below would have an entry
  // before "Be kind!".
  await field.fill('  ');
  await field.press('Enter');
  await field.fill('Be kind!');
  await field.press('Enter');
  await says('Be kind!');
  expect(sent('POST /social/groups/7/messages')).toEqual([{ text: 'Be kind!' }]);
  await press('Remove message');
  await expect.poll(() => panel.page.getByText('Be kind!').count()).toBe(0);

  // Message 2 has been deleted already. This answer takes message 1 away and brings the hidden
  // message 3, so exactly one is left to count.
  poll = {
    messages: [message(3, '', { kind: 'hidden', hidden: true })],
    can_send: true,
    now: 2,
    updates: [{ id: 1, kind: 'removed' }],
  };
  await panel.control((ctl) => ctl.poll());
  await says('Hidden (blocked)');
  expect(await panel.page.locator('.vs-msg').count()).toBe(1);
});
