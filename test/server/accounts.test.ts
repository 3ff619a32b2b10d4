import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type RunningServer, startServer } from '../../src/server';

const PASSWORD = 'a long secret';
let folder: string;
let server: RunningServer;

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'bvl-server-'));
  await start();
});
afterEach(async () => {
  await server.close();
  rmSync(folder, { recursive: true, force: true });
});

async function start() {
  server = await startServer({ stateFolder: folder, owner: 'Boss', log: () => {} });
}

async function call(method: string, path: string, body?: unknown, token?: string) {
  const reply = await fetch(server.url + path, {
    method,
    headers: { Authorization: `Bearer ${token}` },
    body: body ? JSON.stringify(body) : null,
  });
  return { status: reply.status, j: await reply.json() };
}

const register = (username: string, password = PASSWORD) =>
  call('POST', '/api/auth/register', { username, password, agree: true });
const login = (username: string, password = PASSWORD) =>
  call('POST', '/auth/login', { username, password });

test('an account survives a restart, gets its starter credit once, and sign-out ends its token', async () => {
  expect((await register('Mia')).j).toEqual({ username: 'Mia' });
  const first = await login('mia');
  expect(first.j).toMatchObject({
    username: 'Mia',
    owner: false,
    wallet: { balance_usd: 5 },
    starter_credit_usd: 5,
  });

  await server.close();
  await start();
  expect((await call('GET', '/admin/promo', undefined, first.j.token)).status).toBe(403);
  const second = await login('Mia');
  expect(second.j.wallet.balance_usd).toBe(5);
  expect(second.j).not.toHaveProperty('starter_credit_usd');

  await call('POST', '/auth/logout', undefined, first.j.token);
  expect((await call('GET', '/admin/promo', undefined, first.j.token)).status).toBe(401);
  expect((await call('GET', '/admin/promo', undefined, second.j.token)).status).toBe(403);

  const onDisk = readFileSync(join(folder, 'accounts.json'), 'utf8');
  expect(onDisk).not.toContain(PASSWORD);
  expect(onDisk).not.toContain(second.j.token);
});

test('refuses a taken name, also when both ask at once, a wrong password and a missing tick', async () => {
  const both = await Promise.all([register('Mia'), register('mia')]);
  expect(both.map((reply) => reply.status).sort()).toEqual([200, 400]);
  expect(await login('Mia', 'not the secret')).toMatchObject({
    status: 401,
    j: { error: 'Wrong username or password.' },
  });
  expect((await login('constructor')).status).toBe(401);
  const unticked = await call('POST', '/api/auth/register', {
    username: 'Leo',
    password: PASSWORD,
  });
  expect(unticked.status).toBe(400);
});

test('knows the owner by name', async () => {
  await register('boss');
  const { j } = await login('boss');
  expect(j.owner).toBe(true);
  expect((await call('GET', '/admin/promo', undefined, j.token)).status).toBe(200);
});
