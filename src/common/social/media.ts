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
