/*
 * Plays reels over the whole window and goes on to the next when one ends. Keys, swipes, the wheel
 * and buttons share `move`, which leads to `show`; that paints the frame around a fresh stage and
 * lets `playInto` fill it. An open box, such as the question before deleting, holds back keys,
 * wheel and the step at the end of a reel.
 */
import type { ReelItem } from '../../../common/social/media';
import { h } from '../../elements';
import { ago } from '../frame/ago';
import { avatar } from '../frame/avatar';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';
import {
  flashOver,
  fullScreen,
  hasBox,
  refill,
  roundButton,
  stepButtons,
  svConfirm,
} from './full-screen';
import { mediaPic } from './load-media';
import { playInto } from './media-box';
import { reportButton } from './report-media';

const WHEEL = { least: 18, apartMs: 650 };
const DELETED = 'Reel deleted.';
const AGAIN_MS = 5000;

/** Plays reels in the whole window, one after the other. What is deleted leaves `list`, too. */
export function reelViewer(panel: Panel, list: ReelItem[], first: number): void {
  let at = first;
  // The time of the last wheel event that changed the reel; 0 before the first.
  let turned = 0;
  const move = (way: number): boolean => {
    if (!list[at + way]) return false;
    show(at + way);
    return true;
  };
  const { el, close } = fullScreen(panel, {
    label: 'Reels',
    swipe: move,
    key(event) {
      const { key, target } = event;
      if (hasBox(el) || !(target instanceof Element)) return;
      if (key === 'ArrowDown' || key === 'ArrowUp') {
        event.preventDefault();
        move(key === 'ArrowDown' ? 1 : -1);
      } else if (key === ' ' && !target.closest('button, input, textarea, video')) {
        // Keeps the page from scrolling. A focused button, field or video is left out above, since
        // the space bar already means something there.
        event.preventDefault();
        const video = el.querySelector('video');
        if (video?.paused) video.play().catch(() => {});
        else video?.pause();
      }
    },
  });
  el.addEventListener(
    'wheel',
    (event) => {
      const { deltaY, timeStamp } = event;
      if (Math.abs(deltaY) < WHEEL.least || hasBox(el)) return;
      // This works because the listener is registered as not passive.
      event.preventDefault();
      // One push of a wheel or touchpad sends many events. After a turn at 1000, one at 1400 is
      // swallowed and one at 1700 turns again.
      if (turned && timeStamp - turned < WHEEL.apartMs) return;
      // A step that finds no reel leaves the time alone, so turning back from either end needs no
      // wait.
      if (move(Math.sign(deltaY))) turned = timeStamp;
    },
    { passive: false },
  );

  function show(place: number): void {
    at = place;
    const reel = list[at]!;
    const { author, media } = reel;
    const mine = author.username === panel.state.me?.username;
    const stage = h('div', { class: 'vs-stage' });
    const tool = mine
      ? roundButton('🗑️', 'Delete my reel', () => askDelete(reel))
      : reportButton(panel, 'reel', media, close);
    const [previous, next] = stepButtons('reel', ['↑', '↓'], list, at, move);
    refill(
      el,
      h(
        'header',
        { class: 'vs-fullhead' },
        avatar(author.avatar, 'sm'),
        h(
          'span',
          { class: 'vs-words' },
          h('b', { text: author.display_name || author.username }),
          h('small', { text: ago(reel.at) }),
        ),
        tool,
        roundButton('✕', 'Close', close),
      ),
      stage,
      media.caption && h('p', { class: 'vs-storytext', text: media.caption }),
      h('footer', { class: 'vs-reelfoot' }, previous, next),
    );
    // Tries again every five seconds until a player stands in the stage. Once another reel is
    // shown, this stage has left the page and the tries end.
    const play = async () => {
      // Passing a function for the end also switches off the loop that `playInto` gives a reel.
      // After the last reel `move` finds nothing and it rests there.
      await playInto(panel, stage, media, true, () => {
        if (stage.isConnected && !hasBox(el)) move(1);
      });
      // Opened without a connection, it plays once that is back.
      if (stage.isConnected && !stage.querySelector('video')) setTimeout(play, AGAIN_MS);
    };
    void play();
    void mediaPic(panel, media).then((src) => {
      // Fills the stage while the video is on its way; `playInto` replaces it with the player.
      if (src && !stage.querySelector('video')) {
        stage.prepend(h('img', { class: 'vs-backdrop', src, alt: '' }));
      }
    });
  }

  function askDelete(reel: ReelItem): void {
    svConfirm(el, 'Delete this reel for everyone? This can’t be undone.', async () => {
      // The whole post is deleted here, not just its video, hence `post_id`.
      const path = `/social/posts/${reel.post_id}/delete`;
      const reply = await panel.call(path, { method: 'POST', body: {} });
      if (!reply.ok) return errText(reply);
      const place = list.indexOf(reel);
      if (place >= 0) list.splice(place, 1);
      if (list.length > 0) {
        // Without the last of four, `at` goes from 3 to 2; elsewhere the next reel moves into the
        // same place.
        show(Math.min(at, list.length - 1));
        flashOver(el, DELETED);
      } else {
        close();
        await panel.render();
        flash(panel, DELETED);
      }
      return null;
    });
  }

  show(at);
}
