import type { Panel } from '../panel';

/** They say what came of a press. */
export const ANSWERS = ':is(.vs-note, .vs-hint):is([aria-live], [role="status"])';

/** What a press answers is read, wherever on a long screen its line stands. */
export function showAnswers(host: HTMLElement): void {
  let waits = false;
  host.addEventListener(
    'click',
    () => {
      waits = true;
    },
    true,
  );
  // Whoever has gone on is not pulled back.
  for (const event of ['wheel', 'touchmove', 'pointerdown', 'keydown']) {
    host.addEventListener(
      event,
      () => {
        waits = false;
      },
      { capture: true, passive: true },
    );
  }
  new MutationObserver((changes) => {
    if (!waits) return;
    for (const { target } of changes) {
      const isLine = target instanceof Element && target.matches(ANSWERS);
      if (isLine && target.textContent) target.scrollIntoView({ block: 'nearest' });
    }
  }).observe(host, { childList: true, subtree: true });
}

const LATE_MS = 3000;

/** Shows the part of a screen that the player came for, also when it is there only a moment later. */
export function bringUp({ body }: Panel, part: string): void {
  const show = () => {
    const found = body.querySelector(part);
    found?.scrollIntoView({ block: 'nearest' });
    return found !== null;
  };
  if (show()) return;
  const grows = new MutationObserver(() => show() && grows.disconnect());
  grows.observe(body, { childList: true, subtree: true });
  setTimeout(() => grows.disconnect(), LATE_MS);
}
