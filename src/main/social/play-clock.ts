import { playTime } from '../../common/social/play-time';
import type { Account } from '../app';

interface PlayClockOptions {
  /** A game that was started with Play has its window open. */
  isPlaying(): boolean;
  call: Account['call'];
  everyMs?: number;
  now?: () => number;
}

const TICK_MS = 15_000;
const WAIT_MS = 15_000;

/**
 * Reports how long games are played, for the parents of a child. What is played while signed out belongs
 * to nobody and is forgotten.
 */
export function startPlayClock({ isPlaying, call, everyMs = TICK_MS, now }: PlayClockOptions) {
  const time = playTime({
    restAtEnd: true,
    now,
    report: (seconds) =>
      void call('/parent/play', {
        method: 'POST',
        body: { seconds },
        timeoutMs: WAIT_MS,
      }).catch(() => {}),
  });
  const tick = () => time.tick(answers(isPlaying));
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
