import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { findBrowser } from '../../src/main/desktop/chromium/find-browser';
import type { BvlCall } from '../../src/renderer/calls';
import { type Application, startApplication } from '../helpers/application';
import { newFolder } from '../helpers/folder';
import { type LocalServer, localServer } from '../server/local-server';
import { befriend, teen } from '../server/people';
import { Player } from './player';

declare const window: { BvlCall: typeof BvlCall; kept: MediaStreamTrack[] };

vi.setConfig({ testTimeout: 120_000 });
const SOON = { timeout: 30_000 };

let server: LocalServer;
let blocking = Promise.resolve();
const apps: Application[] = [];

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
  for (const _ of ['ann', 'bob']) {
    apps.push(await startApplication({ server: server.url(), env: { BVL_BROWSER } }));
  }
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

test('two friends at two computers see and hear each other until one hangs up, or blocks the other', async () => {
  const people = [];
  for (const [at, name] of ['ann', 'bob'].entries()) {
    await new Player(apps[at]!.page).signUp(name);
    people.push(await teen(server, name));
  }
  await befriend(people[0]!, people[1]!);
  await people[1]!('POST /social/messages/ann', { text: 'Call me' });

  const [ann, bob] = apps.map(({ page }) => page) as [Page, Page];
  await new Player(ann).press('◫ Small panel');
  await ann.locator('#socialMount .vs-chatrow', { hasText: 'bob' }).click();
  await ann.getByLabel('Video call bob').click();
  await callOf(ann).getByText('Ringing…').waitFor(SOON);
  await callOf(bob).getByText('is calling you…').waitFor(SOON);
  await callOf(bob).getByRole('button', { name: 'Accept' }).click();

  for (const page of [ann, bob]) {
    await callOf(page).getByText('Connected', { exact: true }).waitFor(SOON);
    expect(await keepTracks(page)).toEqual(['audio live', 'video live']);
  }
  for (const page of [ann, bob]) {
    const before = await frames(page);
    await expect.poll(() => frames(page), SOON).toBeGreaterThan(before + 5);
    await callOf(page)
      .getByText(/^0:0[2-9]$/)
      .waitFor(SOON);
  }

  await callOf(ann).getByRole('button', { name: 'Hang up' }).click();
  await callOf(bob).getByText('Call ended.').waitFor(SOON);
  for (const page of [ann, bob]) expect(await tracks(page)).toEqual(['ended', 'ended']);

  // Once more, by voice. The block takes the server long, the end of the call does not.
  await callOf(ann).waitFor({ state: 'hidden' });
  await ann.getByLabel('Voice call bob').click();
  await callOf(bob).getByRole('button', { name: 'Accept' }).click(SOON);
  await callOf(bob).getByText('Connected · voice call').waitFor(SOON);
  expect(await keepTracks(bob)).toEqual(['audio live']);
  let unblock = () => {};
  blocking = new Promise((resolve) => {
    unblock = resolve;
  });
  await callOf(bob).getByRole('button', { name: 'Block' }).click();
  await callOf(bob).getByRole('dialog').getByRole('button', { name: 'Block' }).click();
  await callOf(bob).getByText('Call ended.').waitFor({ timeout: 1000 });
  expect(await tracks(bob)).toEqual(['ended']);
  await callOf(ann).getByText('The call ended.').waitFor(SOON);
  unblock();
  await callOf(bob).getByText('You blocked @ann. The call ended.').waitFor(SOON);
});
