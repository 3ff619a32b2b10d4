import type { ReplyOf } from '../../../common/server-reply';
import type { FeedPage, Post } from '../../../common/social/feed';
import type { LinkPreview } from '../../../common/social/previews';

export interface FeedState {
  /** When the feed was last painted; 0 once something on it has changed. */
  feedAt: number;
  /** The newest post of its last first page. */
  feedTop: number;
  /** A first page that was asked for before the screen is emptied, so that nothing flickers. */
  feedReady: ReplyOf<FeedPage> | null;
  /** Sort and tag of every feed of this panel, the groups' too. */
  fsort: '' | 'new' | 'best';
  fflair: string;

  /** What was asked of links in texts, each once. */
  linkPreviews: Map<string, Promise<LinkPreview | null>>;
  /** The picks met since the last first page, and their tile. */
  picksPosts: Post[];
  picksTile: HTMLElement | null;

  /** Words handed in for a new post. */
  draft: string | null;
  /** The composer opens, and takes the keyboard, once. */
  mindFocus: boolean;
  alsoFb: boolean;
  /** What became of sharing the last post outside. */
  fbAfter: { text: string; url?: string; opened?: boolean } | null;
}

export function feedState(): FeedState {
  return {
    feedAt: 0,
    feedTop: 0,
    feedReady: null,
    fsort: '',
    fflair: '',
    linkPreviews: new Map(),
    picksPosts: [],
    picksTile: null,
    draft: null,
    mindFocus: false,
    alsoFb: false,
    fbAfter: null,
  };
}
