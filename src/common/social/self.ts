import type { Post } from './feed';
import type { SocialGame } from './games';
import type { GroupSummary } from './groups';
import type { WaitingTag } from './parents';
import type { AccessRights, PersonSummary } from './people';

/** What everybody decides for themselves, on top of the rules. */
export interface Privacy {
  /** Who may write: friends, others too with one request, or nobody. */
  msg: 'friends' | 'requests' | 'nobody';
  poke: 'friends' | 'nobody';
  tag: 'friends' | 'nobody';
  /** Who sees more of the profile than a name. */
  see: 'everyone' | 'friends';
  hide_online: boolean;
}

export interface PrivacyReply {
  privacy: Privacy;
  access?: AccessRights;
  /** What a parent has decided. */
  parent?: ParentSwitch[];
}

export interface ParentSwitch {
  key: string;
  label: string;
  on: boolean;
}

/** Whose posts stay out of the feed; for good when there is no `until`. */
export type MutedPerson = PersonSummary & { until?: number };

/** One's own birthday, which has no year. */
export interface BirthdayReply {
  birthday: { month: number; day: number; show: 'off' | 'friends' } | null;
  can_share?: boolean;
  kid?: boolean;
  note?: string;
}

export type BirthdayFriend = PersonSummary & { month: number; day: number; in_days: number };

export interface BirthdaysReply {
  mine_today?: boolean;
  today?: BirthdayFriend[];
  soon?: BirthdayFriend[];
}

/** What somebody did on this day in earlier years. */
export interface MemoriesReply {
  posts?: (Post & { years_ago: number })[];
  games?: BuiltGame[];
}

export interface BuiltGame {
  id: string;
  title: string;
  thumb?: string;
  years_ago: number;
  /** Where it plays, if it does. */
  play?: string;
}

export type ActivityKind = 'posts' | 'comments' | 'reactions';

/** One of the player's own doings. */
export interface ActivityItem {
  id: number | string;
  text: string;
  at: number;
  post_id?: number | null;
  /** Posts: the group, who sees it, and the title of its game. */
  where?: string;
  privacy?: string;
  game?: string;
  /** Comments: what they are on. */
  on?: string;
  /** Reactions: which, and to what. */
  reaction?: string;
  target?: string;
  target_id?: number | string;
}

/** Newest first. */
export interface ActivityPage {
  items: ActivityItem[];
  more: boolean;
  /** Where the next page begins: letters, digits and "_", at most 24. */
  next?: string;
}

export interface FoundGroup extends GroupSummary {
  member?: boolean;
}

/** What "Search everything" has found, but for people. */
export interface FindReply {
  /** Takes the place of all results. */
  note?: string;
  games?: SocialGame[];
  posts?: Post[];
  groups?: FoundGroup[];
}

/** Tags of oneself that wait to be looked at. */
export interface TagReview {
  /** "parent" when a parent looks at them instead. */
  reviewer?: 'parent' | 'self';
  self_on?: boolean;
  tags?: WaitingTag[];
}
