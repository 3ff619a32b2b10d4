import type { ServerReply } from '../../common/server-reply';
import { h } from '../elements';

interface WatchedFeed {
  /** Holds the feed. */
  el: HTMLElement;
  call(path: string): Promise<ServerReply>;
  /** The player wants to build on this published game. */
  onRemix(id: string, title: string, button: HTMLButtonElement): unknown;
}

const PUBLISHED = /^[a-z0-9]{6,12}$/;
const MOST_ASKED = 40;
/** A creator may have changed their mind. */
const FORGET_MS = 60_000;
const SETTLE_MS = 120;

/** Puts "Build on this" onto every game of a feed on which the player may build. */
export function watchFeed({ el, call, onRemix }: WatchedFeed) {
  let allowed = new Map<string, boolean>();
  let known = Date.now();
  let asking = false;
  let again = false;
  let settling: ReturnType<typeof setTimeout> | undefined;

  const cards = () => [...el.querySelectorAll<HTMLElement>('[data-game]:not(button, [data-act])')];
  const idOf = (card: HTMLElement) => card.dataset.game!;

  async function scan(): Promise<void> {
    again = asking;
    if (asking) return;
    if (Date.now() - known > FORGET_MS) {
      allowed = new Map();
      known = Date.now();
    }
    // What is forgotten meanwhile does not come back with an older answer.
    const asked = allowed;
    const isNew = (id: string) => PUBLISHED.test(id) && !allowed.has(id);
    const ids = [...new Set(cards().map(idOf))].filter(isNew);
    if (ids.length > 0) {
      asking = true;
      const path = `/remix/check?ids=${ids.slice(0, MOST_ASKED).join(',')}`;
      // Without an answer, the next look at the feed asks again.
      const reply = await call(path).catch(() => null);
      asking = false;
      const games = (reply?.ok && reply.j.games) || {};
      const answers = new Map(Object.entries(games as Record<string, { ok: boolean }>));
      if (reply) for (const id of ids) asked.set(id, answers.get(id)?.ok === true);
    }
    for (const card of cards()) if (allowed.get(idOf(card))) addButton(card);
    if (again) await scan();
  }

  function addButton(card: HTMLElement): void {
    if (card.querySelector('.bvl-remix')) return;
    const made = h('button', {
      type: 'button',
      class: 'vs-ghost vs-sm bvl-remix',
      'data-act': 'remixGame',
      text: '🛠️ Build on this',
      title: 'Make your own copy in My games and change it (the creator gets the credit)',
    });
    made.onclick = (event) => {
      event.stopPropagation();
      onRemix(idOf(card), titleOf(card), made);
    };
    (card.querySelector('.vs-tacts') ?? card.querySelector('.vs-badges') ?? card).append(made);
  }

  const observer = new MutationObserver(() => {
    settling ??= setTimeout(() => {
      settling = undefined;
      void scan();
    }, SETTLE_MS);
  });
  observer.observe(el, { childList: true, subtree: true });
  void scan();
  return {
    scan,
    /** The player may build on other games than before: asks anew for all that show. */
    forget() {
      allowed = new Map();
      known = Date.now();
      return scan();
    },
    stop() {
      observer.disconnect();
      clearTimeout(settling);
    },
  };
}

function titleOf(card: HTMLElement): string {
  const title = card.querySelector('.vs-tt') ?? card.querySelector('b, strong');
  return title?.textContent?.replace(/^🎮\s*/u, '') || 'this game';
}
