import { createVideoCache, type VideoCache } from './video-cache';

export interface MediaState {
  /** Pictures and posters as data addresses, the newest last. */
  mediaCache: Map<string, Promise<string | null>>;
  videoCache: VideoCache;
  /** Closes the view that fills the window, if one is open. */
  closeFull: (() => void) | null;
  /** The open album; whose it is stands in `with`. */
  album: number | null;
}

export function mediaState(): MediaState {
  return {
    mediaCache: new Map(),
    videoCache: createVideoCache({ isInUse }),
    closeFull: null,
    album: null,
  };
}

function isInUse(url: string): boolean {
  const players = document.querySelectorAll<HTMLMediaElement>('video, audio');
  return [...players].some(({ src, currentSrc }) => src === url || currentSrc === url);
}

/** Another account has the panel now: nothing of what the last one looked at stays open or in memory. */
export function endMedia({ closeFull, videoCache }: MediaState): void {
  closeFull?.();
  videoCache.dispose();
}
