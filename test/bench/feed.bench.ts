/*
 * Measures the feed in a real browser page: the time from press to posts, dropped frames while
 * scrolling, and memory. Replies are built here beforehand and placed in the page by a script that
 * stands before the bridge, so calls for them do not leave the page. Each figure has a counterpart
 * to hold it against, either the same page without posts or a bare page with the same pictures.
 * The functions given to `evaluate` and `addInitScript` are sent to the page as text, so they can
 * use only their arguments and what the page itself has.
 */
import { execFileSync } from 'node:child_process';
import type { Page } from 'playwright-core';
import type { Post } from '../../src/common/social/feed';
import { makePng } from '../helpers/png';
import { type PageBrowser, READY, startPageBrowser } from '../page/page';
import { median, type Report } from './report';

const TIMES = 9;
/**
 * Both the length of one reply and the number of posts waited for. `POSTS` must be a multiple of
 * it, or the last reply would hold ids below 1.
 */
const PAGE = 20;
const POSTS = 300;
/** Every fifth post is a game with a picture: 60 in all. */
const PICTURE_EACH = 5;
const FRAME_MS = 1000 / 60;
const STEP_PX = 60;

const access = { age: 'teen', friends: true, messages: true, pokes: true, groups: true };
/**
 * From the path of a picture to its data URL. It is filled while the replies are built, and the
 * bare page later shows the same ones.
 */
const pictures = new Map<string, string>();

/** How quickly the feed is there, and how smoothly it scrolls when it is long. */
export default async function feed(report: Report): Promise<void> {
  const pages = await startPageBrowser();
  try {
    const without = await openSocial(pages, 0);
    await without.locator('#socialPage .vs-composer').waitFor();
    const noPosts = await memoryOf(without);
    await without.close();

    const page = await openSocial(pages, POSTS);
    const browser = page.context().browser()!;
    // The feed must be out of view before each press, so every round ends on this tab again.
    await page.click('#tabBuild');
    const opened: number[] = [];
    for (let time = 0; time < TIMES; time++) {
      opened.push(await page.evaluate(pressToDrawn, ['#friendsBtn', '.vs-post', PAGE] as const));
      await page.click('#tabBuild');
    }
    const bare = await browser.newPage();
    await bare.setContent('<button>Go</button>');
    await bare.evaluate(() => {
      document.querySelector('button')!.onclick = () =>
        document.body.append(document.createElement('p'));
    });
    // The least that a press can cost here: one added element, looked for in the same way. It is
    // taken once, not as a median.
    const empty = await bare.evaluate(pressToDrawn, ['button', 'p', 1] as const);
    report(`Feed, from the press on Social to ${PAGE} posts`, median(opened), 'ms', 'under 200');
    report('Feed, the same press on an empty page', empty, 'ms');

    await page.click('#friendsBtn');
    // Each press adds one page. With 20 shown it waits for the post at index 39, the 40th; the
    // last of the 14 presses waits for index 299.
    for (let shown = PAGE; shown < POSTS; shown += PAGE) {
      await page.getByRole('button', { name: 'Show more' }).click();
      await page
        .locator('.vs-post')
        .nth(shown + PAGE - 1)
        .waitFor({ state: 'attached' });
    }
    const name = `Feed, ${POSTS} posts with ${POSTS / PICTURE_EACH} pictures`;
    report(
      `${name}, frames dropped while scrolling`,
      await scroll(page, '.vs-body'),
      '%',
      'under 5',
    );
    const long = await memoryOf(page);
    // `memoryOf` takes the largest page process of the whole browser, so this page has to be gone
    // before the bare one is measured.
    await page.close();

    await bare.setContent(
      `<div style="height:700px;overflow:auto">${[...pictures.values()]
        .map((src) => `<img src="${src}" style="display:block;width:600px;margin:0 0 1200px">`)
        .join('')}</div>`,
    );
    const bareDropped = await scroll(bare, 'div');
    report('Feed, a bare page with the same pictures, frames dropped', bareDropped, '%');
    report(`${name}, memory of its page at rest`, long, 'MB');
    report('Feed, memory of the same page without posts', noPosts, 'MB');
    report('Feed, memory of the bare page at rest', await memoryOf(bare), 'MB');
  } finally {
    await pages.close();
  }
}

async function openSocial(pages: PageBrowser, posts: number): Promise<Page> {
  const { page } = await pages.open(READY, { social: true });
  // Such a script takes effect from the next load on, hence the reload of a page that is already
  // open.
  await page.addInitScript(answerInPage, repliesByPath(posts));
  await page.reload();
  await page.locator('#socialPage').waitFor();
  return page;
}

/** Everything that the page asks for, so that the way to this process is not measured. */
function repliesByPath(count: number): Record<string, unknown> {
  const all: Record<string, unknown> = {
    '/social/me': { username: 'mia', display_name: 'Mia', avatar: {}, access },
    '/social/config': { media: false, reactions: [] },
    '/social/poll': { unread: 0, requests: 0, access, now: Date.now() },
    '/social/feed': { posts: [], more: false },
  };
  // Walks from the newest id down. With 300 posts, `/social/feed` gets 300 to 281, `?before=281`
  // gets 280 to 261, and the last page, 20 to 1, says that there is no more. With 0 the loop does
  // not run, and the empty feed above stands.
  for (let last = count; last > 0; last -= PAGE) {
    const posts = Array.from({ length: PAGE }, (_, at) => postOf(last - at));
    const path = last === count ? '/social/feed' : `/social/feed?before=${last + 1}`;
    all[path] = { posts, more: last > PAGE };
    for (const { game } of posts) if (game?.thumb) all[game.thumb] = pictureOf(game.thumb);
  }
  return all;
}

/** Runs in the page before its own scripts, behind the bridge of the test. */
function answerInPage(all: Record<string, unknown>): void {
  // First the exact path, then the path without `?rsince` and what follows it, and for an unknown
  // one an empty object.
  const replyTo = (path: string) => all[path] ?? all[path.replace(/\?rsince.*$/, '')] ?? {};
  const own: Record<string, unknown> = {
    social: async (path: string) => {
      // Something is new each time, or a feed that was open before would only be shown again.
      const news = path === '/social/feed' ? { answered: performance.now() } : {};
      return { ok: true, status: 200, j: { ...Object(replyTo(path)), ...news } };
    },
    socialThumb: async (path: string) => replyTo(path),
  };
  const scope = window as unknown as { bvl: Record<string, unknown> };
  const { bvl } = scope;
  // Names in `own` are answered here; everything else still reaches the test's bridge.
  scope.bvl = new Proxy(bvl, { get: (_bridge, name: string) => own[name] ?? bvl[name] });
}

function postOf(id: number): Post {
  const game = {
    id: `game${id}`,
    title: `Lava Run ${id}`,
    description: 'Run over the lava.',
    badges: [{ kind: 'web', url: 'https://vellumo.example/play/abcdefgh' }],
    thumb: `/g/game${id}/thumb?v=1`,
  };
  const isGame = id % PICTURE_EACH === 0;
  return {
    id,
    at: Date.now(),
    mentions: {},
    photos: [],
    reactions: { love: 3 },
    my_reaction: '',
    kind: isGame ? 'game' : 'text',
    ...(isGame && { game }),
    author: {
      username: 'tom',
      display_name: 'Tom',
      avatar: { c: id % 8, f: id % 16 },
      online: true,
    },
    text: isGame
      ? ''
      : 'My obby has a new level, and it is the hardest so far. '.repeat(1 + (id % 4)),
    comment_count: id % 7,
    mine: false,
    saved: false,
    pinned: false,
    pending: false,
    folder_id: null,
    can_pin: false,
    can_edit: false,
    can_delete: false,
    tagged_me: false,
    privacy: 'friends',
    flair: null,
    genre: null,
    weekly: false,
  } as Post;
}

function pictureOf(path: string): string {
  const known = pictures.get(path);
  if (known) return known;
  const [width, height] = [640, 360];
  // The three bytes repeat over all pixels, which gives one plain colour. Red grows by 4 with each
  // picture, so the 60 of them differ and the last has 236, still within a byte.
  const pixels = Buffer.alloc(width * height * 3, Buffer.from([pictures.size * 4, 120, 200]));
  const picture = `data:image/png;base64,${makePng(width, height, pixels).toString('base64')}`;
  pictures.set(path, picture);
  return picture;
}

/** Runs in the page: from a press until so many things are there and painted. */
function pressToDrawn([button, wanted, count]: readonly [string, string, number]): Promise<number> {
  return new Promise((resolve) => {
    // Those of the last time do not count.
    for (const each of document.querySelectorAll(wanted)) each.remove();
    // Taken after the old elements are removed, so that their removal is not counted.
    const start = performance.now();
    const look = () => {
      const isThere = document.querySelectorAll(wanted).length >= count;
      // When a look inside one frame finds them, the callback of the next frame comes after that
      // frame was drawn.
      if (isThere) requestAnimationFrame(() => resolve(performance.now() - start));
      else requestAnimationFrame(look);
    };
    document.querySelector<HTMLElement>(button)!.click();
    look();
  });
}

/**
 * What a page takes, the largest of its browser, in megabytes. Garbage is collected first, as the browser does
 * by itself some seconds later: when it does would be most of the figure.
 */
async function memoryOf(page: Page): Promise<number> {
  const own = await page.context().newCDPSession(page);
  for (let time = 0; time < 2; time++) await own.send('HeapProfiler.collectGarbage');
  const session = await page.context().browser()!.newBrowserCDPSession();
  const { processInfo } = await session.send('SystemInfo.getProcessInfo');
  // Only the processes that run pages count, not the browser's own or the one for graphics.
  const ids = processInfo.flatMap(({ type, id }) => (type === 'renderer' ? [id] : []));
  // `rss=` prints the sizes without a heading, in kilobytes, so 204,800 becomes 200 MB below.
  const sizes = execFileSync('ps', ['-o', 'rss=', '-p', ids.join()], { encoding: 'utf8' });
  return Math.max(...sizes.trim().split(/\s+/).map(Number)) / 1024;
}

/** Scrolls from top to bottom, and answers how many frames of a hundred were missing. */
function scroll(page: Page, what: string): Promise<number> {
  return page.evaluate(
    ([selector, step, frame]) =>
      new Promise<number>((resolve) => {
        const box = document.querySelector(selector)!;
        box.scrollTop = 0;
        let last = performance.now();
        let [shown, missing] = [0, 0];
        const next = (now: number) => {
          shown++;
          // A gap of 50 ms is three frames of 16.7 ms, so two were missing. Rounding forgives
          // small delays, and the lower bound of 0 covers a first frame stamped before `last`.
          missing += Math.max(0, Math.round((now - last) / frame) - 1);
          last = now;
          const before = box.scrollTop;
          box.scrollTop += step;
          // At the bottom the browser holds `scrollTop` where it is, and that ends the run. With
          // 95 frames shown and 5 missing, the answer is 5. A box that cannot scroll ends at its
          // first frame.
          if (box.scrollTop === before) resolve((missing * 100) / (shown + missing));
          else requestAnimationFrame(next);
        };
        requestAnimationFrame(next);
      }),
    [what, STEP_PX, FRAME_MS] as const,
  );
}
