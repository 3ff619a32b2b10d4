import { appendFileSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/**
 * How Studio behaves, in the file `control.json` beside its program. The program reads it anew at its
 * start and at every message. Without it, Studio is the best it can be.
 */
export interface StudioControl {
  /** The open Studio windows, each with a place of its own. One when left out. */
  windows?: StudioWindow[];
  /** The player has pressed Play in Studio, and not yet Stop. */
  playing?: boolean;
  /** Tools that this Studio does not offer. */
  without?: string[];
  /** How long it takes over each message. */
  delayMs?: number;
  /** It reads messages and never answers. */
  silent?: boolean;
  /** It ends at its start, or at the next message. */
  exits?: boolean;
  /** It stays when its input ends; only a kill, or closing Studio, ends it. */
  ignoresEnd?: boolean;
  /** The move of an object that fails in each script, counted from 1: an Undo breaks off half-way. */
  failAfter?: number;
}

export interface StudioWindow {
  id: string;
  name: string;
  active?: boolean;
}

export const FIRST_WINDOW: StudioWindow = { id: 'studio-1', name: 'Place1', active: true };

/** What Studio's program was asked, in the order of the file `log.jsonl`. */
export type StudioEvent = { at: number; pid: number } & (
  | { did: 'start' }
  | { did: 'call'; tool: string; args: Record<string, unknown> }
);

export function readControl(folder: string): StudioControl {
  try {
    return JSON.parse(readFileSync(join(folder, 'control.json'), 'utf8'));
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return {};
    throw error;
  }
}

export function writeControl(folder: string, control: StudioControl): void {
  const file = join(folder, 'control.json');
  writeFileSync(`${file}.new`, JSON.stringify(control, null, 2));
  renameSync(`${file}.new`, file);
}

type Did = StudioEvent extends infer E
  ? E extends StudioEvent
    ? Omit<E, 'at' | 'pid'>
    : never
  : never;

export function logEvent(folder: string, did: Did): void {
  const line = { at: Date.now(), pid: process.pid, ...did };
  appendFileSync(join(folder, 'log.jsonl'), `${JSON.stringify(line)}\n`);
}

export function readLog(folder: string): StudioEvent[] {
  try {
    const lines = readFileSync(join(folder, 'log.jsonl'), 'utf8').trimEnd().split('\n');
    return lines.map((line) => JSON.parse(line));
  } catch {
    return [];
  }
}
