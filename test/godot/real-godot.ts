import { type ChildProcess, execFileSync, spawn } from 'node:child_process';
import { mkdtempSync, readFileSync, realpathSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { describe, test } from 'vitest';
import type { ResolvedGodot } from '../../src/main/engines';

/** The Godot of this machine, as the player's own program. */
export const realGodot: ResolvedGodot = {
  ok: true,
  custom: true,
  exe: 'godot',
  consoleExe: null,
};

/** Tests that run a real Godot. */
export function describeGodot(name: string, tests: () => void): void {
  describeWith(['godot', 'Xvfb'], name, tests);
}

/**
 * Tests that need other programs. Where one is missing they are skipped, and the report says so; under
 * CI that is a failure.
 */
export function describeWith(programs: string[], name: string, tests: () => void): void {
  const missing = programs.filter((program) => !isThere(program));
  if (missing.length === 0) {
    describe(name, tests);
    return;
  }
  const reason = `${name}: needs ${missing.join(' and ')}, see scripts/set-up.mjs`;
  if (process.env.CI !== 'true') describe.skip(reason, tests);
  else {
    test(reason, () => {
      throw new Error(reason);
    });
  }
}

/** A screen that nobody sees, for programs that open windows. */
export interface Display {
  env: NodeJS.ProcessEnv;
  /** How much of what it shows, from 0 to 1, has a colour of this kind (each part from 0 to 255). */
  share(isOfKind: (red: number, green: number, blue: number) => boolean): number;
  close(): void;
}

export async function openDisplay(): Promise<Display> {
  const folder = mkdtempSync(join(tmpdir(), 'bvl-screen-'));
  // Xvfb finds a free number by itself and tells it on the fourth stream.
  const screen = ['-screen', '0', '1280x800x24', '-nolisten', 'tcp', '-fbdir', folder];
  const xvfb = spawn('Xvfb', ['-displayfd', '3', ...screen], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  const number = await firstLine(xvfb);
  return {
    env: { ...process.env, DISPLAY: `:${number}`, WAYLAND_DISPLAY: '' },
    share(isOfKind) {
      const pixels = readPixels(join(folder, 'Xvfb_screen0'));
      let found = 0;
      for (let at = 0; at < pixels.length; at += 4) {
        if (isOfKind(pixels[at + 2]!, pixels[at + 1]!, pixels[at]!)) found += 1;
      }
      return found / (pixels.length / 4);
    },
    close: () => {
      xvfb.kill();
      rmSync(folder, { recursive: true, force: true });
    },
  };
}

/** Xvfb keeps its screen in a file of the "xwd" form: a header, a colour table, and four bytes a pixel. */
function readPixels(file: string): Buffer {
  const picture = readFileSync(file);
  const header = (field: number) => picture.readUInt32BE(4 * field);
  const [headerBytes, height, lineBytes, colours] = [0, 5, 12, 19].map(header) as number[];
  const start = headerBytes! + 12 * colours!;
  return picture.subarray(start, start + height! * lineBytes!);
}

/** A folder for one test file's game, without links in its path. */
export function temporaryFolder(): { path: string; remove(): void } {
  const path = realpathSync(mkdtempSync(join(tmpdir(), 'bvl-godot-')));
  return { path, remove: () => rmSync(path, { recursive: true, force: true, maxRetries: 3 }) };
}

/** The command lines of all living processes that were started on this project. */
export function processesOn(root: string): string[] {
  return execFileSync('ps', ['-eo', 'stat=,args='], { encoding: 'utf8' })
    .split('\n')
    .filter((line) => line.includes(root) && !line.startsWith('Z'));
}

function isThere(program: string): boolean {
  try {
    execFileSync('which', [program], { stdio: 'ignore' });
    return true;
  } catch {
    return false;
  }
}

function firstLine(process: ChildProcess): Promise<string> {
  return new Promise((resolve, reject) => {
    process.once('exit', () => reject(new Error('The virtual display did not start.')));
    process.stdio[3]!.once('data', (text: Buffer) => resolve(text.toString().trim()));
  });
}
