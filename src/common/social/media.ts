import type { PersonSummary } from './people';

/** A picture or video of a player's own, once the safety check has let it through. */
export interface Media {
  id: number;
  kind: 'picture' | 'video';
  /** How many stored parts hold a video; 0 or absent while there is nothing to fetch. */
  parts?: number;
  mime?: string;
  w?: number;
  h?: number;
  seconds?: number;
  caption?: string;
  reel?: boolean;
  /** In a playlist: the server has a picture of the video. */
  poster?: boolean;
}

/** What can be uploaded. */
export interface MediaLimits {
  picture: { mime: readonly string[] };
  video: { mb: number; seconds: number; mime: readonly string[] };
}

export const MEDIA_LIMITS: MediaLimits = {
  picture: { mime: ['image/jpeg', 'image/png', 'image/webp'] },
  video: { mb: 12, seconds: 30, mime: ['video/mp4', 'video/quicktime', 'video/webm'] },
};

/** How many pictures make one post, or are added to an album at a time. */
export const MOST_PICTURES = 10;
export const MIB = 1_048_576;

/** The stories of one person, oldest first. */
export interface StoryPerson {
  user: PersonSummary;
  items: StoryItem[];
  unseen: boolean;
  mine: boolean;
}

export interface StoryItem extends Media {
  at: number;
  /** For close friends only. */
  close: boolean;
  seen: boolean;
}

export interface ReelItem {
  media: Media;
  author: PersonSummary;
  at: number;
  post_id: number;
}

export interface Album {
  id: number;
  name: string;
  count: number;
  cover?: Media;
}

export interface AlbumPage {
  album: Album;
  photos: Media[];
  mine: boolean;
  can_add: boolean;
}

/** An album that was made or renamed. */
export interface AlbumNow {
  album?: Album;
  name?: string;
}

/** Who saw a story, and when. */
export interface StoryViewer {
  user: PersonSummary;
  at: number;
}

/** What has become of a picture or a video. */
export interface Uploaded {
  /** "upload": the video may come now, in so many parts. Missing for a picture that is held. */
  status?: 'approved' | 'upload';
  story?: boolean;
  id?: number;
  parts?: number;
  part_size?: number;
}

export const ALBUM_NAME_MAX = 40;
