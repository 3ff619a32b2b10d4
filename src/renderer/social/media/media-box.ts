import type { Media } from '../../../common/social/media';
import { h } from '../../elements';
import { BvlMini } from '../../player';
import { isCovered } from '../../show-layer';
import type { Panel } from '../panel';
import { mediaPic, mediaVideo } from './load-media';
import { quietPosts } from './outside-card';

/** The widest and the tallest that a post shows. */
const SHAPE = { tall: 0.56, wide: 1.91 };

/** A picture, or a video that plays with a press, in the room of a post. */
export function mediaBox(panel: Panel, media: Media): HTMLElement {
  const { kind, w, h: height, caption, seconds } = media;
  const box = h('div', { class: `vs-media vs-${kind}`, 'data-media': media.id });
  if (w && height) {
    const shape = Math.min(SHAPE.wide, Math.max(SHAPE.tall, w / height));
    box.style.setProperty('--shape', shape.toFixed(3));
  }
  const isVideo = kind === 'video';
  if (isVideo) {
    const play = (event: Event) => {
      // The card or the strip below does something else.
      event.stopPropagation();
      void playInto(panel, box, media, true);
    };
    box.append(
      h('button', {
        type: 'button',
        class: 'vs-playbtn',
        'aria-label': 'Play video',
        text: '▶',
        on: { click: play },
      }),
    );
    if (seconds) {
      const length = String(Math.round(seconds)).padStart(2, '0');
      box.append(h('span', { class: 'vs-videolength', text: `0:${length}` }));
    }
  }
  void mediaPic(panel, media).then((src) => {
    // By now it may be playing.
    if (src && !box.querySelector('video')) {
      const alt = caption || (isVideo ? 'Video' : 'Picture');
      box.prepend(h('img', { src, alt, loading: 'lazy' }));
    } else if (!src && !isVideo) {
      box.append(h('span', { class: 'vs-sign', 'aria-hidden': 'true', text: '🖼️' }));
    }
  });
  return box;
}

/** The last request of each box: only its answer plays. */
const asked = new WeakMap<HTMLElement, symbol>();

/** Puts a player in the place of what the box holds, once the video is there. */
export async function playInto(
  panel: Panel,
  box: HTMLElement,
  media: Media,
  auto: boolean,
  ended?: () => void,
): Promise<void> {
  const request = Symbol('video');
  asked.set(box, request);
  box.ariaBusy = 'true';
  box.querySelector('.vs-novideo')?.remove();
  const src = await mediaVideo(panel, media);
  if (!box.isConnected || asked.get(box) !== request) return;
  box.ariaBusy = null;
  if (!src) {
    const text = 'That video couldn’t load.';
    box.append(h('p', { class: 'vs-novideo', role: 'status', text }));
    return;
  }
  const video = h('video', {
    src,
    controls: true,
    playsinline: true,
    // A call may have come while it was on its way.
    autoplay: auto && !isCovered(box),
    loop: media.reel && !ended,
    'aria-label': media.caption || 'Video',
    on: ended && { ended },
  });
  video.onplay = () => {
    quietPosts(panel.host, video);
    if (BvlMini.state.on && !BvlMini.state.paused) BvlMini.pause(true);
  };
  box.replaceChildren(video);
  // Its first picture stays until it begins.
  const poster = await mediaPic(panel, media);
  if (poster) video.poster = poster;
}
