import type { Post } from '../../../common/social/feed';
import type { LinkPreview } from '../../../common/social/previews';

export interface FeedState {
  /** The newest post of its last first page. */
  feedTop: number;
  /** The day that its cards for today are about. */
  feedDay: string;
  /** How many pages of posts show below each other. */
  feedPages: number;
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
  alsoFb: boolean;
  /** What became of sharing the last post outside. */
  fbAfter: { text: string; url?: string; opened?: boolean } | null;
}

export function feedState(): FeedState {
  return {
    feedTop: 0,
    feedDay: '',
    feedPages: 1,
    fsort: '',
    fflair: '',
    linkPreviews: new Map(),
    picksPosts: [],
    picksTile: null,
    draft: null,
    alsoFb: false,
    fbAfter: null,
  };
}
