import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, expect, test } from 'vitest';
import { events, messages, requests } from '../src/common/bridge';
import { type Application, run, startApplication } from './helpers/application';
import { newFolder } from './helpers/folder';
import { startWebServer } from './helpers/web-server';

const NOWHERE = 'http://127.0.0.1:9';

let app: Application | null = null;
afterEach(async () => {
  await app?.quit();
  app = null;
});

test('a new player makes an account, and nothing lets its secrets out', async () => {
  app = await startApplication();
  const methods = await app.page.evaluate('Object.keys(window.bvl)');
  expect(methods).toEqual(
    expect.arrayContaining([requests, messages, events].flatMap((table) => Object.keys(table))),
  );
  expect(await app.ask((bvl) => bvl.firstRun())).toMatchObject({ show: true, installed: false });

  const made = await app.signUp('mia');
  expect(made).toMatchObject({ ok: true, created: true, username: 'mia' });
  expect(await app.ask((bvl) => bvl.getSettings())).toMatchObject({
    username: 'mia',
    owner: false,
  });
  await app.ask((bvl) => bvl.saveSettings({ maxSteps: 20 }));

  const stored = readFileSync(join(app.userData, 'settings.json'), 'utf8');
  expect(JSON.parse(stored)).toMatchObject({ maxSteps: 20 });
  for (const text of [stored, JSON.stringify(made), app.output()]) {
    expect(text).not.toContain('my secret');
    expect(text).not.toMatch(/"token"|Bearer/);
  }
});

test('the settings name whoever gave a part of the application, with the licence', async () => {
  app = await startApplication();
  await app.ask((bvl) => bvl.firstRunDone());
  await app.page.reload();
  await app.page.click('#gear');
  await app.page.getByText('What others have given').click();
  const engine = app.page.locator('#notices details', { hasText: 'Godot Engine' });
  await engine.locator('summary').click();
  expect(await engine.locator('pre').innerText()).toMatch(
    /Godot Engine contributors[\s\S]*Permission/,
  );
  const { dependencies } = JSON.parse(readFileSync('package.json', 'utf8'));
  const names = await app.page.locator('#notices b').allInnerTexts();
  expect(names).toEqual(expect.arrayContaining(Object.keys(dependencies)));
});

test('the welcome comes back at every start until the player has closed it', async () => {
  const userData = join(newFolder(), 'user-data');
  const welcome = (app: Application) => app.ask((bvl) => bvl.firstRun());
  const first = await startApplication({ userData });
  expect(await welcome(first)).toMatchObject({ show: true });
  await first.quit();

  app = await startApplication({ userData });
  expect(await welcome(app)).toMatchObject({ show: true });
  await app.ask((bvl) => bvl.firstRunDone());
  expect(await welcome(app)).toMatchObject({ show: false });
  expect(existsSync(join(userData, 'welcome-seen.json'))).toBe(true);
});

test('a signal while the window opens ends the start in good order', async () => {
  const userData = newFolder();
  const { child, ended, output } = run({
    BVL_USER_DATA: userData,
    BVL_SERVER_URL: NOWHERE,
    BVL_HEADLESS: '1',
  });
  await expect.poll(() => existsSync(join(userData, 'chromium')), { interval: 5 }).toBe(true);
  child.kill('SIGTERM');
  expect([await ended, output()]).toEqual([0, expect.not.stringContaining('Error')]);
});

test('it goes on when nobody reads its log any more', async () => {
  app = await startApplication({
    settings: { engine: 'roblox' },
    through: ['bash', '-c', 'exec "$@" > >(exec true) 2>&1', 'bash'],
  });
  // By then it has written that it found no Studio.
  const studio = () => app!.ask(async (bvl) => (await bvl.connState()).state);
  await expect.poll(studio).toBe('not-found');
  expect(await studio()).toBe('not-found');
  expect(await app.quit()).toBe(0);
  app = null;
});

test('the window shows while the server takes every request and answers none', async () => {
  const silent = await startWebServer(() => {});
  app = await startApplication({ server: silent.url });
  expect(await app.page.title()).toBe('Vellumo Social');
  await silent.close();
});

test('a second start ends at once and changes no file', async () => {
  app = await startApplication();
  const { userData } = app;
  const own = () =>
    readdirSync(userData)
      .filter((name) => name !== 'chromium' && name !== 'desktop-calls.jsonl')
      .map((name) => [name, statSync(join(userData, name)).mtimeMs]);
  const before = own();
  const second = run({ BVL_USER_DATA: userData, BVL_HEADLESS: '1' });
  expect(await second.ended).toBe(0);
  expect(own()).toEqual(before);
});
