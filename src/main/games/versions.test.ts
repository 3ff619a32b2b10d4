/*
 * Tries the keeping and restoring of a game's versions on real folders. Each test gets a fresh
 * game folder, a fresh folder for versions and a clock that moves only when the test moves it. The
 * versions are JSON files in a folder named by the game's id, and some tests damage or write such
 * files by hand. Restores are checked together with Undo, since each must be able to take back the
 * other's work.
 */
import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  statSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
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
  // It stands still within most tests, so versions made one after the other must keep their order
  // without its help.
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
    // The same files under another label give the version that is there already, so "again" never
    // shows up among the labels.
    expect(versions.snapshot(ID, root, 'again')).toBe(v);
  }
  // Newest first, though by the clock each is a day older than the one before. Of eleven states
  // the first has gone. Spaces and line breaks in a label are tidied.
  expect(labels()).toEqual([11, 10, 9, 8, 7, 6, 5, 4, 3, 2].map((state) => `Build ${state}`));
  expect(readdirSync(join(dir, ID))).toHaveLength(10);

  // A version file that breaks off in the middle is passed over, and the other nine are still
  // listed.
  writeFileSync(join(dir, ID, readdirSync(join(dir, ID))[3]!), '{"at": 1, "fi');
  expect(labels()).toHaveLength(9);
});

test('a restore brings back the texts of that time, and touches nothing else', () => {
  write('Enemy.gd', 'old');
  const old = versions.snapshot(ID, root, 'Build')!;
  // From here on the folder moves away from the version: a new script, a picture, a second project
  // inside, a changed script, a dotfile and a text that is not valid UTF-8. The restore may take
  // away the new script and put back the changed one, and nothing more.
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
  // The inner project keeps its `enemy.gd`, a script that the version does not have either.
  expect(readdirSync(join(root, 'Game-2'))).toHaveLength(2);
  // The state before the restore was kept as a version of its own, ahead of the older one.
  expect(labels()).toEqual(['Before restoring an earlier version', 'Build']);

  // One Undo takes back both the changed text and the removal.
  godotUndo(new FileSandbox(root)).undoLast();
  expect([read('Enemy.gd'), read('enemy2.gd')]).toEqual(['changed', 'new']);
  versions.restore(ID, old, root);
  // The newest version is now the state before the restore, so this goes forward again.
  versions.restore(ID, versions.versions(ID)[0]!.v, root);
  expect([read('Enemy.gd'), read('enemy2.gd')]).toEqual(['changed', 'new']);
});

test('a version from before brings back what it has, and takes away no kind that it did not know', () => {
  write('hero.svg', 'red');
  write('build/wall.gd', 'red');
  const red = versions.snapshot(ID, root, 'Red')!;
  write('hero.svg', 'blue');
  write('build/wall.gd', 'blue');
  write('sky.svg', 'blue');
  write('main.gd', 'blue');
  // Written by hand: it has only the project file and says nothing of SVG files or the build
  // folder. Its restore therefore removes `main.gd`, but leaves `hero.svg` and `build/wall.gd`
  // blue.
  const old = { at: 1, sig: '', files: { 'project.godot': 'x' }, left: ['latin.txt'] };
  writeFileSync(join(dir, ID, 'v0000001.json'), JSON.stringify(old));

  versions.restore(ID, 'v0000001', root);
  expect([read('hero.svg'), read('build/wall.gd')]).toEqual(['blue', 'blue']);
  expect(existsSync(join(root, 'main.gd'))).toBe(false);
  versions.restore(ID, red, root);
  expect([read('hero.svg'), read('build/wall.gd')]).toEqual(['red', 'red']);
  // The version Red was taken with SVG files in it, so one that it lacks does go.
  expect(existsSync(join(root, 'sky.svg'))).toBe(false);
});

test('a model that Undo took comes back with the version that names it, and only with that', () => {
  const [house, tree] = ['a', 'b'].map((digit) => `assets/kit/${digit.repeat(64)}.glb`);
  const before = versions.snapshot(ID, root, 'Before')!;
  const sandbox = new FileSandbox(root);
  const undo = godotUndo(sandbox);
  undo.begin('A house');
  for (const path of [house!, tree!]) {
    // The models are written past the sandbox, so it is told by hand. Without this, Undo would not
    // know that they are new and could not remove them.
    sandbox.beforeChange?.(join(sandbox.ensureRoot(), path));
    write(path, path);
  }
  // Only the house is named in a script; by that the version knows which model belongs to it.
  sandbox.write_file({ path: 'main.gd', content: `load("res://${house}")` });
  undo.commit();
  const built = versions.snapshot(ID, root, 'A house')!;
  // One second after the epoch, or 1000 in milliseconds. The last check needs a later time.
  utimesSync(join(root, house!), 1, 1);
  const models = () => [house!, tree!].map((path) => existsSync(join(root, path)));

  // The script and both models, and the folder that they leave empty goes too.
  expect(undo.undoLast()).toMatchObject({ ok: true, removed: 3 });
  expect([existsSync(join(root, 'assets')), ...models()]).toEqual([false, false, false]);
  versions.restore(ID, before, root);
  expect(models()).toEqual([false, false]);
  versions.restore(ID, built, root);
  // The second restore finds the model in its place and must not take it away.
  versions.restore(ID, built, root);
  expect(models()).toEqual([true, false]);
  // By that Godot sees that it has to import the model once more.
  expect(statSync(join(root, house!)).mtimeMs).toBeGreaterThan(1000);
});

test('what a version could not keep, its restore leaves alone', () => {
  // Too big for a version. Its restore must not take the file for one that was added later and
  // delete it, as it does with `main.gd`.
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
  // The ten places are full, and the restore keeps the present state as an eleventh. That pushes
  // out the very version being restored, whose texts must still arrive.
  versions.restore(ID, versions.versions(ID).at(-1)!.v, root);
  expect(read('main.gd')).toBe('0');
  expect(readdirSync(join(dir, ID))).toHaveLength(10);
});

// Each case spoils something between the snapshot and the restore, and gets the path of the
// version's file. In the last one a folder stands where the next version's temporary file would
// go. As the clock stands still, that version is named after `time + 1`.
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
  // A full restore with one file set back afterwards gives the half-done state: `main.gd` is old
  // already, `map.gd` is not.
  versions.restore(ID, old, root);
  // It had come as far as this.
  write('map.gd', 'now');
  expect(versions.finishRestore(ID, old, root)).toMatchObject({ ok: true });
  expect([read('main.gd'), read('map.gd')]).toEqual(['old', 'old']);
  // Finishing adds no second version of the state before, which by now would be a mixture of both.
  expect(labels()).toEqual(['Before restoring an earlier version', 'Build']);
  // Undo leads back to the state before the first attempt, also for `main.gd`, which finishing
  // found already restored.
  godotUndo(new FileSandbox(root)).undoLast();
  expect([read('main.gd'), read('map.gd')]).toEqual(['now', 'now']);
});
