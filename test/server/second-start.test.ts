import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { takeLock } from '../../src/main/desktop/chromium/lock';
import { newFolder } from '../helpers/folder';

test('a second `npm start` leaves the open store alone and asks the first for its window', async () => {
  const userData = newFolder();
  const asked = vi.fn();
  expect(await takeLock(join(userData, 'local-server'), asked)).toBe(true);
  const second = spawn(process.execPath, [join('scripts', 'start.mjs')], {
    env: { ...process.env, BVL_USER_DATA: userData, BVL_SERVER_URL: '' },
  });
  expect(await once(second, 'exit')).toEqual([0, null]);
  expect(asked).toHaveBeenCalledOnce();
  expect(readdirSync(userData)).toEqual([]);
});
