import type { Readable } from 'node:stream';
import type { GameAction } from '../../../common/godot-run';

const ACTION = /^BVL_HANGOUT_ACTION:(music|avatar|pool|chess)$/;
/** A game that asks in every frame must not take the child's window over and over. */
const PAUSE_MS = 800;
const LONGEST_LINE = 8192;

/** Reads a played game's output for the line by which it asks for a service of the application. */
export function watchActions(
  output: Readable | null,
  onAction: (action: GameAction) => void,
  now: () => number = Date.now,
): void {
  let pending = '';
  let last = Number.NEGATIVE_INFINITY;
  output?.setEncoding('utf8').on('data', (text: string) => {
    const lines = (pending + text).split('\n');
    pending = lines.pop()!.slice(-LONGEST_LINE);
    for (const line of lines) {
      const action = ACTION.exec(line.trim())?.[1] as GameAction | undefined;
      if (!action || now() - last <= PAUSE_MS) continue;
      last = now();
      onAction(action);
    }
  });
}
