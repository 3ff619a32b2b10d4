import { add, type LineKind } from './chat';
import { button, byId, h } from './elements';
import { refocusPrompt } from './prompt-focus';

const SHOWN_MS = 10_000;
let hiding: ReturnType<typeof setTimeout>;

/**
 * A notice over whatever is shown. It goes by itself; the next one takes its place and its time.
 * `offer`: what to do next, on a button.
 */
export function showToast(text: string, offer?: { label: string; action(): void }): void {
  const toast = byId('toast');
  const hide = () => {
    toast.hidden = true;
  };
  const close = h('button', {
    type: 'button',
    class: 'icon small',
    text: '✕',
    'aria-label': 'Close',
  });
  close.onclick = () => {
    hide();
    refocusPrompt();
  };
  const next =
    offer &&
    button(
      offer.label,
      () => {
        hide();
        offer.action();
      },
      'small',
    );
  toast.replaceChildren(h('span', { text }), ...(next ? [next] : []), close);
  toast.hidden = false;
  clearTimeout(hiding);
  hiding = setTimeout(hide, SHOWN_MS);
}

/** Says it in the chat, and over the screen that hides the chat. */
export function announce(text: string, kind: LineKind): void {
  add(text, kind);
  if (!byId('chat').checkVisibility()) showToast(text);
}
