/*
 * Lays a post's pictures in a strip that scrolls sideways, with dots and a counter that follow the
 * scrolling. Pressing a picture opens the viewer at its place in the list.
 */
import type { Post } from '../../../common/social/feed';
import type { Media } from '../../../common/social/media';
import { h } from '../../elements';
import type { Panel } from '../panel';
import { mediaBox } from './media-box';
import { photoViewer } from './photo-viewer';

/** The pictures of one post, side by side; a press shows them in the whole window. */
export function gallery(panel: Panel, post: Post): HTMLElement {
  // A copy, so changes to the list itself leave `post.photos` alone. It holds the same objects,
  // which `indexOf` below relies on.
  const list = [...post.photos];
  const count = list.length;
  const after = () => panel.render();
  const open = (media: Media) => {
    const place = list.indexOf(media);
    // Deleted a moment ago, and the card is about to be drawn anew.
    if (place < 0) return;
    photoViewer(panel, list, place, { mine: post.mine, post: true, after });
  };
  const pictures = list.map((media, place) =>
    h(
      'button',
      {
        type: 'button',
        class: 'vs-photo',
        'aria-label': `Picture ${place + 1} of ${count}`,
        on: { click: () => open(media) },
      },
      mediaBox(panel, media),
    ),
  );
  const strip = h(
    'div',
    { class: 'vs-photostrip', role: 'list', 'aria-label': `${count} pictures` },
    pictures.map((picture) => h('div', { role: 'listitem' }, picture)),
  );
  const counter = h('span', { text: `1/${count}` });
  const dots = list.map((_media, place) => h('i', { class: place === 0 && 'on' }));
  strip.onscroll = () => {
    // In a strip 300 wide, scrolled by 460, 460 / 300 rounds to 2, so the third picture counts as
    // shown. `Math.max` avoids dividing by a width of 0, and the clamp below holds when the scroll
    // bounces past an end.
    const place = Math.round(strip.scrollLeft / Math.max(1, strip.clientWidth));
    const shown = Math.max(0, Math.min(count - 1, place));
    counter.textContent = `${shown + 1}/${count}`;
    for (const [at, dot] of dots.entries()) dot.classList.toggle('on', at === shown);
  };
  return h(
    'div',
    { class: 'vs-gallery' },
    strip,
    h('div', { class: 'vs-gallerydots', 'aria-hidden': 'true' }, dots, counter),
  );
}
