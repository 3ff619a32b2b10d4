/** An alarm, or the reminder of an event, as its owner alone sees it. */
export interface Alarm {
  id: number;
  on: boolean;
  /** The time of day in the zone `tz`. */
  hh: number;
  mm: number;
  label: string;
  /** The days on which it repeats, a bit for each from Sunday (1) to Saturday (64); 0 rings once. */
  days: number;
  /** The day of one that rings once: 2026-03-08. */
  on_date?: string | null;
  event_id?: number;
  /** When it rings next, in the server's time; null when it will not. */
  next_at?: number | null;
  /** `next_at` is the end of a snooze. */
  snoozed: boolean;
  snooze_min?: number;
  tone: string;
  tz: string;
  last_rang?: number;
}

export interface AlarmsReply {
  alarms: Alarm[];
  /** How far the zone that was sent is east of UTC now, in minutes. */
  tz_offset?: number | null;
  max?: number;
  /** Phones that get notifications. */
  push_devices?: number;
  now?: number;
}

/** What phones can be notified of, and what this account wants. */
export interface PushRecord {
  enabled?: boolean;
  key?: string;
  types?: string[];
  prefs?: Record<string, boolean>;
  devices?: number;
}

export const LABEL_LENGTH = 40;
/** An alarm that could not ring in time stays silent after this. */
export const RING_MS = 15 * 60_000;
