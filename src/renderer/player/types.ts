import type { Mode } from './mode';
import type { MiniQueueItem } from './queue';
import type { WindowMode } from './window';
import type { YouTubeEngine } from './youtube/engine';

/** What a queue is, beside its videos. */
export interface MiniMeta {
  /** The account's playlist that it was made from. */
  playlist?: number | string | null;
  name?: string;
  /** It was started from the Music page. */
  music?: boolean;
  /** Start shuffled, and stay so. */
  shuffle?: boolean;
}

/** The player as others see it. Ask `on` first: a closed player keeps what it last said of its queue. */
export interface MiniState extends Mode {
  on: boolean;
  paused: boolean;
  inGame: boolean;
  /** It plays quietly under a game. */
  low: boolean;
  mode: WindowMode | null;
  min: boolean;
  /** The item's place in the queue, not in the order. */
  index: number;
  total: number;
  source: MiniQueueItem['source'] | null;
  id: string | null;
  playlist: number | string | null;
  order: number[];
  music: boolean;
  player: YouTubeEngine['kind'] | null;
  ytState: number | null;
  /** Seconds. */
  time: number;
  /** Nothing more comes; to play on starts the queue again. */
  ended: boolean;
  log: string[];
}

/** The page's one player. */
export interface MiniPlayer {
  /** Only in answer to a press of the player's. */
  play(
    queue: readonly (MiniQueueItem | string)[],
    i?: number,
    slot?: HTMLElement | null,
    meta?: MiniMeta,
  ): void;
  close(): void;
  next(): void;
  prev(): void;
  shuffle(on: boolean): void;
  repeat(repeat: string): void;
  readonly mode: Mode;
  /** Shows it big over this element, for as long as all of that is on screen. */
  dock(slot: HTMLElement | null): void;
  pause(paused: boolean): void;
  gameStart(): void;
  gameEnd(): void;
  seek(seconds: number): void;
  duration(): number;
  readonly state: MiniState;
}
