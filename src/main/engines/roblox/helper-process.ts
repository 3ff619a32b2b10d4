import type { Readable } from 'node:stream';
import { setTimeout } from 'node:timers/promises';
import { StdioClientTransport } from '@modelcontextprotocol/sdk/client/stdio.js';

/** One picture of a large window comes as a single message of many megabytes. */
const LONGEST_MESSAGE = 64 * 1024 * 1024;
const LAST_WORDS_MS = 1500;

/**
 * The program that Roblox Studio installs for AI tools. It ignores the end of its input, and while it
 * runs no other tool gets into Studio: so it is killed, not asked, and never outlives the application.
 */
export class HelperProcess extends StdioClientTransport {
  private readonly kill = () => killNow(this.pid);

  constructor(command: string, args: string[], log: (line: string) => void) {
    super({ command, args, stderr: 'pipe', maxBufferSize: LONGEST_MESSAGE });
    // Read to its end in any case: the program would stop at a full pipe.
    const errors = this.stderr as Readable;
    errors.setEncoding('utf8').on('data', (text: string) => {
      log(`[studio-mcp stderr] ${text.trim()}`);
    });
  }

  override async start(): Promise<void> {
    process.on('exit', this.kill);
    await super.start();
  }

  /** Never fails. */
  override async close(): Promise<void> {
    process.off('exit', this.kill);
    this.kill();
    await Promise.race([
      super.close().catch(() => {}),
      setTimeout(LAST_WORDS_MS, undefined, { ref: false }),
    ]);
  }
}

function killNow(pid: number | null): void {
  if (!pid) return;
  try {
    process.kill(pid, 'SIGKILL');
  } catch {
    // It has ended already.
  }
}
