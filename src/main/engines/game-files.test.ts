import { createHash } from 'node:crypto';
import { symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { folderWith } from '../../../test/helpers/folder';
import { collectFiles, gameTexts } from './game-files';

test('a game is its own texts, and not what lies around them or what others wrote', () => {
  const own = [
    '1/2/3/4/5/6/7/8/in.gd',
    'node/a.gd',
    'project.godot',
    'scripts/empty.json',
    'Scripts/A.GD',
  ];
  const other = [
    '1/2/3/4/5/6/7/8/9/out.gd',
    '.cache/a.gd',
    '.godot/a.cfg',
    'addons/net/net.gd',
    'build/a.json',
    'export_presets.cfg',
    'Game-2/a.gd',
    'Game-2/project.godot',
    'Game-3/.bvl/memory.json',
    'Game-3/a.json',
    'icon.png',
    'index.html',
    `${'x'.repeat(198)}.gd`,
  ];
  const root = folderWith(Object.fromEntries([...own, ...other].map((path) => [path, path])));
  symlinkSync('/etc', join(root, 'link'));
  symlinkSync(join(root, 'project.godot'), join(root, 'link.gd'));
  writeFileSync(join(root, '.brimvale.json'), '{}');
  expect(Object.keys(gameTexts(root).files)).toEqual(own);
  expect(Object.keys(collectFiles(root).files)).toEqual(['.brimvale.json', ...own]);
});

test('a web game is its page', () => {
  const root = folderWith({ 'index.html': '<html>', 'notes.txt': 'x' });
  expect(collectFiles(root)).toEqual({ files: { 'index.html': '<html>' }, bytes: 6, big: false });
});

test('what has no room is left out, and smaller files after it still fit', () => {
  const root = folderWith({
    'a.txt': 'x'.repeat(7_499_900),
    'b.tscn': 'x'.repeat(300),
    'c.gd': 'x',
    'latin.txt': Buffer.from([0xe9]),
  });
  const { files, big } = collectFiles(root);
  expect([Object.keys(files), big]).toEqual([['a.txt', 'c.gd'], true]);
  expect(gameTexts(root).left).toEqual(['b.tscn', 'latin.txt']);
});

test('models are saved under the digest that is their name; only an account gets them', () => {
  const model = Buffer.from([1, 2, 3]);
  const name = `assets/kit/${createHash('sha256').update(model).digest('hex')}`;
  const root = folderWith({ 'project.godot': '', [`${name}.glb`]: model, [`${name}.GLB2`]: model });
  expect(collectFiles(root).binaryAssets).toEqual({ [`${name}.glb`]: 'AQID' });

  writeFileSync(join(root, `${name}.glb`), 'damaged');
  expect(() => collectFiles(root)).toThrow('KIT asset checksum mismatch');
  expect(gameTexts(root).files).toEqual({ 'project.godot': '' });
});
