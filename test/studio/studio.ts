/**
 * A stand-in for Roblox Studio, which has no Linux version: the application connects to it like to the
 * real one, and the Luau that it sends really runs, in a place of real objects.
 *
 * To see the Roblox road by hand, run `node test/studio/open.mjs`, leave it open, and start the
 * application with `npm start`. The pictures around each Build show what the place holds.
 *
 * The Luau of the place lies in `luau/`: a member that it does not know fails with Studio's own words,
 * and is added there, mostly as a line in `luau/classes`.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { chmodSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build } from 'esbuild';
import { newFolder } from '../helpers/folder';
import {
  FIRST_WINDOW,
  readLog,
  type StudioControl,
  type StudioEvent,
  writeControl,
} from './control';
import type { Place } from './place';
import { placeIn } from './place-client';

/** An open Studio. Its own members reach the place of its first window. */
export interface Studio extends Place {
  /** The program to connect to: `lastConnection.exe` in the application's `settings.json`. */
  readonly exe: string;
  /** Sets how Studio behaves from the next message on; what is left out is as usual. */
  control(control: StudioControl): void;
  /** The place in another window; each id that `control` lists has one of its own. */
  window(id: string): Place;
  /** Every start of the program and every tool call that it got. */
  log(): StudioEvent[];
  /** Closes Studio with all its places, and every program that still runs. */
  close(): Promise<void>;
}

export async function startStudio(source = import.meta.dirname): Promise<Studio> {
  const folder = newFolder();
  await build({
    entryPoints: [join(source, 'program.ts'), join(source, 'window.ts')],
    outdir: folder,
    outExtension: { '.js': '.mjs' },
    bundle: true,
    platform: 'node',
    format: 'esm',
    packages: 'external',
    logLevel: 'warning',
  });
  symlinkSync(join(source, '..', '..', 'node_modules'), join(folder, 'node_modules'));
  const exe = join(folder, 'StudioMCP');
  const program = [process.execPath, join(folder, 'program.mjs'), folder];
  writeFileSync(exe, `#!/bin/sh\nexec ${program.map((part) => `'${part}'`).join(' ')}\n`);
  chmodSync(exe, 0o755);

  const studio = spawn(
    process.execPath,
    [join(folder, 'window.mjs'), folder, join(source, 'luau')],
    {
      stdio: ['pipe', 'pipe', 'inherit'],
    },
  );
  const ended = once(studio, 'exit');
  await Promise.race([once(studio.stdout, 'data'), ended]);
  if (studio.exitCode !== null) throw new Error('The stand-in for Studio did not open.');

  return {
    ...placeIn(folder, FIRST_WINDOW.id),
    exe,
    control: (control) => writeControl(folder, control),
    window: (id) => placeIn(folder, id),
    log: () => readLog(folder),
    close: async () => {
      studio.kill('SIGKILL');
      await ended;
      rmSync(folder, { recursive: true, force: true });
    },
  };
}
