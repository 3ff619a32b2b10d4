import type { Counters, NewestMessage } from '../../common/social/poll';
import type { Replies } from '../../common/social/replies';
import type { Account } from '../accounts/accounts';
import type { Route, Routes } from '../http';
import type { Reported } from './reports';

/**
 * One subject of the social part: people, feed, media, groups, messages … It is made by a function
 * `(social: Social) => Area` that stands as a row in `index.ts`.
 *
 * Besides its routes it brings its part to what is asked of every area. Leave out what yours knows nothing
 * of. A question that one area alone can answer stands in `desk.ts`.
 */
export interface Area {
  routes: Routes;

  /** What it adds to `/social/config`, such as limits. */
  config?(account: Account): Record<string, unknown>;

  /** What changed for this account, for `/social/poll`. `since`: when it last saw its reactions. */
  poll?(account: Account, since: number): AreaNews;

  /** Where alerts lead, by the `kind` of their target: whether it is there for this player now. */
  finds?: Record<string, (viewer: Account, id: string) => boolean>;

  /** What can be reported: from the report's `kind` to a copy of it. Nothing when it is not there. */
  reportable?: Record<string, (reporter: Account, id: string) => Reported | undefined>;

  /** The group is no more, nor is what was said, posted or planned there. */
  endGroup?(id: number): void;

  /**
   * Sharing outside was switched off for this account: its links that are out lead nowhere from now on, also
   * when it is switched on again. New ones have new codes.
   */
  endLinks?(account: Account): void;

  /** Everything of the account's own, for "Download my data", by name: posts, comments, photos … */
  takeOut?(account: Account): Record<string, unknown[]>;
  /** Before an account is deleted: ends and removes what its rows in the store do not take along. */
  removeAccount?(account: Account): void;
}

/** Routes that answer screens. Each replies what its row in `common/social/replies.ts` says. */
export type SocialRoutes = { [Row in keyof Replies]?: Route<Replies[Row]> };

export interface AreaNews extends Partial<Counters> {
  /** The newest message from somebody else, and when it came. */
  newest?: NewestMessage & { at: number };
  poke_newest?: { key: string; from: string };
}
