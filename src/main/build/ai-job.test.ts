import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../test/helpers/folder';
import { AiError, BuildSession } from '../ai';
import { Account, type ServerCall, Settings } from '../app';
import { AiJob, type AiJobServices } from './ai-job';
import { OpenGame } from './game-context';

let folder: string;
let settings: Settings;
let services: AiJobServices;
let sent: unknown[];
let calls: unknown[];

beforeEach(() => {
  folder = newFolder();
  sent = [];
  calls = [];
  settings = new Settings({
    file: join(folder, 'settings.json'),
    secrets: { available: () => true, encrypt: Buffer.from, decrypt: String },
    gamesFolder: folder,
    log: () => {},
  });
  settings.setAccount('token', 'mia', true);
  const api: ServerCall = async (path, { token, body } = {}) => {
    calls.push([path, token, body]);
    const j = path === '/wallet' ? { balance_usd: 3 } : { refunded: 0.02 };
    return { ok: true, status: 200, j };
  };
  services = {
    game: new OpenGame({
      engines: {
        engine: 'roblox',
        activeConn: () => null,
        readySandbox: () => null,
      },
      session: new BuildSession('roblox'),
      userData: folder,
      log: () => {},
    }),
    state: { stopRequested: false },
    settings,
    account: new Account({ settings, api, siteUrl: '' }),
    serverUrl: 'https://server.example',
    model: () => 'a model',
    send: (channel, ...value) => sent.push([channel, ...value]),
    log: () => {},
  };
});

test("the owner's own key pays by itself, until the account is no owner's", async () => {
  settings.update({ apiKey: 'my key', useOwnKey: true });
  const own = new AiJob(services);
  const options = await own.options('a door');
  expect(options).toMatchObject({ apiKey: 'my key', model: 'a model' });
  expect(options).not.toHaveProperty('server');
  expect(await own.refund('studio')).toBe(0);
  expect(calls).toEqual([]);

  settings.setOwner(false);
  const job = new AiJob(services);
  expect(await job.options('a door')).toMatchObject({
    apiKey: 'token',
    baseUrl: 'https://server.example',
    path: '/build',
    server: true,
  });
  expect(await job.refund('studio')).toBe(0.02);
  expect(calls).toEqual([
    ['/build/refund', 'token', { run_id: job.runId, reason: 'studio' }],
    ['/wallet', 'token', undefined],
  ]);
  expect(sent).toEqual([
    ['wallet', 3],
    ['plan-info', null],
  ]);
});

test('a mistake in a file called online.gd is no wish for online play', async () => {
  const wishes: string[] = [];
  const addRules = (typed: string) => {
    wishes.push(typed);
    return '';
  };
  await new AiJob({ ...services, addRules }).fixOptions('- online.gd:3: …', 'Fix my game');
  expect(wishes).toEqual(['Fix my game']);
});

test('what the server says of an account counts only while it is signed in', async () => {
  const refusal = new AiError('Please sign in again.', { code: 'signed_out' });
  const wallet = { balance_usd: 3, first_game: true, plan_notice: 'Half is used.' };
  const old = new AiJob(services);
  settings.setAccount('other token', 'tom');
  const job = new AiJob(services);

  (await old.options('')).onWallet!(wallet);
  expect(old.failed(refusal)).toMatchObject({ ok: false, code: 'no_access', canContinue: false });
  expect(sent).toEqual([]);
  expect(settings.getAccountToken()).toBe('other token');
  expect(settings.takeCelebrate()).toBe(false);

  (await job.options('')).onWallet!(wallet);
  expect(job.failed(refusal)).toMatchObject({ text: 'Please sign in again.', code: 'signed_out' });
  expect(sent).toEqual([
    ['wallet', 3],
    ['plan-info', null],
    ['ultra-notice', 'Half is used.'],
    ['signed-out'],
  ]);
  expect(settings.getAccountToken()).toBeNull();
});
