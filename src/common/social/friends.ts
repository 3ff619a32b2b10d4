import type { GameSummary } from './feed';
import type { Playing, SocialGame } from './games';
import type { PersonSummary } from './people';

/** Who is a friend, who asks to be one, who was asked, and who is kept away. */
export interface FriendsReply {
  incoming?: PersonSummary[];
  friends?: PersonSummary[];
  outgoing?: PersonSummary[];
  blocked?: { username: string }[];
}

/** A friend who is there now. */
export type ActiveFriend = PersonSummary & { playing?: Playing };

export type CloseFriend = PersonSummary & { close: boolean };

/** `note`: why they cannot be asked. */
export type FoundPerson = PersonSummary & { note?: string };

/** Somebody whom the player may know, and why. */
export type Suggestion = PersonSummary & { why: string };

/** How often a friend has poked the player, and when last. */
export type Poker = PersonSummary & { count: number; at: number };

/** Somebody whose new games the player wants to hear of. */
export type Maker = Omit<PersonSummary, 'friend'> & { official: boolean; friend: boolean };

export interface FollowingReply {
  /** Takes the page's place. */
  note?: string;
  creators?: Maker[];
  games?: GameSummary[];
  /** New games of the makers. */
  updates?: SocialGame[];
}

/** An invite link, or why there can be none. */
export interface InviteReply {
  url?: string;
  text?: string;
  note?: string;
  game?: { id: string; title: string };
}

/** What becomes of a friend's invite. */
export interface InviteAccepted {
  /** It waits for the age answer, or for a parent. */
  pending?: boolean;
  text?: string;
  inviter?: PersonSummary;
  game?: GameSummary;
  friend?: 'friends' | 'requested';
  code?: string;
  parent_url?: string;
}

/** The first things to do here, and which of them are done. */
export interface WelcomeReply {
  steps: Partial<Record<'game' | 'friends' | 'photo' | 'invite', boolean>>;
  /** The account is still a new one. */
  new: boolean;
}
