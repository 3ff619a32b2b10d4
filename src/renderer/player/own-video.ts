import type { Video, VideoHost } from './video';

/** The page fetches two videos at a time, and holds few, each for a second at least. */
const MOST = 2;
const APART_MS = 1000;

/** Plays the players' own videos in the window's video element, whose own controls work too. */
export function ownVideo(vid: HTMLVideoElement, host: VideoHost): Video {
  const hasVideo = () => vid.hasAttribute('src');
  /** Those that keep another one from being fetched. */
  const before = new Set<Promise<unknown>>();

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

  const own: Video = {
    async load(item) {
      const step = host.step();
      // The one before it would go on until this one has come.
      own.stop();
      vid.hidden = false;
      while (before.size === MOST) await Promise.race(before);
      // Passed over meanwhile, it is not fetched at all.
      if (host.step() !== step) return;
      const fetched = (async () => item.load?.())().catch(() => null);
      const over: Promise<unknown> = fetched
        .then(() => new Promise((go) => setTimeout(go, APART_MS)))
        .then(() => before.delete(over));
      before.add(over);
      const address = await fetched;
      if (host.step() !== step) return;
      if (!address) {
        host.onError('vl');
        return;
      }
      vid.src = address;
      own.setVolume(host.volume());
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
    setVolume(volume) {
      vid.volume = volume / 100;
    },
    seek(seconds) {
      vid.currentTime = seconds;
    },
    time: () => vid.currentTime,
    duration: () => vid.duration || 0,
    isPlaying: () => !vid.paused,
  };
  return own;
}
