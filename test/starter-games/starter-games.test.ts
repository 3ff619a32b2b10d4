import { expect, test } from 'vitest';
import { GAMES, kitProblems, playerMove, readKitFiles } from '../../src/main/content';
import { FileSandbox, GodotConn, GodotRunner, resultText } from '../../src/main/engines';
import { describeGodot, realGodot } from '../helpers/godot';
import { openStarterGame, playStarterGame } from './stage';

describeGodot('ready-to-play games in the real Godot', () => {
  test.concurrent.each(GAMES.map(({ id }) => id))(
    '%s starts at once without an error, and can be played',
    async (id) => {
      const sandbox = new FileSandbox(openStarterGame(id));
      const conn = new GodotConn(sandbox, {
        runner: new GodotRunner({ resolveExe: () => realGodot }),
        shotDir: sandbox.root,
        kitProblems: () => kitProblems(readKitFiles(sandbox)),
      });
      const run = await conn.callTool('run_game', { seconds: 2, hold: ['move_up'] });
      const report = resultText(run);
      expect(report).toMatch(/^run_game: ran 2 s of game time with no errors\./);
      expect(report).toMatch(/mouse_click=\w+:ok/);
      expect((playerMove(report) as { moved: number }).moved).toBeGreaterThan(0.5);
      expect(await playStarterGame(id)).toBe('');
    },
  );
});
