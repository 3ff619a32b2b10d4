/*
 * Calls the tools of `FileSandbox` by name on a real folder and reads their answers as text, where
 * a refusal is an answer that starts with `ERROR:` and not a raised error. Several tests also look
 * at the disk, to see what a call really changed. Files and folders that the tools would refuse to
 * make are put there with `node:fs` directly. The last test is about the search for the desktop
 * folder.
 */
import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder, writeFiles } from '../../../../test/helpers/folder';
import { resultText } from '../tool-connection';
import { FileSandbox } from './file-sandbox';
import { desktopDir } from './games-folder';

let base: string;
let root: string;
let sandbox: FileSandbox;

beforeEach(() => {
  base = newFolder();
  root = join(base, 'game');
  sandbox = new FileSandbox(root);
});

const call = async (name: string, args?: Record<string, unknown>) =>
  resultText(await sandbox.callTool(name, args));
const write = (path: string, content = 'x') => call('write_file', { path, content });

test('every spelling of a path names the same file', async () => {
  // The size is counted in bytes, and `ä` takes two in UTF-8.
  expect(await write('res://scenes/main.tscn', 'ä')).toBe('Created scenes/main.tscn (2 bytes)');
  expect(await write('scenes\\main.tscn', 'b')).toBe('Updated scenes/main.tscn (1 bytes)');
  expect(await call('read_file', { path: ' ./scenes//main.tscn ' })).toBe('b');
  expect(readdirSync(join(root, 'scenes'))).toEqual(['main.tscn']);
});

// Windows gives several of these names a meaning of its own: `aux` and `COM1` are devices even
// with an ending, a colon opens a stream inside a file, and a dot or blank at the end is dropped,
// so that two spellings would meet in one file.
test.each([
  ['C:/Games/x.gd', 'Use a path inside the project folder'],
  ['/etc/x.gd', 'Use a path inside the project folder'],
  ['res:///etc/x.gd', 'Use a path inside the project folder'],
  ['\\\\server\\share\\x.gd', 'Use a path inside the project folder'],
  ['a/../../x.gd', 'Paths may not use ".."'],
  ['a/b:stream.gd', '"b:stream.gd" is not an allowed'],
  ['a/aux.txt', '"aux.txt" is not an allowed'],
  ['COM1', '"COM1" is not an allowed'],
  ['a./x.gd', '"a." is not an allowed'],
  ['a /x.gd', '"a " is not an allowed'],
  ['1/2/3/4/5/6/7/8/9/10/11/12/x', 'That path has too many folders.'],
  ['x'.repeat(261), 'That path is too long.'],
  ['', 'A file path is required.'],
  ['./.', 'A file path is required.'],
  ['.godot/x.cfg', 'The .godot folder belongs to'],
  ['.BVL/x.json', 'The .BVL folder belongs to'],
  ['./.bvl-undo/x', 'The .bvl-undo folder belongs to'],
  ['tool.EXE', 'That kind of file is not allowed.'],
  ['a/tool.js', 'That kind of file is not allowed.'],
])('refuses to write %j', async (path, text) => {
  expect(await write(path)).toMatch(`ERROR: ${text}`);
  expect(readdirSync(base)).toEqual(['game']);
  expect(readdirSync(root)).toEqual([]);
});

test('allows what only looks forbidden', async () => {
  // Twelve parts are still allowed, one fewer than in the refused path above. A `.godot` folder
  // below the top is an ordinary one, and `console` is not the device name `con`.
  const paths = ['1/2/3/4/5/6/7/8/9/10/11/x', 'scenes/.godot/x.cfg', 'page.html', 'console.gd'];
  for (const path of paths) expect(await write(path)).toMatch('Created ');
  mkdirSync(join(root, '.bvl'));
  writeFileSync(join(root, '.bvl', 'memory.json'), '{}');
  expect(await call('read_file', { path: '.bvl/memory.json' })).toBe('{}');
});

test('no link leads out of the folder', async () => {
  const outside = join(base, 'outside');
  mkdirSync(outside);
  writeFileSync(join(outside, 'secret.txt'), 'secret');
  // This would throw if the folder were there, so creating a `FileSandbox` must not make it yet.
  mkdirSync(root);
  symlinkSync(outside, join(root, 'way'), 'junction');
  // The target does not exist. A check with `existsSync` follows the link and would take the path
  // for free, and a write would then create the file outside.
  symlinkSync(join(outside, 'new.gd'), join(root, 'new.gd'));

  const refusal = 'ERROR: Links/shortcuts inside the project folder are not allowed.';
  expect(await write('way/new.gd')).toBe(refusal);
  expect(await write('new.gd')).toBe(refusal);
  expect(await call('read_file', { path: 'way/secret.txt' })).toBe(refusal);
  expect(await call('delete_file', { path: 'way/secret.txt' })).toBe(refusal);
  expect(await call('make_dir', { path: 'way/new' })).toBe(refusal);
  expect(readdirSync(outside)).toEqual(['secret.txt']);
  expect(await call('list_files')).toBe('new.gd  [link (ignored)]\nway  [link (ignored)]');

  sandbox = new FileSandbox(join(root, 'way'));
  expect(await write('x.gd')).toMatch('ERROR: The project folder itself is a shortcut/link.');
});

test('a listing shows the game and not what belongs to Godot and the application', async () => {
  for (const path of ['b.gd', 'a/c.gd', 'b.gd.uid', 'c.png.import']) await write(path);
  for (const dir of ['.godot', '.bvl', '.bvl-undo']) {
    mkdirSync(join(root, dir));
    writeFileSync(join(root, dir, 'x'), '');
  }
  // `.godot/` is named without its contents, the two `.bvl` folders not at all, and the `.uid` and
  // `.import` files are left out.
  expect(await call('list_files', { path: '' })).toBe(
    '.godot/\na/\na/c.gd  (1 bytes)\nb.gd  (1 bytes)',
  );
  expect(sandbox.stats().files).toBe(3);
  expect(await call('list_files', { path: 'none' })).toBe('Folder "none" does not exist yet.');
  await call('delete_file', { path: 'b.gd' });
  await call('delete_file', { path: 'a/c.gd' });
  expect(await call('list_files', { path: 'a' })).toBe('The folder is empty (nothing built yet).');
});

test('among hundreds of pictures one finds the scripts, and in which folder the pictures lie', async () => {
  await write('rocket.gd');
  await write('art/about.txt');
  mkdirSync(join(root, 'art', 'stars'));
  for (let i = 0; i < 300; i++) writeFileSync(join(root, 'art', 'stars', `star-${i}.png`), '');
  // Without the `m` flag `^` stands for the start of the whole answer, so this pins the order: the
  // texts first, then the folders, then a mark for what was left out.
  expect(await call('list_files')).toMatch(
    /^art\/about\.txt .*\nrocket\.gd .*\nart\/\nart\/stars\/\n\.\.\./,
  );
  expect(await call('list_files', { path: 'art' })).toContain('star-299.png');
});

test('the games inside the games folder are closed to its own game', async () => {
  const refusal = 'ERROR: The Game-2 folder belongs to another game.';
  await write('level/a.gd');
  mkdirSync(join(root, 'Game-2'));
  // Still an ordinary folder here. If a tool could write `project.godot` into it, the folder would
  // become a game and be closed to the project around it.
  expect(await write('Game-2/project.godot')).toBe(
    'ERROR: project.godot belongs at the top of the project only.',
  );
  expect(await call('make_dir', { path: 'level/.BVL/x' })).toMatch(
    'ERROR: .bvl belongs at the top',
  );
  writeFileSync(join(root, 'Game-2', 'project.godot'), '');
  mkdirSync(join(root, 'Web-1', '.bvl'), { recursive: true });
  // Somebody once opened this one by mistake: its scripts belong to the game around it.
  mkdirSync(join(root, 'level', '.bvl'));

  expect(await call('list_files')).toBe('level/\nlevel/a.gd  (1 bytes)');
  expect(await call('list_files', { path: 'Game-2' })).toBe(refusal);
  expect(await call('read_file', { path: './Game-2/project.godot' })).toBe(refusal);
  expect(await write('Game-2/main.gd')).toBe(refusal);
  expect(await call('delete_file', { path: 'Game-2/project.godot' })).toBe(refusal);
  expect(sandbox.stats().files).toBe(1);

  sandbox = new FileSandbox(join(root, 'Game-2'));
  expect(await write('project.godot')).toMatch('Updated');
});

test('big and binary files are read in part and never edited', async () => {
  await write('long.txt', 'a'.repeat(300_000));
  writeFileSync(join(root, 'picture'), Buffer.from([1, 0, 2]));
  // A lone `\xe9` byte is not valid UTF-8, so decoding the file and writing it back would change
  // it.
  writeFileSync(join(root, 'latin.txt'), Buffer.from('caf\xe9', 'latin1'));
  expect(await call('read_file', { path: 'long.txt' })).toBe(
    `${'a'.repeat(204_800)}\n...[file cut off at 204800 bytes]`,
  );
  expect(await call('read_file', { path: 'picture' })).toBe('(binary file, 3 bytes, not shown)');
  for (const path of ['long.txt', 'picture', 'latin.txt']) {
    expect(await call('edit_file', { path, find: 'caf', replace: 'tea' })).toMatch(
      `ERROR: "${path}" cannot be edited in parts`,
    );
  }
});

test('the project keeps to its limits', async () => {
  expect(await write('max.txt', 'a'.repeat(524_288))).toMatch('Created');
  expect(await write('more.txt', 'a'.repeat(524_289))).toMatch('ERROR: That file is too big');
  // Folders do not count, or the count would stop before it has seen every file.
  for (let i = 1; i < 2000; i++) {
    mkdirSync(join(root, `${i}`));
    writeFileSync(join(root, `${i}`, 'x'), '');
  }
  // The loop made 1999 files and `max.txt` is the 2000th, so one more is refused while writing
  // over an old one still works.
  expect(await write('new.txt')).toBe('ERROR: The project has too many files.');
  expect(await write('max.txt')).toMatch('Updated');
  // Leaves room for ten bytes. `max.txt` holds one byte by now, which must not count when it is
  // replaced, or ten new bytes would not fit.
  writeFileSync(join(root, '1', 'x'), Buffer.alloc(52_428_800 - 10));
  expect(await write('max.txt', 'a'.repeat(11))).toBe(
    'ERROR: The project folder is full (50 MB limit).',
  );
  expect(await write('max.txt', 'a'.repeat(10))).toMatch('Updated');
});

test('what came with an imported game leaves room to build on it', async () => {
  // `place.json` alone fills the 50 MB and the pictures below reach 2000 files, yet neither keeps
  // a new script from being written.
  writeFiles(root, {
    'place.json': Buffer.alloc(52_428_800),
    'vellumo-import.json': '{}',
    'game.json': '{"ownerUserId":"1"}',
  });
  for (let i = 0; i < 2000; i++) writeFiles(root, { [`rbxassets/img/${i}.png`]: '' });
  expect(await write('shop.gd')).toMatch('Created');
  expect(await write('place.json')).toMatch('Updated');
  await call('delete_file', { path: 'place.json' });
  expect(await write('place.json')).toMatch('Created');
  expect(await write('rbxassets/shop.gd')).toMatch(
    'ERROR: That folder holds what came from Roblox',
  );
  // `game.json` is missing, and `rbxassets/` stands without its pictures, which show when that
  // folder is asked for by name.
  expect(await call('list_files')).toBe(
    'place.json  (1 bytes)\nrbxassets/\nshop.gd  (1 bytes)\nvellumo-import.json  (2 bytes)',
  );
  for (const tool of ['read_file', 'write_file', 'delete_file']) {
    // The name is refused without regard to case, since on some systems `Game.json` opens
    // `game.json`.
    expect(await call(tool, { path: './Game.json', content: '{}' })).toMatch(
      'ERROR: Game.json belongs',
    );
  }
  expect(await call('list_files', { path: 'rbxassets' })).toContain(
    'rbxassets/img/0.png  (0 bytes)',
  );
});

test('each change is announced just before it happens, and nothing else is', async () => {
  const told: string[] = [];
  // `existsSync` runs inside the callback, so false for a new file and true for a deleted folder
  // prove that the change is still to come.
  sandbox.beforeChange = (path, options) =>
    told.push(`${sandbox.rel(path)} ${existsSync(path)}${options?.dir ? ' dir' : ''}`);
  await write('a/b.gd', 'one');
  await call('edit_file', { path: 'a/b.gd', find: 'one', replace: 'two' });
  // The folder still holds a file, so it is not deleted and nothing is announced.
  await call('delete_file', { path: 'a' });
  await call('delete_file', { path: 'none' });
  await call('make_dir', { path: 'c' });
  await call('make_dir', { path: 'c' });
  await call('delete_file', { path: 'c' });
  await write('x.exe');
  expect(told).toEqual(['a/b.gd false', 'a/b.gd true', 'c false dir', 'c true']);
  expect(readFileSync(join(root, 'a', 'b.gd'), 'utf8')).toBe('two');
});

test('only the six tools can be called', async () => {
  // Every plain object inherits `constructor`, so looking the tool up by name alone could find
  // something to call.
  expect(await call('constructor')).toBe('ERROR: Unknown tool constructor');
  expect(await call('resolve', { path: 'x' })).toBe('ERROR: Unknown tool resolve');
});

test('the desktop is found where OneDrive moved it', () => {
  const env = { OneDriveConsumer: '/drive', OneDriveCommercial: '/work' };
  const moved = join('/drive', 'Desktop');
  const own = join('/home/mia', 'Desktop');
  // Only the moved folder exists here. If both do, the one in the home folder wins, and it is also
  // the answer when neither does.
  expect(desktopDir('/home/mia', env, (path) => path === moved)).toBe(moved);
  expect(desktopDir('/home/mia', env, () => true)).toBe(own);
  expect(desktopDir('/home/mia', env, () => false)).toBe(own);
});
