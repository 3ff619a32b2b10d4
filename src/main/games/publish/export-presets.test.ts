/*
 * Lets Godot itself pack small projects under the settings of `withPreset`, then looks for file
 * paths in the bytes of the pack. So it shows what the exclude filter really keeps out.
 */
import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { folderWith, newFolder } from '../../../../test/helpers/folder';
import { describeGodot } from '../../../../test/helpers/godot';
import { makePng } from '../../../../test/helpers/png';
import { PRESET_NAME, withPreset } from './export-presets';

/** What Godot packs of a game, in one text. */
async function packOf(files: Record<string, string | Buffer>): Promise<string> {
  const root = folderWith({ 'project.godot': 'config_version=5\n', ...files });
  const pack = join(newFolder(), 'game.pck');
  await withPreset(root, '', async () =>
    execFileSync('godot', ['--headless', '--path', root, '--export-pack', PRESET_NAME, pack]),
  );
  // In latin1 each byte becomes one character, so the binary pack can be searched like text.
  return readFileSync(pack, 'latin1');
}

describeGodot('the pack of a game', () => {
  test('a game from Roblox goes online without what the import wrote down for itself', async () => {
    const notes = ['game.json', 'import-log.json', 'placeholders.json', 'srcmap.json'];
    const game = { 'place.json': '{}', 'data/game.json': '{}' };
    const files = { ...Object.fromEntries(notes.map((name) => [name, '{}'])), ...game };
    const packed = async (more = {}) => {
      const text = await packOf({ ...files, ...more });
      // The zero bytes on both sides make the whole path match: without them `data/game.json`
      // would also count as `game.json`.
      return Object.keys(files).filter((path) => text.includes(`\0${path}\0`));
    };
    // The marker file decides: with it the four notes at the top stay out, without it all six
    // files are packed.
    expect(await packed({ 'vellumo-import.json': '{}' })).toEqual(Object.keys(game));
    expect(await packed()).toEqual(Object.keys(files));
  });

  test('what of the kit was only tried out stays here, unless what cannot be read may name it', async () => {
    const [named, triedOut] = ['a', 'b'].map((digit) => `assets/kit/${digit.repeat(64)}.png`);
    const picture = makePng(1, 1, Buffer.alloc(3));
    const game = { 'main.gd': `# ${named}`, [named!]: picture, [triedOut!]: picture };
    const packed = async (more = {}) => {
      const text = await packOf({ ...game, ...more });
      return [named, triedOut].map((path) => text.includes(`${path}.import`));
    };
    expect(await packed()).toEqual([true, false]);
    // The scene cannot be read as text, so `withPreset` leaves none of the kit's files out.
    expect(await packed({ 'packed.scn': Buffer.from([0]) })).toEqual([true, true]);
  });
});
