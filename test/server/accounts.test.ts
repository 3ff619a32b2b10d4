import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type LocalServer, localServer } from './local-server';

let server: LocalServer;
beforeEach(async () => {
  server = await localServer({ owner: 'Boss' });
});
afterEach(() => server.close());

const bearer = (token: string) => ({ Authorization: `Bearer ${token}` });
const mayOwn = async (token: string) =>
  (await server.call('GET', '/admin/promo', undefined, bearer(token))).status;

test('an account survives a restart, gets its starter credit once, and sign-out ends its token', async () => {
  expect((await server.register('Mia')).j).toEqual({ username: 'Mia' });
  const first = await server.login('mia');
  expect(first.j).toMatchObject({
    username: 'Mia',
    owner: false,
    wallet: { balance_usd: 5 },
    starter_credit_usd: 5,
  });

  await server.restart();
  expect(await mayOwn(first.j.token)).toBe(403);
  const second = await server.login('Mia');
  expect(second.j.wallet.balance_usd).toBe(5);
  expect(second.j).not.toHaveProperty('starter_credit_usd');

  await server.call('POST', '/auth/logout', undefined, bearer(first.j.token));
  expect(await mayOwn(first.j.token)).toBe(401);
  expect(await mayOwn(second.j.token)).toBe(403);

  const onDisk = readFileSync(join(server.stateFolder, 'accounts.json'), 'utf8');
  expect(onDisk).not.toContain('a long secret');
  expect(onDisk).not.toContain(second.j.token);
});

test('refuses a taken name, also when both ask at once, a wrong password and a missing tick', async () => {
  const both = await Promise.all([server.register('Mia'), server.register('mia')]);
  expect(both.map((reply) => reply.status).sort()).toEqual([200, 400]);
  expect(await server.login('Mia', 'not the secret')).toMatchObject({
    status: 401,
    j: { error: 'Wrong username or password.' },
  });
  expect((await server.login('constructor')).status).toBe(401);
  const unticked = { username: 'Leo', password: 'a long secret' };
  expect((await server.call('POST', '/api/auth/register', unticked)).status).toBe(400);
});

test('knows the owner by name', async () => {
  await server.register('boss');
  const { j } = await server.login('boss');
  expect(j.owner).toBe(true);
  expect(await mayOwn(j.token)).toBe(200);
});
