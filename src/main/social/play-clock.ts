import type { Account } from '../app';

export interface PlayClockOptions {
  /** A game that was started with Play has its window open. */
  isPlaying(): boolean;
  call: Account['call'];
  everyMs?: number;
  now?: () => number;
}

const TICK_MS = 15_000;
/** A computer that slept was not played on. */
const MOST_PER_TICK = 30;
const REPORT_AFTER = 60;
const SHORTEST = 5;
const QUIET_MS = 120_000;
const WAIT_MS = 15_000;

/**
 * Counts how long games are played, for the parents of a child: the seconds alone. What is played while
 * signed out belongs to nobody and is forgotten.
 */
export function startPlayClock(options: PlayClockOptions) {
  const { isPlaying, call, everyMs = TICK_MS, now = Date.now } = options;
  let played = 0;
  let last = now();
  let sent = 0;

  const tick = () => {
    const time = now();
    // Clocks are also set back.
    const share = Math.min(Math.max((time - last) / 1000, 0), MOST_PER_TICK);
    last = time;
    if (sent > time) sent = 0;
    const playing = answers(isPlaying);
    if (playing) played += share;
    const isRest = !playing && played > SHORTEST && time - sent > QUIET_MS;
    if (played < REPORT_AFTER && !isRest) return;
    const body = { seconds: Math.round(played) };
    played = 0;
    sent = time;
    void call('/parent/play', { method: 'POST', body, timeoutMs: WAIT_MS }).catch(() => {});
  };
  const timer = setInterval(tick, everyMs);
  timer.unref();
  return { tick, timer };
}

function answers(ask: () => boolean): boolean {
  try {
    return ask();
  } catch {
    return false;
  }
}
