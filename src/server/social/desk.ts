import type { DatingCaller } from '../../common/social/dating';
import type { Post } from '../../common/social/feed';
import type { SocialGame } from '../../common/social/games';
import type { Media } from '../../common/social/media';
import type { MessageCard } from '../../common/social/messages';
import type { OwnVideo } from '../../common/social/music';
import type { ActivityKind, ActivityPage, FoundGroup } from '../../common/social/self';
import type { Account } from '../accounts/accounts';
import type { Who } from './friends';
import type { Room } from './messages/room';

/**
 * What the areas ask of each other, by the area that knows: `desk.groups.groupFor(viewer, id)`. Its function
 * answers `Area & Desk['groups']`, and does not compile while an answer is missing.
 */
export interface Desk {
  feed: {
    /** A post as this viewer sees it, if they may. */
    post(viewer: Account, id: string): Post | undefined;
    /** The same as it shows in a chat. */
    postCard(viewer: Account, id: string): MessageCard | undefined;
    /** The post below which a comment stands. */
    postOf(comment: number): number | undefined;
    /** Posts by one person that the viewer may see, newest first, for the profile. */
    postsOf(viewer: Account, author: Account): Post[];
    /** The account's own posts of one day (milliseconds, from and to), for "On this day". */
    postsBetween(account: Account, from: number, to: number): Post[];
    findPosts(viewer: Account, words: string): Post[];
    /** How many posts wait for this moderator of a group. */
    pendingPosts(viewer: Account, group: number): number;
    /** Posts the weekly thread of a group. */
    startThread(author: Account, group: number, text: string): void;
    /** To a published game. */
    reactionsTo(viewer: Account, game: string): Pick<SocialGame, 'reactions' | 'my_reaction'>;
    /** The account's own doings, newest first and older than the cursor `before`. */
    activity: Record<ActivityKind, (account: Account, before: string) => ActivityPage>;
    /** Own posts and comments, and reactions from others. */
    counts(who: Who): Record<ActivityKind, number>;
    /** Takes back a reaction of the account; false when there is no such target. */
    unreact(account: Account, target: string, id: string): boolean;
  };

  media: {
    /** The pictures or the video of a post, in its order. */
    mediaOf(viewer: Account, ids: number[]): Media[] | undefined;
    /** A post is gone, and with it its pictures or its video. */
    eraseMedia(ids: number[]): void;
    /** The account's own posted videos that may play, newest first, for its playlists. */
    ownVideos(account: Account): OwnVideo[];
  };

  messages: {
    /** Invites a friend to a game, in their chat. */
    inviteToPlay(from: Account, friend: Account, gameId: string): void;
    /** How many messages of a group's chat are new to this account. */
    groupUnread(account: Account, id: number): number;
  };

  groups: {
    /** A group as its posts need it; only where this viewer may read them. */
    groupFor(viewer: Account, id: number): FeedGroup | undefined;
    /** The chat of a group as one of its members finds it, from the group's id. */
    groupRoom(
      viewer: Account,
      id: number,
    ): Pick<Room, 'members' | 'closed' | 'hidden' | 'moderates'> | undefined;
    findGroups(viewer: Account, words: string): FoundGroup[];
    /** Out of all groups that strangers can find: the account turned out to be a kid's. */
    leavePublic(kid: Account): void;
  };

  calls: {
    /** Of the last week, for a parent. */
    callsOf(kid: Who): KidCall[];
  };

  saved: {
    /** Whether the viewer keeps something in Saved, and in which folder. */
    savedAs(viewer: Who, kind: 'post' | 'game', id: string): { folder: number | null } | undefined;
  };

  secret: {
    /** Friends, blocks or switches of this account are other ones now: ends the chats they do not allow. */
    endForbidden(account: Account): void;
  };

  dating: {
    /** Whom an account may call by a match that lasts, and as whom each of the two is shown. */
    date(account: Account, match: string): { other: Account; shown: DatingCaller } | undefined;
  };

  events: {
    /** An event that this viewer may see and has not said no to, for a reminder. */
    event(viewer: Account, id: number): { id: number; title: string; startsAt: number } | undefined;
    jamsEntered(who: Who): number;
  };
}

export interface FeedGroup {
  id: number;
  name: string;
  /** The viewer may write there now. */
  canPost: boolean;
  /** What the viewer posts waits for a moderator's yes. */
  waits: boolean;
  /** The viewer pins, approves and removes. */
  moderates: boolean;
}

interface KidCall {
  dir: 'out' | 'in';
  other: string;
  answered: boolean;
  secs: number;
  video: boolean;
}
