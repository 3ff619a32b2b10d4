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

/** Videos, the order in which they play, and the place in it. */
export interface Queue {
  readonly length: number;
  readonly current: MiniQueueItem | undefined;
  /** Where the current one stands among the items. */
  readonly index: number;
  /** The items' indices as they play. */
  readonly order: readonly number[];
  /** An index outside of the items means the nearest one. */
  fill(items: MiniQueueItem[], index: number): void;
  empty(): void;
  /** The current one stays, and a shuffled order begins with it. */
  arrange(shuffled: boolean): void;
  /** From the first of a new order, which when shuffled is any of them. */
  restart(shuffled: boolean): void;
  /** False at the end, where it stays; going round, the first one follows the last. */
  toNext(round?: boolean): boolean;
  toPrevious(): void;
}

export function createQueue(): Queue {
  let items: MiniQueueItem[] = [];
  let order: number[] = [];
  let index = 0;

  const neighbour = (by: 1 | -1) => order[order.indexOf(index) + by];
  return {
    get length() {
      return items.length;
    },
    get current() {
      return items[index];
    },
    get index() {
      return index;
    },
    get order() {
      return order;
    },
    fill(all, at) {
      items = all;
      order = newOrder(items.length, false);
      index = Math.min(Math.max(Math.trunc(at) || 0, 0), items.length - 1);
    },
    empty() {
      items = [];
      order = [];
    },
    arrange(shuffled) {
      order = newOrder(items.length, shuffled);
      if (shuffled) order = [index, ...order.filter((each) => each !== index)];
    },
    restart(shuffled) {
      order = newOrder(items.length, shuffled);
      index = order[0] ?? 0;
    },
    toNext(round = false) {
      const next = neighbour(1) ?? (round ? order[0] : undefined);
      index = next ?? index;
      return next !== undefined;
    },
    toPrevious() {
      index = neighbour(-1) ?? index;
    },
  };
}

function newOrder(length: number, shuffled: boolean): number[] {
  const order = Array.from({ length }, (_, index) => index);
  if (!shuffled) return order;
  for (let last = length - 1; last > 0; last--) {
    const other = Math.floor(Math.random() * (last + 1));
    [order[last], order[other]] = [order[other]!, order[last]!];
  }
  return order;
}
