import { readFileSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../test/helpers/folder';
import { startWebServer, type WebServer } from '../../../test/helpers/web-server';
import { Account } from './account';
import { appHandlers } from './app-handlers';
import { createServerClient, NO_ANSWER, serverAddresses } from './server-client';
import { Settings } from './settings';

type Route = (request: IncomingMessage, response: ServerResponse, body: string) => void;

let asked: { url: string; headers: IncomingMessage['headers']; body: string }[];
let route: Route;
let server: WebServer;
let settings: Settings;
let account: Account;
let api: ReturnType<typeof createServerClient>;
let file: string;

const json =
  (status: number, body: unknown): Route =>
  (_request, response) =>
    response.writeHead(status).end(JSON.stringify(body));

beforeEach(async () => {
  asked = [];
  server = await startWebServer(async (request, response) => {
    let body = '';
    for await (const chunk of request) body += chunk;
    asked.push({ url: request.url!, headers: request.headers, body });
    route(request, response, body);
  });
  const { server: url } = serverAddresses({ BVL_SERVER_URL: `${server.url}/` });
  file = join(newFolder(), 'settings.json');
  settings = new Settings({
    file,
    secrets: {
      available: () => true,
      encrypt: (text) => Buffer.from(text).reverse(),
      decrypt: (bytes) => Buffer.from(bytes).reverse().toString(),
    },
    gamesFolder: '/games',
    log: () => {},
  });
  api = createServerClient(url, '1.2.3');
  account = new Account({ settings, api, siteUrl: url });
});
afterEach(() => server.close());

const requests = () =>
  appHandlers({
    settings,
    account,
    siteUrl: '',
    openLink: async () => {},
    refreshGodotTools: () => {},
    signedIn: () => {},
    phone: { sync: () => {}, unlink: async () => {} },
  });

test.each<[string, Route, object, timeoutMs?: number]>([
  [
    'an HTML error page',
    (_q, r) => r.writeHead(502).end('<h1>Bad'),
    { ok: false, status: 502, j: {} },
  ],
  [
    'the login page of a network',
    (_q, r) => r.end('<!doctype html>Welcome!'),
    { ok: false, status: 0, j: { error: NO_ANSWER } },
  ],
  ['null', json(200, null), { ok: true, status: 200, j: {} }],
  [
    'a body that breaks off',
    (_q, r) => {
      r.writeHead(200, { 'Content-Length': '100' }).write('{"a":', () => r.destroy());
    },
    { ok: false, status: 0, j: { error: NO_ANSWER } },
  ],
  ['silence', () => {}, { ok: false, status: 0, j: { error: NO_ANSWER } }, 100],
])('a server that answers with %s', async (_name, answer, reply, timeoutMs) => {
  route = answer;
  expect(await api('/x', { timeoutMs })).toEqual(reply);
});

test('every call says who asks, and an extra header replaces a standard one', async () => {
  route = json(200, {});
  await api('/config', { token: 'tok', headers: { authorization: 'Bearer other' } });
  expect(asked[0]).toMatchObject({
    url: '/config',
    headers: {
      'content-type': 'application/json',
      'x-bvl-app-version': '1.2.3',
      'x-bvl-client': 'pc',
      authorization: 'Bearer other',
    },
  });
});

test.each([
  ['ab', 'password', 'password', true, 'Pick a username of 3 to 20 letters, numbers or _.'],
  ['mia', '1234567', '1234567', true, 'Please use a password of at least 8 characters.'],
  ['mia', 'a'.repeat(201), '', true, 'Please use a password of at least 8 characters.'],
  ['mia', 'password', 'passwort', true, "The two passwords don't match."],
  ['mia', 'password', 'password', false, 'Please tick the box to agree to the privacy policy.'],
])('a new account %s / %s is refused before the server is asked', async (...form) => {
  const [username, password, confirm, agree, message] = form;
  const reply = await account.createAccount({ username, password, confirm, agree });
  expect(reply).toEqual({ ok: false, message });
  expect(asked).toEqual([]);
});

test('a new account is signed in at once, and neither token nor password is stored in the clear', async () => {
  route = (request, response, body) =>
    request.url === '/api/auth/register'
      ? json(200, { username: 'mia' })(request, response, body)
      : json(200, {
          token: 'tok-secret',
          username: 'mia',
          wallet: { balance_usd: 1.5 },
          starter_credit_usd: 1.5,
        })(request, response, body);
  const reply = await account.createAccount({
    username: ' mia ',
    password: ' my secret ',
    confirm: ' my secret ',
    agree: true,
  });
  expect(reply).toMatchObject({ ok: true, created: true, balance: 1.5, starterUsd: 1.5 });
  expect(JSON.parse(asked[1]!.body)).toEqual({ username: 'mia', password: ' my secret ' });
  for (const text of [readFileSync(file, 'utf8'), JSON.stringify(reply)]) {
    expect(text).not.toContain('tok-secret');
    expect(text).not.toContain('my secret');
  }
});

test('two questions at once make one owner probe, whose answer is not given to the next account', async () => {
  settings.setAccount('first', 'mia');
  const waiting: ServerResponse[] = [];
  route = (_request, response) => waiting.push(response);
  const handlers = requests();
  const both = Promise.all([handlers['get-settings'](), handlers['get-settings']()]);
  await expect.poll(() => waiting.length).toBe(1);
  settings.setAccount('second', 'leo');
  waiting[0]!.writeHead(200).end('{}');
  expect((await both).map((view) => view.owner)).toEqual([null, null]);
  expect(asked).toHaveLength(1);
});

test.each([
  [401, true, null],
  [401, false, 'tok'],
  [403, true, 'tok'],
])('an answer with %i to a call that may end the sign-in: %s', async (status, endsSignIn, left) => {
  settings.setAccount('tok', 'mia');
  route = json(status, { error: 'No.' });
  const reply = await account.call('/x', { endsSignIn });
  expect(reply).toEqual({ ok: false, status, j: { error: 'No.' }, stale: false });
  expect(settings.getAccountToken()).toBe(left);
});

test.each([
  [200, 'tok', 0],
  [401, null, 1],
])(
  'after a refusal the wallet tells whether the sign-in has ended: %i',
  async (status, left, told) => {
    let count = 0;
    account = new Account({ settings, api, siteUrl: '', onSignedOut: () => void count++ });
    settings.setAccount('tok', 'mia');
    route = (request, ...rest) =>
      json(request.url === '/wallet' ? status : 401, {})(request, ...rest);
    await account.call('/x');
    await expect
      .poll(() => [asked.length, settings.getAccountToken(), count])
      .toEqual([2, left, told]);
  },
);

test('signed out, no account is asked for', async () => {
  expect(await account.call('/x')).toMatchObject({ ok: false, status: 401, stale: false });
  expect(asked).toEqual([]);
});

test('signing out clears this computer first and tells the server after', async () => {
  settings.setAccount('tok', 'mia');
  route = (request, response, body) => {
    expect(settings.getAccountToken()).toBeNull();
    settings.setAccount('new', 'leo');
    json(500, {})(request, response, body);
  };
  expect(await account.signOut()).toMatchObject({ signedIn: true, username: 'leo' });
  expect(asked[0]!.headers.authorization).toBe('Bearer tok');
});

test('the page changes only what belongs to it', () => {
  const handlers = requests();
  const before = settings.publicSettings();
  const patch = { godotExe: '/bin/sh', blenderExe: '/bin/sh', godotFolder: '/', engine: 'godot' };
  expect(handlers['save-settings'](patch as object)).toEqual({ ok: true, settings: before });

  handlers['save-settings']({ apiKey: 'sk', useOwnKey: true, phoneRemote: true });
  expect(settings.load()).not.toHaveProperty('keyEnc');
  expect(settings.load()).toMatchObject({ phoneRemote: false });
  settings.setAccount('tok', 'mia', true);
  handlers['save-settings']({ apiKey: 'sk', useOwnKey: true, phoneRemote: true });
  expect(settings.publicSettings()).toMatchObject({
    hasKey: true,
    useOwnKey: true,
    phoneRemote: true,
  });
});
