import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { startApplication } from '../helpers/application';
import { openDisplay } from '../helpers/display';
import { newFolder } from '../helpers/folder';
import { findProgram } from '../helpers/programs';
import { Player } from '../road/player';
import type { Report } from './report';

/** A child's first game, from the press on Build to its finish card, beside the Godots that it starts. */
export default async function newGame(report: Report): Promise<void> {
  const folder = newFolder();
  const times = join(folder, 'times');
  const godot = join(folder, 'godot');
  writeFileSync(times, '');
  writeFileSync(
    godot,
    `#!/bin/sh
start=$(date +%s%3N)
"${findProgram('godot')}" "$@"
code=$?
echo $(($(date +%s%3N) - start)) >> "${times}"
exit $code
`,
    { mode: 0o755 },
  );
  const display = await openDisplay();
  const env = { DISPLAY: display.env.DISPLAY!, BVL_GODOT: godot };
  const app = await startApplication({ env });
  try {
    const player = new Player(app.page);
    await player.signUp('mia');
    await player.press('Use Mobile Builder instead');
    const pressed = performance.now();
    await player.build('a game where a cat jumps over lava');
    await player.reads('All done!');
    const ms = performance.now() - pressed;
    const runs = readFileSync(times, 'utf8').trim().split('\n').map(Number);
    const godotMs = runs.reduce((sum, run) => sum + run, 0);
    report('New game, from the press to its card', ms, 'ms');
    report(`New game, its ${runs.length} Godot commands alone`, godotMs, 'ms');
  } finally {
    await app.quit();
    display.close();
  }
}
