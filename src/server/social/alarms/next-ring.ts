import { DateTime } from 'luxon';
import type { Alarm } from '../../../common/social/alarms';

type Times = Pick<Alarm, 'hh' | 'mm' | 'days' | 'tz'> & { on_date: string | null };

/**
 * The first instant after `after` at which an alarm rings, and for one that rings once its day. A clock
 * that is put forward over its time lets it ring right after the gap.
 */
export function nextRing(
  { hh, mm, days, tz, on_date }: Times,
  after: number,
): { next_at: number; on_date: string | null } | null {
  const at = (day: DateTime) => day.set({ hour: hh, minute: mm, second: 0, millisecond: 0 });
  if (!days && on_date) {
    const next = at(DateTime.fromISO(on_date, { zone: tz }));
    return next.toMillis() > after ? { next_at: next.toMillis(), on_date } : null;
  }
  const today = DateTime.fromMillis(after, { zone: tz });
  for (let ahead = 0; ahead <= 7; ahead++) {
    const next = at(today.plus({ days: ahead }));
    const isItsDay = !days || days & (1 << (next.weekday % 7));
    if (isItsDay && next.toMillis() > after) {
      return { next_at: next.toMillis(), on_date: days ? null : next.toISODate() };
    }
  }
  return null;
}
