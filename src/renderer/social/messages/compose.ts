import { cut } from '../../../common/cut';
import { h } from '../../elements';
import type { Panel } from '../panel';

export const EMOJI = [
  ...['😀', '😂', '😍', '😎', '🤩', '🤔', '😮', '😢'],
  ...['😡', '🥳', '👍', '👏', '🙌', '💪', '❤️', '🔥'],
  ...['⭐', '🎉', '🎮', '🚀', '🏆', '👾', '🦄', '🍕'],
] as const;

const TYPING_GAP_MS = 3500;

/** The row to write in: the emoji, the text field, the button that sends. */
export function composeBox(field: HTMLTextAreaElement, send: HTMLButtonElement): HTMLElement {
  const { button, grid } = emojiBtn(field);
  keepTyping(send);
  return h(
    'div',
    { class: 'vs-compose' },
    grid,
    h('div', { class: 'vs-write' }, button, field, send),
  );
}

/** A phone's keyboard would fold away with each message: the press leaves it to the text field. */
export function keepTyping(send: HTMLButtonElement): void {
  send.addEventListener('mousedown', (event) => event.preventDefault());
}

function emojiBtn(field: HTMLTextAreaElement) {
  const grid = h(
    'div',
    { class: 'vs-emojis', role: 'listbox', 'aria-label': 'Emoji', hidden: true },
    EMOJI.map((emoji) =>
      h('button', {
        type: 'button',
        role: 'option',
        text: emoji,
        on: { click: () => insertEmoji(field, emoji) },
      }),
    ),
  );
  const button = h('button', {
    type: 'button',
    class: 'vs-icon vs-ghost',
    title: 'Emoji',
    'aria-label': 'Emoji',
    'aria-expanded': 'false',
    disabled: field.disabled,
    text: '😊',
  });
  button.onclick = () => {
    grid.hidden = !grid.hidden;
    button.ariaExpanded = String(!grid.hidden);
  };
  return { button, grid };
}

/** Puts an emoji in the place of what is selected. What is too long then loses its end. */
function insertEmoji(field: HTMLTextAreaElement, emoji: string): void {
  const { value, maxLength } = field;
  const start = field.selectionStart ?? value.length;
  const end = field.selectionEnd ?? value.length;
  const whole = value.slice(0, start) + emoji + value.slice(end);
  field.value = maxLength > 0 ? cut(whole, maxLength) : whole;
  const caret = Math.min(start + emoji.length, field.value.length);
  field.setSelectionRange(caret, caret);
  field.dispatchEvent(new Event('input', { bubbles: true }));
  field.focus();
}

/** Tells a conversation that the player is typing, but not with every letter. */
export function typer(panel: Panel, target: { username: string } | { chat: number }): () => void {
  let last = Number.NEGATIVE_INFINITY;
  return () => {
    if (Date.now() - last < TYPING_GAP_MS) return;
    last = Date.now();
    void panel.call('/social/typing', { method: 'POST', body: target });
  };
}

export function typingText(given: readonly string[]): string | null {
  const names = given.filter(Boolean);
  if (names.length === 0) return null;
  if (names.length > 2) return `${names.length} people are typing…`;
  return `${names.join(' and ')} ${names.length === 1 ? 'is' : 'are'} typing…`;
}

export function typingRow(names: readonly string[]): HTMLElement | null {
  const text = typingText(names);
  if (!text) return null;
  const dots = h('span', { class: 'vs-dots', 'aria-hidden': 'true' }, h('i'), h('i'), h('i'));
  return h('div', { class: 'vs-typing' }, dots, h('span', { text }));
}
