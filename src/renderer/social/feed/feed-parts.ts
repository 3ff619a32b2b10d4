import type { Post } from '../../../common/social/feed';
import { reelsRow } from '../media/reels-row';
import { storyRow } from '../media/story-row';
import type { Panel } from '../panel';
import { share } from '../people/share-sheet';
import { welcomeFeed, welcomeTop } from '../people/welcome';
import { birthdayCard } from '../self/birthday-card';
import { memoryCard } from '../self/memory-card';

import { feedCards } from './picks';

/** Fills its place in the feed when its own answer has come, or leaves it empty. */
type Fill = (panel: Panel, slot: HTMLElement) => unknown;

/** What other areas show on the home feed. A piece that stands is imported here; null leaves it out. */
interface FeedParts {
  /** The friends' stories. */
  storyRow: ((panel: Panel, posts: Post[]) => HTMLElement | null) | null;
  reelsRow: ((panel: Panel) => HTMLElement | null) | null;
  birthdayCard: Fill | null;
  memoryCard: Fill | null;
  /** The first steps, above the posts of a new account. */
  welcomeTop: Fill | null;
  /** In place of the posts while there are none. */
  welcomeFeed: Fill | null;
  /** Draws a page of posts; `append` for the ones after the first. Without it, each is a card. */
  feedCards: ((panel: Panel, posts: Post[], append: boolean) => HTMLElement[]) | null;
  /** The share sheet for a game. */
  share: ((panel: Panel, game: { gameId: string; name: string }) => unknown) | null;
}

export const feedParts: FeedParts = {
  storyRow,
  reelsRow,
  birthdayCard,
  memoryCard,
  welcomeTop,
  welcomeFeed,
  feedCards,
  share,
};
