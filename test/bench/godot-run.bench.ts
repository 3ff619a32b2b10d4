import { spawn } from 'node:child_process';
import { utimesSync } from 'node:fs';
import { join } from 'node:path';
import { seedProject } from '../../src/main/content';
import { FileSandbox, GodotRunner } from '../../src/main/engines';
import { newFolder } from '../helpers/folder';
import { realGodot } from '../helpers/godot';
import { medianMs, type Report } from './report';

const TIMES = 3;

/** What a check and a test run of a new 3D game take, beside the Godot processes inside them. */
export default async function godotRun(report: Report): Promise<void> {
  const game = newFolder();
  seedProject(new FileSandbox(game), 'godot-baseplate');

  let godotMs = 0;
  const timedSpawn = ((...call: Parameters<typeof spawn>) => {
    const started = performance.now();
    const child = spawn(...call);
    child.once('exit', () => {
      godotMs += performance.now() - started;
    });
    return child;
  }) as typeof spawn;
  const runner = new GodotRunner({ resolveExe: () => realGodot, start: timedSpawn });

  const compare = async (name: string, run: () => Promise<{ ok: boolean; text: string }>) => {
    godotMs = 0;
    const started = performance.now();
    for (let i = 0; i < TIMES; i++) {
      const { ok, text } = await run();
      if (!ok) throw new Error(text);
    }
    const ms = performance.now() - started;
    report(`${name}, in all`, ms / TIMES, 'ms');
    report(`${name}, beside its Godot commands alone`, ms / godotMs, 'times', 'at most 1.1');
  };
  await compare('Godot check', () => {
    // Most changes need no new import; this one does.
    const now = new Date();
    utimesSync(join(game, 'project.godot'), now, now);
    return runner.checkProject(game);
  });
  const check = () => runner.checkProject(game);
  utimesSync(join(game, 'project.godot'), new Date(), new Date());
  const [first, again] = [await medianMs(1, check), await medianMs(TIMES, check)];
  report('Godot check, once more without a change, beside the first', again / first, 'times');
  await compare('Godot test run of 3 seconds', () => runner.runGame(game));
}
