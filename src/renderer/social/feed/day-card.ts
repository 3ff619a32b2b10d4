/*
 * Builds a titled card around the given contents, with a ✕ that hands the card's key to hide and
 * takes the card off the page.
 */
import { h } from '../../elements';
import { hide } from './today';

/** A card of the feed that can be put away until tomorrow. */
export function dayCard(
  name: string,
  title: string,
  key: string,
  ...contents: (Node | null | false)[]
): HTMLElement {
  // Runs only on a press, when card has long been assigned.
  const close = () => {
    hide(key);
    card.remove();
  };
  const card = h(
    'section',
    { class: 'vs-card', 'aria-label': name },
    h(
      'div',
      { class: 'vs-row vs-between' },
      h('h3', { text: title }),
      h('button', {
        type: 'button',
        class: 'vs-icon vs-ghost',
        text: '✕',
        on: { click: close },
        'aria-label': `Hide ${name === 'Birthdays' ? 'birthdays' : name} for today`,
      }),
    ),
    contents,
  );
  return card;
}
