/*
 * Builds small games on disk and checks which files gameTexts and collectFiles take, in what
 * order, and what happens when room runs out or a model is damaged.
 */
import { createHash } from 'node:crypto';
import { symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { folderWith } from '../../../test/helpers/folder';
import { measureWork } from '../../../test/helpers/processes';
import { collectFiles, gameTexts } from './game-files';

test('a game is every text that the AI may write, and not what lies around them or what others wrote', () => {
  // Listed in the order the walk yields them, which the comparison of keys checks too. Files eight
  // folders deep are still taken.
  const own = [
    '1/2/3/4/5/6/7/8/in.gd',
    'build/a.json',
    'export/map.tmx',
    'hero.svg',
    'node/a.gd',
    'project.godot',
    'scripts/empty.json',
    'Scripts/A.GD',
  ];
  // A ninth folder is not entered, nor is one that holds a game. The last name has 201 characters,
  // one over the limit.
  const other = [
    '1/2/3/4/5/6/7/8/9/out.gd',
    '.cache/a.gd',
    '.godot/a.cfg',
    'addons/net/net.gd',
    'export_presets.cfg',
    'export_presets.cfg.bvl-backup',
    'Game-2/a.gd',
    'Game-2/project.godot',
    'Game-3/.bvl/memory.json',
    'Game-3/a.json',
    'hero.svg.import',
    'icon.png',
    'index.html',
    'run.bat',
    `${'x'.repeat(198)}.gd`,
  ];
  const root = folderWith(Object.fromEntries([...own, ...other].map((path) => [path, path])));
  symlinkSync('/etc', join(root, 'link'));
  symlinkSync(join(root, 'project.godot'), join(root, 'link.gd'));
  // The publish record goes to the account but is kept out of gameTexts.
  writeFileSync(join(root, '.brimvale.json'), '{}');
  expect(Object.keys(gameTexts(root).files)).toEqual(own);
  expect(Object.keys(collectFiles(root).files)).toEqual(['.brimvale.json', ...own]);
});

test('a web game is its page', () => {
  const root = folderWith({ 'index.html': '<html>', 'notes.txt': 'x' });
  expect(collectFiles(root)).toEqual({ files: { 'index.html': '<html>' }, bytes: 6, big: false });
});

test('what has no room is left out, and smaller files after it still fit', () => {
  // a.txt leaves 100 characters, so b.tscn with 300 fails and c.gd with 1 fits. 0.svg sorts first
  // by name but is only tried after the texts that are always kept, when 99 remain.
  const root = folderWith({
    '0.svg': 'x'.repeat(200),
    'a.txt': 'x'.repeat(7_499_900),
    'b.tscn': 'x'.repeat(300),
    'c.gd': 'x',
    'latin.txt': Buffer.from([0xe9]),
    '.DS_Store': Buffer.from([0]),
  });
  const { files, big } = collectFiles(root);
  expect([Object.keys(files), big]).toEqual([['a.txt', 'c.gd'], true]);
  expect(gameTexts(root).left).toEqual(['b.tscn', 'latin.txt', '0.svg']);
});

test('what the AI writes has room beside a pack of models, and sounds cost no time', () => {
  // 200 of these make 100 MB. A zero byte within the first 512 is enough to refuse one without
  // reading it whole.
  const sound = Buffer.alloc(500_000, Buffer.from([0, 255]));
  const pack = (name: string, content: string | Buffer) =>
    Object.fromEntries(Array.from({ length: 200 }, (_, i) => [`a/${i}.${name}`, content]));
  const root = folderWith({
    ...pack('obj', 'v 0 0 0\n'.repeat(7000)),
    ...pack('flac', sound),
    'main.gd': 'x',
    'hero.svg': 'x',
  });
  const worked = measureWork();
  const { files, bytes } = collectFiles(root);
  expect(worked()).toBeLessThan(250);
  expect(files).toMatchObject({ 'main.gd': 'x', 'hero.svg': 'x' });
  // Each model has 56,000 characters, so at most 35 fit into the 2,000,000 for other texts.
  // Smallest first, hero.svg comes before them.
  expect(bytes).toBeLessThan(2_100_000);
});

test('an account gets the models that the game names, under the digest that is their name', () => {
  const model = Buffer.from([1, 2, 3]);
  const digest = createHash('sha256').update(model).digest('hex');
  const [named, triedOut] = [digest, 'e'.repeat(64)].map((name) => `assets/kit/${name}.glb`);
  // The digest stands apart from the path here, yet the model must still be found.
  const script = `load("res://assets/kit/%s.glb" % "${digest}")`;
  // The damaged model does no harm while no script names it, since it is not read.
  const root = folderWith({ 'main.gd': script, [named!]: model, [triedOut!]: 'damaged' });
  expect(collectFiles(root)).toMatchObject({
    files: { 'main.gd': script },
    binaryAssets: { [named!]: 'AQID' },
  });

  const list = 'DirAccess.get_files_at("res://assets/kit")';
  // Naming the damaged file, or its whole folder, makes it part of the game, and the collection
  // then throws instead of leaving it out.
  for (const all of [`load("res://${triedOut}")`, list, "const KIT = 'res://assets/kit/'"]) {
    writeFileSync(join(root, 'other.gd'), all);
    expect(() => collectFiles(root)).toThrow('KIT asset checksum mismatch');
  }
});
