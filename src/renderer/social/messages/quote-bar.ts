/*
 * Shows which message the draft answers, with a button to drop it. The choice lives in the shared
 * draft, not in the bar: set and clear write draft.quote, then draw rebuilds the element from it.
 */
import { cut } from '../../../common/cut';
import type { ChatMessage } from '../../../common/social/messages';
import { h } from '../../elements';
import type { Draft } from './talk';

const SHOWN_CHARS = 90;

/** What a message says in one line. */
export const wordsOf = ({ kind, text }: ChatMessage, length: number): string =>
  kind === 'invite' ? '🎮 Game invite' : cut(text, length);

/** The bar above the text field, which names the message that is being answered. */
export function quoteBar(field: HTMLTextAreaElement, draft: Draft, otherName?: string) {
  const element = h('div', { class: 'vs-quotebar', hidden: true });

  function set(message: ChatMessage): void {
    // The draft must change before draw, which reads the quote from there.
    draft.quote = message;
    draw();
    field.focus();
  }

  function clear(): void {
    draft.quote = null;
    draw();
  }

  function draw(): void {
    const { quote } = draft;
    element.hidden = !quote;
    if (!quote) {
      element.replaceChildren();
      return;
    }
    // For a message of another person the author's name comes first, then otherName, then a plain
    // "them".
    const name = quote.mine ? 'yourself' : (quote.author?.display_name ?? otherName ?? 'them');
    element.replaceChildren(
      h(
        'div',
        { class: 'vs-words' },
        h('b', { text: `Replying to ${name}` }),
        h('span', { text: wordsOf(quote, SHOWN_CHARS) }),
      ),
      h('button', {
        type: 'button',
        class: 'vs-icon vs-ghost',
        'aria-label': 'Cancel the reply',
        text: '✕',
        on: { click: clear },
      }),
    );
  }

  // A draft may already hold a quote when the bar is made, so it is drawn once at the start.
  draw();
  return { element, set, draw, id: () => draft.quote?.id ?? 0 };
}
