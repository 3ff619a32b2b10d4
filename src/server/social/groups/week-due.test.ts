/*
 * Checks which week `weekDue` names for a weekday, a start and a current moment, also across the
 * ends of weeks and years.
 */
import { expect, test } from 'vitest';
import { weekDue } from './week-due';

/**
 * Strings without an offset are read as local time, the zone in which luxon finds the start of a
 * day.
 */
const at = (time: string) => new Date(time).getTime();
const SUNDAY = 6;

test.each([
  ['on its day', 0, '2026-03-02T08:00', '2026-03-09T00:00', '2026-W11'],
  ['days later', 0, '2026-03-02T08:00', '2026-03-13T09:00', '2026-W11'],
  ['the evening before', 0, '2026-03-02T08:00', '2026-03-08T23:59', '2026-W10'],
  ['a Sunday whose week has ended', SUNDAY, '2026-03-02T08:00', '2026-03-10T09:00', '2026-W10'],
  ['set on its day', 2, '2026-03-11T18:00', '2026-03-11T18:00', '2026-W11'],
  ['set the day after', 2, '2026-03-12T00:30', '2026-03-12T18:00', null],
  ['the first week of a year', 4, '2025-12-01T08:00', '2026-01-02T08:00', '2026-W01'],
])('%s', (_case, day, since, now, week) => {
  expect(weekDue(day, at(since), at(now))).toBe(week);
});
