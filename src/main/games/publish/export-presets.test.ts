import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { folderWith, newFolder } from '../../../../test/helpers/folder';
import { describeGodot } from '../../../../test/helpers/godot';
import { PRESET_NAME, withPreset } from './export-presets';

describeGodot('the pack of a game', () => {
  test('a game from Roblox goes online without what the import wrote down for itself', async () => {
    const notes = ['game.json', 'import-log.json', 'placeholders.json', 'srcmap.json'];
    const game = { 'place.json': '{}', 'data/game.json': '{}' };
    const files = { ...Object.fromEntries(notes.map((name) => [name, '{}'])), ...game };
    const packed = async (more = {}) => {
      const root = folderWith({ 'project.godot': 'config_version=5\n', ...files, ...more });
      const pack = join(newFolder(), 'game.pck');
      await withPreset(root, '', async () =>
        execFileSync('godot', ['--headless', '--path', root, '--export-pack', PRESET_NAME, pack]),
      );
      const text = readFileSync(pack, 'latin1');
      return Object.keys(files).filter((path) => text.includes(`\0${path}\0`));
    };
    expect(await packed({ 'vellumo-import.json': '{}' })).toEqual(Object.keys(game));
    expect(await packed()).toEqual(Object.keys(files));
  });
});
