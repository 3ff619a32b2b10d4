/*
 * The section is handed back hidden while the request still runs, and is unhidden only when at
 * least one reel came, so a failed or empty answer leaves no gap. Each card fetches its own
 * picture afterwards and can be clicked before that arrives. A click opens the viewer on the same
 * array from which the row was built.
 */
import type { ReelItem } from '../../../common/social/media';
import { h } from '../../elements';
import { avatar } from '../frame/avatar';
import type { Panel } from '../panel';
import { mediaPic } from './load-media';
import { reelViewer } from './reel-viewer';

/** The friends' short videos, side by side. Nothing shows until they have come. */
export function reelsRow(panel: Panel): HTMLElement {
  const row = h('section', { class: 'vs-reelrow', 'aria-label': 'Reels', hidden: true });
  void panel.call('/social/reels').then(({ ok, j }) => {
    const reels = (ok && j.reels) || [];
    if (reels.length === 0) return;
    row.append(
      h('h3', { text: '🎬 Reels' }),
      h(
        'div',
        { class: 'vs-stories', role: 'list' },
        reels.map((reel) => h('div', { role: 'listitem' }, card(panel, reels, reel))),
      ),
    );
    row.hidden = false;
  });
  return row;
}

function card(panel: Panel, reels: ReelItem[], reel: ReelItem): HTMLElement {
  const { author, media } = reel;
  const name = author.display_name || author.username;
  const layer = h('span', { class: 'vs-artpic' });
  const open = () => {
    // Looked up at the click, since the viewer is handed this very array and a removal shifts what
    // stands behind it: once the first of three is gone, the third is at 1.
    const place = reels.indexOf(reel);
    // One that was deleted in the viewer goes with the next paint.
    if (place >= 0) reelViewer(panel, reels, place);
  };
  void mediaPic(panel, media).then((src) => {
    layer.replaceChildren(src ? h('img', { src, alt: '' }) : '▶ Watch reel');
  });
  return h(
    'button',
    {
      type: 'button',
      class: 'vs-story vs-reel',
      'aria-label': `Reel by ${name}`,
      on: { click: open },
    },
    layer,
    h('i', { class: 'vs-reelplay', 'aria-hidden': 'true', text: '▶' }),
    h('span', { class: 'vs-face' }, avatar(author.avatar, 'sm')),
    h('b', { text: name }),
  );
}
