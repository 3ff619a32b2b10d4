import { h } from '../../elements';
import { keepTyping } from './compose';

/** Within this many pixels of its end, a list stays at its end. */
const NEAR = 40;

/**
 * Who reads the newest message goes on seeing it, whatever grows or comes between, such as a phone's keyboard.
 * Who reads further up stays there, and is told. `messages` are all that the list has in it.
 */
export function stayAtEnd(list: HTMLElement, messages: HTMLElement) {
  // A scroll that only comes from a new size says nothing about where they read.
  let isAtEnd = true;
  let size = '';
  const sizeNow = () => `${list.scrollHeight} ${list.clientHeight}`;

  const toEnd = () => {
    list.scrollTop = list.scrollHeight;
    isAtEnd = true;
    unread.remove();
  };
  const down = h('button', {
    type: 'button',
    class: 'vs-newposts',
    text: '⬇ New messages',
    on: { click: toEnd },
  });
  keepTyping(down);
  const unread = h('div', { class: 'vs-unreadbelow' }, down);
  list.addEventListener('scroll', () => {
    if (size !== sizeNow()) return;
    isAtEnd = list.scrollHeight - list.scrollTop - list.clientHeight < NEAR;
    if (isAtEnd) unread.remove();
  });
  const resized = new ResizeObserver(() => {
    size = sizeNow();
    if (isAtEnd) toEnd();
  });
  resized.observe(list);
  resized.observe(messages);

  return {
    toEnd,
    /** Others have written. */
    hear(): void {
      if (isAtEnd) toEnd();
      else list.append(unread);
    },
  };
}
