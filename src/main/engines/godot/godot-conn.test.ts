import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { FileSandbox } from '../sandbox/file-sandbox';
import { resultText } from '../tool-connection';
import { GodotConn } from './godot-conn';
import { GodotRunner } from './runner';

test('without a Godot program, the AI is told to build on with care', async () => {
  const game = newFolder();
  writeFileSync(join(game, 'project.godot'), 'config_version=5');
  const runner = new GodotRunner({
    resolveExe: () => ({ ok: false, custom: false, message: 'Godot is not downloaded yet.' }),
  });
  const conn = new GodotConn(new FileSandbox(game), { runner, shotDir: game });
  for (const tool of ['check_project', 'run_game']) {
    const out = resultText(await conn.callTool(tool));
    expect(out).toMatch(/^ERROR: Godot is not downloaded yet, so the game could not be tested\./);
    expect(conn.doneStatus(tool, out, true)).toBe('Godot is not downloaded, so I can’t test yet.');
  }
  // Pictures were not allowed, so there is no such tool.
  expect(conn.tools).toHaveLength(8);
  expect(resultText(await conn.callTool('screenshot'))).toBe('ERROR: Unknown tool screenshot');
});
