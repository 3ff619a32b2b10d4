import { h } from '../../elements';
import { redraw } from '../frame/keep-place';
import type { Panel, ViewName } from '../panel';

interface HeadParts {
  /** Another way back than to the list of chats, and its name. */
  back?: [view: ViewName, name: string];
  picture?: HTMLElement | null;
  title: string;
  line?: string;
  open?(): unknown;
  buttons?: (HTMLElement | null | false)[];
}

/** The head of a conversation: the way back, whose it is, and what else there is to do. */
export function talkHead(
  panel: Panel,
  { back = ['chats', 'Back to chats'], picture, title, line, open, buttons = [] }: HeadParts,
): HTMLElement {
  const words = [h('b', { text: title }), line ? h('small', { text: line }) : null];
  return h(
    'div',
    { class: 'vs-talkhead' },
    h('button', {
      type: 'button',
      class: 'vs-icon vs-ghost',
      'aria-label': back[1],
      text: '←',
      on: { click: () => panel.show(back[0]) },
    }),
    picture,
    open
      ? h('button', { type: 'button', class: 'vs-words vs-ghost', on: { click: open } }, words)
      : h('span', { class: 'vs-words' }, words),
    h('span', { class: 'vs-talkbuttons' }, buttons),
  );
}

/** Puts `now` in the place of a head that tells something older, under the player's hands. */
export function renewHead(head: HTMLElement, now: HTMLElement): void {
  const [before, after] = [head, now].map((each) => each.querySelector('.vs-words')!.textContent);
  if (before !== after) redraw(head, ...now.childNodes);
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
