import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { createLibrary, ensureKitOnDisk, KIT_NOTE_2D, seedProject } from '../../src/main/content';
import { FileSandbox, GodotRunner } from '../../src/main/engines';
import { newFolder } from '../helpers/folder';
import { describeGodot, realGodot } from '../helpers/godot';

describeGodot('a 2D game', () => {
  test('has every recipe that the AI is told works in 2D, and they do', async () => {
    const root = newFolder();
    const sandbox = new FileSandbox(root);
    seedProject(sandbox, 'godot-empty');
    ensureKitOnDisk(sandbox, '2d');
    const play = readFileSync(join(import.meta.dirname, 'flat-game.gd'), 'utf8');
    sandbox.write_file({ path: 'main.gd', content: play });
    for (const { id, code } of createLibrary().list('godot')) {
      if (!new RegExp(`\\b${id}\\b`).test(KIT_NOTE_2D)) continue;
      expect(play).toContain(`"${id}"`);
      sandbox.write_file({ path: `${id}.gd`, content: code });
    }
    const runner = new GodotRunner({ resolveExe: () => realGodot });
    const { text } = await runner.runGame(root, { seconds: 3 });
    expect(text).toContain('PLAYED');
    expect(text).toMatch(/^run_game: ran 3 s of game time with no errors/);
    expect(text).not.toContain('FAILED');
  });
});
