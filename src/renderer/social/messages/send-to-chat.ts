/*
 * Offers a dialog that sends a game or post to any chat or friend. sendToChat loads the inbox and
 * the friends, targetsOf merges them into one list, and each target gets a row with its own Send
 * button. The message field and the result line are shared by all rows, so the same words can go
 * to several targets one after another.
 */
import { type InboxRow, MESSAGE_CHARS } from '../../../common/social/messages';
import type { PersonSummary } from '../../../common/social/people';
import { h } from '../../elements';
import { avatar } from '../frame/avatar';
import { closeLayer, closeRow, dialog } from '../frame/dialogs';
import { errText, note } from '../frame/notes';
import { sendOnce } from '../frame/send-once';
import type { Panel } from '../panel';
import { gface } from './group-face';

/** What is sent: a game, or a post. `name` stands in the title: "Space Race", "Ann’s post". */
interface Sendable {
  kind: 'game' | 'post';
  id: string | number;
  name?: string;
}

/**
 * The prefix in `to` tells people and groups apart, and the string also serves to find the same
 * target again in a later inbox.
 */
interface Target {
  /** "u:<user name>" or "c:<chat id>". */
  to: string;
  name: string;
  picture: HTMLElement;
  /** The newest message there. */
  last?: InboxRow['last'];
}

/** Offers every chat and friend to send a game or a post to. */
export async function sendToChat(panel: Panel, thing: Sendable): Promise<void> {
  const loading = note('Loading your chats…');
  // Without a name the title says “this game” or “this post”.
  const name = thing.name || `this ${thing.kind}`;
  const box = dialog(panel, `Send “${name}” in a chat`, loading);
  // Both are asked at once, and one good answer is enough to go on. Only when both fail does the
  // dialog stop, with the inbox's error.
  const [inbox, people] = await Promise.all([
    panel.call('/social/inbox'),
    panel.call('/social/friends'),
  ]);
  loading.remove();
  if (!inbox.ok && !people.ok) {
    box.append(note(errText(inbox), 'vs-err'), closeRow(panel));
    return;
  }
  const targets = targetsOf(inbox.ok ? inbox.j.chats : [], (people.ok && people.j.friends) || []);
  const words = h('input', {
    maxlength: MESSAGE_CHARS,
    placeholder: 'Add a message (optional)',
    'aria-label': 'Message',
    autocomplete: 'off',
  });
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });

  const row = ({ to, name, picture }: Target) => {
    const send = h('button', { type: 'button', class: 'vs-sm vs-gold', text: 'Send' });
    send.onclick = async () => {
      send.disabled = true;
      // The words are read at the press, so a change between two sends counts for the later one.
      const body = { kind: thing.kind, id: thing.id, to, text: words.value.trim() };
      const path = '/social/share-chat';
      // The callback looks in an inbox for proof that the message arrived: the newest one at this
      // target must be the player's own and new. Otherwise it answers null.
      const reply = await sendOnce(panel, path, body, '/social/inbox', ({ chats }, isNew) => {
        // Built by targetsOf again so that `to` has the same form. The friends are left out, as
        // they carry no last message.
        const last = targetsOf(chats ?? [], []).find((each) => each.to === to)?.last;
        return last?.mine && isNew(last) ? { text: '' } : null;
      });
      // After a success the button stays off, which keeps a second press from sending it twice.
      // After a failure it can be pressed again.
      send.disabled = reply.ok;
      if (reply.ok) send.textContent = 'Sent ✓';
      result.className = reply.ok ? 'vs-note vs-ok' : 'vs-note vs-err';
      result.textContent = reply.ok ? `Sent to ${name}!` : errText(reply);
    };
    return h(
      'div',
      { class: 'vs-person' },
      picture,
      h('span', { class: 'vs-words' }, h('b', { text: name })),
      send,
    );
  };
  box.append(
    words,
    h(
      'div',
      { class: 'vs-targets' },
      targets.length > 0
        ? targets.map(row)
        : note('Add friends first, then you can send them games and posts.'),
    ),
    result,
    h(
      'div',
      { class: 'vs-row vs-end' },
      h('button', { type: 'button', text: 'Done', on: { click: () => closeLayer(panel) } }),
    ),
  );
}

/** The chats in their order, then the friends without one. */
function targetsOf(chats: readonly InboxRow[], friends: readonly PersonSummary[]): Target[] {
  // A friend who already has a chat must not appear twice. With a chat with ann and the friends
  // ann and bob, the result is u:ann from the chat, then u:bob.
  const known = new Set(chats.map(({ username }) => username));
  return [
    ...chats.map((row) =>
      row.type === 'group'
        ? { to: `c:${row.id}`, name: row.display_name, picture: gface(row.faces), last: row.last }
        : person(row),
    ),
    ...friends.filter(({ username }) => !known.has(username)).map(person),
  ];
}

/**
 * Serves chat rows and friends alike; for a friend without a chat, `last` stays undefined.
 */
const person = (
  who: Pick<InboxRow, 'username' | 'display_name' | 'avatar'> & Partial<Pick<InboxRow, 'last'>>,
): Target => ({
  to: `u:${who.username}`,
  name: who.display_name,
  picture: avatar(who.avatar, 'sm'),
  last: who.last,
});
