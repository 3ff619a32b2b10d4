import type { ChildProcess, spawn } from 'node:child_process';
import { LIMITS } from './limits';

/** How one Godot process went, and what it wrote. */
export interface GodotProcessResult {
  /** It started, whatever came of it. */
  ok: boolean;
  notInstalled?: true;
  code: number | null;
  signal: NodeJS.Signals | null;
  /** It took too long and was ended. */
  timedOut: boolean;
  /** Another run or the player ended it. */
  stopped: boolean;
  out: string;
  truncated: boolean;
  /** Its start ended another test run or the game window. */
  closedOther: boolean;
  /** Why it did not start, in words for the player. */
  message?: string;
}

/** How long a killed process may take to close its output before it is given up. */
const LAST_WORDS_MS = 2000;

/** A test run that was started: collects what it writes until it ends. */
export class GodotProcess {
  readonly ended: Promise<Omit<GodotProcessResult, 'closedOther'>>;
  /** Apart: what a game prints must not come between an error and the lines that tell its place. */
  private readonly errors = new OutputCapture();
  private readonly prints = new OutputCapture();
  private timedOut = false;
  private stopped = false;
  private giveUp!: () => void;

  constructor(
    private readonly child: ChildProcess,
    private readonly killTree: (child: ChildProcess) => void,
    timeoutMs: number,
  ) {
    child.stderr?.setEncoding('utf8').on('data', (text: string) => this.errors.add(text));
    child.stdout?.setEncoding('utf8').on('data', (text: string) => this.prints.add(text));
    const timer = setTimeout(() => {
      this.timedOut = true;
      this.kill();
    }, timeoutMs);
    this.ended = new Promise<NodeJS.ErrnoException | undefined>((resolve) => {
      child.once('close', () => resolve(undefined));
      child.on('error', resolve);
      this.giveUp = () => {
        child.stdout?.destroy();
        child.stderr?.destroy();
        resolve(undefined);
      };
    }).then((error) => {
      clearTimeout(timer);
      return this.result(error);
    });
  }

  stop(): void {
    this.stopped = true;
    this.kill();
  }

  /** A process that outlives the kill may hold the output open for ever; nobody waits for that. */
  private kill(): void {
    this.killTree(this.child);
    setTimeout(this.giveUp, LAST_WORDS_MS).unref();
  }

  private result(error?: NodeJS.ErrnoException) {
    return {
      ok: !error,
      code: this.child.exitCode,
      signal: this.child.signalCode,
      timedOut: this.timedOut,
      stopped: this.stopped,
      // A scene tree that was cut off takes all lines below it for its own.
      out: [this.errors.text, this.prints.text].filter(Boolean).join('\n'),
      truncated: this.errors.truncated || this.prints.truncated,
      ...(error && { message: `Godot failed to start: ${error.code ?? error.message}` }),
    };
  }
}

export function notStarted(message: string, notInstalled = false): GodotProcessResult {
  return {
    ok: false,
    ...(notInstalled && { notInstalled }),
    code: null,
    signal: null,
    timedOut: false,
    stopped: false,
    out: '',
    truncated: false,
    closedOther: false,
    message,
  };
}

/** Ends a process together with all that it started. Outside Windows it leads a group of its own. */
export function killTree(
  child: ChildProcess,
  platform: NodeJS.Platform,
  start: typeof spawn,
): void {
  if (!child.pid || hasEnded(child)) return;
  try {
    if (platform === 'win32') {
      start('taskkill', ['/pid', String(child.pid), '/T', '/F'], {
        stdio: 'ignore',
        windowsHide: true,
      }).on('error', () => child.kill());
    } else {
      process.kill(-child.pid, 'SIGKILL');
    }
  } catch {
    child.kill('SIGKILL');
  }
}

export function hasEnded(child: ChildProcess): boolean {
  return child.exitCode !== null || child.signalCode !== null;
}

/** Keeps the start and the end of what a process writes, however much that is. */
export class OutputCapture {
  private head = '';
  private tail = '';
  private dropped = 0;

  add(text: string): void {
    const room = LIMITS.headBytes - this.head.length;
    this.head += text.slice(0, room);
    this.tail += text.slice(room);
    // Only now and then, since each cut copies what remains.
    if (this.tail.length > 2 * LIMITS.tailBytes) this.trim();
  }

  get truncated(): boolean {
    return this.dropped > 0 || this.tail.length > LIMITS.tailBytes;
  }

  get text(): string {
    this.trim();
    const skipped = this.dropped
      ? `\n...[${this.dropped} bytes of repeated output skipped]...\n`
      : '';
    return this.head + skipped + this.tail;
  }

  private trim(): void {
    const over = this.tail.length - LIMITS.tailBytes;
    if (over <= 0) return;
    this.dropped += over;
    this.tail = this.tail.slice(over);
  }
}
