/*
 * Steps through a list of posts in a dialog that holds one card at a time. `at` is the position
 * they all share: buttons, arrow keys and swipes change it through `step`, and `show` then
 * rebuilds the stage from it. Each video on the stage gets an end handler that starts the next
 * video of the same post, or else moves on to the next post while auto-next is on.
 */
import type { Post } from '../../../common/social/feed';
import { h } from '../../elements';
import { closeLayer, dialog, onDialogEnd } from '../frame/dialogs';
import { outsideCard, reelPlay, reelStopIn } from '../media/outside-card';
import type { Panel } from '../panel';
import { postCard } from './post-card';

/** Further than this is a swipe. */
const SWIPE = 80;

/** Shows posts one at a time, and plays their videos one after the other. */
export function postSeries(panel: Panel, items: Post[], title: string): void {
  if (!items.length) return;
  let at = 0;
  let isAuto = true;

  const button = (text: string, label: string | null, click: () => void) =>
    h('button', { type: 'button', 'aria-label': label, text, on: { click } });
  const back = button(panel.state.view === 'feed' ? '← Back to feed' : '← Back', null, () =>
    closeLayer(panel),
  );
  const previous = button('↑ Previous', 'Previous pick', () => step(-1));
  const next = button('Next ↓', 'Next pick', () => step(1));
  const auto = button('', null, () => {
    isAuto = !isAuto;
    paintAuto();
  });
  const count = h('span', { 'aria-live': 'polite' });
  const status = h('p', { class: 'vs-hint', 'aria-live': 'polite' });
  const stage = h('div', { class: 'vs-serieswin', tabindex: 0, 'aria-label': 'Current pick' });

  function paintAuto(): void {
    auto.textContent = `Auto-next: ${isAuto ? 'On' : 'Off'}`;
    auto.ariaPressed = String(isAuto);
    status.textContent = whatIsNext();
  }

  function whatIsNext(): string {
    if (at === items.length - 1) return '';
    if (!stage.querySelector('.vs-outcard')) return 'Choose Next to continue from this post.';
    return isAuto
      ? 'The next pick starts when this video ends.'
      : 'Choose Next when you are ready.';
  }

  // Runs before the stage is refilled and when the dialog ends, so that no video or sound goes on
  // playing behind what is shown.
  function quiet(): void {
    reelStopIn(stage);
    for (const media of stage.querySelectorAll<HTMLMediaElement>('video, audio')) media.pause();
  }

  /** One that is out of sight does not play. */
  function play(video: HTMLElement): void {
    video.scrollIntoView({ block: 'center' });
    reelPlay(video);
  }

  function show(): void {
    quiet();
    // The end handlers below compare this with `at`, so a video of a post that was left can't move
    // the series on.
    const shown = at;
    stage.replaceChildren(postCard(panel, items[at]!));
    stage.scrollTop = 0;
    count.textContent = `${at + 1} of ${items.length}`;
    previous.disabled = at === 0;
    next.disabled = at === items.length - 1;
    // Must come after the new card is in, since the hint depends on whether the stage holds a
    // video card.
    paintAuto();

    const videos = [...stage.querySelectorAll<HTMLElement>('.vs-outcard')];
    for (const [i, video] of videos.entries()) {
      outsideCard(video)!.onEnded = () => {
        const isThere = box.isConnected && stage.contains(video) && at === shown;
        if (!isAuto || !isThere || panel.layer.hidden || document.hidden) return;
        if (videos[i + 1]) play(videos[i + 1]!);
        else if (at < items.length - 1) step(1);
        else {
          status.textContent = `You’ve watched all ${items.length} picks. Back to feed or choose Previous.`;
        }
      };
    }
    if (videos[0]) play(videos[0]);
  }

  function step(by: number): void {
    // Past either end there is no item, so the step is dropped: from the first post, -1 looks up
    // `items[-1]`, which is undefined.
    if (!items[at + by]) return;
    at += by;
    show();
  }

  const box = dialog(panel, title);
  box.classList.add('vs-series');
  box.replaceChildren(
    h('div', { class: 'vs-dialoghead' }, back, h('h3', { text: title })),
    h('div', { class: 'vs-row' }, previous, count, next, auto),
    status,
    stage,
  );
  onDialogEnd(panel, quiet);

  let from: number | null = null;
  stage.addEventListener('touchstart', ({ touches, target }) => {
    const isField = (target as Element).closest('button, input, textarea, select, a');
    // Null means no swipe is being followed, as with two fingers or a touch that begins on a
    // control.
    from = touches.length === 1 && !isField ? touches[0]!.clientY : null;
  });
  stage.addEventListener('touchend', ({ changedTouches }) => {
    // A finger going up from 500 to 400 gives 100, which is over 80, so the next post shows; going
    // down gives a negative number and the previous one.
    const moved = from === null ? 0 : from - changedTouches[0]!.clientY;
    from = null;
    if (Math.abs(moved) > SWIPE) step(Math.sign(moved));
  });
  box.addEventListener('keydown', (event) => {
    if ((event.target as Element).matches('input, textarea, select')) return;
    const by = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (!by) return;
    event.preventDefault();
    step(by);
  });
  show();
  back.focus();
}
