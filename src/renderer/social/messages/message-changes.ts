import type { ServerReply } from '../../../common/server-reply';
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

/** Sends a change of one message. What comes back is for the conversation that it was sent from. */
async function change(
  panel: Panel,
  act: 'react' | 'edit' | 'unsend',
  message: ChatMessage,
  body: { kind: ChatKind; emoji?: string; text?: string },
  take: (reply: ServerReply['j'], held: ChatMessage) => void,
): Promise<ServerReply> {
  const { talk } = panel.state;
  const reply = await panel.call(`/social/msg/${act}`, {
    method: 'POST',
    body: { id: message.id, ...body },
  });
  if (reply.ok) {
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
  const reply = await change(panel, 'react', message, { kind, emoji }, (j, held) => {
    held.reactions = j.reactions as ChatMessage['reactions'];
  });
  if (!reply.ok) flash(panel, errText(reply), 'vs-err');
}

/** The server decides; this only offers what it would take. */
export const canEditMsg = ({ mine, kind, card, at }: ChatMessage): boolean =>
  mine && kind === 'text' && !card && Date.now() - at < EDIT_MS;

export function editMsg(panel: Panel, kind: ChatKind, message: ChatMessage): void {
  editDialog(panel, 'Edit message', message.text, MESSAGE_CHARS, (text) =>
    change(panel, 'edit', message, { kind, text }, (j, held) => {
      held.text = String(j.text ?? text);
      held.edited_at = Number(j.edited_at) || Date.now();
    }),
  );
}

export function unsendAsk(panel: Panel, kind: ChatKind, message: ChatMessage): void {
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const unsend = h('button', { type: 'button', class: 'vs-red', text: 'Unsend' });
  unsend.onclick = async () => {
    unsend.disabled = true;
    const reply = await change(panel, 'unsend', message, { kind }, (j, held) => {
      applyUpdate(held, { id: held.id, kind: 'unsent', text: String(j.text ?? '') });
    });
    unsend.disabled = false;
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
