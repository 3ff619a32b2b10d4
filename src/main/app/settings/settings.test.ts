import { existsSync, mkdirSync, readFileSync, rmdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { Settings } from './store';

let file: string;
let logged: string[];

beforeEach(() => {
  file = join(newFolder(), 'settings.json');
  logged = [];
});

const cipher = {
  available: () => true,
  encrypt: (text: string) => Buffer.from([...Buffer.from(text)].map((byte) => byte ^ 0x5a)),
  decrypt: (bytes: Buffer) => Buffer.from([...bytes].map((byte) => byte ^ 0x5a)).toString(),
};
const noCipher = {
  available: () => false,
  encrypt: () => Buffer.alloc(0),
  decrypt: () => {
    throw new Error('no storage');
  },
};

function open(secrets = cipher) {
  return new Settings({ file, secrets, gamesFolder: '/games', log: (line) => logged.push(line) });
}
const stored = () => JSON.parse(readFileSync(file, 'utf8'));

test('without a file every setting has its default, and reading makes none', () => {
  expect(open().publicSettings()).toMatchObject({
    maxSteps: 15,
    engine: 'roblox',
    autoCheck: true,
    buildShots: true,
    signedIn: false,
    owner: null,
    godotFolder: '/games',
  });
  expect(existsSync(file)).toBe(false);
});

test.each([
  [{ maxSteps: 0 }, { maxSteps: 15 }],
  [{ maxSteps: '' }, { maxSteps: 15 }],
  [{ maxSteps: 99 }, { maxSteps: 50 }],
  [{ maxSteps: 7.9 }, { maxSteps: 7 }],
  [{ engine: 'unreal' }, { engine: 'roblox' }],
  [{ blenderExe: 'blender' }, { blenderExe: null }],
  [{ blenderExe: '/opt/blender' }, { blenderExe: '/opt/blender' }],
  [{ godotFolder: null }, { godotFolder: '/games' }],
  [{ autoCheck: 0 }, { autoCheck: false }],
])('a patch %j is kept as %j', (patch, view) => {
  expect(open().update(patch)).toMatchObject(view);
});

test('a sign-in ends also when the file cannot be written', () => {
  const settings = open();
  settings.setAccount('token', 'mia');
  // The new file is written there first.
  mkdirSync(`${file}.tmp`);
  settings.endAccount();
  expect(settings.getAccountToken()).toBeNull();
  expect(settings.publicSettings()).toMatchObject({ signedIn: false, username: '' });
  rmdirSync(`${file}.tmp`);
  settings.setAccount('token', 'mia');
  expect(settings.getAccountToken()).toBe('token');
});

test('a set-up guide once seen stays seen, and a blank model is no model', () => {
  const settings = open();
  settings.update({ setupSeen: true, model: 'm'.repeat(70) });
  settings.update({ setupSeen: false });
  expect(stored()).toMatchObject({ setupSeen: true, model: 'm'.repeat(64) });
  settings.update({ model: '  ' });
  expect(stored()).not.toHaveProperty('model');
});

test('a sign-in is stored sealed, and nothing of it passes to the next account', () => {
  const settings = open();
  settings.setAccount('tok-secret', 'mia', true);
  settings.setBilling({ owner_free: true, cost_rate: true });
  settings.markCelebrate();
  settings.setRemotePc({ id: 'a'.repeat(24), secret: 'b'.repeat(64) });
  expect(open().getAccountToken()).toBe('tok-secret');
  expect(open().getRemotePc()?.id).toBe('a'.repeat(24));
  expect(readFileSync(file, 'utf8')).not.toContain('tok-secret');
  expect(JSON.stringify(settings.publicSettings())).not.toContain('tok-secret');
  expect(settings.publicSettings()).toMatchObject({ owner: true, ownerFree: true });

  settings.setAccount('other', 'leo');
  expect(settings.publicSettings()).toMatchObject({
    username: 'leo',
    owner: null,
    ownerFree: false,
  });
  expect(settings.takeCelebrate()).toBe(false);
  expect(settings.getRemotePc()).toBeNull();
});

test('without secure storage a sign-in lasts for the run, and a key is refused with its whole patch', () => {
  const settings = open(noCipher);
  settings.setAccount('tok', 'mia');
  expect(settings.publicSettings().signedIn).toBe(true);
  expect(open(noCipher).publicSettings().signedIn).toBe(false);
  expect(() => settings.update({ apiKey: 'sk-1', maxSteps: 20 })).toThrow(
    'Secure storage is not available on this computer, so the key was not saved.',
  );
  expect(settings.load().maxSteps).toBe(15);
});

test('the last ten plausible costs of each kind of Build are kept', () => {
  const settings = open();
  settings.recordBuildCost('fast', 0.0123456789);
  for (const usd of [0, -1, 5.01, 'free']) settings.recordBuildCost('fast', usd);
  for (let i = 1; i <= 11; i++) settings.recordBuildCost('odd', i / 10);
  expect(settings.buildCosts()).toEqual({
    normal: [0.2, 0.3, 0.4, 0.5, 0.6, 0.7, 0.8, 0.9, 1, 1.1],
    fast: [0.012346],
    quick: [],
  });
});

test('a damaged file is set aside before anything new is written', () => {
  writeFileSync(file, '{"tokenEnc": "half');
  const settings = open();
  expect(settings.publicSettings().signedIn).toBe(false);
  expect(existsSync(`${file}.bad`)).toBe(false);
  settings.update({ maxSteps: 20 });
  expect(readFileSync(`${file}.bad`, 'utf8')).toBe('{"tokenEnc": "half');
  expect(stored()).toEqual({ maxSteps: 20 });
});

test('a file that cannot be read now is never overwritten', () => {
  mkdirSync(file);
  const settings = open();
  expect(() => settings.update({ maxSteps: 20 })).toThrow();
  settings.recordBuildCost('normal', 1);
  expect(logged).toHaveLength(1);
  expect(existsSync(`${file}.bad`)).toBe(false);
});
