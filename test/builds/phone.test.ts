import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { type Studio, startStudio } from '../studio/studio';

let studio: Studio;
let app: Application;
beforeAll(async () => {
  studio = await startStudio();
  app = await startApplication({
    settings: { engine: 'roblox', lastConnection: { exe: studio.exe, at: 1 } },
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

test('who signs out is off the phone’s list', async () => {
  const { phone } = app.server!;
  expect(await app.ask((bvl) => bvl.remoteStatus())).toMatchObject({ on: true, linked: true });
  await app.ask((bvl) => bvl.signOut());
  expect(phone.computers('mia')).toEqual([]);
  expect(await app.ask((bvl) => bvl.remoteStatus())).toMatchObject({ on: false, enabled: false });
});
