/** YouTube's host for embeds that set no cookies before they play. */
export const EMBED_HOST = 'https://www.youtube-nocookie.com';

export const FRAME_TITLE = 'YouTube video player';

/** YouTube's numbers for what its player does. */
export const ENDED = 0;
export const PLAYING = 1;
export const PAUSED = 2;
export const BUFFERING = 3;

/** One face over the two ways to play a YouTube video. */
export interface YouTubeEngine {
  kind: 'api' | 'embed';
  load(id: string): void;
  play(): void;
  pause(): void;
  stop(): void;
  /** From 0 to 100. */
  vol(n: number): void;
  seek(seconds: number): void;
  /** Seconds; 0 when not known. */
  dur(): number;
  time(): number;
  state(): number | null;
  destroy(): void;
}

/** What an engine asks and tells the player. */
export interface EngineHost {
  /** Where its frame goes. */
  area: HTMLElement;
  volume(): number;
  paused(): boolean;
  /** The queue has not moved on to an own video while YouTube was still loading. */
  onAir(): boolean;
  log(entry: string): void;
  onState(state: number): void;
  onError(code: number): void;
}
