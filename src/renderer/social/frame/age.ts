import { ago } from './ago';

const times = new WeakMap<Node, number>();

/** How old something is; it goes on counting while it stands there. */
export function age(at: number): Text {
  const text = new Text(ago(at));
  times.set(text, at);
  return text;
}

/** To be called now and then: "now" is not now for ever. */
export function growAges(host: HTMLElement): void {
  const texts = document.createTreeWalker(host, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    const at = times.get(text);
    const now = at === undefined ? text.data : ago(at);
    if (text.data === now) continue;
    // A screen reader says what is new, and this is not.
    text.parentElement!.ariaLive = 'off';
    text.data = now;
  }
}
