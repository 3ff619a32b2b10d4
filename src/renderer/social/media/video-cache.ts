/** Gives the address of a video that is held, or loads it. */
export interface VideoCache {
  /** Null when there is no such video, none that fits, or too much to load already. */
  get(key: string, load: () => Promise<Blob | null>): Promise<string | null>;
  /** Lets go of what nobody watches any more; true when so many more bytes fit. */
  prune(incoming?: number): boolean;
  dispose(): void;
  stats(): { bytes: number; entries: number; pending: number };
}

interface VideoCacheOptions {
  maxBytes?: number;
  maxItemBytes?: number;
  maxEntries?: number;
  now?(): number;
  /** What is in use stays. */
  isInUse?(url: string): boolean;
  createURL?(object: Blob): string;
  revokeURL?(url: string): void;
}

interface Held {
  url: string;
  bytes: number;
  at: number;
}

const MIB = 1_048_576;
const MOST_LOADS = 2;
const IDLE_MS = 60_000;
/** Whoever was just given an address needs a moment to put it to use. */
const FRESH_MS = 1_000;

/** Whole videos take much memory, so only a few are held at a time. */
export function createVideoCache(options: VideoCacheOptions = {}): VideoCache {
  const {
    maxBytes = 96 * MIB,
    maxItemBytes = 50 * MIB,
    maxEntries = 3,
    now = Date.now,
    isInUse = () => false,
    createURL = (object) => URL.createObjectURL(object),
    revokeURL = (url) => URL.revokeObjectURL(url),
  } = options;
  /** The one that was used last stands last. */
  const held = new Map<string, Held>();
  const loads = new Map<string, Promise<string | null>>();
  let total = 0;

  function free(key: string, { url, bytes }: Held): void {
    held.delete(key);
    total -= bytes;
    revokeURL(url);
  }

  function prune(incoming = 0): boolean {
    for (const [key, entry] of [...held]) {
      const idle = now() - entry.at;
      if (idle < FRESH_MS || isInUse(entry.url)) continue;
      const isFull = total + incoming > maxBytes || held.size >= maxEntries;
      if (isFull || idle >= IDLE_MS) free(key, entry);
    }
    return total + incoming <= maxBytes && held.size < maxEntries;
  }

  async function admit(key: string, load: () => Promise<Blob | null>): Promise<string | null> {
    const object = await load().catch(() => null);
    const bytes = object?.size ?? 0;
    const isFit = Number.isFinite(bytes) && bytes > 0 && bytes <= maxItemBytes;
    if (!object || !isFit || !prune(bytes)) return null;
    const url = createURL(object);
    held.set(key, { url, bytes, at: now() });
    total += bytes;
    return url;
  }

  return {
    prune,
    get(key, load) {
      const entry = held.get(key);
      if (entry) {
        entry.at = now();
        held.delete(key);
        held.set(key, entry);
        return Promise.resolve(entry.url);
      }
      const running = loads.get(key);
      if (running) return running;
      if (loads.size >= MOST_LOADS) return Promise.resolve(null);
      const loading = admit(key, load).finally(() => loads.delete(key));
      loads.set(key, loading);
      return loading;
    },
    dispose() {
      for (const [key, entry] of [...held]) if (!isInUse(entry.url)) free(key, entry);
    },
    stats: () => ({ bytes: total, entries: held.size, pending: loads.size }),
  };
}

/** What other hosts of the social screens find on the page. */
export const BvlMediaCache = { createVideoCache };
