import type { DatingCaller } from '../../common/social/dating';
import type { Post } from '../../common/social/feed';
import type { SocialGame } from '../../common/social/games';
import type { Media } from '../../common/social/media';
import type { MessageCard } from '../../common/social/messages';
import type { OwnVideo } from '../../common/social/music';
import type { Counters, NewestMessage } from '../../common/social/poll';
import type { Replies } from '../../common/social/replies';
import type { ActivityKind, ActivityPage, FindReply } from '../../common/social/self';
import type { Account } from '../accounts/accounts';
import type { Route, Routes } from '../http';
import type { Alert } from './alerts';
import type { Who } from './friends';
import type { Room } from './messages/room';
import type { Reported } from './reports';

/**
 * One subject of the social part: people, feed, media, groups, messages … It is made by a function
 * `(social: Social) => Area` that stands as a row in `index.ts`.
 *
 * Besides its routes, an area answers what others ask of all areas. Leave out what yours knows nothing
 * of. The lists are records as the page reads them.
 */
export interface Area {
  routes: Routes;

  /** What it adds to `/social/config`, such as limits. */
  config?(account: Account): Record<string, unknown>;

  /** What changed for this account, for `/social/poll`. `since`: when it last saw its reactions. */
  poll?(account: Account, since: number): AreaNews;

  /** What can be reported: from the report's `kind` to a copy of it. Nothing when it is not there. */
  reportable?: Record<string, (reporter: Account, id: string) => Reported | undefined>;

  /** "Search everything": only what this viewer may see. */
  find?(viewer: Account, words: string): Pick<FindReply, 'posts' | 'groups'>;

  /** The account's own doings, newest first and older than the cursor `before`. */
  activity?: Partial<
    Record<ActivityKind, (account: Account, before: string) => ActivityPage | undefined>
  >;
  /** Takes back a reaction of the account; false when this area has no such target. */
  unreact?(account: Account, target: string, id: string): boolean;

  /** Posts by one person that the viewer may see, newest first, for the profile. */
  postsOf?(viewer: Account, author: Account): Post[];
  /** The account's own posts of one day (milliseconds, from and to), for "On this day". */
  postsBetween?(account: Account, from: number, to: number): Post[];
  /** The account's own posted videos that may play, newest first, for its playlists. */
  ownVideos?(account: Account): OwnVideo[];
  /** What this area adds to a published game wherever it shows: reactions, whether it is saved. */
  ofGame?(viewer: Account, gameId: string): Partial<SocialGame>;

  /** A group as its posts need it; only where this viewer may read them. */
  groupFor?(viewer: Account, id: number): FeedGroup | undefined;
  /** The pictures or the video of a post, in its order. */
  mediaOf?(viewer: Account, ids: number[]): Media[] | undefined;
  /** A post is gone, and with it its pictures or its video. */
  eraseMedia?(ids: number[]): void;
  /** Whether the viewer keeps something in Saved, and in which folder. */
  savedAs?(viewer: Who, kind: 'post' | 'game', id: string): { folder: number | null } | undefined;
  /** Invites a friend to a game, in their chat. */
  inviteToPlay?(from: Account, friend: Account, gameId: string): void;
  /** A post as this viewer sees it, if they may. */
  post?(viewer: Account, id: string): Post | undefined;
  /** The post below which a comment stands. */
  postOf?(comment: number): number | undefined;
  /** Posts the weekly thread of a group. */
  startThread?(author: Account, group: number, text: string): void;
  /** A post that was sent into a chat, where this viewer may see it. */
  postCard?(viewer: Account, id: string): MessageCard | undefined;
  /** The chat of a group as one of its members finds it, from the group's id. */
  groupRoom?(viewer: Account, id: number): GroupRoom | undefined;
  /** How many messages of a group's chat are new to this account. */
  groupUnread?(account: Account, id: number): number;
  /** How many posts wait for a moderator of a group. */
  pendingPosts?(group: number): number;
  /** The group is no more, nor is what was said, posted or planned there. */
  endGroup?(id: number): void;

  /** What counts for the level on a profile. */
  stats?(who: Who): Partial<Record<StatKey, number>>;
  /** For a parent: the groups of a kid, its calls of the last week. */
  forParent?(kid: Who): { groups?: { name: string }[]; calls?: KidCall[] };

  /** Everything of the account's own, for "Download my data", by name: posts, comments, photos … */
  takeOut?(account: Account): Record<string, unknown[]>;
  /** Why the account cannot be deleted now, in words for its player. */
  keepsAccount?(account: Account): string[];
  /** Before an account is deleted: ends and removes what its rows in the store do not take along. */
  removeAccount?(account: Account): void;

  /** What becomes due by itself; also called when the server has just started. */
  everyMinute?(): void;

  /** An event that this viewer may see, for a reminder. */
  event?(viewer: Account, id: number): { id: number; title: string; startsAt: number } | undefined;

  /** Friends, blocks or switches of this account are other ones now: ends what they do not allow. */
  rightsChanged?(account: Account): void;

  /**
   * Sharing outside was switched off for this account: its links that are out lead nowhere from now on, also
   * when it is switched on again. New ones have new codes.
   */
  endLinks?(account: Account): void;

  /** Whom an account may call by a match of the dating part, and as whom each of the two is shown. */
  date?(account: Account, match: string): { other: Account; shown: DatingCaller } | undefined;

  /** Told of each new alert, such as to send it to a phone. */
  alerted?(to: Who, alert: Alert): void;
}

/** Routes that answer screens. Each replies what its row in `common/social/replies.ts` says. */
export type SocialRoutes = { [Row in keyof Replies]?: Route<Replies[Row]> };

type GroupRoom = Pick<Room, 'members' | 'closed' | 'hidden' | 'moderates'>;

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

export interface AreaNews extends Partial<Counters> {
  /** The newest message from somebody else, and when it came. */
  newest?: NewestMessage & { at: number };
  poke_newest?: { key: string; from: string };
}

/** Own posts and comments, reactions from others to posts and games, jams entered. */
export type StatKey = 'posts' | 'comments' | 'reactions' | 'jams';

export interface KidCall {
  dir: 'out' | 'in';
  other: string;
  answered: boolean;
  secs: number;
  video: boolean;
}
