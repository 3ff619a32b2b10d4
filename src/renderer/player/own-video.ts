import type { MiniQueueItem } from './queue';

/** What playing an own video asks and tells the player. */
interface OwnVideoHost {
  volume(): number;
  paused(): boolean;
  /** The current item is an own video. */
  onAir(): boolean;
  /** Another number means that the player has gone on to something else. */
  step(): number;
  onPlaying(): void;
  onPaused(): void;
  onEnded(): void;
  /** The system wants a press of the player's first. */
  onRefused(): void;
  onError(code: string): void;
}

export interface OwnVideo {
  load(item: MiniQueueItem): Promise<void>;
  /** Answers false when there is nothing to play on. */
  play(): boolean;
  pause(): void;
  stop(): void;
  vol(n: number): void;
  playing(): boolean;
}

/** Plays the players' own videos in the window's video element, whose own controls work too. */
export function ownVideo(vid: HTMLVideoElement, host: OwnVideoHost): OwnVideo {
  const hasVideo = () => vid.hasAttribute('src');

  vid.onended = () => {
    if (host.onAir()) host.onEnded();
  };
  vid.onerror = () => {
    if (host.onAir() && hasVideo()) host.onError('vlvideo');
  };
  vid.onplaying = () => {
    if (host.onAir()) host.onPlaying();
  };
  vid.onpause = () => {
    if (!host.onAir() || host.paused() || document.hidden || vid.ended) return;
    // Otherwise it is the event of a video that another one has replaced.
    if (vid.paused && hasVideo()) host.onPaused();
  };

  const own: OwnVideo = {
    async load(item) {
      const step = host.step();
      // The one before it would go on until this one has come.
      own.stop();
      vid.hidden = false;
      const address = await (async () => item.load?.())().catch(() => null);
      if (host.step() !== step) return;
      if (!address) {
        host.onError('vl');
        return;
      }
      vid.src = address;
      own.vol(host.volume());
      if (!host.paused()) own.play();
    },
    play() {
      if (!hasVideo()) return false;
      const step = host.step();
      vid.play().catch((error: Error) => {
        // A video that was stopped or changed meanwhile is no refused start.
        if (error.name !== 'NotAllowedError') return;
        if (host.step() === step && !host.paused()) host.onRefused();
      });
      return true;
    },
    pause: () => vid.pause(),
    stop() {
      vid.pause();
      vid.hidden = true;
      if (!hasVideo()) return;
      vid.removeAttribute('src');
      vid.load();
    },
    vol(n) {
      vid.volume = n / 100;
    },
    playing: () => !vid.paused,
  };
  return own;
}
