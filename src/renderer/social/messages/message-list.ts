import type { ChatMessage } from '../../../common/social/messages';
import { h } from '../../elements';
import { placeIn } from '../frame/keep-place';
import type { Change, MessageStore } from './message-store';
import { stayAtEnd } from './stay-at-end';

export interface MessageList {
  element: HTMLElement;
  /** The first time, with all messages that are there. */
  draw(): void;
  /** Puts in what is new and draws anew what is other than before. */
  show(change: Change): void;
  redraw(message: ChatMessage): void;
  /** Draws what stands under the messages. */
  redrawFoot(): void;
  toEnd(): void;
  /** Others have written. Whoever reads further up stays there, and is told. */
  hear(): void;
  /** Scrolls to a message and outlines it for a while; false when it is not there. */
  point(id: number, ms: number): boolean;
}

interface Parts {
  store: MessageStore;
  /** Some look other than after the message before them. */
  bubble(message: ChatMessage, previous?: ChatMessage): HTMLElement;
  foot(): (HTMLElement | null)[];
}

/** The messages of a store as a list that scrolls. */
export function messageList({ store, bubble, foot }: Parts): MessageList {
  const drawn = new Map<number, HTMLElement>();
  const under = h('div', { class: 'vs-msgfoot' });
  const messages = h('div', { class: 'vs-msglist' }, under);
  const element = h('div', { class: 'vs-msgs' }, messages);

  function bubbleAt(at: number): HTMLElement {
    const message = store.messages[at]!;
    const fresh = bubble(message, store.messages[at - 1]);
    drawn.set(message.id, fresh);
    return fresh;
  }

  function drawAgain(at: number): void {
    const old = drawn.get(store.messages[at]?.id ?? 0);
    if (!old) return;
    const giveBack = placeIn(old);
    const fresh = bubbleAt(at);
    old.replaceWith(fresh);
    giveBack(fresh);
  }

  const redrawFoot = () => under.replaceChildren(...foot().filter((part) => part !== null));

  const { toEnd, hear } = stayAtEnd(element, messages);

  return {
    element,
    redrawFoot,
    toEnd,
    hear,

    draw() {
      messages.append(...store.messages.map((_, at) => bubbleAt(at)), under);
      redrawFoot();
      toEnd();
    },

    show({ added, changed, gone }) {
      for (const id of gone) {
        drawn.get(id)?.remove();
        drawn.delete(id);
      }
      const again = new Set<number>();
      for (const message of added) {
        const at = store.messages.indexOf(message);
        const next = store.messages.slice(at + 1).find(({ id }) => drawn.has(id));
        (next ? drawn.get(next.id)! : under).before(bubbleAt(at));
        again.add(at + 1);
      }
      for (const message of changed) {
        const at = store.messages.indexOf(message);
        again.add(at).add(at + 1);
      }
      for (const at of again) drawAgain(at);
      redrawFoot();
    },

    redraw(message) {
      this.show({ added: [], changed: [message], gone: [] });
    },

    point(id, ms) {
      const found = drawn.get(id);
      if (!found) return false;
      found.scrollIntoView({ block: 'center' });
      found.classList.add('vs-found');
      setTimeout(() => found.classList.remove('vs-found'), ms);
      return true;
    },
  };
}
