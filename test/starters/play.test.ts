import { cpSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { ensureKitOnDisk, seedProject } from '../../src/main/content';
import { FileSandbox, GodotRunner } from '../../src/main/engines';
import { newFolder } from '../helpers/folder';
import { describeGodot, realGodot } from '../helpers/godot';

const PROBES = join(import.meta.dirname, 'probes');

/** What each starter's probe must find out when it plays the game. */
const GAMES = {
  baseplate: {
    starter: 'godot-baseplate',
    facts: [
      'stands at: (0.0, 0.4, 0.0)',
      'runs at: (11.0, -2.8, 0.0)',
      'told to stop: (0.0, 0.0, 0.0)',
      'jumps: 2.06',
      'half a stick up: 0.5',
      'second finger jumps: true',
      'third finger looks: -0.07',
      'lifted: false',
      'jumps on after a pause: false',
      'a touch is no click: false',
      'a click uses: true',
      'after a fall: (0.0, 0.4, 0.0)',
      'nearest zoom: 2.0',
      'highest look: 0.5',
      'runs on after a restart: false',
      'built early: true',
      'wall at: (0.0, 1.0, -10.0)',
      'crate at height: 0.49',
    ],
  },
  'flat-player': {
    starter: 'godot-empty',
    facts: [
      'slides along a slope: true',
      'stands on the ground: true',
      'jumps at: -595.0',
      'told to stop: (0.0, 0.0)',
      'faces left: -1.0',
      'back after a fall: true',
    ],
  },
  'jump-course': {
    starter: 'godot-platformer',
    facts: [
      'stands at: (150.0, 572.0)',
      'jumps just after the ledge: true',
      'jumps when pressed just before landing: true',
      'back after a fall: 150.0',
    ],
  },
  'mini-racer': {
    starter: 'godot-racing-2d',
    facts: [
      'turns while standing: 0.0',
      'top speed: 650.0',
      'top speed on grass: 292.5',
      'stopped by the wall: true',
    ],
  },
  'robot-arena': {
    starter: 'godot-arena-2d',
    facts: [
      'starts at: (1000.0, 700.0)',
      'bolts in a second: 6',
      'a while later: 0',
      'bolts fired at a block: 1',
      'past the block: 0',
    ],
  },
  'coin-factory': {
    starter: 'godot-tycoon-2d',
    facts: ['starts with: Coins: 0', 'after three presses: Coins: 3', 'seconds on the belt: 5.7'],
  },
};

describeGodot('playing the starters', () => {
  const games = newFolder();
  // Where Godot keeps the games' own `user://` folders.
  const env = { ...process.env, XDG_DATA_HOME: join(games, 'user') };

  test.concurrent.each(Object.entries(GAMES))(
    '%s',
    async (probe, { starter, facts }) => {
      const root = join(games, probe);
      mkdirSync(root);
      const sandbox = new FileSandbox(root);
      seedProject(sandbox, starter);
      if (starter === 'godot-empty') ensureKitOnDisk(sandbox, '2d');
      cpSync(join(PROBES, `${probe}.gd`), join(root, 'play.gd'));
      for (const file of ['probe.gd', 'probe.tscn']) cpSync(join(PROBES, file), join(root, file));

      const runner = new GodotRunner({ resolveExe: () => realGodot, env });
      await runner.importProject(root);
      const game = ['--headless', '--path', root, '--fixed-fps', '60', 'res://probe.tscn'];
      const { out } = await runner.run(game, { cwd: root });
      expect(out.match(/(?<=^FACT ).*/gm)).toEqual(facts);
      expect(out).not.toContain('ERROR');
    },
    120_000,
  );
});
