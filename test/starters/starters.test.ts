import { cpSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import {
  ensureKitOnDisk,
  kitProblems,
  playerMove,
  readKitFiles,
  STARTERS,
  seedProject,
} from '../../src/main/content';
import { FileSandbox, GodotConn, GodotRunner, resultText } from '../../src/main/engines';
import { newFolder } from '../helpers/folder';
import { describeGodot, realGodot } from '../helpers/godot';

const PROBES = join(import.meta.dirname, 'probes');

interface Game {
  starter: string;
  /** The built-in player that a new game gets on top. */
  kit?: '2d' | '3d';
  /** What the probe of this name must find out when it plays the game. */
  facts?: string[];
}

const GAMES: Record<string, Game> = {
  baseplate: {
    starter: 'godot-baseplate',
    kit: '3d',
    facts: [
      'stands at: (0.0, 0.4, 0.0)',
      'runs at: (11.0, -2.8, 0.0)',
      'looks to: (1.0, 0.0, 0.0)',
      'told to stop: (0.0, 0.0, 0.0)',
      'jumps: 2.06',
      'half a stick up: 0.5',
      'second finger jumps: true',
      'third finger looks: -0.07',
      'lifted: false',
      'jumps on after a pause: false',
      'a touch is no click: false',
      'a click uses: true',
      'scripts hear of clicks and touches: 2',
      'a click reaches what lies below: true',
      'after a fall: (0.0, 0.4, 0.0)',
      'nearest zoom: 2.0',
      'highest look: 0.5',
      'looks up from: 0.36',
      'back on the pad: 0.4',
      'runs on after a restart: false',
      'built early: true',
      'sees early from: 12.0',
      'sees past walkers from: 12.0',
      'a wall brings the camera nearer: true',
      'wall at: (0.0, 1.0, -10.0)',
      'crate at height: 0.49',
    ],
  },
  'flat-player': {
    starter: 'godot-empty',
    kit: '2d',
    facts: [
      'slides along a slope: true',
      'looks down to the left: (-1.0, 1.0)',
      'stands on the ground: true',
      'jumps at: -595.0',
      'told to stop: (0.0, 0.0)',
      'faces left: -1.0',
      'still looks to: (-1.0, 0.0)',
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
  'no game yet': { starter: 'godot-empty' },
};

describeGodot('starters in the real Godot', () => {
  test.concurrent.each(Object.entries(GAMES))(
    '%s checks clean, runs, and plays as it should',
    async (name, { starter, kit, facts }) => {
      const root = join(newFolder(), name);
      mkdirSync(root);
      const sandbox = new FileSandbox(root);
      seedProject(sandbox, starter);
      if (kit) ensureKitOnDisk(sandbox, kit);
      const runner = new GodotRunner({ resolveExe: () => realGodot });
      const conn = new GodotConn(sandbox, {
        runner,
        shotDir: root,
        kitProblems: () => kitProblems(readKitFiles(sandbox)),
      });
      const call = async (tool: string, args = {}) => resultText(await conn.callTool(tool, args));
      expect(await call('check_project')).toMatch(/^check_project: OK, no errors\./);

      const hold = kit && [kit === '3d' ? 'move_up' : 'move_right'];
      const report = await call('run_game', { seconds: 2, hold });
      expect(report).toMatch(/^run_game: ran 2 s of game time with no errors\./);
      if (kit) {
        expect(report).toContain('mouse_click=interact:ok');
        const { moved } = playerMove(report) as { moved: number };
        const [least, most] = kit === '3d' ? [12, 14] : [550, 650];
        expect(moved).toBeGreaterThan(least!);
        expect(moved).toBeLessThan(most!);
      }
      if (!facts) return;
      cpSync(join(PROBES, `${name}.gd`), join(root, 'play.gd'));
      for (const file of ['probe.gd', 'probe.tscn']) cpSync(join(PROBES, file), join(root, file));
      const game = ['--headless', '--path', root, '--fixed-fps', '60', 'res://probe.tscn'];
      const { out } = await runner.run(game, { cwd: root });
      expect(out.match(/(?<=^FACT ).*/gm)).toEqual(facts);
      expect(out).not.toContain('ERROR');
    },
  );
});

test('every other starter is one of these under another name', () => {
  const withoutName = (id: string) => {
    const files = STARTERS.get(id)!;
    const project = files['project.godot']!.replace(/^config\/name=.*/m, '');
    return JSON.stringify({ ...files, 'project.godot': project });
  };
  const tested = Object.values(GAMES).map(({ starter }) => withoutName(starter));
  for (const id of STARTERS.keys()) expect(tested, id).toContain(withoutName(id));
});
