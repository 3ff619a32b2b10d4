import type { PersonSummary } from './people';
import type { Switches, Works } from './switches';

type Named = Pick<PersonSummary, 'username' | 'display_name'>;

/** A child as a linked parent sees it. */
export interface LinkedKid extends Named {
  /** False until the link is confirmed: things can be switched off, and names stay hidden. */
  verified: boolean;
  /** As the parent set them. */
  set: Switches;
  /** What works for the child now. */
  works?: Works;
  /** Safety alerts to this parent. */
  alerts: boolean;
  review_tags: boolean;
  tags_waiting: number;
  /** "teen" when the child is 13 or older. */
  secret_age?: string;
  /** Missing where there are no secret chats. */
  secret_ok?: boolean;
  /** Who else has linked this child and is not confirmed: a confirmed parent can end that. */
  newcomers?: Named[];
}

/** What "/parent/me" answers: to a kid its parents, to anybody else the kids. */
export interface ParentMe {
  age: string;
  works?: Partial<Works>;
  parents?: (Named & { verified: boolean })[];
  can_link?: boolean;
  kids?: LinkedKid[];
  /** Accounts of linked children that were deleted lately. */
  gone?: { username: string; at: number }[];
}

/** A tag of a child that nobody sees before it was looked at. */
export interface WaitingTag {
  /** "comment", "game" for a helper of it, or what kind of post it is. */
  kind: string;
  id: string;
  /** Null while names are withheld. */
  by: Named | null;
  at: number;
  text: string;
}

/** What a child did lately. The lists are missing while names are withheld. */
export interface KidActivity {
  games: { builds_today?: number; builds_week?: number; total?: number };
  play: { today_s?: number; week_s?: number };
  friends: { count: number; list?: Named[] };
  groups: { count: number; list?: { name: string }[] };
  calls?: { count: number; secs: number; list?: KidCall[] };
  alerts: { count: number; list?: { dir: string; text: string; at: number }[] };
  waiting?: boolean;
  note?: string;
}

export interface KidCall {
  dir: string;
  other?: string;
  answered: boolean;
  secs: number;
  video: boolean;
}
