import type { MiniQueueItem } from './queue';

/** One face over the two kinds of videos that a queue mixes: own ones and those of YouTube. */
export interface Video {
  load(item: MiniQueueItem): Promise<void>;
  /** Answers false when there is nothing to play on, and it has to be loaded anew. */
  play(): boolean;
  pause(): void;
  stop(): void;
  /** From 0 to 100. */
  setVolume(volume: number): void;
  seek(seconds: number): void;
  /** Seconds; 0 when not known. */
  time(): number;
  duration(): number;
  isPlaying(): boolean;
  /** Called when it does not play some seconds after `play`. True when its player has not even answered. */
  noteSilence?(): boolean;
}

/** What playing a video asks and tells the player. */
export interface VideoHost {
  volume(): number;
  paused(): boolean;
  /** The current item is of this kind. */
  onAir(): boolean;
  /** Another number means that the player has gone on to something else. */
  step(): number;
  log(entry: string): void;
  onPlaying(): void;
  onPaused(): void;
  onEnded(): void;
  /** The system wants a press of the player's first. */
  onRefused(): void;
  /** It cannot play at all. */
  onError(code: string): void;
}
