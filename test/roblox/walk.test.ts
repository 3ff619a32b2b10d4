import { execFile } from 'node:child_process';
import { copyFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { expect, test } from 'vitest';
import { createLibrary } from '../../src/main/content';
import { buildProject, kitPaths, trustedAddon } from '../../src/main/roblox-import/godot-project';
import { readPlace } from '../../src/main/roblox-import/place';
import { sampleWorld } from '../../src/server/roblox';
import { newFolder } from '../helpers/folder';
import { describeGodot } from '../helpers/godot';

describeGodot('a player in an imported place', () => {
  test('stands on its parts, climbs steps, jumps, and comes back after a fall', async () => {
    const dir = newFolder();
    const dump = readPlace(sampleWorld().assets[0]!.bytes!);
    writeFileSync(join(dir, 'place.json'), JSON.stringify(dump));
    await buildProject({ dir, dump, srcmap: {}, title: 'A "walk"\n' });
    copyFileSync(join(import.meta.dirname, 'walk.gd'), join(dir, 'walk.gd'));
    const recipes = createLibrary();
    for (const { id, code } of recipes.list('godot')) writeFileSync(join(dir, `${id}.gd`), code);

    const args = ['--headless', '--path', dir, '--fixed-fps', '60', '--script', 'res://walk.gd'];
    const { stdout, stderr } = await promisify(execFile)('godot', args);
    expect(stderr).not.toContain('ERROR');
    expect(stdout).toContain('VLIMPORT booted assets=0');
    const at = Object.fromEntries(
      Array.from(stdout.matchAll(/WALK (\w+) (\S+) (\S+) (\S+)/g), ([, what, ...numbers]) => [
        what,
        numbers.map(Number),
      ]),
    );
    // The place of a player is at the feet, and the ground is a stud high.
    expect(at.spawn).toEqual([0, 1, 18]);
    expect(at.step![1]).toBeCloseTo(1.5, 0);
    expect(at.jump![1]).toBeCloseTo(7.2, 0);
    expect(at.turned![2]).toBeGreaterThan(5);
    expect(at.fallen![2]).toBe(18);
    expect(at.coin![2]).toBe(18);
    expect(at.caught![0]).toBe(30);
    expect(at.respawned).toEqual(at.caught);
    expect(at.lift![0]).toBe(50);
    // A pad throws the built-in player 10.3 m high.
    expect(at.thrown![1]! * 0.28).toBeCloseTo(10.5, 0);
    expect(at.wind![2]).toBeLessThan(-6);
    expect(at.storm![0]).toBeGreaterThan(6);
    expect(at.lifted![1]).toBeGreaterThan(3);
    const [health, monster] = at.bitten!;
    expect(health).toBeLessThan(90);
    expect(monster).toBe(30);
    expect([at.move_up![0], at.move_down![0]]).toEqual([10, 0]);
    expect(at.pet![1]).toBeCloseTo(1, 0);
    // From beside the obby to its last checkpoint.
    expect([at.back![0], at.back![2]]).toEqual([0, 0]);
    // Less than nothing is inside out.
    expect(at.mirrored![0]).toBe(1);
  });
});

test('the add-on’s files are known by their digests', () => {
  const files = trustedAddon(kitPaths().addon);
  expect([...files.keys()]).toContain('addons/quarnel/runtime.gd');
  expect(trustedAddon(join(newFolder(), 'none')).size).toBe(0);
});
