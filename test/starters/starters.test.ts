import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import {
  ensureKitOnDisk,
  is3DStarter,
  kitProblems,
  playerMove,
  readKitFiles,
  STARTERS,
  seedProject,
} from '../../src/main/content';
import { FileSandbox, GodotConn, GodotRunner, resultText } from '../../src/main/engines';
import { newFolder } from '../helpers/folder';
import { describeGodot, realGodot } from '../helpers/godot';

describeGodot('starters in the real Godot', () => {
  const games = newFolder();
  // Where Godot keeps the games' own `user://` folders.
  const env = { ...process.env, XDG_DATA_HOME: join(games, 'user') };

  /** A new game from a starter, and what a Build of it talks to. */
  function newGame(name: string, starter: string, kit?: '2d' | '3d') {
    const root = join(games, name);
    mkdirSync(root);
    const sandbox = new FileSandbox(root);
    seedProject(sandbox, starter);
    if (kit) ensureKitOnDisk(sandbox, kit);
    const runner = new GodotRunner({ resolveExe: () => realGodot, env });
    const conn = new GodotConn(sandbox, {
      runner,
      shotDir: games,
      kitProblems: () => kitProblems(readKitFiles(sandbox)),
    });
    return async (tool: string, args = {}) => resultText(await conn.callTool(tool, args));
  }

  test.concurrent.each([...STARTERS.keys()])(
    '%s checks clean and runs',
    async (id) => {
      const is3D = is3DStarter(id);
      const call = newGame(id, id, is3D ? '3d' : undefined);
      expect(await call('check_project')).toMatch(/^check_project: OK, no errors\./);

      const report = await call('run_game', { seconds: 2, ...(is3D && { hold: ['move_up'] }) });
      expect(report).toMatch(/^run_game: ran 2 s of game time with no errors\./);
      if (!is3D) return;
      expect(report).toContain('mouse_click=interact:ok');
      const moved = (playerMove(report) as { moved: number }).moved;
      expect(moved).toBeGreaterThan(12);
      expect(moved).toBeLessThan(14);
    },
    120_000,
  );

  test.concurrent('the 2D player walks in a new flat game', async () => {
    const call = newGame('flat', 'godot-empty', '2d');
    expect(await call('check_project')).toMatch(/^check_project: OK, no errors\./);
    const report = await call('run_game', { seconds: 2, hold: ['move_right'] });
    expect(report).toContain('mouse_click=interact:ok');
    expect(playerMove(report)).toEqual({ moved: expect.closeTo(600, -2) });
  }, 120_000);
});
