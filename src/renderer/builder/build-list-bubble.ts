import {
  type BatchControl,
  type BatchItem,
  type BatchItemView,
  type BatchView,
  bubbleText,
  progress,
} from '../../common/build-list';
import { cut } from '../../common/cut';
import { askConfirm } from '../ask-confirm';
import { bvl } from '../bridge';
import { add } from '../chat';
import { byId, h, once } from '../elements';
import { orFailure } from '../jobs';
import { refocusPrompt } from '../prompt-focus';
import { change } from '../state';

const bubbleBox = once(createBubble);

/** Follows the running build list in a box beside the chat. */
export const startBubble = () => bubbleBox().startBubble();

/** Has the changes built one after another, and says so with `line`. Answers why not, if refused. */
export const runList = (list: BatchItem[], line: string) => bubbleBox().runList(list, line);

function createBubble() {
  const bubble = byId('batchBubble');
  const now = h('p', { role: 'status' });
  const bar = h('progress', { max: 100, 'aria-label': 'Build list' });
  const pause = control('Pause', () => send(view?.paused ? 'resume' : 'pause'));
  const skip = control('Skip', skipItem);
  const cancel = control('Cancel', cancelList);
  const showItems = control('Show list', () => drawItems(showItems.ariaExpanded !== 'true'));
  const close = control('Close', () => {
    show(false);
    refocusPrompt();
  });
  const items = h('ol', { id: 'batchItems', hidden: true });

  /** The list on screen, and which of its items the chat has told about. */
  let view: BatchView | null = null;
  const told = new Set<string>();
  /** What the chat says when the list that was just asked for begins. */
  let opening = '';
  /** The item that the player gave up. */
  let skipped = '';

  function startBubble(): void {
    showItems.setAttribute('aria-controls', items.id);
    bubble.append(now, bar, h('div', { class: 'row' }, pause, skip, cancel, showItems, close));
    bubble.append(items);
    drawItems(false);
    bvl.onBatch(draw);
    // The page may have been loaded anew while a list runs.
    bvl.batchState().then(
      (running) => {
        if (!running || running.finished) return;
        change({ running: true, buildBusy: true });
        draw(running);
      },
      () => {},
    );
  }

  async function runList(list: BatchItem[], line: string): Promise<string | null> {
    change({ running: true, buildBusy: true });
    opening = line;
    const before = view;
    const reply = await orFailure(bvl.batchStart(list));
    if (!reply.ok) {
      opening = '';
      change({ running: false, buildBusy: false });
      return reply.text;
    }
    change({ freshGame: '' });
    drawReply(reply.batch, before);
    return null;
  }

  /** What an event has told since the request is newer than its reply. */
  function drawReply(reply: BatchView | null, before: BatchView | null): void {
    if (reply && view === before) draw(reply);
  }

  function draw(next: BatchView): void {
    const isNew = next.id !== view?.id;
    if (!isNew && view?.finished) return;
    view = next;
    if (opening) {
      add(opening, 'st');
      opening = '';
    }
    if (isNew) {
      // What was over before this page saw the list is no news.
      for (const item of next.items.filter(hasEnded)) told.add(keyOf(item));
      drawItems(false);
    }

    now.textContent = bubbleText(next);
    bar.value = progress(next);
    pause.textContent = next.paused ? 'Resume' : 'Pause';
    for (const button of [pause, skip, cancel]) button.hidden = next.finished;
    skip.disabled = next.current < 0 || skipped === `${next.id}:${next.current}`;
    close.hidden = !next.finished;
    items.replaceChildren(...next.items.map(drawItem));
    show(true);

    for (const item of next.items.filter(hasEnded)) tell(item);
    if (next.finished && next.note) add(next.note, 'err');
  }

  function keyOf({ n }: BatchItemView): string {
    return `${view?.id}:${n}`;
  }

  /** Says in the chat how an item went, once. */
  function tell(item: BatchItemView): void {
    if (told.has(keyOf(item))) return;
    told.add(keyOf(item));
    const { n, text, status, word, result, check } = item;
    if (status === 'cancelled' && !result) return;
    const failed = status === 'failed';
    add(`📋 ${n}. ${cut(text, 80)}: ${word}`, failed ? 'err' : 'st');
    if (result) add(result, failed ? 'err' : 'bot');
    if (check) add(check.text, check.ok ? 'st' : 'err');
  }

  /** The chat makes room by a class: a `:has` in the style sheet would slow every new line. */
  function show(shown: boolean): void {
    bubble.hidden = !shown;
    byId('page').classList.toggle('besideList', shown);
  }

  function drawItems(shown: boolean): void {
    items.hidden = !shown;
    showItems.textContent = shown ? 'Hide list' : 'Show list';
    showItems.ariaExpanded = String(shown);
  }

  function skipItem(): void {
    if (!view) return;
    const { id, current } = view;
    skipped = `${id}:${current}`;
    skip.disabled = true;
    add('Skipping this one after its current step…', 'st');
    // By its number, so that a late press never skips the one after it.
    void send('skip', current);
  }

  async function cancelList(): Promise<void> {
    const question =
      'Cancel the rest of the build list?\nWhat is already built stays (each one has its own Undo step).';
    if (await askConfirm(question, 'Cancel the list')) await send('cancel');
  }

  async function send(action: BatchControl, index?: number): Promise<void> {
    const before = view;
    drawReply(await bvl.batchControl(action, index).catch(() => null), before);
  }

  return { startBubble, runList };
}

function hasEnded({ status }: BatchItemView): boolean {
  return status !== 'waiting' && status !== 'running';
}

function drawItem({ text, fast, status, word }: BatchItemView): HTMLElement {
  const words = `${fast ? '⚡ ' : ''}${cut(text, 60)} — ${word}`;
  return h('li', { class: status, text: words });
}

function control(label: string, press: () => void): HTMLButtonElement {
  const button = h('button', { type: 'button', class: 'small', text: label });
  button.onclick = press;
  return button;
}
