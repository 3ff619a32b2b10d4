import { byId, el } from '../elements';

/**
 * `me`: what the player sent; `bot`: an answer or a good result; `st`: progress, hints and
 * confirmations; `err`: an error or a refusal; `finish`: the big card after a finished Build;
 * `say`: what the AI says it is doing.
 */
export type LineKind = 'me' | 'bot' | 'st' | 'err' | 'finish' | 'say';

const chat = byId('chat');
const lines = byId('lines');
let scrolling = false;

/** Adds a line to the chat. Its text is shown as it is, never read as markup. */
export function add(text: string, kind: LineKind): void {
  addItem(el('div', { className: `line ${kind}`, textContent: text }));
}

/** Adds a card, a picture or a button. */
export function addItem(item: HTMLElement): void {
  lines.append(item);
  if (scrolling) return;
  scrolling = true;
  // With the next frame, when the layout is due anyway; the chat is turned round, so 0 is its end.
  requestAnimationFrame(() => {
    scrolling = false;
    chat.scrollTop = 0;
  });
}

export function lastText(): string {
  return lines.lastElementChild?.textContent ?? '';
}

export function clearChat(): void {
  lines.replaceChildren();
}
