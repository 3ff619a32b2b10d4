import { execFile } from 'node:child_process';
import { statSync } from 'node:fs';
import { isAbsolute, join } from 'node:path';
import { promisify } from 'node:util';

const TIMEOUT_MS = 180_000;
const MAX_OUTPUT = 2 * 1024 * 1024;

/** The player's Blender: the one that they chose, else the one that the application was started with. */
export function kitBlenderExe(chosen?: string): string | null {
  const program = chosen ?? process.env.VELLUMO_BLENDER_EXE ?? null;
  return isBlender(program) ? program : null;
}

export function isBlender(program: string | null): program is string {
  return (
    program !== null &&
    isAbsolute(program) &&
    statSync(program, { throwIfNoEntry: false })?.isFile() === true
  );
}

/** Runs the script that lies in a model's folder; raises whatever goes wrong. */
export async function runBlender(program: string, folder: string): Promise<void> {
  const script = join(folder, 'runner.py');
  const settings = ['--background', '--factory-startup', '--disable-autoexec', '--threads', '2'];
  const args = [...settings, '--python-exit-code', '1', '--python', script, '--', folder];
  const run = promisify(execFile)(program, args, {
    timeout: TIMEOUT_MS,
    killSignal: 'SIGKILL',
    maxBuffer: MAX_OUTPUT,
    windowsHide: true,
  });
  // Nobody waits for the model any more when the application has ended.
  const end = () => run.child.kill('SIGKILL');
  process.once('exit', end);
  try {
    await run;
  } finally {
    process.off('exit', end);
  }
}
