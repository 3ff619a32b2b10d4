/*
 * Drives the call dialog in a page against a scripted server and a stopped clock, so that a test
 * decides what is answered, when the microphone is granted and how much time goes by. A fresh page
 * is opened before each test and BvlCall is started in it with a fake microphone and a list of
 * toasts. Its requests come back to `server`, which tests change between steps. Most begin with
 * rings(), then move time with pass() and read the outcome from the dialog, the toasts and the
 * addresses asked for.
 */
import { beforeEach, expect, test } from 'vitest';
import type { ServerReply } from '../../src/common/server-reply';
import type { BvlCall } from '../../src/renderer/calls';
import type { OpenPage } from './use-pages';
import { usePages } from './use-pages';

declare const window: {
  BvlCall: typeof BvlCall;
  bvl: { social(path: string, options?: object): Promise<ServerReply> };
  begin(): void;
  toasts: string[];
  camera: { give(): void; given: MediaStreamTrack[] };
};

const openPage = usePages();
const ann = { username: 'ann', display_name: 'Ann', avatar: {} };
const ringing = (id = 'one') => ({
  call: { id, video: false, role: 'callee', other: ann, status: 'ringing', dating: false },
});

let open: OpenPage;
let server: Record<string, unknown>;
/**
 * Matches by the end of the address, because the id of the call stands before words such as /end
 * or /accept.
 */
const asked = (end: string) => open.callsOf('social').filter(([path]) => `${path}`.endsWith(end));
const box = () => open.page.getByRole('dialog', { name: 'Call', exact: true });
const pass = (seconds: number) => open.page.clock.runFor(seconds * 1000);
const toasts = () => open.page.evaluate(() => window.toasts);

/** A server that answers by the last word of the address; a number is a refusal, a function may wait. */
beforeEach(async () => {
  server = { incoming: {}, poll: { call: { status: 'ringing', end_reason: '' }, signals: [] } };
  open = await openPage(
    {
      async social(path) {
        // Looked up at each request, so a changed entry counts from the next one on. `/incoming`
        // finds server.incoming; a word without an entry gets an empty success.
        const answer = server[path.split('/').at(-1)!] ?? {};
        const given = typeof answer === 'function' ? await answer() : answer;
        return typeof given === 'number'
          ? { ok: false, status: given, j: {} }
          : { ok: true, status: 200, j: given };
      },
    },
    { clock: true },
  );
  // From here on the page's timers move only through pass(), which makes the exact waits below
  // possible.
  await open.stopClock();
  await open.page.evaluate(() => {
    window.toasts = [];
    window.camera = { give: () => {}, given: [] };
    navigator.mediaDevices.getUserMedia = async () => {
      // Stands for the open permission question: the promise hangs until a test calls
      // camera.give().
      await new Promise<void>((resolve) => {
        window.camera.give = resolve;
      });
      // Gives a real audio track without any device. The tracks are kept so that a test can see
      // whether they were stopped.
      const { stream } = new AudioContext().createMediaStreamDestination();
      window.camera.given.push(...stream.getTracks());
      return stream;
    };
    window.begin = () =>
      window.BvlCall.init({
        call: (path, options) => window.bvl.social(path, options),
        toast: (text) => void window.toasts.push(text),
      });
    window.begin();
  });
});

async function rings(): Promise<void> {
  server.incoming = ringing();
  await pass(1.6);
  await box().getByText('is calling you…').waitFor();
}

test('the page asks for calls when the server wants it to, within bounds', async () => {
  // Pairs of the wait the server wants, in milliseconds, and the seconds the page then waits: 1000
  // is raised to 2 s, a missing value means 4 s, and 600,000 is cut to 300 s.
  for (const [next, seconds] of [
    [1000, 2],
    [undefined, 4],
    [600_000, 300],
  ] as const) {
    const before = asked('/incoming').length;
    server.incoming = { next };
    await pass(1.5);
    await expect.poll(() => asked('/incoming').length).toBe(before + 1);
    // Brackets the wait from both sides. For 2 s, nothing new may be asked after 1.9 s, and one
    // more request must have gone out after 2.1 s.
    await pass(seconds - 0.1);
    expect(asked('/incoming')).toHaveLength(before + 1);
    await pass(0.2);
    await expect.poll(() => asked('/incoming').length).toBe(before + 2);
    await open.page.evaluate(() => window.begin());
  }
});

test('a call that was answered on another device falls silent here, and goes on there', async () => {
  await rings();
  // Emptied first, so that the same call is not offered here again once the dialog is gone.
  server.incoming = {};
  server.poll = { call: { status: 'active', end_reason: '' }, signals: [] };
  await pass(2);
  await box().waitFor({ state: 'hidden' });
  // An /end from here would hang up on the device that took the call.
  expect(asked('/end')).toEqual([]);
});

test('a call does not ring on for ever without the server, and rings on once that is back', async () => {
  await rings();
  const { poll } = server;
  // Zero is a number, so it becomes a refusal with status 0 instead of an answer about the call.
  server.poll = 0;
  // Fourteen steps of 2 s make 28 s, in which it still rings; the two steps below reach 32 s, so
  // the page gives up in between. Small steps leave room for the answers, which arrive in real
  // time.
  for (let at = 0; at < 28; at += 2) await pass(2);
  expect(await box().getByText('is calling you…').isVisible()).toBe(true);
  for (let at = 0; at < 4; at += 2) await pass(2);
  await box().getByText('Could not connect. Check the internet and try again.').waitFor();
  server.poll = poll;
  await pass(3.1);
  await box().getByText('is calling you…').waitFor();
});

test('a call whose Accept did not arrive rings again', async () => {
  await rings();
  server.accept = 500;
  await box().getByRole('button', { name: 'Accept' }).click();
  // Accepting waits for the microphone, so /accept is not sent, and cannot fail, before this.
  await open.page.evaluate(() => window.camera.give());
  await box().getByText('Could not connect. Check the internet and try again.').waitFor();
  await pass(3.1);
  await box().getByText('is calling you…').waitFor();
});

test('a microphone that is granted when the caller has given up is off at once', async () => {
  await rings();
  await pass(1);
  await box().getByRole('button', { name: 'Accept' }).click();
  // The caller gives up while the permission question is still open.
  server.poll = { call: { status: 'canceled', end_reason: '' }, signals: [] };
  await pass(2);
  await box().getByText('Ann hung up.').waitFor();
  await open.page.evaluate(() => window.camera.give());
  const given = () =>
    open.page.evaluate(() => window.camera.given.map(({ readyState }) => readyState));
  // A track reads "ended" once it has been stopped; "live" here would mean that the microphone
  // stayed on after the call.
  await expect.poll(given).toEqual(['ended']);
  expect(asked('/accept')).toEqual([]);
});

test('what came of a report does not end the next call', async () => {
  await rings();
  await pass(1);
  let answer = (_: object) => {};
  // The report stays unanswered until `answer` is called, while the dialog already shows the end
  // of the call.
  server.report = () =>
    new Promise((resolve) => {
      answer = resolve;
    });
  await box().getByRole('button', { name: 'Report' }).click();
  await box().getByRole('button', { name: 'Send report' }).click();
  await box().getByText('Call ended.').waitFor();
  // The server may still name the call that has just ended here.
  await pass(3.1);
  await expect.poll(() => asked('/incoming').length).toBe(2);
  expect(await box().getByText('Call ended.').isVisible()).toBe(true);
  // A new id makes it another call, which may ring although "one" has just been ended here.
  server.incoming = ringing('two');
  await pass(4.1);
  await box().getByText('is calling you…').waitFor();
  // The late answer may still show its toast, but must leave the dialog of call "two" alone.
  answer({ text: 'Thanks for telling us.' });
  await expect.poll(toasts).toEqual(['Thanks for telling us.']);
  expect(await box().getByText('is calling you…').isVisible()).toBe(true);
});

test('a change of account ends the call, and the next one is asked for at once', async () => {
  await rings();
  server.incoming = {};
  await open.push('onSignedOut');
  await box().waitFor({ state: 'hidden' });
  const before = asked('/incoming').length;
  // Shorter than the usual 4 s between requests, so it proves that asking starts afresh after the
  // sign-out.
  await pass(1.6);
  await expect.poll(() => asked('/incoming').length).toBe(before + 1);
});

test('who types on when a call comes does not accept it', async () => {
  await open.page.getByLabel('What do you want to make?').focus();
  await rings();
  // Keys meant for the prompt are pressed right as the dialog appears, and again a second later.
  // Neither round may press Accept.
  for (const key of ['Space', 'Enter']) await open.page.keyboard.press(key);
  await pass(1);
  for (const key of ['a', 'Space', 'Enter']) await open.page.keyboard.press(key);
  expect(await box().getByRole('button', { name: 'Accept' }).isEnabled()).toBe(true);
  // One Tab leads to Decline, as the request at the end proves, so the keyboard still works on
  // purpose.
  await open.page.keyboard.press('Tab');
  await open.page.keyboard.press('Enter');
  await box().waitFor({ state: 'hidden' });
  await expect.poll(() => asked('/decline').length).toBe(1);
});
