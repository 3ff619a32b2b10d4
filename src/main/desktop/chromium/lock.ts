import { createHash } from 'node:crypto';
import { constants, openSync, rmSync } from 'node:fs';
import { connect, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';

/** A copy that is ending has games and helper programs to stop first. */
const PATIENCE_MS = 15_000;
const PAUSE_MS = 50;
/** What a copy answers that has taken note. */
const HEARD = 'heard';

/** Gets the word of the second start. Answers false when this copy is ending and cannot serve it. */
type OnSecondStart = (word: string) => unknown;

/**
 * Lets one copy of the application run on a folder. What holds the lock is always something that the
 * system takes back when the process ends, however it ends, and gives to one of two that ask at the
 * same moment; so there is never a stale lock to judge. Answers false when another copy has it, and
 * that copy is told, with a word if there is one; null when it does not answer, as when it was halted.
 */
export async function takeLock(
  folder: string,
  onSecondStart: OnSecondStart,
  word = '',
): Promise<boolean | null> {
  const name = `brimvale-${createHash('sha256').update(resolve(folder)).digest('hex').slice(0, 24)}`;
  const address = addressOf(name);
  const end = Date.now() + PATIENCE_MS;
  for (let left = PATIENCE_MS; left > 0; left = end - Date.now()) {
    if (
      (process.platform !== 'darwin' || lockFile(name, address)) &&
      (await listen(address, onSecondStart))
    ) {
      return true;
    }
    if (await tell(address, word, left)) return false;
    // The other copy is just starting or just ending.
    await new Promise((wake) => setTimeout(wake, PAUSE_MS));
  }
  return null;
}

/** Windows and Linux have addresses that vanish with their process; elsewhere it is a file. */
function addressOf(name: string): string {
  if (process.platform === 'win32') return `\\\\.\\pipe\\${name}`;
  return process.platform === 'linux' ? `\0${name}` : join(tmpdir(), `${name}.sock`);
}

/** macOS locks a file while it is open, and with that the socket file of a copy that was killed can go. */
function lockFile(name: string, socket: string): boolean {
  const O_EXLOCK = 0x20;
  const { O_CREAT, O_RDWR, O_NONBLOCK } = constants;
  try {
    openSync(join(tmpdir(), `${name}.lock`), O_CREAT | O_RDWR | O_NONBLOCK | O_EXLOCK, 0o600);
  } catch {
    return false;
  }
  rmSync(socket, { force: true });
  return true;
}

function listen(address: string, onSecondStart: OnSecondStart): Promise<boolean> {
  return new Promise((settle, fail) => {
    const server = createServer((caller) => {
      caller.on('error', () => {});
      caller.setEncoding('utf8').once('data', (line: string) => {
        caller.end(onSecondStart(line.trim()) === false ? '' : HEARD);
      });
    });
    server.once('error', (error: NodeJS.ErrnoException) =>
      error.code === 'EADDRINUSE' ? settle(false) : fail(error),
    );
    server.listen(address, () => settle(true)).unref();
  });
}

/** Answers whether there is a copy that takes care of it. */
function tell(address: string, word: string, patienceMs: number): Promise<boolean> {
  return new Promise((settle) => {
    const caller = connect(address, () => caller.write(`${word}\n`));
    caller.setTimeout(patienceMs, () => caller.destroy());
    let heard = '';
    caller.setEncoding('utf8').on('data', (text: string) => {
      heard += text;
    });
    caller.on('error', () => {});
    caller.once('close', () => settle(heard === HEARD));
  });
}
