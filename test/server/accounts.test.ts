/*
 * Checks sign-up, sign-in, sign-out and what of them reaches the disk, mostly by calling a server
 * and reading its replies. Most tests share the server from useServer and need it without accounts
 * at their start, since Mia signs up as new more than once. A restart over the same state folder
 * tells what is stored from what was only in memory. The last two tests prepare a folder first, by
 * a killed process or by hand, and then start and close their own server on it.
 */
import { spawn } from 'node:child_process';
import { createHash, scryptSync } from 'node:crypto';
import { once } from 'node:events';
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { newFolder } from '../helpers/folder';
import { localServer } from './local-server';
import { useServer } from './use-server';

const { server } = useServer(undefined, { owner: 'Boss' });

const bearer = (token: string) => ({ Authorization: `Bearer ${token}` });
/**
 * The status tells three cases apart: 401 for a token that is not known, 403 for a valid one of a
 * player, 200 for the owner.
 */
const mayOwn = async (token: string) =>
  (await server.call('GET', '/admin/promo', undefined, bearer(token))).status;

test('an account survives a restart, gets its starter credit once, and sign-out ends its token', async () => {
  expect((await server.register('Mia')).j).toEqual({ username: 'Mia' });
  // The name is found in any case, while the reply keeps the spelling of the sign-up.
  const first = await server.login('mia');
  expect(first.j).toMatchObject({
    username: 'Mia',
    owner: false,
    wallet: { balance_usd: 5 },
    starter_credit_usd: 5,
  });

  await server.restart();
  // 403 and not 401: the token from before the restart still counts.
  expect(await mayOwn(first.j.token)).toBe(403);
  const second = await server.login('Mia');
  expect(second.j.wallet.balance_usd).toBe(5);
  expect(second.j).not.toHaveProperty('starter_credit_usd');

  // Only the token that was sent ends. The second sign-in of the same account goes on.
  await server.call('POST', '/auth/logout', undefined, bearer(first.j.token));
  expect(await mayOwn(first.j.token)).toBe(401);
  expect(await mayOwn(second.j.token)).toBe(403);

  const files = readdirSync(server.stateFolder, { withFileTypes: true }).filter((f) => f.isFile());
  // latin1 turns each byte into one character, so even a binary file can be searched for plain
  // text.
  const onDisk = files
    .map(({ name }) => readFileSync(join(server.stateFolder, name), 'latin1'))
    .join();
  // Without this line the next two would also pass on an empty folder.
  expect(onDisk).toContain('Mia');
  expect(onDisk).not.toContain('a long secret');
  expect(onDisk).not.toContain(second.j.token);
});

test('refuses a taken name, also when both ask at once, a wrong password and a missing tick', async () => {
  const both = await Promise.all([server.register('Mia'), server.register('mia')]);
  // Either of the two may win, so the statuses are sorted before they are compared.
  expect(both.map((reply) => reply.status).sort()).toEqual([200, 400]);
  expect(await server.login('Mia', 'not the secret')).toMatchObject({
    status: 401,
    j: { error: 'Wrong username or password.' },
  });
  // Every plain object inherits a property of this name, so a careless lookup would find an
  // account here.
  expect((await server.login('constructor')).status).toBe(401);
  const unticked = { username: 'Leo', password: 'a long secret' };
  expect((await server.call('POST', '/api/auth/register', unticked)).status).toBe(400);
});

test('knows the owner by name, but nobody who takes the name later', async () => {
  await server.register('boss');
  // The account was made while the server ran, so it is not the owner's. After the restart it is
  // there from the start, and 'boss' matches 'Boss'.
  expect((await server.login('boss')).j.owner).toBe(false);
  await server.restart();
  const { j } = await server.login('boss');
  expect(j.owner).toBe(true);
  expect(await mayOwn(j.token)).toBe(200);
});

test('goes on after it was killed, with all that it had answered', async () => {
  const stateFolder = newFolder();
  // The log goes to stderr, so that the first output on stdout is the address.
  const start = `
    const { startServer } = await import(process.env.BVL_BUILD + '/server/index.js');
    const server = await startServer({ stateFolder: process.argv[1], log: console.error });
    console.log(server.url);`;
  const child = spawn(process.execPath, ['--input-type=module', '-e', start, stateFolder]);
  const [url] = await once(child.stdout, 'data');
  const body = JSON.stringify({ username: 'Mia', password: 'a long secret', agree: true });
  const made = await fetch(`${String(url).trim()}/api/auth/register`, { method: 'POST', body });
  expect(made.status).toBe(200);
  // SIGKILL leaves no time to save anything, so the account must be on disk before the 200 goes
  // out.
  child.kill('SIGKILL');
  await once(child, 'exit');

  const next = await localServer({ stateFolder });
  expect((await next.login('Mia')).status).toBe(200);
  await next.close();
});

test('takes over the files of an earlier version', async () => {
  const stateFolder = newFolder();
  const file = join(stateFolder, 'accounts.json');
  const token = 'the old token';
  // The plan ends about 11.6 days from now, so it still runs when the wallet is read.
  const wallet = {
    balanceUsd: 3,
    starterGiven: true,
    plan: { id: 'mid', leftUsd: 2, resetsAt: Date.now() + 1e9, next: null, ends: false },
    charges: [
      { requestId: 'p1-1', fromPlan: 0.5, fromBalance: 0 },
      { requestId: '', fromPlan: 0.1, fromBalance: 0 },
      { requestId: '', fromPlan: 0.1, fromBalance: 0 },
    ],
    usedCodes: ['PLAYTIME'],
    gameDevSince: 1700000000000,
  };
  const mia = {
    username: 'Mia',
    salt: 'salt',
    passwordHash: scryptSync('a long secret', 'salt', 32).toString('hex'),
    createdAt: 1700000000000,
    wallet,
  };
  // The file holds the SHA-256 of the token and the account's key in small letters. The requests
  // below send the token itself.
  const tokens = { [createHash('sha256').update(token).digest('hex')]: 'mia' };
  writeFileSync(file, JSON.stringify({ accounts: { mia }, tokens }));

  const next = await localServer({ stateFolder });
  const ask = (method: string, path: string, body?: unknown) =>
    next.call(method, path, body, bearer(token));
  expect((await ask('GET', '/wallet')).j).toMatchObject({
    username: 'Mia',
    balance_usd: 3,
    plan: { id: 'mid', left_usd: 2 },
    game_dev_since: 1700000000000,
  });
  expect((await ask('POST', '/promo/redeem', { code: 'PLAYTIME' })).status).toBe(409);
  // Run p1 owns the charge p1-1, so 0.5 comes back.
  expect((await ask('POST', '/build/refund', { run_id: 'p1' })).j).toEqual({ refunded: 0.5 });
  expect((await next.login('mia')).j).not.toHaveProperty('starter_credit_usd');
  expect(existsSync(file)).toBe(false);
  await next.close();
});
