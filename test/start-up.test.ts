import { readdirSync, readFileSync, statSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { afterEach, expect, test } from 'vitest';
import { events, messages, requests } from '../src/common/bridge';
import { type Application, run, startApplication } from './application';

let app: Application;
afterEach(() => app.quit());

test('a new player makes an account, and nothing lets its secrets out', async () => {
  app = await startApplication();
  const methods = await app.page.evaluate('Object.keys(window.bvl)');
  expect(methods).toEqual(
    expect.arrayContaining([requests, messages, events].flatMap((table) => Object.keys(table))),
  );
  expect(await app.ask((bvl) => bvl.firstRun())).toMatchObject({ show: true, installed: false });

  const made = await app.ask((bvl) => bvl.createAccount('mia', 'my secret', 'my secret', true));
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

test('the window shows while the server takes every request and answers none', async () => {
  const silent = createServer(() => {}).listen(0, '127.0.0.1');
  await new Promise((resolve) => silent.once('listening', resolve));
  app = await startApplication({
    server: `http://127.0.0.1:${(silent.address() as AddressInfo).port}`,
  });
  expect(await app.page.title()).toBe('Vellumo Social');
  silent.closeAllConnections();
  silent.close();
});

test('a second start ends at once and changes no file', async () => {
  app = await startApplication();
  const own = () =>
    readdirSync(app.userData)
      .filter((name) => name !== 'chromium' && name !== 'desktop-calls.jsonl')
      .map((name) => [name, statSync(join(app.userData, name)).mtimeMs]);
  const before = own();
  const second = run({ BVL_USER_DATA: app.userData, BVL_HEADLESS: '1' });
  expect(await second.ended).toBe(0);
  expect(own()).toEqual(before);
});
