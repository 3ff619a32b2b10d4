import type { MiniQueueItem } from './queue';

interface MediaActions {
  pause(paused: boolean): void;
  next(): void;
  prev(): void;
}

let connected = false;

/** Tells the system's media controls what plays, and lets its keys work the player. */
export function showInSystem(
  item: MiniQueueItem,
  album: string | undefined,
  paused: boolean,
  actions: MediaActions,
): void {
  const session = navigator.mediaSession as MediaSession | undefined;
  if (!session) return;
  try {
    session.metadata = new MediaMetadata({
      title: item.title || '',
      artist: item.channel || (item.source === 'vellumo' ? 'Vellumo' : 'YouTube'),
      album: album || 'Vellumo Music',
      artwork: item.thumb ? [{ src: item.thumb, sizes: '320x180', type: 'image/jpeg' }] : [],
    });
    session.playbackState = paused ? 'paused' : 'playing';
    if (connected) return;
    connected = true;
    const keys: [MediaSessionAction, () => void][] = [
      ['play', () => actions.pause(false)],
      ['pause', () => actions.pause(true)],
      ['nexttrack', () => actions.next()],
      ['previoustrack', () => actions.prev()],
    ];
    for (const [key, press] of keys) {
      session.setActionHandler(key, () => {
        // Nothing begins to play where it cannot be seen.
        if (!document.hidden) press();
      });
    }
  } catch {
    // The player has buttons of its own.
  }
}

/** The player is closed: what it played is nobody's business any more. */
export function leaveSystem(): void {
  const session = navigator.mediaSession as MediaSession | undefined;
  if (!session) return;
  session.metadata = null;
  session.playbackState = 'none';
}

let lock: 'asking' | WakeLockSentinel | null = null;

/** Keeps the screen on: a video that is to be seen ends with it. */
export async function wake(on: boolean): Promise<void> {
  if (!on) {
    const held = lock;
    lock = null;
    if (held && held !== 'asking') await held.release().catch(() => {});
    return;
  }
  if (lock || document.hidden || !navigator.wakeLock) return;
  lock = 'asking';
  try {
    const granted = await navigator.wakeLock.request('screen');
    if (lock !== 'asking') {
      await granted.release();
      return;
    }
    lock = granted;
    // The system may take it back, with a nearly empty battery for one.
    granted.onrelease = () => {
      if (lock === granted) lock = null;
    };
  } catch {
    if (lock === 'asking') lock = null;
  }
}
