import type { Media } from '../../../common/social/media';
import type { Panel } from '../panel';

/** The way to the players' own videos: the one place where the playlists meet it. */
interface OwnVideos {
  /** An address that a video element plays. */
  video(panel: Panel, media: Media): Promise<string | null>;
  /** Its poster, as a data address. */
  poster(panel: Panel, media: Media): Promise<string | null>;
}

export const ownVideos: OwnVideos = {
  video: async () => null,
  poster: async () => null,
};
