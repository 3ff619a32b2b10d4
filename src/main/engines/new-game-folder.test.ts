import { mkdirSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../test/helpers/folder';
import { nextGodotGameFolder } from './new-game-folder';

let base: string;
beforeEach(() => {
  base = newFolder();
});

test('a new game follows the highest number', () => {
  for (const name of ['Game-2', 'game-7', 'Game-x', 'Game-1234567']) mkdirSync(join(base, name));
  expect(nextGodotGameFolder(base)).toBe(join(base, 'Game-8'));
  expect(nextGodotGameFolder(base)).toBe(join(base, 'Game-9'));
});

test('the first game makes the games folder', () => {
  const games = join(base, 'a', 'b');
  expect(nextGodotGameFolder(games)).toBe(join(games, 'Game-1'));
  expect(readdirSync(games)).toEqual(['Game-1']);
});
