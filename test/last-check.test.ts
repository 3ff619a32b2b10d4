import { renameSync, statSync, utimesSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { FileSandbox, godotUndo } from '../src/main/engines';
import { LastCheck } from '../src/main/engines/godot/last-check';
import { Versions } from '../src/main/games/versions';
import { newFolder, writeFiles } from './helpers/folder';

let root: string;
let sandbox: FileSandbox;
let checks: number;
let last: LastCheck;
let report: { ok: boolean; text: string };

beforeEach(async () => {
  root = newFolder();
  sandbox = new FileSandbox(root);
  checks = 0;
  last = new LastCheck();
  report = { ok: true, text: 'check_project: OK, no errors.' };
  writeFiles(root, { 'project.godot': '', 'main.gd': 'var a = 1', 'levels/one.tscn': '' });
});

/** Answers whether Godot had to look. */
async function looks(program = 'godot', meanwhile = () => {}): Promise<boolean> {
  const before = checks;
  const check = async () => {
    checks++;
    meanwhile();
    return report;
  };
  expect(await last.orCheck(root, program, check)).toEqual(report);
  return checks > before;
}

const script = () => join(root, 'main.gd');

test.each<[by: string, change: () => unknown]>([
  [
    'the AI writes',
    () => sandbox.callTool('write_file', { path: 'main.gd', content: 'var a = 2' }),
  ],
  ['the AI deletes', () => sandbox.callTool('delete_file', { path: 'levels/one.tscn' })],
  ['the player saves as much as before', () => writeFileSync(script(), 'var a = 2')],
  [
    'a program gives a file its old time back',
    () => {
      const { atime, mtime } = statSync(script());
      writeFileSync(script(), 'var a = 2');
      utimesSync(script(), atime, mtime);
    },
  ],
  ['a file gets another name', () => renameSync(script(), join(root, 'menu.gd'))],
  ['the player imports a picture otherwise', () => writeFiles(root, { 'a.png.import': 'loop' })],
])('after %s, the game is checked anew', async (_by, change) => {
  expect([await looks(), await looks()]).toEqual([true, false]);
  await change();
  expect([await looks(), await looks()]).toEqual([true, false]);
});

test('after Undo and after a restored version, the game is checked anew', async () => {
  const versions = new Versions({ dir: newFolder(), now: Date.now });
  const version = versions.snapshot('game', root, 'old')!;
  godotUndo(sandbox).begin('x');
  sandbox.write_file({ path: 'main.gd', content: 'var a = 2' });
  godotUndo(sandbox).commit();
  expect([await looks(), await looks()]).toEqual([true, false]);
  expect(godotUndo(sandbox).undoLast()).toMatchObject({ ok: true });
  expect([await looks(), await looks()]).toEqual([true, false]);
  sandbox.write_file({ path: 'main.gd', content: 'var a = 3' });
  await looks();
  expect(versions.restore('game', version, root)).toMatchObject({ ok: true });
  expect([await looks(), await looks()]).toEqual([true, false]);
});

test('neither mistakes nor a game that changed meanwhile nor another Godot are taken as known', async () => {
  report = { ok: false, text: 'check_project: problems found.' };
  expect([await looks(), await looks()]).toEqual([true, true]);
  report = { ok: true, text: 'check_project: OK, no errors.' };
  expect(await looks('godot', () => writeFileSync(script(), 'var a = 2'))).toBe(true);
  // What Godot itself writes while it looks is no change.
  expect(await looks('godot', () => writeFiles(root, { 'main.gd.uid': 'uid://a' }))).toBe(true);
  expect([await looks(), await looks('godot 5')]).toEqual([false, true]);
});
