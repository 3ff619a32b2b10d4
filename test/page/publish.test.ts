/*
 * Walks through the publish dialog in a browser page whose replies are scripted by the test, for
 * Godot and for Roblox games. A test opens the page with replies by name, clicks through the
 * dialog, and checks both what it shows and which calls it made. `answer` changes replies while
 * the page stays open, and `later` holds one back until the test gives it, which makes it possible
 * to look at the dialog while it waits. The page is shared through `open`, so it has to be opened
 * before the small readers are used.
 */
import { expect, test } from 'vitest';
import { LIMITS, type PublishInfo, type ThumbReply } from '../../src/common/games/publishing';
import { makePng } from '../helpers/png';
import { later, type OpenPage, usePages } from './use-pages';

const openPage = usePages();
let open: OpenPage;

const GODOT: PublishInfo = {
  engine: 'godot',
  signedIn: true,
  username: 'mia',
  limits: LIMITS,
  hasProject: true,
  godotReady: true,
  saved: null,
  suggestedTitle: 'Lava Run',
};
/**
 * The explicit `undefined` is needed: it overrides the `true` that the spread brings along.
 */
const ROBLOX: PublishInfo = { ...GODOT, engine: 'roblox', godotReady: undefined };
const LIVE = 'https://vellumo.example/play/abc123';
const PUBLISHED = { ok: true, url: LIVE, id: 'abc123', updated: false } as const;

/**
 * `text` keeps asking until the matcher fits, for what arrives with a delay. `seen` looks once, so
 * it belongs after something that shows the dialog is ready.
 */
const text = (id: string) => expect.poll(() => open.page.textContent(id));
const seen = (id: string) => open.page.isVisible(id);

test('an own picture stays, whatever comes of the one of the game', async () => {
  const shot = later<ThumbReply>();
  open = await openPage({ publishInfo: GODOT, publishAutoThumb: () => shot.reply });
  await open.page.click('#publishBtn');
  await text('#pubThumbNote').toContain('a game window opens for a moment');
  await open.page.setInputFiles('#pubPanel input[type=file]', {
    name: 'mine.png',
    mimeType: 'image/png',
    buffer: makePng(2000, 400, Buffer.alloc(2_400_000, 200)),
  });
  await text('#pubThumbNote').toBe('Your picture.');
  const own = await open.page.getAttribute('#pubThumbImg', 'src');
  shot.give({ ok: false });
  // The button coming back shows that the late reply has been dealt with. Without this wait the
  // next checks could pass before the reply had any chance to replace the picture.
  await expect.poll(() => open.page.isEnabled('#pubShot')).toBe(true);
  expect(await open.page.getAttribute('#pubThumbImg', 'src')).toBe(own);
  expect(await open.page.textContent('#pubThumbNote')).toBe('Your picture.');

  const size = () =>
    open.page.evaluate(() => {
      const image = document.querySelector<HTMLImageElement>('#pubThumbImg')!;
      return [image.naturalWidth, image.naturalHeight, image.src.slice(0, 15)];
    });
  expect(await size()).toEqual([640, 360, 'data:image/jpeg']);
  await open.page.click('#pubCard');
  expect(await size()).toEqual([640, 360, 'data:image/jpeg']);
});

test('after a publish that failed, nobody waits for the picture that came too late for it', async () => {
  const shot = later<ThumbReply>();
  open = await openPage({
    publishInfo: GODOT,
    publishAutoThumb: () => shot.reply,
    publishGame: { ok: false, text: 'Not now.' },
  });
  await open.page.click('#publishBtn');
  await text('#pubThumbNote').toContain('Taking a picture');
  await open.page.click('#pubGo');
  await text('#pubErr').toBe('Not now.');
  expect(await open.page.textContent('#pubThumbNote')).toContain('Title card');
  // Given only now, so that the failed publish and the change to the title card both happen while
  // the picture is still outstanding.
  shot.give({ ok: false });
});

test('who is not signed in signs in first, and the dialog comes back by itself', async () => {
  open = await openPage({ publishInfo: { ...GODOT, signedIn: false } });
  await open.page.click('#publishBtn');
  await text('#signMsg').toBe('Sign in to publish your game (publishing is free).');
  // The new `publishInfo` has to be in place before the sign-in is sent, since the dialog then
  // comes back without another click on the button. `never` fits any type and lets `settings` hold
  // just a few fields.
  open.answer({
    publishInfo: GODOT,
    signIn: {
      ok: true,
      username: 'mia',
      balance: 5,
      starterUsd: 0,
      settings: { useOwnKey: false, ownKeySetting: false, hasKey: false } as never,
    },
  });
  await open.page.getByLabel('Username').fill('mia');
  await open.page.getByLabel('Password', { exact: true }).fill('a secret');
  await open.page.keyboard.press('Enter');
  await open.page.locator('#pubTitle').waitFor();
});

test('what lies on another computer is told before the game goes online without it', async () => {
  const missing = ['dragon.png', 'roar.ogg', 'cave.png', 'egg.png', 'sky.png'];
  open = await openPage({ publishInfo: { ...GODOT, missing }, publishAutoThumb: { ok: false } });
  await open.page.click('#publishBtn');
  // Five files are missing: three are named and the other two are only counted.
  await text('#pubMissing').toContain('dragon.png, roar.ogg, cave.png and 2 more.');
  await open.page.click('#pubCancel');
  open.answer({ publishInfo: { ...GODOT, missing: [] } });
  await open.page.click('#publishBtn');
  // Waits for the form first. A warning that is absent proves nothing while the dialog is still
  // loading.
  await expect.poll(() => seen('#pubGo')).toBe(true);
  expect(await seen('#pubMissing')).toBe(false);
});

test('a Roblox game needs its link; what goes wrong leaves the form as it is', async () => {
  open = await openPage({ publishInfo: ROBLOX });
  await open.page.click('#publishBtn');
  await open.page.fill('#pubTitle', ' My Obby ');
  // The number 12 is refused and 12345 with a query behind it is accepted further down. The empty
  // list of calls shows that the bad link is stopped before anything is sent.
  await open.page.fill('#pubRbx', 'https://www.roblox.com/games/12');
  await open.page.click('#pubMulti');
  expect([await seen('#pubMp'), await seen('#pubShot')]).toEqual([false, false]);
  await open.page.click('#pubGo');
  await text('#pubErr').toContain('It looks like https://www.roblox.com/games/');
  expect(open.callsOf('publishGame')).toEqual([]);

  const reply = later<{ ok: false; text: string }>();
  open.answer({ publishGame: () => reply.reply });
  await open.page.fill('#pubRbx', 'https://www.roblox.com/games/12345?x=1');
  await open.page.click('#pubGo');
  await open.push('onPublishProgress', { phase: 'upload', done: 1, total: 4 });
  await text('#pubProgText').toBe('Uploading your game…');
  // One of four parts done is 25 on the bar. The reply is still held back here, so the progress is
  // read in the middle of publishing, and Escape is pressed then too.
  expect(await open.page.locator('#pubBar').evaluate((bar: HTMLProgressElement) => bar.value)).toBe(
    25,
  );
  await open.page.keyboard.press('Escape');
  reply.give({ ok: false, text: 'Already publishing…' });
  await text('#pubErr').toBe('Already publishing…');
  expect(await open.page.inputValue('#pubTitle')).toBe(' My Obby ');
  // The field keeps the spaces as typed, and only the title that is sent loses them. There is one
  // call in the list, since the first attempt never got that far.
  expect(open.callsOf('publishGame')).toMatchObject([[{ title: 'My Obby', kind: 'multiplayer' }]]);
});

test('once money is real, nothing speaks of a test any more', async () => {
  open = await openPage({
    publishInfo: { ...GODOT, saved: { url: LIVE, kind: 'multiplayer', title: 'Lava' } },
    publishAutoThumb: { ok: false },
    mpMine: { ok: true, test_mode: false, games: [] } as never,
    publishGame: { ...PUBLISHED, kind: 'multiplayer' },
    mpPlan: { ok: true, checkout: true, test_mode: false },
  });
  await open.page.click('#publishBtn');
  await expect.poll(() => seen('#pubMp .testMode')).toBe(false);
  expect(await seen('#pubPlanPaid')).toBe(true);
  await open.page.click('#pubGo');
  await text('#pubDoneNote').toMatch(/^Finish the \$5\/month payment .* online play\. You can/);
  // Nobody chose a plan here and the account lists no games, so the paid plan for 8 players is
  // what the dialog sends by itself.
  expect(open.callsOf('mpPlan')).toEqual([[{ gameId: 'abc123', plan: 'paid', maxPlayers: 8 }]]);
  expect(await open.lines('.finish')).toEqual([`✨ Your game is live! Share this link: ${LIVE}`]);
});

test('a new version of a game keeps the server that it runs on', async () => {
  const plan = { plan: 'free', status: 'active', max_players: 4 };
  open = await openPage({
    publishInfo: { ...GODOT, saved: { url: LIVE, kind: 'multiplayer', title: 'Lava' } },
    publishAutoThumb: { ok: false },
    mpMine: { ok: true, test_mode: true, games: [{ url: LIVE, plan }] } as never,
    publishGame: { ...PUBLISHED, kind: 'multiplayer' },
    mpPlan: { ok: true },
  });
  await open.page.click('#publishBtn');
  await expect.poll(() => open.page.getAttribute('#pubPlanFree', 'aria-checked')).toBe('true');
  await open.page.click('#pubGo');
  await text('#pubDoneNote').toContain('Online play is on (Free Server).');
  expect(open.callsOf('mpPlan')).toMatchObject([[{ plan: 'free' }]]);
});
