import { DEFAULT_SITE_URL } from '../../../common/sites';
import { h } from '../../elements';

const TITLE = 'Skarnwell Legends';
const SIZE_TYPE = 'vellumo-flagship-size';
const LEAST = 180;
const MOST = 520;
const WAIT_MS = 10_000;

/** Once per page: the listener is there, and whether the card is left out from now on. */
const run = { listens: false, isGone: false };

/** The portal's own game, played right here. Nothing when the portal cannot be reached. */
export function flagshipCard(): HTMLElement | null {
  if (run.isGone) return null;
  if (!run.listens) {
    run.listens = true;
    addEventListener('message', takeHeight);
  }
  const frame = h('iframe', {
    title: `${TITLE}: flagship game preview`,
    loading: 'lazy',
    sandbox: 'allow-scripts allow-same-origin allow-popups allow-popups-to-escape-sandbox',
    allow: 'fullscreen; picture-in-picture',
    referrerpolicy: 'no-referrer',
    'data-flagship': true,
  });
  const cover = h('div', { class: 'vs-flagcover', 'aria-hidden': 'true' }, `⚔️ ${TITLE}`);
  const card = h(
    'section',
    { class: 'vs-flagship', 'aria-label': 'Vellumo flagship game' },
    frame,
    cover,
  );
  // The posts come first: a page of another site takes a process of its own.
  requestAnimationFrame(() =>
    setTimeout(() => {
      frame.src = `${DEFAULT_SITE_URL}/arena/flagship/`;
    }),
  );
  // Without network a browser's error page stands there. Out of sight nothing has been loaded yet.
  let wait: ReturnType<typeof setTimeout> | undefined;
  frame.onload = () => {
    clearTimeout(wait);
    if (frame.src) wait = setTimeout(leaveOut, WAIT_MS);
  };
  const leaveOut = () => {
    if (!card.isConnected || card.classList.contains('vs-ready')) return;
    run.isGone = true;
    for (const each of document.querySelectorAll('.vs-flagship')) each.remove();
  };
  return card;
}

/** The portal's page says how tall it is. */
function takeHeight({ origin, source, data }: MessageEvent): void {
  if (origin !== DEFAULT_SITE_URL || data?.type !== SIZE_TYPE) return;
  if (typeof data.height !== 'number' || !Number.isFinite(data.height)) return;
  const height = Math.min(MOST, Math.max(LEAST, Math.ceil(data.height)));
  for (const frame of document.querySelectorAll<HTMLIFrameElement>('iframe[data-flagship]')) {
    if (frame.contentWindow !== source) continue;
    frame.style.height = `${height}px`;
    frame.parentElement?.classList.add('vs-ready');
  }
}
