/** The most changes that one build list takes. */
export const MAX_ITEMS = 10;

/** One change of a build list as the page sends it. */
export interface BatchItem {
  text: string;
  fast: boolean;
}

export const STATUS_WORDS = {
  waiting: 'Waiting',
  running: 'Building',
  done: 'Done',
  partial: 'Partly done',
  stopped: 'Stopped',
  skipped: 'Skipped',
  failed: 'Did not work',
  cancelled: 'Cancelled',
} as const;

export type BatchStatus = keyof typeof STATUS_WORDS;

export interface BatchItemView extends BatchItem {
  /** From 1. */
  n: number;
  status: BatchStatus;
  word: string;
  /** The Build's answer, up to 300 characters. */
  result: string;
  charged: number;
  check: { text: string; ok: boolean } | null;
}

/** A build list as the page sees it. */
export interface BatchView {
  /** Counts the lists of this run of the application, from 1. */
  id: number;
  paused: boolean;
  cancelled: boolean;
  finished: boolean;
  /** Index of the running item; -1 when none runs. */
  current: number;
  total: number;
  /** Items that neither wait nor run. */
  done: number;
  /** Why the list stopped early, or empty. */
  note: string;
  charged: number;
  items: BatchItemView[];
}

export type BatchReply = { ok: true; batch: BatchView } | { ok: false; text: string };
export type BatchControl = 'pause' | 'resume' | 'skip' | 'cancel';

/** The changes typed into the list box, one a line, without their bullets and numbers. */
export function parseList(typed: string): string[] {
  return typed
    .split(/\r?\n/)
    .map((line) => line.replace(/^\s*(?:[-*•]|\d+(?:\)|\.(?!\d)))\s*/, '').trim())
    .filter((line) => line.length >= 2);
}
