import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder, writeFiles } from '../../../test/helpers/folder';
import { FileSandbox, godotUndo } from '../engines';
import { Versions } from './versions';

const ID = 'pc0000';

let root: string;
let dir: string;
let time: number;
let versions: Versions;
beforeEach(() => {
  root = newFolder();
  dir = join(newFolder(), 'versions');
  time = 1_767_000_000_000;
  versions = new Versions({ dir, now: () => time });
  write('project.godot', 'x');
});

function write(path: string, text: string | Buffer): void {
  writeFiles(root, { [path]: text });
}
const read = (path: string) => readFileSync(join(root, path), 'utf8');
const labels = () => versions.versions(ID).map(({ label }) => label);

test('each state is kept once, the newest ten of them, whatever the clock says', () => {
  for (let state = 1; state <= 11; state++) {
    write('main.gd', String(state));
    // Set back, as by a computer whose battery is empty.
    time -= 86_400_000;
    const v = versions.snapshot(ID, root, ` Build\n${state} `);
    expect(versions.snapshot(ID, root, 'again')).toBe(v);
  }
  expect(labels()).toEqual([11, 10, 9, 8, 7, 6, 5, 4, 3, 2].map((state) => `Build ${state}`));
  expect(readdirSync(join(dir, ID))).toHaveLength(10);

  writeFileSync(join(dir, ID, readdirSync(join(dir, ID))[3]!), '{"at": 1, "fi');
  expect(labels()).toHaveLength(9);
});

test('a restore brings back the texts of that time, and touches nothing else', () => {
  write('Enemy.gd', 'old');
  const old = versions.snapshot(ID, root, 'Build')!;
  write('enemy2.gd', 'new');
  write('hero.png', 'picture');
  write('Game-2/project.godot', 'another game');
  write('Game-2/enemy.gd', 'another game');
  write('Enemy.gd', 'changed');
  write('.brimvale.json', '{}');
  write('latin.txt', Buffer.from([0xe9]));

  const reply = versions.restore(ID, old, root);
  expect(reply).toMatchObject({ ok: true, label: 'Build' });
  expect(read('Enemy.gd')).toBe('old');
  expect(readdirSync(root).sort()).toEqual(
    ['.brimvale.json', '.bvl', 'Enemy.gd', 'Game-2', 'hero.png', 'latin.txt', 'project.godot']
      // The restore can be undone as a Build can.
      .concat('.bvl-undo')
      .sort(),
  );
  expect(readdirSync(join(root, 'Game-2'))).toHaveLength(2);
  expect(labels()).toEqual(['Before restoring an earlier version', 'Build']);

  godotUndo(new FileSandbox(root)).undoLast();
  expect([read('Enemy.gd'), read('enemy2.gd')]).toEqual(['changed', 'new']);
  versions.restore(ID, old, root);
  versions.restore(ID, versions.versions(ID)[0]!.v, root);
  expect([read('Enemy.gd'), read('enemy2.gd')]).toEqual(['changed', 'new']);
});

test('what a version could not keep, its restore leaves alone', () => {
  write('big.json', 'x'.repeat(7_600_000));
  const old = versions.snapshot(ID, root, 'Build')!;
  write('big.json', 'small');
  write('main.gd', 'x');
  versions.restore(ID, old, root);
  expect([read('big.json'), existsSync(join(root, 'main.gd'))]).toEqual(['small', false]);
});

test('the oldest version can be restored, though its restore keeps one more', () => {
  for (let state = 0; state < 10; state++) {
    write('main.gd', String(state));
    versions.snapshot(ID, root, 'Build');
  }
  write('main.gd', 'now');
  versions.restore(ID, versions.versions(ID).at(-1)!.v, root);
  expect(read('main.gd')).toBe('0');
  expect(readdirSync(join(dir, ID))).toHaveLength(10);
});

test.each<[string, (old: string) => void, string]>([
  ['the version is damaged', (old) => writeFileSync(old, '{'), 'not there any more'],
  ['it holds no game', (old) => writeFileSync(old, '{"files":{"a":"b"}}'), 'is damaged'],
  [
    'the state before cannot be kept',
    () => mkdirSync(join(dir, ID, `v${(time + 1).toString(36)}1.json.tmp`)),
    'Could not restore',
  ],
])('when %s, nothing is changed', (_why, spoil, text) => {
  const old = versions.snapshot(ID, root, 'Build')!;
  write('main.gd', 'now');
  spoil(join(dir, ID, `${old}.json`));
  const reply = versions.restore(ID, old, root);
  expect(reply).toMatchObject({ ok: false, text: expect.stringContaining(text) });
  expect(read('main.gd')).toBe('now');
});

test('a restore that the application was killed in comes to its end, and can be undone as a whole', () => {
  write('main.gd', 'old');
  write('map.gd', 'old');
  const old = versions.snapshot(ID, root, 'Build')!;
  write('main.gd', 'now');
  write('map.gd', 'now');
  versions.restore(ID, old, root);
  // It had come as far as this.
  write('map.gd', 'now');
  expect(versions.finishRestore(ID, old, root)).toMatchObject({ ok: true });
  expect([read('main.gd'), read('map.gd')]).toEqual(['old', 'old']);
  expect(labels()).toEqual(['Before restoring an earlier version', 'Build']);
  godotUndo(new FileSandbox(root)).undoLast();
  expect([read('main.gd'), read('map.gd')]).toEqual(['now', 'now']);
});
