import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Bridge } from '../../src/common/bridge';
import { findBrowser } from '../../src/main/desktop/chromium/find-browser';
import type { BvlCall } from '../../src/renderer/calls';
import { type Application, startApplication } from '../helpers/application';
import { newFolder } from '../helpers/folder';
import { type LocalServer, localServer } from '../server/local-server';
import { befriend, teen } from '../server/people';
import { Player } from './player';

declare const window: { BvlCall: typeof BvlCall; bvl: Bridge; kept: MediaStreamTrack[] };

let server: LocalServer;
let blocking = Promise.resolve();
const apps: Application[] = [];
let ann: Page;
let bob: Page;

beforeAll(async () => {
  server = await localServer({
    async intercept({ path }) {
      if (path === '/social/friends/block') await blocking;
      return undefined;
    },
  });
  // The browser with a camera that shows a clock and a microphone that beeps.
  const BVL_BROWSER = join(newFolder(), 'browser');
  const start = `#!/bin/sh\nexec "${findBrowser()}" --use-fake-device-for-media-stream "$@"\n`;
  writeFileSync(BVL_BROWSER, start, { mode: 0o755 });
  const open = () => startApplication({ server: server.url(), env: { BVL_BROWSER } });
  apps.push(...(await Promise.all([open(), open()])));
  [ann, bob] = apps.map(({ page }) => page) as [Page, Page];
  await Promise.all([new Player(ann).signUp('ann'), new Player(bob).signUp('bob')]);
  const people = [await teen(server, 'ann'), await teen(server, 'bob')] as const;
  await befriend(...people);
  await people[1]('POST /social/messages/ann', { text: 'Call me' });
  await new Player(ann).press('◫ Small panel');
  await ann.locator('#socialMount .vs-chatrow', { hasText: 'bob' }).click();
});
afterAll(async () => {
  await Promise.all(apps.map((app) => app.quit()));
  await server?.close();
});

const callOf = (page: Page) => page.getByRole('dialog', { name: 'Call', exact: true });

/** Keeps what the camera and the microphone give, to see later whether they are off. */
const keepTracks = (page: Page) =>
  page.evaluate(() => {
    window.kept = window.BvlCall.state!.local!.getTracks();
    return window.kept.map(({ kind, readyState }) => `${kind} ${readyState}`).sort();
  });
const tracks = (page: Page) => page.evaluate(() => window.kept.map((track) => track.readyState));

/** How many pictures of the other side have been shown. */
const frames = (page: Page) =>
  page.evaluate(async () => {
    const report = await window.BvlCall.state!.pc!.getStats();
    return Math.max(0, ...[...report.values()].map(({ framesDecoded = 0 }) => framesDecoded));
  });

/** Ann calls Bob, who accepts; what both read then. */
async function talk(start: () => Promise<unknown>, connected: string): Promise<void> {
  await callOf(ann).waitFor({ state: 'hidden' });
  await start();
  await callOf(bob).getByText('is calling you…').waitFor();
  await callOf(bob).getByRole('button', { name: 'Accept' }).click();
  for (const page of [ann, bob]) {
    await callOf(page).getByText(connected, { exact: true }).waitFor();
  }
}

test('two friends at two computers see and hear each other until one hangs up', async () => {
  await talk(() => ann.getByLabel('Video call bob').click(), 'Connected');
  for (const page of [ann, bob]) {
    expect(await keepTracks(page)).toEqual(['audio live', 'video live']);
    const before = await frames(page);
    await expect.poll(() => frames(page)).toBeGreaterThan(before + 5);
    await callOf(page)
      .getByText(/^0:0[2-9]$/)
      .waitFor();
  }
  await callOf(ann).getByRole('button', { name: 'Hang up' }).click();
  await callOf(bob).getByText('Call ended.').waitFor();
  for (const page of [ann, bob]) expect(await tracks(page)).toEqual(['ended', 'ended']);
});

test('who calls without a camera still sees the friend', async () => {
  await ann.evaluate(() => {
    const devices = navigator.mediaDevices;
    const ask = devices.getUserMedia.bind(devices);
    devices.getUserMedia = async (wanted) => {
      if (wanted?.video) throw new DOMException('There is none.', 'NotFoundError');
      return ask(wanted);
    };
  });
  await talk(() => ann.getByLabel('Video call bob').click(), 'Connected');
  await expect.poll(() => frames(ann)).toBeGreaterThan(5);
  await callOf(ann).getByRole('button', { name: 'Hang up' }).click();
  await ann.evaluate(() => {
    Reflect.deleteProperty(navigator.mediaDevices, 'getUserMedia');
  });
});

test('a dating call begins without cameras, and each turns theirs on and off', async () => {
  // No desktop window has such calls: here the video calls of two friends are some.
  for (const page of [ann, bob]) {
    await page.evaluate(() => {
      window.BvlCall.stop();
      window.BvlCall.init({
        async call(path, options) {
          const sent = options?.body as { match?: string } | undefined;
          const friend = { match: undefined, username: sent?.match };
          const body = sent?.match ? { ...sent, ...friend } : sent;
          const reply = await window.bvl.social(path, options && { ...options, body });
          const call = reply.j.call as { video: boolean; dating: boolean } | undefined;
          if (call && path.endsWith('/incoming')) call.dating = call.video;
          return reply;
        },
      });
    });
  }
  await talk(() => ann.evaluate(() => window.BvlCall.startDating('bob', true)), 'Connected');
  for (const page of [ann, bob]) expect(await keepTracks(page)).toEqual(['audio live']);

  const isOff = callOf(bob).getByText('ann’s camera is off');
  await isOff.waitFor();
  await callOf(ann).getByLabel('Turn my camera on').click();
  await isOff.waitFor({ state: 'hidden' });
  await expect.poll(() => frames(bob)).toBeGreaterThan(5);
  expect(await bob.evaluate(() => window.BvlCall.state!.rx.offer)).toBe(1);
  await callOf(ann).getByLabel('Turn my camera off').click();
  await isOff.waitFor();
  await callOf(bob).getByRole('button', { name: 'Hang up' }).click();
  await callOf(ann).getByText('Call ended.').waitFor();
});

test('who blocks the other is off the line at once, however long the server takes', async () => {
  await talk(() => ann.getByLabel('Voice call bob').click(), 'Connected · voice call');
  expect(await keepTracks(bob)).toEqual(['audio live']);
  let unblock = () => {};
  blocking = new Promise((resolve) => {
    unblock = resolve;
  });
  await callOf(bob).getByRole('button', { name: 'Block' }).click();
  await callOf(bob).getByRole('dialog').getByRole('button', { name: 'Block' }).click();
  await callOf(bob).getByText('Call ended.').waitFor();
  expect(await tracks(bob)).toEqual(['ended']);
  await callOf(ann).getByText('The call ended.').waitFor();
  unblock();
  await callOf(bob).getByText('You blocked @ann. The call ended.').waitFor();
});
