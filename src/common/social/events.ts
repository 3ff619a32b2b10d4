import type { PersonSummary } from './people';

export type EventKind = 'play' | 'jam';
export type Rsvp = 'going' | 'maybe' | 'no';

/** A game that was entered in a jam. */
export interface JamEntry {
  id: string;
  title: string;
  by?: PersonSummary;
  play_url?: string;
  /** The viewer entered it. */
  mine: boolean;
}

/** An online get-together: a play night, or a jam in which games are made. */
export interface SocialEvent {
  id: number;
  kind: EventKind;
  kind_label: string;
  title: string;
  about: string;
  by?: PersonSummary;
  /** Who can see it, in words. */
  where: string;
  starts_at: number;
  ends_at: number;
  live: boolean;
  over: boolean;
  going: number;
  maybe: number;
  my_rsvp?: Rsvp;
  friends_going: PersonSummary[];
  game?: { id: string; title: string; play_url?: string };
  entries: JamEntry[];
  can_enter: boolean;
  can_delete: boolean;
}

/** An event as it is after a change; `text` says what that was. */
export interface EventNow {
  event: SocialEvent;
  text?: string;
}

export interface EventsReply {
  /** Why there are no events for the viewer; then nothing else counts. */
  note?: string;
  events: SocialEvent[];
  can_group: boolean;
}

export const EVENT_TITLE_CHARS = 60;
export const EVENT_ABOUT_CHARS = 500;
