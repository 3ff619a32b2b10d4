/*
 * Lists the player's secret chats, or says why there are none to show. renderSecrets leaves for
 * the ordinary chats where hasSecrets says no; otherwise it draws the head, asks through sCall,
 * and adds an error, the rows or an invitation to pick a friend. A press on a row goes through
 * openSecret, which stores the id before the view changes.
 */
import type { SecretChatRow } from '../../../../common/social/secret';
import { h } from '../../../elements';
import { ago } from '../../frame/ago';
import { avatar } from '../../frame/avatar';
import { counted } from '../../frame/counted';
import { errText, note } from '../../frame/notes';
import { nBadge } from '../../frame/pieces';
import type { Panel, View } from '../../panel';
import { talkHead } from '../talk-head';
import { hasSecrets, sCall } from './phone';
import { openSecret } from './start';
import { TTL_TEXT } from './texts';

/** All secret chats of the player. */
export const secretsView: View = { tab: 'chats', draw: renderSecrets };

async function renderSecrets(panel: Panel): Promise<void> {
  const { body } = panel;
  if (!hasSecrets(panel)) {
    // Once this paint is over: the next one waits for it.
    void panel.show('chats');
    return;
  }
  body.append(talkHead(panel, { title: '🔒 Secret chats' }));
  const reply = await sCall(panel, '/social/secret');
  // A reply that comes after the player has moved on must not add to another view's body.
  if (!panel.shows('secrets')) return;
  // Read before the check for success, so the chats get an empty list when the reply has none.
  const { allowed, text, chats = [] } = reply.j;
  // Two refusals meet here: a failed request gets its error text, while a good reply that does not
  // allow secret chats may bring its own reason.
  if (!reply.ok || !allowed) {
    const why = reply.ok ? (text ?? 'Secret chats aren’t available here.') : errText(reply);
    body.append(note(why, 'vs-err'));
    return;
  }
  body.append(
    h(
      'p',
      { class: 'vs-note' },
      h('b', { text: 'Only on this phone app.' }),
      ' Secret chats never show on a computer. Messages disappear by themselves. Start one from a friend’s profile or chat (🔒).',
    ),
  );
  if (chats.length > 0) {
    const rows = chats.map((chat) => secretChatRow(panel, chat));
    body.append(h('div', { class: 'vs-chats' }, rows));
    return;
  }
  // Without the const assertion the type would widen to any string once it is spread into the
  // attributes.
  const pick = { type: 'button', class: 'vs-gold', text: '👫 Pick a friend' } as const;
  body.append(
    h(
      'div',
      { class: 'vs-empty' },
      h('p', { text: 'No secret chats yet.' }),
      h('button', { ...pick, on: { click: () => panel.show('friends') } }),
    ),
  );
}

function secretChatRow(panel: Panel, chat: SecretChatRow): HTMLElement {
  const { id, with: other, ttl, messages, last_at, unread } = chat;
  // An empty chat shows no count: with a time of 1h its line is just "Disappear 1 hour after
  // sending".
  const count = messages > 0 ? ` · ${counted(messages, 'message')}` : '';
  return h(
    'div',
    { class: unread ? 'vs-chatline vs-unread' : 'vs-chatline' },
    h(
      'button',
      { type: 'button', class: 'vs-chatrow', on: { click: () => openSecret(panel, id) } },
      avatar(other.avatar),
      h(
        'span',
        { class: 'vs-words' },
        h('b', { text: `🔒 ${other.display_name}` }),
        h('span', { class: 'vs-last vs-whole', text: `Disappear ${TTL_TEXT[ttl]}${count}` }),
      ),
      h('span', { class: 'vs-when' }, h('small', { text: ago(last_at) }), nBadge(unread)),
    ),
  );
}
