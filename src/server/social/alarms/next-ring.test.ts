/*
 * Checks how nextRing turns a wall-clock time in a zone into an instant, across a clock change,
 * chosen weekdays and a fixed date. Each row overrides parts of one 7:00 alarm in New York, which
 * is 12:00Z until 8 March 2026 and 11:00Z from then on.
 */
import { expect, test } from 'vitest';
import { nextRing } from './next-ring';

const alarm = { hh: 7, mm: 0, days: 0, on_date: null, tz: 'America/New_York' };

// Bit 0 of `days` is Sunday: 10 (2 + 8) is Monday and Wednesday, 32 is Friday, as 6 March 2026 is.
test.each([
  ['later today', {}, '2026-03-06T11:00Z', '2026-03-06T12:00Z', '2026-03-06'],
  ['at this very minute: tomorrow', {}, '2026-03-06T12:00Z', '2026-03-07T12:00Z', '2026-03-07'],
  ['after the clocks go forward', {}, '2026-03-07T13:00Z', '2026-03-08T11:00Z', '2026-03-08'],
  [
    'in the hour that is left out',
    { hh: 2, mm: 30 },
    '2026-03-08T05:00Z',
    '2026-03-08T07:30Z',
    '2026-03-08',
  ],
  ['Mondays and Wednesdays', { days: 10 }, '2026-03-06T11:00Z', '2026-03-09T11:00Z', null],
  ['once a week, today, too late', { days: 32 }, '2026-03-06T12:01Z', '2026-03-13T11:00Z', null],
  ['on its day', { on_date: '2026-03-20' }, '2026-03-06T12:00Z', '2026-03-20T11:00Z', '2026-03-20'],
  [
    'seven hours behind UTC',
    { tz: 'Etc/GMT+7' },
    '2026-03-06T13:00Z',
    '2026-03-06T14:00Z',
    '2026-03-06',
  ],
])('%s', (_, change, after, next, on_date) => {
  expect(nextRing({ ...alarm, ...change }, Date.parse(after))).toEqual({
    next_at: Date.parse(next),
    on_date,
  });
});

test('a day that has passed rings no more', () => {
  const passed = { ...alarm, on_date: '2026-03-05' };
  expect(nextRing(passed, Date.parse('2026-03-06T12:00Z'))).toBeNull();
});
