/** A computer that slept was not played on. */
const MOST_PER_TICK = 30;
const REPORT_AFTER = 60;
const SHORTEST = 5;
const QUIET_MS = 120_000;

interface PlayTimeOptions {
  report(seconds: number): void;
  /** What is short of a minute waits for the end of the game. */
  restAtEnd?: boolean;
  now?(): number;
}

/** Adds up how long games are played, for the parents of a child: the seconds alone. */
export function playTime({ report, restAtEnd = false, now = Date.now }: PlayTimeOptions) {
  let played = 0;
  let last = now();
  let sent = 0;
  return {
    tick(playing: boolean): void {
      const time = now();
      // Clocks are also set back.
      const share = Math.min(Math.max((time - last) / 1000, 0), MOST_PER_TICK);
      last = time;
      if (sent > time) sent = 0;
      if (playing) played += share;
      const isRest = played > SHORTEST && time - sent > QUIET_MS && !(restAtEnd && playing);
      if (played < REPORT_AFTER && !isRest) return;
      const seconds = Math.round(played);
      played = 0;
      sent = time;
      report(seconds);
    },
  };
}
