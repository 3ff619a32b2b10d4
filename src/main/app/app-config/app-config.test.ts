import { readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import type { ConfigInfo } from '../../../common/app-config';
import { type RunningServer, startServer } from '../../../server';
import type { Answer } from '../../../server/http';
import { RemoteConfig } from './app-config';
import { defaultConfig, sanitize } from './sanitize';
import { compareVersions, versionStatus } from './versions';

test.each([
  ['1.10.0', '1.9.9', 1],
  ['v1.8.0', '1.7.29', 1],
  ['1.2.0-beta', '1.2.0', -1],
  ['1.2.0-beta.10', '1.2.0-beta.9', -1],
  [' 1.2.0 ', 'v1.2.0', 0],
  ['1.8', '0.0.1', -1],
  ['1.8', 'new', 0],
])('version %s against %s: %i', (a, b, expected) => {
  expect(compareVersions(a, b)).toBe(expected);
  expect(compareVersions(b, a)).toBe(0 - expected);
});

test('a version below the lowest one is told to update, even when no newer one is named', () => {
  const status = versionStatus('1.0.0', { ...defaultConfig(), minVersion: '9.0.0' });
  expect(status).toMatchObject({ belowMin: true, update: true });
});

test.each<[Record<string, unknown>, object]>([
  [{ latestVersion: ' v1.8.0 ' }, { latestVersion: 'v1.8.0' }],
  [
    { latestVersion: '1.8', minVersion: 3 },
    { latestVersion: '0.0.0', minVersion: '0.0.0' },
  ],
  [{ updateUrl: 'http://site.example/' }, { updateUrl: defaultConfig().updateUrl }],
  [{ rateLimit: 12.7 }, { rateLimit: { perMinute: 12 } }],
  [{ rateLimit: { perMinute: '30' } }, { rateLimit: { perMinute: 30 } }],
  [{ rateLimit: -5 }, { rateLimit: { perMinute: 20 } }],
  [{ recommendedAI: 'a model' }, { recommendedAI: 'deepseek-chat' }],
  [{ recommendedAI: 'm'.repeat(65) }, { recommendedAI: 'deepseek-chat' }],
  [{ messages: ' Hi ' }, { messages: ['Hi'] }],
  [
    { messages: ['1', ' ', 2, '3', 'x'.repeat(400), '5'] },
    { messages: ['1', '3', 'x'.repeat(300)] },
  ],
])('of what the server says only the well-formed is taken: %j', (value, expected) => {
  expect(sanitize(value)).toMatchObject(expected);
});

let server: RunningServer;
let answer: Answer;
let folder: string;
let owner = false;
let told: ConfigInfo[];
beforeEach(async () => {
  folder = newFolder();
  told = [];
  owner = false;
  server = await startServer({
    stateFolder: join(folder, 'server'),
    log: () => {},
    intercept: () => answer,
  });
});
afterEach(() => server.close());

function create(timeoutMs?: number): RemoteConfig {
  const config = new RemoteConfig({
    url: `${server.url}/config`,
    cacheFile: join(folder, 'app-config.json'),
    version: '1.0.0',
    settings: { publicSettings: () => ({ ownKeySetting: owner, model: '' }) },
    autoUpdate: () => null,
    log: () => {},
    onChange: (info) => told.push(info),
    timeoutMs,
  });
  config.loadCache();
  return config;
}

test('the last good answer serves until the next, whatever the server does', async () => {
  answer = { broken: 'silence' };
  await create(200).refresh();
  expect(told.pop()).toMatchObject({ source: 'defaults', error: 'timeout' });

  answer = { status: 200, json: { latestVersion: '1.2.0', recommendedAI: 'other' } };
  await create().refresh();
  expect(told.pop()).toMatchObject({ source: 'server', status: { update: true } });
  expect(readdirSync(folder)).not.toContain('app-config.json.tmp');

  answer = { broken: 'html' };
  const next = create();
  expect(next.info()).toMatchObject({ source: 'cache', status: { latest: '1.2.0' } });
  await next.refresh();
  expect(told.pop()).not.toHaveProperty('error');

  expect(next.info()).not.toHaveProperty('model');
  owner = true;
  expect(next.info()).toMatchObject({ model: 'other' });

  writeFileSync(join(folder, 'app-config.json'), '{"config": {"latest');
  expect(create().info()).toMatchObject({ source: 'defaults' });
});
