import type { Panel } from '../panel';

const LOOK_MS = 1000;
const FLUSH_MS = 3000;
const MOST_AT_ONCE = 30;

interface Seen {
  /** Whose looks are counted: those of one player must not be sent as another's. */
  who: string | null;
  watch(card: HTMLElement, id: number): void;
}

const seenOf = new WeakMap<Element, Seen>();

/** Counts a post as seen once its card was really looked at; once for as long as the panel lives. */
export function seenWatch(panel: Panel, card: HTMLElement, id: number): void {
  if (typeof IntersectionObserver === 'undefined') return;
  const known = seenOf.get(panel.host);
  const seen = known?.who === panel.state.meId ? known : startSeen(panel);
  seenOf.set(panel.host, seen);
  seen.watch(card, id);
}

function startSeen(panel: Panel): Seen {
  const queue = new Set<number>();
  const done = new Set<number>();
  const ids = new WeakMap<Element, number>();
  const looks = new Map<Element, ReturnType<typeof setTimeout>>();
  const who = panel.state.meId;
  let flushing = false;

  function flush(): void {
    if (panel.state.meId !== who) return;
    const batch = [...queue].slice(0, MOST_AT_ONCE);
    for (const id of batch) {
      queue.delete(id);
      done.add(id);
    }
    void panel.call('/social/posts/seen', { method: 'POST', body: { ids: batch } });
    flushing = queue.size > 0;
    if (flushing) setTimeout(flush, FLUSH_MS);
  }

  function count(card: Element): void {
    looks.delete(card);
    const id = ids.get(card);
    if (id === undefined || !card.isConnected) return;
    observer.unobserve(card);
    if (done.has(id)) return;
    queue.add(id);
    if (flushing) return;
    flushing = true;
    setTimeout(flush, FLUSH_MS);
  }

  const observer = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting, intersectionRatio, intersectionRect } of entries) {
        // Of a post taller than the window, half can never be in it.
        const isLookedAt =
          isIntersecting &&
          (intersectionRatio >= 0.5 || intersectionRect.height >= window.innerHeight / 2);
        if (!isLookedAt) {
          clearTimeout(looks.get(target));
          looks.delete(target);
        } else if (!looks.has(target)) {
          looks.set(target, setTimeout(count, LOOK_MS, target));
        }
      }
    },
    { threshold: [0, 0.25, 0.5, 0.75] },
  );

  return {
    who,
    watch(card, id) {
      if (done.has(id)) return;
      ids.set(card, id);
      observer.observe(card);
    },
  };
}
