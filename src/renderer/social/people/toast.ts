import { h } from '../../elements';
import type { Panel } from '../panel';

const TOAST_MS = 6000;

/** One for the whole page, whatever panel has something to say. */
let toast: HTMLButtonElement | undefined;
let hiding: ReturnType<typeof setTimeout> | undefined;

/** A short note over everything; a tap on it does what it offers. */
export function toastNote(panel: Panel, text: string, open: () => unknown, icon = ''): void {
  const { host, options, state } = panel;
  if (options.onNotify) {
    try {
      options.onNotify(text, open, icon);
    } catch {
      // The host's own affair.
    }
    return;
  }
  toast ??= h('button', { type: 'button', class: 'vs-toast', 'data-act': 'toast' });
  if (!toast.isConnected) document.body.append(toast);
  const shown = toast;
  shown.textContent = `${icon} ${text}`.trim();
  shown.hidden = false;
  shown.onclick = () => {
    shown.hidden = true;
    // My games may lie over it.
    if (!state.visible || host.closest('[inert]')) options.onExpand?.();
    open();
  };
  clearTimeout(hiding);
  hiding = setTimeout(() => {
    shown.hidden = true;
  }, TOAST_MS);
}
