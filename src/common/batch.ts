/** One change of a build list, as the page sends it. */
export interface BatchRequest {
  text: string;
  fast: boolean;
}

export type BatchStatus =
  'waiting' | 'running' | 'done' | 'partial' | 'stopped' | 'skipped' | 'failed' | 'cancelled';

export interface BatchItem {
  /** From 1. */
  n: number;
  text: string;
  fast: boolean;
  status: BatchStatus;
  /** The status for the player. */
  word: string;
  result: string;
  charged: number;
  check: { text: string; ok: boolean } | null;
}

/** A build list as the page shows it. */
export interface BatchView {
  /** Counted up for each list of this run of the application. */
  id: number;
  paused: boolean;
  cancelled: boolean;
  finished: boolean;
  /** Index of the running item, or -1. */
  current: number;
  total: number;
  /** Items that neither wait nor run. */
  done: number;
  /** Why the list stopped early, or empty. */
  note: string;
  /** US dollars. */
  charged: number;
  items: BatchItem[];
}

export type BatchAction = 'pause' | 'resume' | 'skip' | 'cancel';

export type BatchStartReply = { ok: true; batch: BatchView } | { ok: false; text: string };
