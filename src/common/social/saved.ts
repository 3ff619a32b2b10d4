import type { Post } from './feed';
import type { SocialGame } from './games';

/** Posts in "Saved", games in "Play later". */
export type SavedKind = 'post' | 'game';

export interface SavedFolder {
  id: number;
  name: string;
  /** How many of each are in it. */
  posts: number;
  games: number;
}

export interface SavedReply {
  /** Why there is nothing to see for the viewer; then nothing else counts. */
  note?: string;
  folders?: SavedFolder[];
  posts?: Post[];
  games?: SocialGame[];
}

export const FOLDER_CHARS = 30;
