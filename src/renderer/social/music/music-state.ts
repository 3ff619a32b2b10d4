import type { MusicFound, MusicRow } from '../../../common/social/music';

export interface MusicState {
  /** The playlist that shows. */
  plId: number;
  /** The last search and what it found; both are there again when the player comes back. */
  musicQ: string;
  musicRes: MusicFound | null;
  /** The songs picked by the server, and when they came. */
  musicHome: { at: number; rows: MusicRow[] } | null;
  /** Asks for the playlists on the Music page again. */
  musicMineRefresh: (() => unknown) | null;
}

export function musicState(): MusicState {
  return { plId: 0, musicQ: '', musicRes: null, musicHome: null, musicMineRefresh: null };
}
