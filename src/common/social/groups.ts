import type { ReactionKind, Reactions } from './feed';
import type { GameBadge, GroupAvatar, PersonSummary } from './people';

/** The owner and the mods are a group's moderators. */
export type GroupRole = 'owner' | 'mod' | 'member';
/** Anybody of 13 or older finds and joins an open one; the other is joined by invite. */
export type GroupPrivacy = 'open' | 'invite';

/** One group as lists carry it. */
export interface GroupSummary {
  id: number;
  name: string;
  avatar: GroupAvatar;
  members: number;
  privacy: GroupPrivacy;
  /** The viewer's; missing for who is no member. */
  role?: GroupRole;
}

/** A group of the viewer's own. */
export interface OwnGroup extends GroupSummary {
  role: GroupRole;
  /** New messages in its chat. */
  unread: number;
  /** False while the viewer is muted there. */
  can_post: boolean;
  /** Anything but "member" is a group that they are not in yet. */
  status?: string;
}

export interface GroupsReply {
  /** Why there are no groups for the viewer; then nothing else counts. */
  note?: string;
  can_create: boolean;
  can_find: boolean;
  kid: boolean;
  /** `by`: the name of who invites. */
  invites: (GroupSummary & { by: string })[];
  groups: OwnGroup[];
}

/** What somebody has to know, and say, before they join. */
export interface JoinTerms {
  rules?: string[];
  questions?: string[];
  /** Moderators approve new members. */
  member_approval?: boolean;
}

export interface GroupLinkReply extends Required<JoinTerms> {
  group: { id: number; name: string; about: string; members: number };
  joined: boolean;
  can_join: boolean;
}

/** `pending`: the group's moderators decide. */
export interface GroupJoined {
  pending?: boolean;
  text?: string;
}

/** The address by which others find and join a group. */
export interface GroupLink {
  code?: string;
  url?: string;
  can_make: boolean;
  /** Why there can be none. */
  note?: string;
}

export interface GroupDetail extends GroupSummary, Required<JoinTerms> {
  about: string;
  /** Moderators see a post before the group does. */
  post_approval: boolean;
  /** The viewer's request waits for a moderator. */
  requested: boolean;
  can_join: boolean;
  invited: boolean;
  /** The viewer cannot write there until then. */
  muted_until?: number;
  /** How many wait; for moderators, as is all that follows. */
  requests?: number;
  pending_posts?: number;
  /** Who is muted until when, by user name. */
  mutes?: Record<string, number>;
  link?: GroupLink;
}

export interface GroupMember extends Omit<PersonSummary, 'friend' | 'can_add'> {
  role: GroupRole;
  me: boolean;
  friend: boolean;
}

export interface GroupReply {
  group: GroupDetail;
  games: GroupGame[];
  members: GroupMember[];
  bans: { username: string; display_name: string }[];
  kid: boolean;
}

/** Somebody who asks to join. */
export interface JoinRequest extends PersonSummary {
  /** In the order of the questions. */
  answers: string[];
  via?: 'link';
}

export interface GroupSettings {
  rules: string[];
  questions: string[];
  member_approval: boolean;
  post_approval: boolean;
}

export interface GroupLimits {
  maxQuestions: number;
  maxRules: number;
}

/** The thread that a group gets every week. */
export interface WeeklyThread {
  on: boolean;
  /** Places in the two lists. */
  day: number;
  topic: number;
  days: string[];
  topics: string[];
  can_edit: boolean;
}

export interface GroupGame {
  id: string;
  title: string;
  /** The name of who added it. */
  added_by: string;
  badges: GameBadge[];
  reactions: Reactions;
  my_reaction: ReactionKind | '';
  can_remove: boolean;
}

export const GROUP_NAME_CHARS = 30;
export const GROUP_ABOUT_CHARS = 160;
export const RULES_CHARS = 1300;
export const QUESTION_CHARS = 120;
export const ANSWER_CHARS = 200;
export const GROUP_LIMITS = { maxQuestions: 3, maxRules: 10 } as const;

/** How long a moderator can mute somebody. */
export const MUTES = [
  ['1h', '🔇 1 hour', 3_600_000],
  ['1d', '🔇 1 day', 86_400_000],
  ['7d', '🔇 7 days', 604_800_000],
] as const;
