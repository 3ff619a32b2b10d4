import { expect, test } from 'vitest';
import { DISK_FULL, messageOf } from './message-of';

const failed = (code: string, syscall: string, path?: string) =>
  Object.assign(new Error(`${code}: failed, ${syscall}`), { code, syscall, ...(path && { path }) });

test.each([
  [failed('EPERM', 'mkdir', 'C:\\Games\\Game-3'), 'The folder “C:\\Games” may not be written.'],
  [
    failed('EROFS', 'open', '/games/lava/.brimvale.json.tmp'),
    'The folder “/games/lava” may not be written.',
  ],
  [failed('ENOSPC', 'write'), DISK_FULL],
  [failed('ENOENT', 'mkdir', 'E:\\Games'), expect.stringContaining('“E:\\Games” is not there.')],
  // A program that may not be started, and a line that may not be opened.
  [failed('EACCES', 'spawn /opt/godot', '/opt/godot'), 'EACCES: failed, spawn /opt/godot'],
  [failed('EACCES', 'connect'), 'EACCES: failed, connect'],
  ['just a text', 'just a text'],
])('%s is told as %j', (error, text) => {
  expect(messageOf(error)).toEqual(text);
});
