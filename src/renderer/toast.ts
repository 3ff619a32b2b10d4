import { add, type LineKind } from './chat';
import { byId, h } from './elements';
import { refocusPrompt } from './prompt-focus';

const SHOWN_MS = 10_000;
let hiding: ReturnType<typeof setTimeout>;

/** A notice over whatever is shown. It goes by itself; the next one takes its place and its time. */
export function showToast(text: string): void {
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
  toast.replaceChildren(h('span', { text }), close);
  toast.hidden = false;
  clearTimeout(hiding);
  hiding = setTimeout(hide, SHOWN_MS);
}

/** Says it in the chat, and over the screen that hides the chat. */
export function announce(text: string, kind: LineKind): void {
  add(text, kind);
  if (!byId('chat').checkVisibility()) showToast(text);
}
