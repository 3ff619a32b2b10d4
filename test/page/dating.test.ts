/*
 * Runs the dating part in a page the size of a phone, with its requests handed to a function in
 * the test. Two tests put the local server behind it, with people who act through the same
 * requests; the others use replies() to script answers the server would rarely give, such as
 * refusals and lost ones. open() wires this up and records each request, so a test can compare
 * what is on the screen with what was sent. The server and the browser are shared by all tests,
 * while each opens and closes its own page.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type LocalServer, localServer } from '../server/local-server';
import { grownUp, type Person, teen } from '../server/people';
import { type PageBrowser, startPageBrowser } from './page';
import { type Ask, replies } from './social-panel';

declare const window: {
  BvlDating: { open(options: object): Promise<void>; refresh(): void };
  BvlCall: { init(options: object): void };
  askDating(path: string, options?: object): Promise<unknown>;
  told: unknown[];
};

let server: LocalServer;
let browser: PageBrowser;
beforeAll(async () => {
  [server, browser] = await Promise.all([localServer(), startPageBrowser()]);
});
// The question marks matter when the start fails: whatever did not come up is then still
// undefined.
afterAll(() => Promise.all([server?.close(), browser?.closePages()]));

/** A phone's page with the dating part open, as its host opens it. */
async function open(ask: Ask) {
  const { page, problems } = await browser.open(undefined, { size: { width: 390, height: 800 } });
  const asked: [request: string, body?: Record<string, unknown>][] = [];
  // Calls cross from the page into the test here, so `ask` runs beside the test's own variables
  // and can answer differently from one request to the next.
  await page.exposeFunction(
    'askDating',
    async (path: string, { method = 'GET', body }: { method?: string; body?: object } = {}) => {
      asked.push([`${method} ${path}`, body as Record<string, unknown>]);
      const { status, j } = await ask(`${method} ${path}`, body);
      // The page gets the same shape from either kind of server; 429 and 500 both arrive with ok
      // false.
      return { ok: status < 400, status, j };
    },
  );
  await page.evaluate(() => {
    window.told = [];
    // Calls share the same way to the server, so one that starts in the dating part is recorded
    // and answered like the rest.
    window.BvlCall.init({ call: window.askDating, phone: true });
    const onClose = () => window.told.push('closed');
    // Returning the promise makes evaluate wait until opening has finished, so a test may check
    // right away whether it closed again.
    return window.BvlDating.open({ call: window.askDating, onClose });
  });
  // Looks inside the dating part alone, as the call dialog has buttons of its own, and by exact
  // name, so "Block" does not also find "🚫 Block".
  const button = (name: string) => page.locator('.vd').getByRole('button', { name, exact: true });
  return { page, problems, asked, button, told: () => page.evaluate(() => window.told) };
}

/** Draws the top card this far to the side. */
async function drag({ page }: Awaited<ReturnType<typeof open>>, dx: number): Promise<void> {
  // The last child is painted over the others, so it is the card on top.
  const top = page.locator('.vd-stack > :last-child');
  // It may still spring back from the last time.
  await top.evaluate((it) => Promise.all(it.getAnimations().map(({ finished }) => finished)));
  const name = (await top.locator('h2').boundingBox())!;
  // 195 is the middle of the 390 pixels; the height is taken from the name, which keeps the grip
  // off the buttons and photos.
  const [x, y] = [195, name.y + 5];
  await page.mouse.move(x, y);
  await page.mouse.down();
  // Several small moves, as a finger would make, instead of one jump.
  await page.mouse.move(x + dx, y, { steps: 3 });
  await page.mouse.up();
}

const card = (id: string, photos: string[] = []) => ({
  id,
  name: `Sam${id}`,
  age: 30,
  area: '',
  bio: '',
  interests: [],
  avatar: {},
  photos,
});
/**
 * An active profile, so that the page goes straight to the deck and does not ask for a profile
 * first.
 */
const ME = { profile: { name: 'Eve', status: 'active', interests: [], avatar: {} }, limits: {} };

test('a new grown-up makes a profile, meets somebody, writes and calls', async () => {
  const sam: Person = await grownUp(server, 'sam_builds');
  const profile = { name: 'Sam', area: 'Vancouver', interests: [], avatar: {} };
  // Done before Eve's page opens, so that he is in the first deck she gets.
  await sam('PUT /social/dating/profile', profile);
  const eve = await open(await grownUp(server, 'eve_builds'));
  const { page, button } = eve;
  await page.getByText('Make your dating profile').waitFor();
  expect(await page.getByLabel('Dating sections').count()).toBe(0);
  await page.getByLabel('Name', { exact: true }).fill('Eve');
  await button('Start Dating').click();
  await page.getByText('Sam, 18+').waitFor();
  expect(await page.getByLabel('Dating sections').getByRole('button').count()).toBe(3);

  const [eves] = (await sam('GET /social/dating/deck')).j.cards;
  // Sam likes first, which makes Eve's own swipe the one that completes the match.
  await sam('POST /social/dating/swipe', { id: eves.id, like: true });
  // One pixel more than the 90 that still let a card spring back.
  await drag(eve, 91);
  await page.getByText('It’s a match!').waitFor();
  await button('💬 Say hi').click();
  await page.getByText('Say hi to Sam 👋').waitFor();
  await page.getByPlaceholder('Message Sam').fill('Hi Sam!');
  const [match] = (await sam('GET /social/dating/matches')).j.matches;
  // Sent while Eve's words are still in the field: the server has his message first, but her page
  // does not show it yet.
  await sam(`POST /social/dating/matches/${match.id}/messages`, { text: 'Hi Eve!' });
  await page.keyboard.press('Enter');
  // Written before the own one, and asked for after it.
  const message = page.locator('.vd-msg > p');
  await message.getByText('Hi Eve!').waitFor();
  expect(await message.allTextContents()).toEqual(['Hi Eve!', 'Hi Sam!']);

  // A call lies over the dating part, in both directions.
  const calls = page.locator('#bvlCall');
  await button('Video date with Sam').click();
  await calls.getByText('Ringing…').waitFor();
  // Read as Sam, so `other` is the one who calls him: Eve.
  const { call } = (await sam('GET /social/calls/incoming')).j;
  expect(call).toMatchObject({ video: true, dating: true, other: { name: 'Eve' } });
  await sam(`POST /social/calls/${call.id}/decline`);
  await calls.getByText('Sam can’t talk right now.').waitFor();
  await calls.getByRole('button', { name: 'OK' }).click();
  await sam('POST /social/calls/start', { match: match.id });
  // The loose name finds the button that opens the question, the exact one below the button that
  // confirms it.
  await calls.getByRole('button', { name: 'Block' }).click();
  await calls.getByRole('button', { name: 'Block', exact: true }).click();
  await calls.getByText('Sam is blocked.').waitFor();
  await calls.getByRole('button', { name: 'OK' }).click();
  // The block was made in the call dialog, yet the list of matches behind it must lose Sam too.
  await page.getByText('No matches yet.').waitFor();
  await page.keyboard.press('Escape');
  await expect.poll(eve.told).toContain('closed');
  expect(eve.problems).toEqual([]);
  await page.close();
});

test('it closes at once, without a word, for who is no confirmed grown-up', async () => {
  const { page, told, asked } = await open(await teen(server, 'tom'));
  // No polling is needed, since open() has already waited for the dating part to finish opening.
  expect(await told()).toEqual(['closed']);
  expect(await page.locator('.vd').isVisible()).toBe(false);
  // A refresh after closing must send nothing: the single question about the own profile stays the
  // only request.
  await page.evaluate(() => window.BvlDating.refresh());
  expect(asked).toEqual([['GET /social/dating/me', undefined]]);
  await page.close();
});

test('a card comes back after too many, and a deck that runs out is filled with others only', async () => {
  // One deck for each request. The second repeats Sam2, who must not turn up twice, and the empty
  // one says that nobody is left.
  const decks = [[card('1'), card('2')], [card('2'), card('3')], []];
  // Read at the moment of each swipe, so changing it later changes the answers that follow.
  let status = 429;
  const dating = await open(
    replies({
      'GET /social/dating/me': ME,
      'GET /social/dating/deck': () => ({ cards: decks.shift() }),
      'POST /social/dating/swipe': () => ({ status, error: 'Take a break.' }),
    }),
  );
  const { page, asked, button } = dating;
  const top = () => page.locator('.vd-stack > :last-child h2').textContent();
  const swipes = () =>
    asked.filter(([request]) => request.endsWith('swipe')).map(([, body]) => body);
  await page.getByText('Sam1, 30').waitFor();
  // Ninety pixels to either side are too few, so no swipe is sent; 91 to the left counts as a no.
  await drag(dating, 90);
  await drag(dating, -90);
  expect(swipes()).toEqual([]);
  await drag(dating, -91);
  await page.getByText('Take a break.').waitFor();
  // After a 429 the swipe did not count, so Sam1 lies on top again although the request went out.
  expect([await top(), swipes()]).toEqual(['Sam1, 30', [{ id: '1', like: false }]]);
  // Any card would come back if every refusal were treated like 429. With 500 the deck goes on:
  // Sam1 gives way to Sam2, and Sam2 to Sam3.
  status = 500;
  for (const next of ['Sam2, 30', 'Sam3, 30']) {
    await button('Like').click();
    await expect.poll(top).toBe(next);
  }
  await button('Like').click();
  await page.getByText('You’ve seen everyone for now.').waitFor();
  await page.close();
});

test('a report names the photo that shows, and only a block takes the card away', async () => {
  const { page, asked, button } = await open(
    replies({
      'GET /social/dating/me': ME,
      'GET /social/dating/deck': { cards: [card('1', ['a', 'b']), card('2')] },
      'POST /social/dating/report': { text: 'Thanks.' },
    }),
  );
  const report = async (isBlocked: boolean) => {
    // Each card in the stack has this button; the last one belongs to the card on top.
    await button('⚑ Report').last().click();
    await page.getByLabel('Also block (permanent)').setChecked(isBlocked);
    await button('Send report').click();
    await page.getByText('Thanks.').last().waitFor();
    // The newest report, since the test sends two of them.
    return asked.findLast(([request]) => request.endsWith('report'))![1];
  };
  // Going back from the first photo wraps round to the last, so "b" shows; going on from there
  // wraps to "a" again.
  await button('Previous photo').click();
  expect(await report(false)).toMatchObject({ id: '1', where: 'card', photo: 'b', block: false });
  await button('Next photo').click();
  expect(await report(true)).toMatchObject({ id: '1', photo: 'a', block: true });
  // The first report left Sam1 in place, so it is the block that takes the card away.
  await expect.poll(() => page.locator('.vd-stack h2').allTextContents()).toEqual(['Sam2, 30']);
  // A question is what Escape closes first.
  await button('🚫 Block').click();
  await page.keyboard.press('Escape');
  expect(await page.getByText('Block Sam2?').count()).toBe(0);
  expect(await page.locator('.vd').isVisible()).toBe(true);
  await page.close();
});

test('a photo is sent as a JPEG on white, no larger than it was', async () => {
  const photo = { id: 'a', main: true, status: 'waiting' };
  const { page, asked, button } = await open(
    replies({
      'GET /social/dating/me': ME,
      'GET /social/dating/deck': { cards: [] },
      'GET /social/dating/photos': { photos: [], max: 1 },
      'POST /social/dating/photos': { photo, photos: [photo], text: 'Got it!' },
    }),
  );
  await button('My profile').click();
  await button('Add your first photo').waitFor();
  const clear = await page.evaluate(() => {
    // A canvas that nobody has drawn on is fully transparent, which shows what becomes of clear
    // pixels.
    const canvas = Object.assign(document.createElement('canvas'), { width: 30, height: 20 });
    return canvas.toDataURL().split(',')[1]!;
  });
  const choose = (mimeType: string, buffer: Buffer) =>
    page.locator('.vd input[type=file]').setInputFiles({ name: 'me', mimeType, buffer });
  // Claims to be a PNG but cannot be read as a picture, so the message has to come from trying to
  // open it.
  await choose('image/png', Buffer.from('no picture'));
  await page.getByText('That photo didn’t work. Try a different one.').waitFor();
  await choose('image/png', Buffer.from(clear, 'base64'));
  await page.getByText('Got it!').waitFor();
  await page.getByText('⏳ Being checked').waitFor();
  // The server allows one photo, and one that waits for its check already fills that place.
  expect(await button('Add photo').count()).toBe(0);
  const sent = String(
    asked.find(([request]) => request === 'POST /social/dating/photos')![1]!.image,
  );
  const seen = await page.evaluate(async (address) => {
    const picture = Object.assign(new Image(), { src: address });
    // Width, height and pixels can be relied on only once the picture is decoded.
    await picture.decode();
    const paper = document.createElement('canvas').getContext('2d')!;
    paper.drawImage(picture, 0, 0);
    return [picture.width, picture.height, ...paper.getImageData(5, 5, 1, 1).data];
  }, sent);
  // JPEG knows no transparency, and a browser turns clear pixels black unless something is painted
  // under them. 255 four times is solid white, and 30 by 20 is the size that was chosen.
  expect([sent.slice(0, 15), seen]).toEqual(['data:image/jpeg', [30, 20, 255, 255, 255, 255]]);
  await page.close();
});

test('the newest message of a match stays in sight above the keyboard, and who reads further up stays there', async () => {
  const message = (id: number, mine = false) => ({ id, mine, text: `Message ${id}`, at: 1 });
  // Ids 1 to 30, far more than fit on the screen. The answer hands out this same array, so a
  // message pushed later arrives with the next request.
  const messages = Array.from({ length: 30 }, (_, at) => message(at + 1));
  const { page, button } = await open(
    replies({
      'GET /social/dating/me': ME,
      'GET /social/dating/deck': { cards: [] },
      'GET /social/dating/matches': { matches: [{ id: '1', other: card('1'), at: 1 }] },
      'GET /social/dating/matches/1/messages': () => ({ messages }),
      'POST /social/dating/matches/1/messages': { message: message(32, true) },
    }),
  );
  await button('Matches').click();
  await page.getByText('New match').click();
  await page.getByText('Message 30').waitFor();
  // Going from 800 to 430 pixels in height is what an opening keyboard does to the page.
  await page.setViewportSize({ width: 390, height: 430 });
  const isSeen = (text: string) =>
    page.getByText(text, { exact: true }).evaluate((it) => {
      const [bubble, main] = [it, it.closest('.vd-scroll')!].map((each) =>
        each.getBoundingClientRect(),
      );
      // Compares lower edges only: the bubble is in sight when it does not reach below the
      // scrolling area.
      return bubble!.bottom <= main!.bottom;
    });
  await expect.poll(() => isSeen('Message 30')).toBe(true);
  const list = page.locator('.vd-scroll');
  await list.evaluate((it) => it.scrollTo(0, 0));
  messages.push(message(31));
  // An element that is scrolled out of view still counts as visible here, so this waits for the
  // message to arrive without moving the list.
  await page.getByText('Message 31').waitFor();
  // Still at the very top: a message from the other person must not pull the reader down.
  expect(await list.evaluate((it) => it.scrollTop)).toBe(0);
  await button('⬇ New messages').click();
  await expect.poll(() => isSeen('Message 31')).toBe(true);
  // Scrolled up once more, because an own message, unlike one from the match, does bring the list
  // down to it.
  await list.evaluate((it) => it.scrollTo(0, 0));
  await page.getByPlaceholder('Message Sam1').fill('Hi');
  await page.keyboard.press('Enter');
  await expect.poll(() => isSeen('Message 32')).toBe(true);
  await page.close();
});

test('a message to a match whose answer is lost on the way goes from the field once it shows', async () => {
  // Has the same text as the message sent below, so a page that compared texts alone would take
  // this old one for the new.
  const messages = [{ id: 1, mine: true, text: 'Hi', at: 1 }];
  const { page, button, asked } = await open(
    replies({
      'GET /social/dating/me': ME,
      'GET /social/dating/deck': { cards: [] },
      'GET /social/dating/matches': { matches: [{ id: '1', other: card('1'), at: 1 }] },
      'GET /social/dating/matches/1/messages': () => ({ messages }),
      'POST /social/dating/matches/1/messages': (body) => {
        // The server keeps the message and then answers 504, as when the answer is lost after the
        // work was done.
        messages.push({ id: 2, mine: true, text: String(body?.text), at: 2 });
        return { status: 504, error: 'No answer.' };
      },
    }),
  );
  await button('Matches').click();
  await page.getByText('New match').click();
  await page.locator('.vd-msg').waitFor();
  const field = page.getByPlaceholder('Message Sam1');
  await field.fill('Hi');
  await page.keyboard.press('Enter');
  // Typed straight after sending, so the field may hold "Hi again". Once message 2 shows in the
  // list, the sent "Hi" is taken off and " again" stays.
  await page.keyboard.type(' again');
  await expect.poll(() => field.inputValue()).toBe(' again');
  expect(await page.locator('.vd-msg > p').allTextContents()).toEqual(['Hi', 'Hi']);
  expect(await page.getByText('No answer.').count()).toBe(0);
  // The message was found in the list, so it must not be sent a second time.
  expect(asked.filter(([request]) => request.startsWith('POST'))).toHaveLength(1);
  await page.close();
});
