import type { Alarm } from '../../../common/social/alarms';

/** The account's alarms as this panel knows them. */
export interface AlarmsState {
  alarms: {
    /** Null until loaded. */
    list: Alarm[] | null;
    max: number;
    /** Phones that get notifications. */
    push: number;
    /** The zone in which this device reads the time. */
    tz: string | null;
    /** The rings that were shown, each as "id:time". */
    rung: Set<string>;
    /** The card on screen. */
    ring: { alarm: Alarm; stop(): void } | null;
    /** When the list was last asked for, by the device's clock. */
    at: number;
    /** How far the server's clock is ahead. */
    skew: number;
    /** Opened once the list is there. */
    open: number | null;
    /** The tone that the editor plays. */
    preview: { stop(): void } | null;
    /** When each snooze ends that the server may not have heard of, by alarm and by its clock. */
    snoozedHere: Map<number, number>;
  };
}

export function alarmsState(): AlarmsState {
  return {
    alarms: {
      list: null,
      max: 20,
      push: 0,
      tz: null,
      rung: new Set(),
      ring: null,
      at: 0,
      skew: 0,
      open: null,
      preview: null,
      snoozedHere: new Map(),
    },
  };
}

/** Another account has the panel now, or none: nothing of the last one rings. */
export function endAlarms({ alarms: { ring, preview } }: AlarmsState): void {
  ring?.stop();
  preview?.stop();
}
