/*
 * Turns songs and playlist items into the queue items that BvlMini plays. Searches use ytQueue,
 * while plPlay builds its queue with plQueue.
 */
import type { MusicSong, Playlist, PlaylistItem } from '../../../common/social/music';
import { BvlMini, type MiniQueueItem } from '../../player';
import { mediaVideo } from '../media/load-media';
import type { Panel } from '../panel';

export function ytQueue(songs: readonly MusicSong[]): MiniQueueItem[] {
  return songs.map(({ id, title, channel, thumb }) => ({
    source: 'youtube' as const,
    id,
    title,
    channel,
    thumb,
  }));
}

export function plQueue(panel: Panel, items: readonly PlaylistItem[]): MiniQueueItem[] {
  return items.map(({ source, source_id, title, channel, thumb_url, available, media }) => {
    const id = String(source_id);
    if (source === 'youtube') return { source, id, title, channel, thumb: thumb_url };
    // A function, so building the queue loads no video; without media it gives null.
    const load = async () => (media ? mediaVideo(panel, media) : null);
    return { source, id, title, ok: available !== false, load };
  });
}

/** Plays a playlist over a place of the screen, from one of its items on. */
export function plPlay(
  panel: Panel,
  { id, name }: Playlist,
  items: readonly PlaylistItem[],
  i: number,
  slot: HTMLElement,
  shuffle = false,
): void {
  // The id goes along so that the playlist's screen can tell from BvlMini.state whether it is the
  // one that plays.
  if (items.length) BvlMini.play(plQueue(panel, items), i, slot, { playlist: id, name, shuffle });
}
