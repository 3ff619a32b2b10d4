import { expect, test } from 'vitest';
import { usePages } from './use-pages';

const openPage = usePages();
/** A server that tells how much is new, and nothing more. */
const social = (path: string) =>
  path.startsWith('/social/poll')
    ? { ok: true, status: 200, j: { unread: 12, requests: 0, now: 1 } }
    : { ok: false, status: 0, j: {} };

test('the social panel stands beside Build, as wide as the player wants it', async () => {
  const open = await openPage({ social }, { social: true, size: { width: 1000, height: 700 } });
  const { page } = open;
  await page.click('#tabBuild');
  await expect.poll(() => page.locator('#friendsBadge').textContent()).toBe('9+');
  await page.evaluate(() => {
    const { setItem } = Storage.prototype;
    Storage.prototype.setItem = function (key, value) {
      document.body.append(` ${key}=${value}`);
      setItem.call(this, key, value);
    };
  });
  const stored = async () =>
    (await page.textContent('body'))!.match(/bvl\.socialShare=\d+/g)?.join() ?? '';
  const panel = async () => (await page.locator('#socialDock').boundingBox())!.width;

  await page.click('#buildSmall');
  expect([await panel(), await page.textContent('#splitShare')]).toEqual([640, '64%']);
  await page.mouse.move(360, 400);
  await page.mouse.down();
  await page.mouse.move(450, 400);
  await page.mouse.move(500, 400);
  expect([await panel(), await stored()]).toEqual([500, '']);
  await page.mouse.up();
  await expect.poll(stored).toBe('bvl.socialShare=50');
  await page.press('#splitDivider', 'ArrowLeft');
  expect(await panel()).toBe(550);

  await page.reload();
  await page.locator('#socialPage').waitFor();
  await page.click('#spSmall');
  expect(await panel()).toBe(550);
  await page.click('#buildSmall');
  expect(await page.locator('#socialDock').isVisible()).toBe(false);
  expect(await page.evaluate(() => document.activeElement?.id)).toBe('prompt');
});

test('each tab takes the place of the one before', async () => {
  const site = 'http://127.0.0.1:9';
  const { page } = await openPage({ social, siteUrl: site });
  await page.route(`${site}/**`, (route) => route.fulfill({ body: 'TV' }));
  const selected = () => page.locator('#tabs > [aria-selected=true]').allInnerTexts();
  const shown = async () =>
    page
      .locator('#buildArea, #socialPage, #tvPage, #mgPanel')
      .evaluateAll((all) => all.filter((each) => each.checkVisibility()).map(({ id }) => id));

  for (const [tab, screens] of [
    ['tabTv', ['tvPage']],
    ['tabMyGames', ['tvPage', 'mgPanel']],
    ['friendsBtn', ['socialPage']],
    ['tabMyGames', ['socialPage', 'mgPanel']],
    // Back to the page that lay below.
    ['friendsBtn', ['socialPage']],
    ['friendsBtn', ['buildArea']],
    ['tabMyGames', ['buildArea', 'mgPanel']],
    ['tabMyGames', ['buildArea']],
  ] as const) {
    await page.click(`#${tab}`);
    expect(await shown()).toEqual(screens);
    expect(await selected()).toHaveLength(1);
  }
  expect(await selected()).toEqual(['🛠️ Build']);
  // Nothing plays on behind another tab.
  expect(await page.locator('iframe').count()).toBe(0);
});

test('a game is shared from where it was made, also while another Build runs', async () => {
  const target = { name: 'Lava run', gameId: 'game44' };
  const open = await openPage({
    social,
    shareTarget: target,
    myGamesShareTarget: () => Promise.reject(new Error('gone')),
    myGamesList: {
      ok: true,
      signedIn: true,
      auto: true,
      note: '',
      current: null,
      engine: 'godot',
      robloxImport: false,
      games: [
        {
          id: 'gdt1',
          name: 'Farm',
          engine: 'godot',
          from: 'pc',
          updated: 1,
          saved: true,
          here: true,
          robloxAsked: false,
          remix: null,
          remixOff: false,
          remixKnown: false,
        },
      ],
    },
  });
  const { page } = open;
  const invites = () =>
    open.callsOf('social').flatMap(([path, options]) => (path === '/social/invite' ? options : []));

  await open.push('onBuildFinished', { kind: 'build', label: 'lava', fast: false, remote: false });
  await page.locator('#toast').getByText('Share with friends').click();
  await page.locator('#socialPage').getByText('Share “Lava run”').waitFor();
  expect(await page.isVisible('#toast')).toBe(false);
  await expect.poll(invites).toMatchObject([{ body: { game_id: 'game44' } }]);

  await open.push('onRemoteJob', { type: 'start', prompt: 'a boat', project: '' });
  await page.click('#tabMyGames');
  await page.locator('#mgPanel').getByText('Share with friends').click();
  await page.locator('#socialPage').getByText('Invite friends').first().waitFor();
  await expect.poll(invites).toHaveLength(2);
  expect(await page.isVisible('#mgPanel')).toBe(false);
});

test('games of friends that may be built on say so, and one press opens a copy in Build', async () => {
  const closed = 'game44';
  const open = await openPage({
    social,
    remixCheck: (ids) => {
      const games = Object.fromEntries(ids.map((id) => [id, { ok: id !== closed }]));
      return { ok: true, status: 200, j: { games } };
    },
    remixFeed: { ok: false, text: 'That game is not there any more.' },
  });
  const { page } = open;
  await page.click('#friendsBtn');
  await page.evaluate(() => {
    for (let at = 45; at > 0; at--) {
      const card = document.createElement('article');
      card.dataset.game = `game${String(at).padStart(2, '0')}`;
      document.getElementById('socialMount')!.append(card);
    }
  });
  const buttons = page.locator('.bvl-remix');
  await expect.poll(() => buttons.count()).toBe(39);
  expect(open.callsOf('remixCheck').map(([ids]) => (ids as string[]).length)).toEqual([40]);

  await buttons.first().dispatchEvent('click');
  await expect.poll(() => open.lines('.err')).toEqual(['That game is not there any more.']);
  expect(open.callsOf('remixFeed')).toEqual([['game45']]);
  expect(await page.locator('#buildArea').isVisible()).toBe(true);
});

test('a parent’s switch reaches the games that show already', async () => {
  let mayBuild = false;
  const open = await openPage(
    {
      social: (path) => {
        const access = { age: 'kid', friends: true, remix: mayBuild };
        const isPoll = path.startsWith('/social/poll');
        return isPoll ? { ok: true, status: 200, j: { unread: 0, now: 1, access } } : social(path);
      },
      remixCheck: ([id]) => ({ ok: true, status: 200, j: { games: { [id!]: { ok: mayBuild } } } }),
    },
    { clock: true },
  );
  const { page } = open;
  await open.stopClock();
  await page.click('#friendsBtn');
  await page.evaluate(() => {
    const card = document.createElement('article');
    card.dataset.game = 'game01';
    document.getElementById('socialMount')!.append(card);
  });
  await page.clock.runFor(500);
  await expect.poll(() => open.callsOf('remixCheck').length).toBe(1);
  mayBuild = true;
  await page.clock.runFor(25_000);
  await expect.poll(() => page.locator('.bvl-remix').count()).toBe(1);
});

test('a press on the note of a poke leads there from My games, too', async () => {
  let key = 'old';
  const answer = (path: string) =>
    path.startsWith('/social/poll')
      ? { ok: true, status: 200, j: { unread: 0, now: 1, poke_newest: { key, from: 'Tom' } } }
      : social(path);
  const { page, stopClock } = await openPage({ social: answer }, { clock: true });
  await stopClock();
  await page.click('#friendsBtn');
  await page.clock.runFor(25_000);
  await page.click('#tabMyGames');
  key = 'new';
  await page.clock.runFor(25_000);
  await page.getByRole('button', { name: '👉 Tom poked you!' }).click();
  expect(await page.locator('#mgPanel').isVisible()).toBe(false);
});
