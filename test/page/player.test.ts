import type { Route } from 'playwright-core';
import { expect, test } from 'vitest';
import type { BvlCall as Calls } from '../../src/renderer/calls';
import type { MiniPlayer } from '../../src/renderer/player';
import type { BvlMediaCache as MediaCache } from '../../src/renderer/social';
import { standInForYouTube, type YouTubeOptions } from '../helpers/youtube';
import { recordClip } from './media';
import type { Host } from './page';
import { type OpenPage, usePages } from './use-pages';

/**
 * These three exist as globals in the page, not in the test process. The declarations give types
 * to the callbacks that `evaluate` sends over; used outside such a callback, the names would throw
 * a ReferenceError.
 */
declare const BvlMini: MiniPlayer;
declare const BvlMediaCache: typeof MediaCache;
declare const BvlCall: typeof Calls;

const openPage = usePages();
let open: OpenPage;

async function openWith(youTube: YouTubeOptions = {}, host: Partial<Host> = {}): Promise<void> {
  open = await openPage({}, host);
  await standInForYouTube(open.page, youTube);
}

/**
 * Eleven characters is the length of a YouTube id. One repeated letter for each makes them easy to
 * tell apart in the log and in a frame's address.
 */
const A = 'aaaaaaaaaaa';
const B = 'bbbbbbbbbbb';
const C = 'ccccccccccc';

/**
 * Songs here can be very short, so it looks every 20 ms, more often than vitest does by default,
 * to catch states that soon pass.
 */
const poll = <T>(read: () => T) => expect.poll(read, { interval: 20 });
/**
 * What comes back is a copy made at that moment. Call it again for news; a kept result does not
 * change with the player.
 */
const state = () => open.page.evaluate(() => BvlMini.state);
/**
 * Only the fields named in `wanted` are compared, so a test says just what it cares about.
 */
const until = (wanted: object) => poll(state).toMatchObject(wanted);
/** YouTube still names the state of the song before for a moment: what counts is what it said since. */
const playing = async (index: number) => {
  await until({ index, paused: false, ytState: 1 });
  const since = async () => {
    const { log } = await state();
    // With a log of `go:0…`, `state:1`, `go:1…` this leaves only `go:1…`, so the old `state:1`
    // does not count and the poll waits for a new one.
    return log.slice(log.findLastIndex((entry) => entry.startsWith('go:')));
  };
  await poll(since).toContain('state:1');
};
/**
 * `evaluate` hands over a single argument, so ids and index travel as one tuple; `as const` keeps
 * their two types apart.
 */
const play = (ids: string[], at = 0) =>
  open.page.evaluate(([all, i]) => BvlMini.play(all, i), [ids, at] as const);
/**
 * Without `exact`, "Play" would also match "Close the player" and "Make the player smaller", and
 * Playwright refuses a click that fits several elements.
 */
const press = (name: string) =>
  open.page.locator('#bvlMini').getByRole('button', { name, exact: true }).click();
const notice = () => open.page.locator('#bvlMini [role=status]').textContent();
const box = async () => (await open.page.locator('#bvlMini').boundingBox())!;

const UNREACHED = 'YouTube does not answer. Check the internet. Tap ▶ to try again.';

test('goes through its queue, and from its end starts again', async () => {
  // The songs are short and play begins at the last of two, so the end of the queue comes after a
  // single song.
  await openWith({ length: 0.2 });
  await play([A, B], 1);
  await until({ index: 1, ended: true, paused: true });
  expect(await notice()).toBe('That’s the end of the playlist! Tap ▶ to play it again.');
  await press('Play');
  await until({ index: 1, ended: true });
  // Index 1 and `ended` were already true before the press. Play had started at 1, so an entry for
  // index 0 is the proof that it went round from the front.
  expect((await state()).log).toEqual(expect.arrayContaining([`go:0:youtube:${A}`]));

  // One song again and again, until the player wants the next one.
  await open.page.evaluate(() => BvlMini.repeat('one'));
  await press('Play');
  const rounds = async () => (await state()).log.filter((entry) => entry.startsWith('go:0')).length;
  // One `go:0` is left from the round before and the press may account for another, so more than
  // three takes real repeats.
  await poll(rounds).toBeGreaterThan(3);
  await press('Next video');
  await until({ index: 1 });
  expect(await open.page.evaluate(() => localStorage.getItem('bvl.music.v1'))).toBe(
    '{"shuffle":false,"repeat":"one"}',
  );
});

test('skips what cannot play, and gives up when nothing can', async () => {
  await openWith({ errors: { [A]: 150, [B]: 150, [C]: 150 } });
  const long = 'A song with a title of forty-five characters!';
  // The notices replace one another quickly, so they are collected inside the page, and the
  // observer must be there before play starts. A text equal to the last one is dropped: three
  // skipped songs with the same title leave one entry.
  await open.page.evaluate(() => {
    const all: string[] = [];
    Object.assign(window, { notices: all });
    new MutationObserver(() => {
      const text = document.querySelector('#bvlMini [role=status]')?.textContent;
      if (text && text !== all.at(-1)) all.push(text);
    }).observe(document.body, { childList: true, subtree: true });
  });
  await open.page.evaluate(
    ([ids, title]) => BvlMini.play(ids.map((id) => ({ source: 'youtube', id, title }))),
    [[A, B, C], long] as const,
  );
  await until({ on: true, ended: true, paused: true });
  // The title has 45 characters. The first 39 and the ellipsis make 40, so the notice ends in
  // “…forty-five chara…”.
  const skipped = `Skipped “${long.slice(0, 39)}…”: it can’t play here.`;
  expect(
    await open.page.evaluate(() => (window as unknown as { notices: string[] }).notices),
  ).toEqual([
    skipped,
    'None of these videos can play right now. They may have been deleted or made private.',
  ]);
  expect((await state()).log.filter((entry) => entry.startsWith('skip'))).toEqual([
    'skip:0:yt150',
    'skip:1:yt150',
    'skip:2:yt150',
  ]);
});

test('shuffled, a queue starts anywhere and plays each video once', async () => {
  await openWith();
  const orders = await open.page.evaluate(() => {
    const ids = Array.from({ length: 12 }, (_, n) => `video-${n}-aaa`);
    // The first call turns shuffle on; the second passes no options, which shows that the setting
    // outlives the queue it was given with.
    BvlMini.play(ids, 3, null, { shuffle: true });
    const fresh = BvlMini.state;
    BvlMini.play(ids, 3);
    return [fresh, BvlMini.state];
  });
  for (const { order, index } of orders) {
    expect(order[0]).toBe(index);
    // Sorted, the order must read 0 to 11: no video is missing and none comes twice. An order of
    // 2, 0, 1 would pass for three videos, 2, 0, 2 would not.
    expect(order.toSorted((a, b) => a - b)).toEqual([...order.keys()]);
  }
  // Two fair shuffles of twelve agree so rarely that this does not fail by chance. With three
  // videos it often would.
  expect(orders[0]!.order).not.toEqual(orders[1]!.order);
  expect(orders[1]).toMatchObject({ index: 3, shuffle: true });
});

test('own videos and those of YouTube take turns in one queue', async () => {
  await openWith();
  const { page } = open;
  const clip = await recordClip(page, { width: 320, height: 240, colors: ['red'] });
  // A Buffer does not arrive in the page as bytes, so the clip travels as base64 text and is
  // turned back there, one character code for each byte.
  await page.evaluate(
    ([bytes, id]) => {
      const video = new Blob([Uint8Array.from(atob(bytes), (c) => c.charCodeAt(0))]);
      const load = async () => URL.createObjectURL(video);
      const own = { source: 'vellumo', title: 'Mine' } as const;
      // Two of the five cannot play: index 1 is marked `ok: false` and is logged as `gone`, index
      // 2 loads nothing and is logged as `vl`. The queue has to pass both by itself to reach the
      // YouTube video at index 3.
      BvlMini.play([
        { ...own, id: '1', load },
        { ...own, id: '2', load, ok: false },
        { ...own, id: '3', load: async () => null },
        { source: 'youtube', id, title: 'Theirs' },
        { ...own, id: '5', load },
      ]);
    },
    [clip.toString('base64'), A] as const,
  );
  await until({ id: '1', paused: false, ended: false });
  await playing(3);
  expect((await state()).log).toEqual(expect.arrayContaining(['skip:1:gone', 'skip:2:vl']));
  expect(await page.locator('#bvlMini video').isVisible()).toBe(false);
  await press('Next video');
  // Once an own video is on, `ytState` has to be back at -1 and not stay at what YouTube's frame
  // said last.
  await until({ index: 4, ended: true, ytState: -1 });

  // Whoever passes over several gets the one where they stop, also while the first never comes.
  await page.evaluate(async (bytes) => {
    const cache = BvlMediaCache.createVideoCache();
    const video = new Blob([Uint8Array.from(atob(bytes), (c) => c.charCodeAt(0))]);
    const own = (id: string) => ({
      source: 'vellumo' as const,
      id,
      title: id,
      // Video 1 never finishes loading, and the others come at once. All of them go through the
      // same cache, so a load that hangs must not hold up those behind it.
      load: () => cache.get(id, async () => (id === '1' ? new Promise(() => {}) : video)),
    });
    BvlMini.play([...'12345'].map(own));
    // One frame passes before the first `next()`. The three calls then follow each other without a
    // pause, from index 0 to index 3, which is video 4.
    await new Promise(requestAnimationFrame);
    for (const _ of [1, 2, 3]) BvlMini.next();
  }, clip.toString('base64'));
  await poll(async () => (await state()).time).toBeGreaterThan(0);
  expect((await state()).log.join()).not.toContain('skip');
});

test('without YouTube’s script its frame obeys messages, and only its own are heard', async () => {
  await openWith({ script: 'blocked' });
  const { page } = open;
  // Emptied in place, so the `ERR_FAILED` found at the end was noted after this point.
  open.problems.length = 0;
  await play([A, B]);
  await playing(0);
  expect(await state()).toMatchObject({ player: 'embed', total: 2 });

  await page.evaluate(() => {
    const message = JSON.stringify({ event: 'onError', info: 150 });
    window.postMessage(message, '*');
    const origin = 'https://www.youtube-nocookie.com';
    const elsewhere = document.body.appendChild(document.createElement('iframe'));
    const ours = document.querySelector<HTMLIFrameElement>('#bvlMini iframe')!.contentWindow;
    // Each of these two is wrong in one thing only: the first has the right origin but comes from
    // another frame, the second has the right frame but a foreign origin. `postMessage` cannot
    // pretend either, so the events are built by hand. Had one been heard, the log would show an
    // error.
    for (const init of [
      { data: message, origin, source: elsewhere.contentWindow },
      { data: message, origin: 'https://elsewhere.example', source: ours },
    ]) {
      window.dispatchEvent(new MessageEvent('message', init));
    }
  });
  await press('Pause');
  await until({ index: 0, paused: true, ytState: 2 });
  expect((await state()).log.join()).not.toContain('error');

  // It waits with the next one, and a new player asks for no script again.
  await press('Next video');
  await poll(() => page.locator('#bvlMini iframe').getAttribute('src')).toContain(B);
  expect(await state()).toMatchObject({ index: 1, paused: true });
  await press('Close the player');
  await play([C]);
  await playing(0);
  expect((await state()).player).toBe('embed');
  expect(open.problems.splice(0).join()).toContain('ERR_FAILED');
});

test('a script that never gets ready makes room for the frame', async () => {
  await openWith({ script: 'silent' }, { clock: true });
  const { clock } = open.page;
  await open.stopClock();
  await play([A]);
  // The clock stands still and moves only by `runFor`, so a wait of 7.1 seconds passes at once. By
  // then the player has given up on the script, and the frame comes only in the step after.
  await clock.runFor(7100);
  expect(await state()).toMatchObject({ paused: true, player: null });
  expect(await notice()).toBe(UNREACHED);
  await clock.runFor(5000);
  await poll(async () => (await state()).player).toBe('embed');
  // Nobody may have looked until now.
  await clock.runFor(5000);
  expect(await notice()).toBe(UNREACHED);
  // From here on the test polls the player, and polling does not move a stopped clock, so it has
  // to run by itself again.
  await clock.resume();
  await press('Play');
  await playing(0);
  expect(await notice()).toBe('');
});

test('without internet ▶ says that nothing plays, and plays once it is back', async () => {
  await openWith({}, { clock: true });
  const { page } = open;
  const frames = 'https://www.youtube-nocookie.com/embed/**';
  const abort = (route: Route) => route.abort();
  // Playwright asks the newest route first, so this one wins over those set earlier. Keeping
  // `abort` in a constant lets `unroute` take away exactly this handler.
  await page.route(frames, abort);
  await open.stopClock();
  await play([A]);
  await page.clock.runFor(7100);
  await press('Play');
  expect(await notice()).toBe('');
  await page.clock.runFor(7100);
  expect(await notice()).toBe(UNREACHED);
  await page.unroute(frames, abort);
  await page.clock.resume();
  await press('Play');
  await playing(0);
});

test('stands over its place while all of that can be seen, else in its corner', async () => {
  await openWith({}, { size: { width: 1000, height: 700 } });
  const { page } = open;
  await page.evaluate((id) => {
    const panel = document.createElement('div');
    panel.id = 'panel';
    panel.style.cssText =
      'position:fixed;left:20px;top:60px;width:500px;height:500px;overflow:auto';
    // The panel reaches from 60 to 560 and the slot starts 80 below its top, at 140, and ends at
    // 500. Scrolled by 40 it starts at 100 and is whole; scrolled by 100 it starts at 40, above
    // the panel's edge but still inside the window. The 900 below it give room to scroll.
    panel.innerHTML = '<div id="slot" style="height:360px;margin:80px 0 900px"></div>';
    document.body.append(panel);
    BvlMini.play([id], 0, document.getElementById('slot'));
  }, A);
  const slot = () => page.locator('#slot').boundingBox();
  const scroll = (top: number) =>
    page.evaluate((to) => document.getElementById('panel')!.scrollTo(0, to), top);
  const video = async () => (await page.locator('#bvlMini iframe').boundingBox())!;

  await playing(0);
  await until({ mode: 'big' });
  expect(await box()).toEqual(await slot());
  await scroll(40);
  await poll(async () => (await box()).y).toBe((await slot())!.y);
  // The panel's own edge cuts it off, not the window's.
  await scroll(100);
  await until({ mode: 'mini' });
  // 752 and 240 make 992, which leaves 8 pixels to the right edge of a window 1000 wide.
  expect(await box()).toMatchObject({ x: 752, width: 240 });
  expect((await video()).height).toBeGreaterThanOrEqual(200);

  await scroll(0);
  await until({ mode: 'big' });
  await press('Make the player smaller');
  await until({ mode: 'mini', min: true });
  const { width, height } = await video();
  expect(Math.min(width, height)).toBeGreaterThanOrEqual(200);

  const grip = (await page.locator('#bvlMini .vm-grip').boundingBox())!;
  await page.mouse.move(grip.x + 5, grip.y + 5);
  await page.mouse.down();
  // The drag aims far outside the window. After the window shrinks to 600 by 500 the player must
  // still lie inside it: x is 400, which leaves 200 for its width, and its lower edge is at 500.
  await page.mouse.move(2000, 2000);
  await page.mouse.up();
  await page.setViewportSize({ width: 600, height: 500 });
  await poll(async () => (await box()).x).toBe(400);
  const { y, height: tall } = await box();
  expect(y + tall).toBe(500);
});

test('the last friend of a list can be scrolled out from under it', async () => {
  const friends = ['ann', 'bob', 'cara', 'dan'].map((username) => ({ username, avatar: {} }));
  const access = { age: 'teen', friends: true, messages: true, pokes: true, groups: true };
  const replies: Record<string, object> = {
    '/social/me': { username: 'mia', avatar: {}, access },
    '/social/poll': { access, now: 1 },
    '/social/friends': { friends, incoming: [], outgoing: [], blocked: [] },
  };
  // The query is cut off before the lookup, so a path with parameters finds the same reply. A path
  // that is not listed gets a 404 with an empty object.
  const social = (path: string) => {
    const j = replies[path.replace(/\?.*/, '')];
    return { ok: Boolean(j), status: j ? 200 : 404, j: { ...j } };
  };
  open = await openPage({ social }, { social: true });
  await standInForYouTube(open.page, {});
  await open.page.locator('#spCenter [data-view="friends"]').click();
  const row = open.page.locator('#spCenter .vs-item', { hasText: 'dan' });
  await row.waitFor();
  await play([A]);
  await until({ mode: 'mini' });
  await row.evaluate((it) => it.closest('.vs-body')!.scrollTo(0, 9999));
  // A trial click makes the checks of a real one, also whether something else lies over the
  // button, but does not press it. It fails while the player covers the last row.
  await row.getByRole('button').last().click({ trial: true });
});

test('under a dialog it plays on and cannot be reached; a hidden page, a call and a change of account end it', async () => {
  await openWith();
  const { page } = open;
  await play([A]);
  await playing(0);
  await page.locator('#gear, [aria-label="Settings"]').first().click();
  await page.locator('.overlay:not([hidden])').waitFor();
  const covered = await box();
  // Asks which element is on top at a point 50 pixels inside the player. `dialogs` as the answer
  // means that a click there would not reach the player.
  const top = await page.evaluate(
    ([x, y]) => document.elementFromPoint(x, y)?.closest('#dialogs, #bvlMini')?.id,
    [covered.x + 50, covered.y + 50] as const,
  );
  expect(top).toBe('dialogs');
  const { time } = await state();
  await poll(async () => (await state()).time).toBeGreaterThan(time);

  const hide = (hidden: boolean) =>
    page.evaluate((now) => {
      // `hidden` cannot be assigned, so a property on the document itself shadows it. It must be
      // `configurable`, or the second call could not change it back and would throw.
      Object.defineProperty(document, 'hidden', { value: now, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, hidden);
  await hide(true);
  await until({ paused: true, ytState: 2 });
  await hide(false);
  expect(await state()).toMatchObject({ on: true, paused: true });

  await page.evaluate(() => BvlMini.pause(false));
  await until({ paused: false, ytState: 1 });
  await page.evaluate(() => {
    // The request of this call never gets an answer, so `start` is not awaited: the player has to
    // stop when the call begins, not when somebody picks up.
    BvlCall.init({ call: () => new Promise(() => {}) });
    void BvlCall.start('ann', false);
  });
  await until({ paused: true, ytState: 2 });

  await open.push('onSignedOut');
  await until({ on: false, total: 0 });
  expect(await page.locator('#bvlMini').count()).toBe(0);
});

test('the system shows what plays, its keys work, and the screen stays on', async () => {
  await openWith();
  const { page } = open;
  await page.evaluate(
    (ids) => {
      const keys: Record<string, () => void> = {};
      const locks: WakeLockSentinel[] = [];
      Object.assign(window, { keys, locks });
      const { mediaSession, wakeLock } = navigator;
      // A test cannot press the keys of the system, so the handlers are kept by name and called
      // later. This and the wake lock are replaced before `play`, so that nothing registered by it
      // is missed.
      mediaSession.setActionHandler = (key, press) => {
        keys[key] = press as () => void;
      };
      // Taken off its object, `request` would throw when called, hence the `bind`. The real lock
      // is still asked for and only noted on the way.
      const request = wakeLock.request.bind(wakeLock);
      wakeLock.request = async (type) => {
        const lock = await request(type);
        locks.push(lock);
        return lock;
      };
      const song = { source: 'youtube', channel: 'The Band' } as const;
      const [a, b] = ids as [string, string];
      BvlMini.play([
        { ...song, id: a, title: 'One' },
        { ...song, id: b, title: 'Two' },
      ]);
    },
    [A, B],
  );
  await playing(0);
  const key = (name: string) =>
    page.evaluate(
      (each) => (window as unknown as Record<'keys', Record<string, () => void>>).keys[each]!(),
      name,
    );
  const held = () =>
    page.evaluate(() =>
      (window as unknown as { locks: WakeLockSentinel[] }).locks.map(({ released }) => !released),
    );
  const shown = () =>
    page.evaluate(() => {
      const { metadata, playbackState } = navigator.mediaSession;
      return [metadata?.title, metadata?.artist, metadata?.album, playbackState];
    });

  expect(await shown()).toEqual(['One', 'The Band', 'Vellumo Music', 'playing']);
  await poll(held).toEqual([true]);
  await key('nexttrack');
  await playing(1);
  expect((await shown())[0]).toBe('Two');
  // Between two songs the screen does not go dark.
  expect(await held()).toEqual([true]);
  await key('pause');
  await until({ paused: true, ytState: 2 });
  expect((await shown())[3]).toBe('paused');
  await poll(held).toEqual([false]);
  await key('play');
  await playing(1);
  // One entry for each lock asked for, in that order: the first was released by the pause, and
  // playing again took a second. During the change of song the list stayed at one, so the same
  // lock was kept.
  await poll(held).toEqual([false, true]);
});

test('a game on the same page may have the music low under it', async () => {
  await openWith();
  const { page } = open;
  const answer = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await play([A]);
  await playing(0);
  await page.evaluate(() => BvlMini.gameStart());
  await answer('Yes');
  await until({ mode: 'game', low: true });
  await page.evaluate(() => BvlMini.gameEnd());
  await page.evaluate(() => BvlMini.gameStart());
  await answer('No');
  await until({ paused: true, ytState: 2 });
  await page.evaluate(() => BvlMini.gameEnd());
  await playing(0);
  // The first game turned the music down to 15 and its end back to 100. The second was answered
  // with “No”, which pauses instead, so it adds no entry.
  expect((await state()).log.filter((entry) => entry.startsWith('setVolume'))).toEqual([
    'setVolume:15',
    'setVolume:100',
  ]);
});
