interface TriesOptions {
  /** So many wrong ones, and the name rests. */
  most: number;
  restMs: number;
  now(): number;
}

export type Tries = ReturnType<typeof createTries>;

/**
 * Keeps secrets from being found by trying: after too many wrong ones a name rests, whoever asks. It keeps
 * each name, so only give it those of things that are there.
 */
export function createTries({ most, restMs, now }: TriesOptions) {
  const tried = new Map<string, { count: number; at: number }>();
  const countOf = (name: string): number => {
    const before = tried.get(name);
    return before && before.at + restMs > now() ? before.count : 0;
  };
  return {
    isResting: (name: string): boolean => countOf(name) >= most,

    /** Counts a try before it is known to be wrong, since many may run at once. False: not now. */
    begin(name: string): boolean {
      const count = countOf(name);
      if (count >= most) return false;
      tried.set(name, { count: count + 1, at: now() });
      return true;
    },

    /** This one was right, which says nothing of those before. */
    takeBack(name: string): void {
      const before = tried.get(name);
      if (before) before.count--;
    },

    /** It was the right one, and by it whoever tried is known. */
    forget: (name: string): void => void tried.delete(name),
  };
}
