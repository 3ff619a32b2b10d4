/*
 * Tests the panel's own-profile screen: the form for name, bio and character, the look with cover
 * and pins, the pictures, and the ways on to the parents' page. open() mounts the panel on the
 * 'me' view and returns the element it was mounted in, so locators leave out the rest of the page,
 * while `panel` serves sent() and the controller. Some tests let the stored data or settings
 * change while the panel is open, then check that a save or redraw keeps both the newer values and
 * the unsaved edits.
 */
import { expect, test } from 'vitest';
import { replies, type TestPanel, usePanels } from './social-panel';

const openPanel = usePanels();
let panel: TestPanel;

const OPEN = { age: 'teen', friends: true, messages: true, pokes: true, groups: true };
const ME = {
  username: 'mia',
  display_name: 'Mia',
  bio: '',
  avatar: { c: 3, f: 1 },
  access: OPEN,
  views: 1,
  can_photo: true,
  cover: 2,
  cover_photo: false,
  covers: 12,
  about_sets: [],
  about_picks: {},
  pins: [],
};
const game = (id: string) => ({ id, title: `Game ${id}`, badges: [] });

/**
 * `me` changes single fields of the own profile, while `given` is spread last and can replace a
 * whole reply, even 'GET /social/me'.
 */
async function open(me: object, given: Parameters<typeof replies>[0] = {}) {
  panel = await openPanel(
    replies({
      'GET /social/me': { ...ME, ...me },
      'GET /social/my-games': { games: [] },
      'GET /earn/summary': { enabled: false },
      ...given,
    }),
    { view: 'me' },
  );
  return panel.page.locator('#tested');
}
const sent = (request: string) =>
  panel.asked.filter(([each]) => each === request).map(([, body]) => body as never);

test('a saved name shows at once, and an empty one is the user name', async () => {
  // The reply adds a bio that was not typed, so finding 'Hi!' in the head shows that it is drawn
  // from the answer and not from the form.
  const page = await open(
    {},
    { 'PUT /social/profile': (body) => ({ ...body, bio: 'Hi!' }) as object },
  );
  await page.getByRole('button', { name: 'Character 5', exact: true }).click();
  await page.getByLabel('Shirt').selectOption({ index: 2 });
  await page.getByLabel('Display name').fill('');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByText('Saved!').waitFor();
  expect(await page.locator('[data-act="meHead"] h2').textContent()).toBe('mia');
  expect(await page.locator('[data-act="meHead"]').textContent()).toContain('Hi!');
  // Character labels count from 1 and `f` from 0, so 'Character 5' is sent as f: 4. Shirt index 2
  // is sent as 2, and the parts left alone as 0.
  const body3d = { skin: 0, shirt: 2, pants: 0, hair: 0 };
  expect(sent('PUT /social/profile')).toEqual([
    { display_name: '', bio: '', avatar: { c: 3, f: 4, body3d } },
  ]);
});

test('what was changed on another device since stays, also when this window saves the rest', async () => {
  // Stands for what the server has stored: the GET reply reads it at the time of the request, and
  // PUT /social/profile writes into it.
  const me = {
    ...ME,
    about_sets: [
      { key: 'food', label: 'Food', options: ['Soup', 'Pizza'] },
      { key: 'pet', label: 'Pet', options: ['Cat', 'Dog'] },
    ],
  };
  const page = await open(
    {},
    {
      'GET /social/me': () => me,
      'GET /social/my-games': { games: [game('a'), game('b')] },
      'PUT /social/profile': (body) => Object.assign(me, body),
      'PUT /social/profile2': (body) => ({ ...body, about_picks: body?.about }),
    },
  );
  const save = async () => {
    await page.getByRole('button', { name: 'Save', exact: true }).click();
    await page.getByText('Saved!').waitFor();
  };
  // Changed behind the open panel's back. The form was filled with the old name and bio, yet
  // saving a new character must not write them over these.
  Object.assign(me, { display_name: 'Mia of the laptop', bio: 'Frogs!' });
  await page.getByRole('button', { name: 'Character 5', exact: true }).click();
  await save();
  expect(me).toMatchObject({ display_name: 'Mia of the laptop', bio: 'Frogs!', avatar: { f: 4 } });
  expect(await page.getByLabel('Bio').inputValue()).toBe('Frogs!');

  Object.assign(me, { cover: 5, about_picks: { food: 1 }, pins: ['b'] });
  await page.getByLabel('Pet').selectOption('Cat');
  await page.getByRole('button', { name: 'Save look' }).click();
  // The first 'Saved!' may still be on the page, so the wait is for the request itself.
  await expect.poll(() => sent('PUT /social/profile2')).toHaveLength(1);
  // Just Pet was chosen here, and Cat is option 0. The cover, food: 1 and the pin come from the
  // other device and have to be in the same request, since it carries all three fields.
  expect(sent('PUT /social/profile2')).toEqual([
    { cover: 5, about: { food: 1, pet: 0 }, pins: ['b'] },
  ]);
  expect(await page.locator('[data-pin="b"]').isChecked()).toBe(true);
});

test('a picture is sent as a small square, and takes nothing that is being written', async () => {
  // The poll reply reads this at each call, but the config reply copied false when the object was
  // built. Of these two, just the poll can tell the panel of the switch.
  let media = false;
  const page = await open(
    { can_photo: false },
    {
      'GET /social/config': { media, reactions: [] },
      'GET /social/poll': () => ({ unread: 0, requests: 0, access: OPEN, media }),
      'POST /social/profile/photo': {},
      'GET /social/my-games': { games: [game('a')] },
    },
  );
  await page.getByText('No photos, no real names').waitFor();
  // A parent switches them on.
  media = true;
  await panel.control((ctl) => ctl.poll());
  await page.getByText('📷 Upload a profile picture').waitFor();
  const bio = page.getByLabel('Bio');
  const pin = page.locator('[data-pin="a"]');
  await bio.fill('I build towers');
  await pin.check();
  const cat = page.getByRole('button', { name: 'Character 5', exact: true });
  await cat.click();
  const png = await panel.page.evaluate(() => {
    const canvas = document.createElement('canvas');
    Object.assign(canvas, { width: 900, height: 300 });
    return canvas.toDataURL('image/png').split(',')[1]!;
  });
  const choose = async (bytes: Buffer) => {
    // Listening has to start before the click, or the event could pass unseen; it is awaited
    // after.
    const asked = panel.page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Change profile picture' }).click();
    await (await asked).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: bytes });
  };
  await choose(Buffer.from('no picture'));
  await page.getByText('We couldn’t read that picture.').waitFor();
  await choose(Buffer.from(png, 'base64'));
  await expect.poll(() => sent('POST /social/profile/photo').length).toBe(1);
  const { slot, image } = sent('POST /social/profile/photo')[0]!;
  const size = await panel.page.evaluate(async (src) => {
    const picture = new Image();
    picture.src = src;
    await picture.decode();
    return [picture.width, picture.height];
  }, image as string);
  expect([slot, size]).toEqual(['avatar', [256, 256]]);
  // Only the pictures are drawn anew.
  await expect.poll(() => sent('GET /social/me').length).toBe(2);
  expect(await bio.inputValue()).toBe('I build towers');
  expect(await cat.getAttribute('aria-pressed')).toBe('true');
  expect(await pin.isChecked()).toBe(true);
});

test('three games are pinned at most, and one that is gone keeps no place', async () => {
  const page = await open(
    { pins: ['gone', 'a'] },
    {
      'GET /social/my-games': { games: ['a', 'b', 'c', 'd'].map(game) },
      'PUT /social/profile2': (body) => ({ ...body, about_picks: {} }) as object,
    },
  );
  const pin = (id: string) => page.locator(`[data-pin="${id}"]`);
  await pin('b').check();
  await pin('c').check();
  // click() and not check(), because check() fails when the box does not end up ticked, as is
  // expected here.
  await pin('d').click();
  await page.getByText('You can pin up to 3 games.').waitFor();
  expect(await pin('d').isChecked()).toBe(false);
  await page.getByRole('radio', { name: 'Cover 8' }).click();
  await page.getByRole('button', { name: 'Save look' }).click();
  await page.getByText('Saved!').waitFor();
  expect(await page.locator('[data-act="meHead"] .vs-cv7').count()).toBe(1);
  // 'gone' is not among the games, so it takes no place: a, b and c fill the three, and 'gone' is
  // missing from what is saved. Cover 8 is sent as 7, counted from 0.
  expect(sent('PUT /social/profile2')).toEqual([{ cover: 7, about: {}, pins: ['a', 'b', 'c'] }]);
});

test('without friends the page is whole, and the way to the parents stands in it', async () => {
  const access = { ...OPEN, age: 'kid', friends: false };
  const page = await open({ access, can_photo: false });
  await page.getByText('👪 Ask a grown-up').waitFor();
  expect(await page.locator('[data-act="profilePhotos"]').count()).toBe(0);
  await page.getByRole('button', { name: 'Change character' }).click();
  expect(await page.getByLabel('Pick a character').getAttribute('class')).toContain('vs-lit');
  // Selling is off for the account: asked once, however often the page is drawn.
  await panel.control((ctl) => ctl.render());
  expect(sent('GET /earn/summary?peek=1')).toHaveLength(1);
  expect(await page.getByText('💰 Earnings').isVisible()).toBe(false);
});

test('what a game sells is shown, and a player who may not buy it is led to the parents’ page', async () => {
  const id = '0123456789abcdef01234567';
  const item = { game: 'Obby', creator: 'tom', name: 'Gold pass', perks: '', kind: 'once' };
  const page = await open(
    {},
    {
      [`GET /earn/buy/${id}`]: { item: { ...item, price_usd: 2.99, active: true }, owned: false },
      'GET /parent/me': { age: 'teen', kids: [] },
    },
  );
  // Not awaited, as the test goes on by what the page shows. The id is handed over as a value
  // because the function runs in the page.
  void panel.control((ctl, sold) => ctl.openBuy(sold), id);
  await page.getByText('Gold pass').waitFor();
  await page.getByRole('button', { name: '👪 Parent' }).click();
  await expect.poll(() => panel.control(({ state }) => state.view)).toBe('parent');
});
