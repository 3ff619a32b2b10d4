import { randomUUID } from 'node:crypto';
import type { ChatMessage, ToolCall } from '../completion';
import type { FileMemory } from './file-memory';
import { cannotSave, TOO_BIG } from './replies/talk';

/** One reply on the way: a few words for the player and the tools to use. */
export interface Step {
  say: string;
  calls: Call[];
  /** Nobody has asked for it: it costs nothing. */
  isFree?: boolean;
}

export interface Call {
  name: string;
  args: Record<string, unknown>;
}

/** A part of some work, written as it happens: each `yield` is one reply, and gives the results of its tool calls. */
export type Part<T> = Generator<Step, T, string[]>;

/** It returns the last words to the player. */
export type Work = Part<string>;

/**
 * Thrown where the game stays as it was. The player reads why, the wish goes back into the box, and
 * nothing says "All done!".
 */
export class NothingChanged extends Error {}

export function call(name: string, args: Record<string, unknown> = {}): Call {
  return { name, args };
}

export interface Reply {
  content: string;
  tool_calls?: ToolCall[];
  isFree?: boolean;
}

/** A full disk, a folder that may not be written. Later steps could only fail, too. */
const FILE_PROBLEM = 'ERROR: File error: ';
/** The application lets no game grow further. */
const FOLDER_FULL = 'ERROR: The project folder is full';

/** What did not run to its end, because the player pressed Stop, is asked for again. */
const CUT_OFF = /^Skipped: |It was stopped before it ended/;

/** Work that waits for the results of its last reply. */
export class Job {
  readonly #work: Work;
  readonly #files: FileMemory;
  #step: Step = { say: '', calls: [] };
  #results: string[] = [];
  /** The calls without a result yet: the id of each, and which of the step's calls it is. */
  #open = new Map<string, number>();

  constructor(work: Work, files: FileMemory) {
    this.#work = work;
    this.#files = files;
  }

  /** Whether these messages hold the calls of its last reply. */
  isIn(messages: ChatMessage[]): boolean {
    return messages.some(({ tool_calls }) => tool_calls?.some(({ id }) => this.#open.has(id)));
  }

  get unfinished(): boolean {
    return this.#open.size > 0;
  }

  /** Takes the results from the messages and answers the next reply. */
  next(messages: ChatMessage[]): Reply {
    for (const { tool_call_id = '', content } of messages) {
      const i = this.#open.get(tool_call_id);
      if (i === undefined || CUT_OFF.test(content ?? '')) continue;
      const { name, args } = this.#step.calls[i]!;
      const text = content ?? '';
      this.#results[i] = name === 'read_file' ? this.#files.textOf(args.path, text) : text;
      this.#open.delete(tool_call_id);
    }
    if (this.#open.size > 0) return this.#ask([...this.#open.values()]);
    const problem = this.#results.find((result) => result.startsWith(FILE_PROBLEM));
    if (problem) throw new NothingChanged(cannotSave(problem.slice(FILE_PROBLEM.length)));
    if (this.#results.some((result) => result.startsWith(FOLDER_FULL)))
      throw new NothingChanged(TOO_BIG);

    const turn = this.#work.next(this.#results);
    // These words only follow from that step.
    if (turn.done) return { content: turn.value, isFree: this.#step.isFree };
    this.#step = turn.value;
    this.#results = [];
    for (const { name, args } of this.#step.calls) {
      if (name === 'write_file') this.#files.remember(args.path, String(args.content));
    }
    return this.#ask(this.#step.calls.map((_, i) => i));
  }

  #ask(which: number[]): Reply {
    this.#open = new Map(which.map((i) => [`call_${randomUUID()}`, i]));
    const tool_calls = [...this.#open].map(([id, i]) => {
      const { name, args } = this.#step.calls[i]!;
      return { id, type: 'function' as const, function: { name, arguments: JSON.stringify(args) } };
    });
    return { content: this.#step.say, tool_calls, isFree: this.#step.isFree };
  }
}
