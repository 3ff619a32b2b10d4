import { h } from '../../elements';
import type { Panel } from '../panel';

export interface HeadParts {
  picture?: HTMLElement | null;
  title: string;
  line?: string;
  open?(): unknown;
  buttons?: HTMLElement[];
}

/** The head of a conversation: the way back, whose it is, and what else there is to do. */
export function talkHead(
  panel: Panel,
  { picture, title, line, open, buttons = [] }: HeadParts,
): HTMLElement {
  const words = [h('b', { text: title }), line ? h('small', { text: line }) : null];
  return h(
    'div',
    { class: 'vs-talkhead' },
    h('button', {
      type: 'button',
      class: 'vs-icon vs-ghost',
      'aria-label': 'Back to chats',
      text: '←',
      on: { click: () => panel.show('chats') },
    }),
    picture,
    open
      ? h('button', { type: 'button', class: 'vs-words vs-ghost', on: { click: open } }, words)
      : h('span', { class: 'vs-words' }, words),
    h('span', { class: 'vs-talkbuttons' }, buttons),
  );
}

export function headButton(
  sign: string,
  press: () => unknown,
  name: string,
  title?: string,
): HTMLButtonElement {
  return h('button', {
    type: 'button',
    class: 'vs-icon vs-ghost',
    title,
    'aria-label': name,
    text: sign,
    on: { click: press },
  });
}
