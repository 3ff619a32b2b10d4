/*
 * Builds the parts that go with a chat message: the row of actions under it, the quote of the
 * message it answers, and its row of reactions. Clicks are handed on: to the screen of the open
 * talk for quoting and scrolling, to the message menu, or to a callback that the caller gives.
 */
import type {
  ChatKind,
  ChatMessage,
  MessageQuote,
  MessageReaction,
} from '../../../common/social/messages';
import { h } from '../../elements';
import type { Panel } from '../panel';
import { msgMenu } from './message-menu';
import { isActionable, threadBtn } from './thread';

const QUOTE_MS = 1400;

/** What can be done with a message, under it. */
export function msgActs(panel: Panel, kind: ChatKind, message: ChatMessage): HTMLElement | null {
  if (!isActionable(message)) return null;
  // Read once while drawing: without a quote function at this moment, the row has no Reply button
  // until it is built again.
  const quote = panel.state.talk?.screen?.quote;
  return h(
    'div',
    { class: 'vs-acts' },
    quote &&
      h('button', {
        type: 'button',
        'aria-label': 'Reply to this message',
        text: '↩ Reply',
        on: { click: () => quote(message) },
      }),
    message.thread?.count ? threadBtn(panel, kind, message) : null,
    h('button', {
      type: 'button',
      title: 'React, reply in a thread, unsend',
      'aria-label': 'React and more',
      text: '☺︎ ⋯',
      on: { click: () => msgMenu(panel, kind, message) },
    }),
  );
}

/** The message that this one answers. A tap shows it where it stands. */
export function quoteEl(panel: Panel, { id, name, text, gone }: MessageQuote): HTMLElement {
  // The talk is looked up at the tap, not while drawing. For an id that the list has not drawn,
  // point returns false and the tap does nothing.
  return h(
    'button',
    {
      type: 'button',
      class: gone ? 'vs-quote vs-gone' : 'vs-quote',
      on: { click: () => panel.state.talk?.screen?.list.point(id, QUOTE_MS) },
    },
    h('small', { text: gone ? '↩' : `↩ ${name}` }),
    h('span', { text }),
  );
}

export function reactRow(
  message: ChatMessage,
  react: (emoji: string) => unknown,
): HTMLElement | null {
  if (!message.reactions?.length) return null;
  // A count of 1 gives the bare emoji, a count of 3 the emoji followed by 3.
  const one = ({ e, n, mine }: MessageReaction) =>
    h('button', {
      type: 'button',
      class: mine ? 'vs-react vs-on' : 'vs-react',
      title: mine ? 'Take back your reaction' : `React ${e}`,
      text: n > 1 ? `${e} ${n}` : e,
      on: { click: () => react(mine ? '' : e) },
    });
  return h('div', { class: 'vs-reacts' }, message.reactions.map(one));
}
