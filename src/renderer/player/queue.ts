/** One entry of the player's queue. */
export interface MiniQueueItem {
  source: 'youtube' | 'vellumo';
  /** YouTube's id of the video, or the own video's. */
  id: string;
  title: string;
  /** The YouTube channel; the artist in the system's media controls. */
  channel?: string;
  /** The address of a picture, for the system's media controls. */
  thumb?: string;
  /** False: known not to play any more, so it is skipped without a try. */
  ok?: boolean;
  /** Own videos: a playable address, or nothing. */
  load?: () => Promise<string | null | undefined>;
}

/** Plain texts are ids of YouTube. What cannot be played at all is left out. */
export function takeQueue(queue: readonly (MiniQueueItem | string)[] | null | undefined) {
  return (queue ?? [])
    .map((item) =>
      typeof item === 'string'
        ? ({ source: 'youtube', id: item, title: 'YouTube video' } as MiniQueueItem)
        : item,
    )
    .filter((item) => item?.id && (item.source === 'youtube' || item.source === 'vellumo'));
}

/** Into the queue, whatever was asked for. */
export function clampIndex(i: number | null | undefined, length: number): number {
  return Math.min(Math.max(Math.trunc(Number(i)) || 0, 0), length - 1);
}

/** The order in which a queue plays. With `first`, a shuffled order begins with that one. */
export function playOrder(length: number, shuffled: boolean, first: number | null): number[] {
  const order = Array.from({ length }, (_, index) => index);
  if (!shuffled) return order;
  for (let k = length - 1; k > 0; k--) {
    const j = Math.floor(Math.random() * (k + 1));
    [order[k], order[j]] = [order[j]!, order[k]!];
  }
  return first === null ? order : [first, ...order.filter((index) => index !== first)];
}
