import { mkdirSync, utimesSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { findStudioMcp, studioRunning } from './find-studio';

let folder: string;
const { PATH } = process.env;
beforeEach(() => {
  folder = newFolder();
});
afterEach(() => {
  process.env.PATH = PATH;
});

test('of several versions of Studio, the newest is used', () => {
  const search = { platform: 'win32', localAppData: folder } as const;
  expect(findStudioMcp(search)).toBeNull();
  const versions = join(folder, 'Roblox', 'Versions');
  for (const [name, seconds] of Object.entries({ a: 100, b: 300, c: 200 })) {
    mkdirSync(join(versions, name), { recursive: true });
    writeFileSync(join(versions, name, 'StudioMCP.exe'), '');
    utimesSync(join(versions, name, 'StudioMCP.exe'), seconds, seconds);
  }
  mkdirSync(join(versions, 'player only'));
  expect(findStudioMcp(search)).toBe(join(versions, 'b', 'StudioMCP.exe'));
  expect(findStudioMcp({ ...search, platform: 'linux' })).toBeNull();
});

test.skipIf(process.platform === 'win32')('Windows knows whether Studio is open', async () => {
  process.env.PATH = folder;
  expect(await studioRunning('win32')).toBeNull();
  const list = (line: string) =>
    writeFileSync(join(folder, 'tasklist'), `#!/bin/sh\necho "${line}"`, { mode: 0o755 });
  list('robloxstudiobeta.exe   4711 Console');
  expect(await studioRunning('win32')).toBe(true);
  list('INFO: No tasks are running which match the specified criteria.');
  expect(await studioRunning('win32')).toBe(false);
  expect(await studioRunning('darwin')).toBeNull();
});
