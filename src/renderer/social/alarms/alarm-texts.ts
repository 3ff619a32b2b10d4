import type { Alarm } from '../../../common/social/alarms';

export const DAYS2 = ['Su', 'Mo', 'Tu', 'We', 'Th', 'Fr', 'Sa'] as const;
export const DAYSF = [
  ...['Sunday', 'Monday', 'Tuesday', 'Wednesday'],
  ...['Thursday', 'Friday', 'Saturday'],
] as const;

export const EVERY_DAY = 127;
export const WEEKDAYS = 62;
const WEEKENDS = 65;

const MINUTE_MS = 60_000;

export const pad2 = (n: number): string => String(n).padStart(2, '0');

/** A time of day as this device writes it: 7:05 AM, 07:05. */
export function clock(hh: number, mm: number): string {
  return timeText(new Date(2026, 0, 1, hh, mm));
}

const timeText = (at: Date): string =>
  at.toLocaleTimeString([], { hour: 'numeric', minute: '2-digit' });

/** The device's time zone by name. */
export function devTz(): string {
  return Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC';
}

/** The zone that is always so many minutes east of UTC; only whole hours have one. */
export function fixedTz(offset: number): string | null {
  if (offset % 60) return null;
  if (!offset) return 'Etc/GMT';
  // These names count westwards.
  return `Etc/GMT${offset < 0 ? '+' : '-'}${Math.abs(offset) / 60}`;
}

export function repeatText({ event_id, days, on_date }: Partial<Alarm>): string {
  if (event_id) return 'Event reminder';
  if (!days) {
    if (!on_date) return 'One time';
    const day = new Date(`${on_date}T12:00`);
    const text = day.toLocaleDateString([], { weekday: 'short', month: 'short', day: 'numeric' });
    return `Once · ${text}`;
  }
  if (days === EVERY_DAY) return 'Every day';
  if (days === WEEKDAYS) return 'Weekdays';
  if (days === WEEKENDS) return 'Weekends';
  return DAYS2.filter((_, day) => days & (1 << day)).join(' ');
}

/** `now` by the server's clock. */
export function nextText({ on, next_at, snoozed }: Alarm, now: number): string {
  if (!on || !next_at) return 'Off';
  const left = next_at - now;
  if (left < MINUTE_MS) return snoozed ? 'Snoozed' : 'Rings now';
  const minutes = Math.round(left / MINUTE_MS);
  const hours = Math.floor(minutes / 60);
  const more = minutes % 60;
  const when = () => {
    if (minutes < 60) return `in ${minutes} min`;
    if (hours < 24) return `in ${hours} h${more ? ` ${more} min` : ''}`;
    const at = new Date(next_at);
    return `${at.toLocaleDateString([], { weekday: 'short' })} ${timeText(at)}`;
  };
  return `${snoozed ? 'Snoozed · ' : ''}Rings ${when()}`;
}

/** Minutes that this device is east of UTC. */
export const deviceOffset = (at = new Date()): number => -at.getTimezoneOffset();

export const snoozeMs = ({ snooze_min }: Alarm): number => (snooze_min || 5) * MINUTE_MS;
