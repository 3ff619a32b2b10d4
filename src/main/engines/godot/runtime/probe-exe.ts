/*
 * Starts a program with `--version` and judges it by the last line it prints, turning a failed
 * start into a message for the player.
 */
import { execFile } from 'node:child_process';

type Probe = { ok: true; version: string } | { ok: false; message: string };

/** Whether a program that the player picked is a Godot 4. */
export function probeExe(exe: string, { timeoutMs = 15_000 } = {}): Promise<Probe> {
  return new Promise((resolve) => {
    const options = { timeout: timeoutMs, killSignal: 'SIGKILL', windowsHide: true } as const;
    execFile(exe, ['--version'], options, (error, stdout) => {
      const version = stdout.trim().split(/\r?\n/).pop() ?? '';
      // Tested before the error: a program that prints `4.6.stable` and exits with 1 still counts.
      if (/^4\.\d/.test(version)) {
        resolve({ ok: true, version });
      } else if (error) {
        // An exit code or a name such as `ENOENT`; after a timeout it is null, so the message
        // serves.
        const why = error.code ?? error.message;
        resolve({ ok: false, message: `That program did not start like Godot (${why}).` });
      } else {
        const shown = version.slice(0, 40);
        const message = `That is not Godot 4 (version "${shown}"). Pick a Godot 4 program.`;
        resolve({ ok: false, message });
      }
    });
  });
}
