import { ago } from './ago';

const writers = new WeakMap<Node, () => string>();

/** How old something is. */
export const age = (at: number): Text => counting(() => ago(at));

/** A text that names a time, and goes on counting while it stands there. */
export function counting(write: () => string): Text {
  const text = new Text(write());
  writers.set(text, write);
  return text;
}

/** To be called now and then: "now" is not now for ever. */
export function growAges(host: HTMLElement): void {
  const texts = document.createTreeWalker(host, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    const now = writers.get(text)?.() ?? text.data;
    if (text.data === now) continue;
    // A screen reader says what is new, and this is not.
    text.parentElement!.ariaLive = 'off';
    text.data = now;
  }
}
