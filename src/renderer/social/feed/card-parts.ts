import type { Post } from '../../../common/social/feed';
import type { Media } from '../../../common/social/media';
import { gallery } from '../media/gallery';
import { mediaBox } from '../media/media-box';
import { outsideVideos } from '../media/outside-card';
import type { Panel } from '../panel';
import { previews } from './link-previews';

/** What other areas draw in a post. A piece that stands is imported here; null leaves its place out. */
interface CardParts {
  /** Takes the links to outside videos out of a text, and gives the players in their place. */
  videos: ((panel: Panel, text: string) => { text: string; box: HTMLElement } | null) | null;
  /** Cards for the links to games and posts in a text. */
  previews: ((panel: Panel, text: string) => HTMLElement | null) | null;
  /** Several pictures of one post. */
  gallery: ((panel: Panel, post: Post) => HTMLElement) | null;
  /** The one picture or video. */
  mediaBox: ((panel: Panel, media: Media) => HTMLElement) | null;
}

export const cardParts: CardParts = {
  videos: outsideVideos,
  previews,
  gallery,
  mediaBox,
};
