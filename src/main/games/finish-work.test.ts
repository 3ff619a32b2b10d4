/*
 * Plays out the next start of an application that was killed in its work. The tests begin works in
 * library.underWay and leave them open, then call finishWork, which answers the texts for the
 * player, and look at the folders afterwards. All of them share one library and one user data
 * folder, so a work left open in one test can turn up in the next.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { folderWith, newFolder, writeFiles } from '../../../test/helpers/folder';
import { FileSandbox, godotUndo } from '../engines';
import { finishWork } from './finish-work';
import { openLibrary } from './library';

const userData = newFolder();
const library = openLibrary({
  userData,
  call: async () => ({ ok: false, status: 0, j: {}, stale: false }),
  player: () => null,
  isBuilding: () => false,
  tell() {},
  log() {},
});

test('a Build that was cut off is told when it has changed the game', () => {
  const root = folderWith({ 'project.godot': '', 'main.gd': 'old' });
  const sandbox = new FileSandbox(root);
  const step = godotUndo(sandbox).begin('a race');
  const isDone = library.underWay.begin({ kind: 'build', name: 'Race', root, step });
  const nextStart = () => finishWork({ ...library, gamesFolder: '/games', rememberUndo() {} });
  // The step is begun but no file has changed yet, so the undo list does not hold it and a build
  // work gives no text.
  expect(nextStart()).toEqual([]);

  sandbox.write_file({ path: 'main.gd', content: 'new' });
  expect(nextStart()).toEqual([expect.stringContaining('“Undo last Build” to go back')]);
  expect(godotUndo(new FileSandbox(root)).undoLast()).toMatchObject({ ok: true, restored: 1 });
  isDone();
});

test('what the application was killed in comes to its end', () => {
  const root = folderWith({ 'project.godot': '', 'main.gd': 'old' });
  const sandbox = new FileSandbox(root);
  const undo = godotUndo(sandbox);
  const step = undo.begin('a race');
  sandbox.write_file({ path: 'main.gd', content: 'new' });
  undo.commit();
  const packs = folderWith({ 'index.pck': 'GDPC' });
  // The Build is committed and its undo only noted, not carried out: finishWork itself has to
  // bring main.gd back to “old” and hand on the label “a race”.
  library.underWay.begin({ kind: 'undo', name: 'Race', root, step });
  library.underWay.begin({ kind: 'publish', name: 'Race', root, packs });

  const forgotten: string[] = [];
  const told = finishWork({
    ...library,
    gamesFolder: '/games',
    rememberUndo: (_root, label) => void forgotten.push(label),
  });
  expect(told).toEqual([
    expect.stringContaining('undid the last Build of “Race”. That is done now.'),
    expect.stringContaining('while “Race” was being published'),
  ]);
  expect(readFileSync(join(root, 'main.gd'), 'utf8')).toBe('old');
  expect(forgotten).toEqual(['a race']);
  expect(existsSync(packs)).toBe(false);
});

test('a damaged list is told, with the folder where the games still are', () => {
  writeFiles(userData, { 'my-games.json': '{"games": {"abc1' });
  const texts = finishWork({ ...library, gamesFolder: '/games', rememberUndo() {} });
  // The list is loaded after the works are dealt with, so its text comes last.
  expect(texts.at(-1)).toContain('still in the folder “/games”');
});
