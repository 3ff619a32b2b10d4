import {
  mkdirSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { newFolder, writeFiles } from '../../../../test/helpers/folder';
import { FileSandbox } from '../sandbox/file-sandbox';
import { GodotUndo, godotUndo } from './godot-undo';

let base: string;
let root: string;
let sandbox: FileSandbox;
let undo: GodotUndo;

beforeEach(() => {
  base = newFolder();
  root = join(base, 'game');
  sandbox = new FileSandbox(root);
  undo = godotUndo(sandbox);
});

const write = (path: string, content = path) => sandbox.write_file({ path, content });
const remove = (path: string) => sandbox.delete_file({ path });

/** Puts a file there as another program would. */
function put(path: string, content = path) {
  writeFiles(root, { [path]: content });
}

/** Every file with its text and every folder, the undo steps left out. */
function game(): Record<string, string> {
  const paths = readdirSync(root, { recursive: true, encoding: 'utf8' });
  return Object.fromEntries(
    paths
      .filter((path) => !path.startsWith('.bvl-undo'))
      .sort()
      .map((path) => {
        const isFolder = statSync(join(root, path)).isDirectory();
        return [
          path.replaceAll('\\', '/'),
          isFolder ? '/' : readFileSync(join(root, path), 'utf8'),
        ];
      }),
  );
}

test('a Build is taken back with what Godot added to it', () => {
  put('main.gd', 'old');
  const before = game();
  undo.begin('Add\n enemy');
  write('main.gd', 'new');
  write('main.gd', 'newer');
  write('a/b/c.gd');
  put('a/b/c.gd.uid');
  expect(undo.commit()).toMatchObject({ label: 'Add enemy', files: 2 });
  expect(sandbox.beforeChange).toBeUndefined();

  expect(undo.undoLast()).toEqual({
    ok: true,
    label: 'Add enemy',
    restored: 1,
    removed: 1,
    left: 0,
    problems: [],
    text: 'Undid "Add enemy": 1 file put back, 1 new file removed.',
  });
  expect(game()).toEqual(before);
  expect(undo.undoLast()).toEqual({ ok: false, text: 'There is nothing to undo yet.' });
});

test.each<[string, () => void]>([
  [
    'a file deleted and written anew',
    () => {
      remove('one/a.gd');
      write('one/a.gd', 'x');
    },
  ],
  [
    'a file where a folder was',
    () => {
      remove('one/a.gd');
      remove('one');
      write('one');
    },
  ],
  [
    'a folder where a file was',
    () => {
      remove('main.gd');
      write('main.gd/x/y.gd');
    },
  ],
  [
    'a folder made and deleted',
    () => {
      sandbox.make_dir({ path: 'x/y' });
      remove('x/y');
    },
  ],
  ['an empty folder deleted', () => remove('empty')],
  [
    'names that objects have',
    () => {
      write('__proto__');
      write('constructor');
      write('1');
    },
  ],
  [
    'a picture made',
    () => {
      write('i.svg');
      put('i.svg.import');
    },
  ],
])('%s: as before', (_, build) => {
  put('main.gd');
  put('one/a.gd');
  mkdirSync(join(root, 'empty'));
  const before = game();
  undo.begin('x');
  build();
  undo.commit();
  expect(game()).not.toEqual(before);
  expect(undo.undoLast()).toMatchObject({ ok: true, problems: [] });
  expect(game()).toEqual(before);
});

test('what others put into a new folder stays', () => {
  undo.begin('x');
  write('new/a.gd');
  undo.commit();
  put('new/notes.txt');
  expect(undo.undoLast()).toMatchObject({ ok: true, removed: 1 });
  expect(game()).toEqual({ new: '/', 'new/notes.txt': 'new/notes.txt' });
});

test('a Build that was cut off is listed and undone at the next start', () => {
  put('main.gd', 'old');
  undo.begin('x');
  write('main.gd', 'new');
  expect(undo.undoLast()).toEqual({ ok: false, text: 'Please wait until the build finishes.' });
  const next = new GodotUndo(new FileSandbox(root));
  expect(next.list()).toMatchObject([{ label: 'x', files: 1 }]);
  expect(next.undoLast()).toMatchObject({ ok: true, restored: 1 });
  expect(game()).toEqual({ 'main.gd': 'old' });
});

test('the last five Builds that changed something are kept', () => {
  for (const label of ['1', '2', 'nothing', '3', '4', '5', '6']) {
    undo.begin(label);
    if (label !== 'nothing') write('main.gd', label);
    undo.commit();
  }
  expect(undo.list().map(({ label }) => label)).toEqual(['6', '5', '4', '3', '2']);
  const steps = readdirSync(join(root, '.bvl-undo')).filter((name) => name.startsWith('u'));
  expect(steps).toHaveLength(5);
  while (undo.undoLast().ok);
  expect(game()).toEqual({ 'main.gd': '1' });
});

test('steps go by their order, though the clock was set back', () => {
  vi.useFakeTimers({ now: new Date('2026-06-01') });
  onTestFinished(() => void vi.useRealTimers());
  for (const label of ['1', '2', '3']) {
    undo.begin(label);
    write('main.gd', label);
    undo.commit();
    vi.setSystemTime(Date.now() - 1e9);
  }
  expect(undo.list().map(({ label }) => label)).toEqual(['3', '2', '1']);
});

test('an Undo that was cut off comes to its end', () => {
  put('main.gd', 'old');
  put('other.gd', 'old');
  undo.begin('x');
  for (const path of ['main.gd', 'other.gd', 'new.gd']) write(path, 'new');
  undo.commit();
  const [step] = undo.list();
  put('main.gd', 'old');
  const next = new GodotUndo(new FileSandbox(root));
  expect(next.finish(step!.id)).toMatchObject({ ok: true, left: 0 });
  expect(game()).toEqual({ 'main.gd': 'old', 'other.gd': 'old' });
  expect(next.finish(step!.id)).toBeNull();
});

test('a file that could not be put back can be tried again', () => {
  put('main.gd', 'old');
  put('other.gd', 'old');
  undo.begin('x');
  remove('main.gd');
  write('other.gd', 'new');
  write('new.gd');
  undo.commit();
  put('main.gd/in the way');
  const first = undo.undoLast();
  expect(first).toMatchObject({ ok: false, restored: 1, left: 1, problems: ['main.gd'] });
  expect(first.text).toMatch(/ Could not change: main\.gd\.$/);
  expect(first.label).toBeUndefined();

  rmSync(join(root, 'main.gd'), { recursive: true });
  write('other.gd', 'mine');
  expect(undo.undoLast()).toMatchObject({ ok: true, label: 'x', restored: 1, left: 0 });
  expect(game()).toEqual({ 'main.gd': 'old', 'other.gd': 'mine' });
});

test('no step leads out of the game, wherever it came from', () => {
  const outside = join(base, 'outside');
  mkdirSync(outside);
  writeFileSync(join(outside, 'secret'), 'secret');
  put('a/secret', 'old');
  undo.begin('x');
  write('a/secret', 'new');
  write('b', 'new');
  const { id } = undo.commit()!;

  const step = join(root, '.bvl-undo', id);
  const manifest = JSON.parse(readFileSync(join(step, 'manifest.json'), 'utf8'));
  manifest.files['../outside/secret'] = 'absent';
  manifest.files.b = 'saved';
  manifest.dirs.push('../outside');
  writeFileSync(join(step, 'manifest.json'), JSON.stringify(manifest));
  symlinkSync(join(outside, 'secret'), join(step, 'files', 'b'));
  rmSync(join(root, 'a'), { recursive: true });
  symlinkSync(outside, join(root, 'a'), 'junction');

  expect(undo.undoLast()).toMatchObject({
    ok: false,
    problems: ['../outside/secret', 'a/secret', 'b'],
    left: 0,
  });
  expect(readFileSync(join(root, 'b'), 'utf8')).toBe('new');
  expect(readFileSync(join(outside, 'secret'), 'utf8')).toBe('secret');

  rmSync(join(root, '.bvl-undo'), { recursive: true });
  symlinkSync(outside, join(root, '.bvl-undo'), 'junction');
  undo.begin('y');
  write('b', 'newer');
  undo.commit();
  expect(readdirSync(outside)).toEqual(['secret']);
  expect(readFileSync(join(root, 'b'), 'utf8')).toBe('newer');
});
