import { mkdirSync, readdirSync, readFileSync, symlinkSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { createLocalStarter } from './local-starter';

let games: string;
beforeEach(() => {
  games = join(newFolder(), 'games');
  mkdirSync(join(games, 'Game-2'), { recursive: true });
});
const create = (currentRoot?: string, id = 'godot-empty') =>
  createLocalStarter({ id, projectsRoot: games, currentRoot });

test('the open game becomes the starter only while it is an empty folder of the games folder', () => {
  const open = join(games, 'Game-2');
  const first = create(open);
  expect(first).toMatchObject({ root: open, reusedEmptyFolder: true });
  expect(readFileSync(join(open, 'project.godot'), 'utf8')).toContain(
    'config/name="Game-2 - Empty 2D"',
  );

  const hidden = join(games, 'Game-3');
  mkdirSync(hidden);
  writeFileSync(join(hidden, '.notes'), 'mine');
  const link = join(games, 'link');
  symlinkSync(newFolder(), link, 'junction');
  for (const taken of [open, hidden, link, games, newFolder(), undefined]) {
    const { root, reusedEmptyFolder } = create(taken, 'godot-baseplate');
    expect(reusedEmptyFolder).toBe(false);
    expect(basename(root)).toMatch(/^Game-\d$/);
    expect(readdirSync(root)).toContain('player.gd');
  }
  expect(readdirSync(hidden)).toEqual(['.notes']);
});

test('what is no free starter writes nothing', () => {
  expect(() => create(undefined, 'godot-tycoon')).toThrow('Unknown local starter.');
  expect(readdirSync(games)).toEqual(['Game-2']);
});
