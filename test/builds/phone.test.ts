import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { type Studio, startStudio } from '../studio/studio';

let studio: Studio;
let app: Application;
/** How many more steps of the AI work. */
let stepsLeft = Number.POSITIVE_INFINITY;
beforeAll(async () => {
  studio = await startStudio();
  app = await startApplication({
    settings: { engine: 'roblox', lastConnection: { exe: studio.exe, at: 1 } },
    server: {
      intercept: ({ path }) =>
        path === '/build' && --stepsLeft < 0
          ? { status: 500, json: { error: 'Our AI is busy.' } }
          : undefined,
    },
  });
  await app.signUp('mia');
});
afterAll(async () => {
  await app?.quit();
  await studio?.close();
});

const lines = () => app.page.locator('#lines .line').allTextContents();

test('a Build from the phone is made in the open place, and the phone can follow it', async () => {
  const { phone } = app.server!;
  const prompt = 'a game where a cat jumps over lava';
  const elsewhere = phone.send('mia', { prompt, project_key: 'place-9', project_name: 'Castle' });
  const here = phone.send('mia', { prompt, notes: 'I like cats.' });
  const saved = await app.ask((bvl) => bvl.saveSettings({ phoneRemote: true }));
  expect(saved).toMatchObject({ settings: { phoneRemote: true } });

  await expect.poll(() => phone.job(here)?.status).toBe('done');
  expect(phone.job(here)).toMatchObject({
    progress: { status: expect.any(String), step: expect.any(Number) },
    result: { cancelled: false, result: { ok: true, done: true, stopped: false } },
  });
  await expect
    .poll(lines)
    .toEqual(
      expect.arrayContaining([
        `📱 From your phone: ${prompt}`,
        '📱 The result was sent to your phone.',
      ]),
    );
  expect(await app.ask((bvl) => bvl.undoInfo())).toMatchObject({ count: 1, label: prompt });
  await expect
    .poll(() => phone.job(elsewhere))
    .toMatchObject({
      status: 'waiting',
      waitsFor: 'Open “Castle” in Roblox Studio on your computer to start.',
    });
  const state = () => JSON.parse(phone.computers('mia')[0]!.state!);
  await expect.poll(state).toMatchObject({
    engine: 'roblox',
    studio: true,
    place: { name: expect.any(String) },
    projects: [{ name: expect.any(String) }],
  });
});

test('a Build that broke off says on the phone how it goes on', async () => {
  const { phone } = app.server!;
  stepsLeft = 2;
  const broken = phone.send('mia', { prompt: 'add 3 ghosts that chase me' });
  const text = 'Our AI is busy. Continue Build goes on where it broke off.';
  await expect.poll(() => phone.job(broken)?.result).toMatchObject({ result: { ok: false, text } });
  stepsLeft = Number.POSITIVE_INFINITY;
});

test('who signs out is off the phone’s list', async () => {
  const { phone } = app.server!;
  expect(await app.ask((bvl) => bvl.remoteStatus())).toMatchObject({ on: true, linked: true });
  await app.ask((bvl) => bvl.signOut());
  expect(phone.computers('mia')).toEqual([]);
  expect(await app.ask((bvl) => bvl.remoteStatus())).toMatchObject({ on: false, enabled: false });
});
