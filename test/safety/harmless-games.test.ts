import { cpSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { describe, expect, test } from 'vitest';
import { ensureKit, getStarter, pickStarterId, STARTERS } from '../../src/main/content';
import { GodotRunner } from '../../src/main/engines';
import { scanProject } from '../../src/main/engines/godot/safety-scan';
import { gameFiles } from '../../src/server/ai/builder/godot/project';
import { newGame } from '../../src/server/ai/builder/wish';
import { folderWith, newFolder } from '../helpers/folder';
import { describeGodot, realGodot } from '../helpers/godot';

const HARMLESS = join(import.meta.dirname, 'harmless');
const WISHES = [
  'a frog hops over the river to collect flies, with 2 snakes',
  'a pirate kart race against 4 penguins in the snow',
  'a knight fights skeletons at night',
  'a 2D shooter with a wizard against aliens',
  'a flat game in a maze with 2 ghosts',
];

describe('passes:', () => {
  test.each([...STARTERS.keys()])('the starter %s', async (id) => {
    const depth = id === 'godot-baseplate' ? '3d' : '2d';
    const { files } = ensureKit(STARTERS.get(id)!, depth);
    expect(await scanProject(folderWith(files))).toEqual([]);
  });

  test.each(WISHES)('%s', async (wish) => {
    const starter = pickStarterId(wish);
    const depth = starter === 'godot-baseplate' ? '3d' : '2d';
    const files = { ...ensureKit(getStarter(starter)!, depth).files };
    Object.assign(files, gameFiles(newGame(wish), depth));
    expect(await scanProject(folderWith(files))).toEqual([]);
  });
});

describeGodot('what games really use', () => {
  test.concurrent.each(readdirSync(HARMLESS))('%s passes, and is right', async (name) => {
    const root = join(newFolder(), name);
    cpSync(join(HARMLESS, name), root, { recursive: true });
    const runner = new GodotRunner({ resolveExe: () => realGodot });
    expect((await runner.checkProject(root)).text).toMatch(/^check_project: OK, no errors/);
    // By now with all that Godot wrote beside its files.
    expect(await runner.precheck(root)).toBeNull();
  });
});
