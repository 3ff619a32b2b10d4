import type { Media } from './media';

/** A song or show of YouTube, as a search finds it. */
export interface MusicSong {
  /** YouTube's id of the video. */
  id: string;
  title: string;
  channel: string;
  thumb?: string;
  /** Seconds. */
  dur?: number;
}

/** Songs that the server has picked for the Music page. */
export interface MusicRow {
  key: string;
  title: string;
  sub?: string;
  /** Its songs are numbered. */
  rank?: boolean;
  items: MusicSong[];
}

export interface MusicFound {
  q: string;
  items: MusicSong[];
}

export interface Playlist {
  id: number;
  name: string;
}

export interface PlaylistSummary extends Playlist {
  count: number;
  thumb?: string;
}

export interface PlaylistItem {
  /** Its number within the playlist. */
  id: number;
  source: 'youtube' | 'vellumo';
  /** YouTube's id of the video, or that of the player's own. */
  source_id: string | number;
  title: string;
  channel?: string;
  thumb_url?: string;
  duration_s?: number;
  /** False: it cannot play any more. */
  available?: boolean;
  media?: Media;
}

/** A playlist with all that is in it, as every change is answered. */
export interface WholePlaylist {
  playlist: Playlist;
  items: PlaylistItem[];
}

/** A video of the player's own that can be put into a playlist. */
export interface OwnVideo {
  id: number;
  title: string;
  seconds?: number;
  media: Media;
}

/** At most this long; the page's fields end there. */
export const PLAYLIST_NAME_LENGTH = 40;
