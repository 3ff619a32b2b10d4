/*
 * Shows a list of pictures one at a time over the whole window, with keys, swipes and buttons that
 * all go through `move`. `show` paints the picture at `at`, and `askDelete` takes one out of the
 * caller's own array and paints its neighbour. When the last one goes, the viewer closes itself.
 */
import type { Media } from '../../../common/social/media';
import { h } from '../../elements';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';
import { fullScreen, refill, roundButton, stepButtons, svConfirm } from './full-screen';
import { mediaPic } from './load-media';
import { reportButton } from './report-media';

interface PhotoOptions {
  /** The viewer's own pictures, which can be deleted. */
  mine?: boolean;
  /** The pictures of one post, which goes with its last. */
  post?: boolean;
  /** Runs when it closes after a picture was deleted. */
  after?(): unknown;
}

const SIDEWAYS = 50;

/** Pictures that fill the window, one at a time. What is deleted leaves `list`, too. */
export function photoViewer(
  panel: Panel,
  list: Media[],
  first: number,
  { mine, post, after }: PhotoOptions,
): void {
  let at = first;
  // Makes `after` run once, on closing, however many pictures were deleted.
  let isChanged = false;
  const move = (step: number) => {
    // Before the first and after the last there is no entry, so the step does nothing.
    if (list[at + step]) show(at + step);
  };
  const { el, close } = fullScreen(panel, {
    label: 'Pictures',
    swipe: move,
    key({ key }) {
      if (key === 'ArrowRight') move(1);
      if (key === 'ArrowLeft') move(-1);
    },
    closed() {
      if (isChanged) after?.();
    },
  });
  let touch = 0;
  el.addEventListener('touchstart', ({ touches }) => {
    touch = touches[0]!.clientX;
  });
  el.addEventListener('touchend', ({ changedTouches }) => {
    // A finger going from 300 to 220 gives 80, more than `SIDEWAYS`, and moves one ahead; the
    // other way gives a minus and moves back.
    const way = touch - changedTouches[0]!.clientX;
    if (Math.abs(way) > SIDEWAYS) move(Math.sign(way));
  });

  function show(index: number): void {
    at = index;
    const media = list[at]!;
    const stage = h('div', { class: 'vs-stage' });
    const tool = mine
      ? roundButton('🗑️', 'Delete this picture', () => askDelete(media))
      : reportButton(panel, 'picture', media, close);
    const [previous, next] = stepButtons('picture', ['←', '→'], list, at, move);
    refill(
      el,
      h(
        'header',
        { class: 'vs-fullhead' },
        h('b', { class: 'vs-grow', 'aria-live': 'polite', text: `${at + 1} / ${list.length}` }),
        tool,
        roundButton('✕', 'Close', close),
      ),
      stage,
      list.length > 1 && h('footer', { class: 'vs-fullfoot' }, previous, next),
    );
    // The answer goes to the stage of this call, so a late one cannot land on a picture shown
    // since.
    void mediaPic(panel, media).then((src) => {
      if (src) stage.append(h('img', { src, alt: media.caption || 'Picture' }));
      else stage.append(h('span', { class: 'vs-sign', 'aria-hidden': 'true', text: '🖼️' }));
    });
  }

  function askDelete(media: Media): void {
    const text =
      post && list.length === 1
        ? 'Delete this picture? It’s the last one, so the post goes too. This can’t be undone.'
        : 'Delete this picture for everyone? This can’t be undone.';
    svConfirm(el, text, async () => {
      const reply = await panel.call(`/social/media/${media.id}/delete`, {
        method: 'POST',
        body: {},
      });
      if (!reply.ok) return errText(reply);
      isChanged = true;
      // The same key that `mediaPic` uses.
      panel.state.mediaCache.delete(`p${media.id}`);
      const place = list.indexOf(media);
      if (place >= 0) list.splice(place, 1);
      // After the last of three goes, `at` is 2 and becomes 1. After the first goes, 0 stays and
      // now means the next picture.
      if (list.length > 0) show(Math.min(at, list.length - 1));
      else {
        // Otherwise `closed` would run `after` too; here it has to be waited for before the line
        // is shown.
        isChanged = false;
        close();
        // What is painted anew would take the line away.
        await after?.();
        flash(panel, 'Picture deleted.');
      }
      return null;
    });
  }

  show(at);
}
