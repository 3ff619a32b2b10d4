/*
 * Sends a reaction, an edit or an unsend to the server and puts the answer into the message on
 * screen. Each of them starts its call and passes the promise to one shared helper, which writes
 * to the held message and redraws it only when the reply is ok. Failures go back to the caller,
 * which shows them as a flash, in its dialog, or through the edit dialog.
 */
import type { ReplyOf } from '../../../common/server-reply';
import {
  type ChatKind,
  type ChatMessage,
  EDIT_MS,
  MESSAGE_CHARS,
} from '../../../common/social/messages';
import { h } from '../../elements';
import { cancelRow, closeLayer, dialog, editDialog } from '../frame/dialogs';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';
import { applyUpdate } from './message-store';

/** Waits for a change of one message. What comes back is for the conversation that it was sent from. */
async function changed<Reply>(
  panel: Panel,
  message: ChatMessage,
  sent: Promise<ReplyOf<Reply>>,
  take: (reply: Reply, held: ChatMessage) => void,
): Promise<ReplyOf> {
  // Read before the wait: panel.state.talk may be another conversation by the time the reply
  // comes.
  const { talk } = panel.state;
  const reply = await sent;
  if (reply.ok) {
    // Looked up after the wait, since a poll may have put a new object in the store for the same
    // id. Changing the old one would not show.
    const held = talk?.store.find(message.id) ?? message;
    take(reply.j, held);
    talk?.screen?.list.redraw(held);
  }
  return reply;
}

/** An empty emoji takes the reaction back. */
export async function react(
  panel: Panel,
  kind: ChatKind,
  message: ChatMessage,
  emoji: string,
): Promise<void> {
  const body = { id: message.id, kind, emoji };
  const sent = panel.call('/social/msg/react', { method: 'POST', body });
  const reply = await changed(panel, message, sent, ({ reactions }, held) => {
    held.reactions = reactions;
  });
  if (!reply.ok) flash(panel, errText(reply), 'vs-err');
}

/** The server decides; this only offers what it would take. */
export const canEditMsg = ({ mine, kind, card, at }: ChatMessage): boolean =>
  mine && kind === 'text' && !card && Date.now() - at < EDIT_MS;

export function editMsg(panel: Panel, kind: ChatKind, message: ChatMessage): void {
  editDialog(panel, 'Edit message', message.text, MESSAGE_CHARS, (text) => {
    const body = { id: message.id, kind, text };
    const sent = panel.call('/social/msg/edit', { method: 'POST', body });
    // The text and the edit time come from the reply, not from what was typed, so the screen shows
    // what the server kept.
    return changed(panel, message, sent, (now, held) => {
      held.text = now.text;
      held.edited_at = now.edited_at;
    });
  });
}

export function unsendAsk(panel: Panel, kind: ChatKind, message: ChatMessage): void {
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const unsend = h('button', { type: 'button', class: 'vs-red', text: 'Unsend' });
  unsend.onclick = async () => {
    // Blocks a second click while the request is under way.
    unsend.disabled = true;
    const body = { id: message.id, kind };
    const sent = panel.call('/social/msg/unsend', { method: 'POST', body });
    const reply = await changed(panel, message, sent, ({ text }, held) => {
      // Goes through the store's own rule for unsent messages, which also drops reactions, quote,
      // card and game.
      applyUpdate(held, { id: held.id, kind: 'unsent', text });
    });
    unsend.disabled = false;
    // On failure the dialog stays open with the reason, ready for another try. On success it is
    // closed only if the button is still in the document, as the dialog may have gone during the
    // wait.
    if (!reply.ok) problem.textContent = errText(reply);
    else if (unsend.isConnected) closeLayer(panel);
  };
  dialog(
    panel,
    'Unsend this message?',
    h('p', {
      text: 'It disappears from the chat for everyone. (If someone already reported it, our safety team can still see it.)',
    }),
    problem,
    cancelRow(panel, unsend),
  );
}
