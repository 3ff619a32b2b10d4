import { addItem } from '../builder/chat';
import { el } from '../elements';

/** The card in the chat that says how a grown-up can add Build Credits. */
export function addOutOfCredits(text: string): void {
  addItem(el('div', { className: 'card' }, el('p', { textContent: `⚠️ ${text}` })));
}
