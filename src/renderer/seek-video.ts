import { h } from './elements';

/** No new picture comes when the one there is shown already, or while the window is hidden. */
const PICTURE_MS = 500;
const NOT_PLAYED = 'That video could not be played. Please try an MP4 or WebM clip.';
const TOO_SLOW = 'That video took too long to open. Please try a shorter MP4 or WebM clip.';

/**
 * Opens a video to take pictures out of it, and closes it after `use`. What it raises is meant for the
 * player.
 */
export async function withVideo<Result>(
  file: Blob,
  use: (video: HTMLVideoElement) => Promise<Result>,
): Promise<Result> {
  const address = URL.createObjectURL(file);
  const video = h('video', { preload: 'auto', playsinline: true });
  video.muted = true;
  video.src = address;
  try {
    await once(video, 'loadeddata', 15_000);
    return await use(video);
  } finally {
    video.removeAttribute('src');
    video.load();
    URL.revokeObjectURL(address);
  }
}

/** A recorded WebM may know its length only once its end was reached. */
export async function durationOf(video: HTMLVideoElement): Promise<number> {
  if (video.duration !== Number.POSITIVE_INFINITY) return video.duration;
  const known = once(video, 'durationchange', 8_000);
  video.currentTime = 10_000_000;
  await known.catch(() => {});
  return video.duration;
}

/** Goes to a time. The browser may say "seeked" a moment before the picture there takes the last one's place. */
export async function seek(video: HTMLVideoElement, time: number, ms = 10_000): Promise<void> {
  const there = once(video, 'seeked', ms);
  const shown = shownNear(video, time);
  video.currentTime = time;
  await there;
  await Promise.race([shown, new Promise((resolve) => setTimeout(resolve, PICTURE_MS))]);
}

function shownNear(video: HTMLVideoElement, time: number): Promise<void> {
  return new Promise((resolve) => {
    const look: VideoFrameRequestCallback = (_now, { mediaTime }) => {
      if (Math.abs(mediaTime - time) < 0.9) resolve();
      else video.requestVideoFrameCallback(look);
    };
    video.requestVideoFrameCallback(look);
  });
}

/** Waits for one event of the video, but not for ever. */
function once(video: HTMLVideoElement, event: string, ms: number): Promise<void> {
  return new Promise((resolve, reject) => {
    const end = (settle: () => void) => () => {
      clearTimeout(late);
      video.removeEventListener(event, came);
      video.removeEventListener('error', failed);
      settle();
    };
    const came = end(resolve);
    const failed = end(() => reject(new Error(NOT_PLAYED)));
    const late = setTimeout(
      end(() => reject(new Error(TOO_SLOW))),
      ms,
    );
    video.addEventListener(event, came);
    video.addEventListener('error', failed);
  });
}
