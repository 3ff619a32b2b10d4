import { DateTime } from 'luxon';

/** From Monday on, as this server's weeks begin. */
export const DAYS = [
  ...['Monday', 'Tuesday', 'Wednesday', 'Thursday'],
  ...['Friday', 'Saturday', 'Sunday'],
] as const;

/**
 * The week of the last such day, such as "2026-W11", also when that day has passed; null when it was
 * before `since`. These names sort by time.
 */
export function weekDue(day: number, since: number, now: number): string | null {
  const today = DateTime.fromMillis(now).startOf('day');
  const last = today.minus({ days: (today.weekday - 1 - day + 7) % 7 });
  const isSet = last >= DateTime.fromMillis(since).startOf('day');
  return isSet ? last.toFormat("kkkk-'W'WW") : null;
}
