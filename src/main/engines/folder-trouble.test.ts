/*
 * Checks that a forbidden mkdir is explained differently when the drive is gone than when the
 * folder may not be written.
 */
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { newFolder } from '../../../test/helpers/folder';
import { folderTrouble } from './folder-trouble';

/**
 * This folder exists but STICK inside it does not, which decides the message.
 */
const drives = newFolder();

test.each([
  [join(drives, 'STICK', 'Games'), 'is not there. If it is on a stick'],
  [join(drives, 'Games'), 'may not be written. Pick another folder'],
])('a folder that may not be made: %s', (path, text) => {
  const error = Object.assign(new Error('mkdir'), { code: 'EACCES', path, syscall: 'mkdir' });
  expect(folderTrouble(error)).toContain(text);
});
