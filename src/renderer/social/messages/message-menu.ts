/*
 * Opens the dialog with everything one message allows, from a button or a right click on its
 * bubble. Which lines it has depends on the message: an own one can be unsent and perhaps edited,
 * one by somebody else can be reported. The choices run through the change, thread and report
 * functions, each after this dialog has been closed.
 */
import { type ChatKind, type ChatMessage, MREACTS } from '../../../common/social/messages';
import { h } from '../../elements';
import { closeLayer, dialog } from '../frame/dialogs';
import { report2 } from '../frame/report';
import type { Panel } from '../panel';
import { report } from '../people/block-and-report';
import { canEditMsg, editMsg, react, unsendAsk } from './message-changes';
import { wordsOf } from './quote-bar';
import { isActionable, openThread } from './thread';

const SHOWN_CHARS = 120;

/** Everything that can be done with one message. */
export function msgMenu(panel: Panel, kind: ChatKind, given: ChatMessage): void {
  const { talk } = panel.state;
  // The bubble may hold an older object than the store does, so the menu works from the held one
  // and falls back to the given one.
  const message = talk?.store.find(given.id) ?? given;
  // It may have been taken back since it was drawn.
  if (!isActionable(message)) return;
  const quote = talk?.screen?.quote;
  const line = (text: string, run: () => unknown, look = '') =>
    h('button', {
      type: 'button',
      class: look,
      text,
      on: {
        click: () => {
          // Closing comes first because edit and unsend open dialogs of their own; closing
          // afterwards could take those away.
          closeLayer(panel);
          run();
        },
      },
    });
  const reactions = MREACTS.map((emoji) => {
    // Picks between adding and taking back: if the player's own reaction is 👍, the 👍 button is
    // marked and takes it back, while the others send their own emoji.
    const isMine = Boolean(message.reactions?.some(({ e, mine }) => mine && e === emoji));
    const button = line(
      emoji,
      () => react(panel, kind, message, isMine ? '' : emoji),
      isMine ? 'vs-on' : '',
    );
    button.ariaLabel = `${isMine ? 'Take back' : 'React'} ${emoji}`;
    return button;
  });
  dialog(
    panel,
    message.mine ? 'Your message' : 'Message',
    h('p', { class: 'vs-cited', text: wordsOf(message, SHOWN_CHARS) }),
    h('div', { class: 'vs-reactpick', role: 'group', 'aria-label': 'React' }, reactions),
    h(
      'div',
      { class: 'vs-menu' },
      quote && line('↩️ Reply', () => quote(message)),
      line('🧵 Reply in a thread', () => openThread(panel, kind, message.id)),
      canEditMsg(message) && line('✏️ Edit', () => editMsg(panel, kind, message)),
      message.mine
        ? line('🗑️ Unsend', () => unsendAsk(panel, kind, message), 'vs-danger')
        : line('⚑ Report', () => reportMsg(panel, kind, message)),
      line('Close', () => {}),
    ),
  );
}

export function reportMsg(panel: Panel, kind: ChatKind, { id, author }: ChatMessage): void {
  // In a direct chat with a known username the report names that person and the message id.
  // Everything else is reported as a chat message, with the author's username if there is one.
  const { username } = panel.state.talk ?? {};
  if (kind === 'dm' && username) report(panel, username, 'message', id);
  else report2(panel, 'chat_message', id, 'this message', author?.username);
}

/** A right click, which a long press is on a touch screen, opens the menu. */
export function holdMenu(
  panel: Panel,
  bubble: HTMLElement,
  kind: ChatKind,
  message: ChatMessage,
): void {
  // Checked when the bubble is built, and again in msgMenu when it is opened, since the message
  // can be taken back in between.
  if (!isActionable(message)) return;
  bubble.addEventListener('contextmenu', (event) => {
    // Links and buttons inside the bubble keep the platform's own context menu.
    if (event.target instanceof Element && event.target.closest('a, button')) return;
    event.preventDefault();
    msgMenu(panel, kind, message);
  });
}
