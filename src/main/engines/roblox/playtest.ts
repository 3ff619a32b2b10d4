import { setTimeout as pause } from 'node:timers/promises';
import { resultText, type ToolArgs, type ToolResult } from '../tool-connection';

export const PLAY_TOOL = 'start_stop_play';
export const STATE_TOOL = 'get_studio_state';

const TURN_MS = 15_000;
const LOOK_MS = 5000;
const LOOK_EVERY_MS = 200;

type Call = (name: string, args: ToolArgs, timeoutMs?: number) => Promise<ToolResult>;

/**
 * The playtest that was started through our connection. Nobody but us ends it: while it runs, the
 * place cannot be edited, and what the child does in it is lost.
 */
export class Playtest {
  /** It runs, as far as we know; also while the connection is lost. */
  running = false;

  /** Starts or stops it, and answers when Studio has really changed over: it says yes long before. */
  async turn(args: ToolArgs, call: Call): Promise<ToolResult> {
    const starts = args.is_start === true;
    const wasRunning = this.running;
    // Set before the call: its answer may never come.
    if (starts) this.running = true;
    const result = await call(PLAY_TOOL, args);
    if (result.isError) {
      // One that the player started is the player's, and one that the player has ended is over.
      this.running = wasRunning && (await isPlaying(call).catch(() => true));
      return result;
    }
    this.running = starts;
    await settle(starts, call).catch(() => {});
    return result;
  }
}

async function settle(playing: boolean, call: Call): Promise<void> {
  for (const end = Date.now() + TURN_MS; Date.now() < end; await pause(LOOK_EVERY_MS)) {
    if ((await isPlaying(call)) === playing) return;
  }
}

/** Raises when Studio does not say. */
async function isPlaying(call: Call): Promise<boolean> {
  const state = await call(STATE_TOOL, {}, LOOK_MS);
  const text = resultText(state);
  if (state.isError) throw new Error(text);
  return /\bserver\b/i.test(text);
}
