/*
 * Draws the list of chats and the list of archived ones, with the menu that moves a chat between
 * them. Each view loads its rows from the server, checks that it is still the one shown, and only
 * then appends to the panel's shared body. Both draw their rows with chatRow, whose menu sends one
 * change, redraws the panel and renews the badges. The inbox also has rows on top for message
 * requests, secret chats and active people, and one at the end that leads to the archive.
 */
import type { InboxRow } from '../../../common/social/messages';
import { h } from '../../elements';
import { age } from '../frame/age';
import { avatar } from '../frame/avatar';
import { cancelRow, closeLayer, dialog } from '../frame/dialogs';
import { errText, flash, messagesOff, note } from '../frame/notes';
import { isOld } from '../frame/poll';
import type { Panel, View } from '../panel';
import { activeRow } from '../people/active-row';
import { gface } from './group-face';
import { newChat } from './new-chat';
import { secretRow } from './secret/start';
import { talkHead } from './talk-head';

/** All chats of the player. */
export const inboxView: View = {
  draw: renderInbox,
  refresh: isOld,
};
/** Those that were put away. */
export const archivedView: View = { draw: renderArchived };

async function renderInbox(panel: Panel): Promise<void> {
  const { state, body, options } = panel;
  let reply = await panel.call('/social/inbox');
  // An older server has no inbox.
  if (reply.status === 404) reply = await panel.call('/social/chats');
  // The body belongs to the panel, so after each wait the view must be checked again. Otherwise
  // these rows would land in a view opened meanwhile.
  if (!panel.shows('chats')) return;
  if (!reply.ok) {
    body.append(note(errText(reply), 'vs-err'));
    return;
  }
  // A reply may lack the counts; they are then 0 and their rows are not drawn.
  const { access, msg_requests: requests = 0, archived = 0, chats } = reply.j;
  // A reply that says nothing about access keeps what was known before. If nothing is known at
  // all, writing is taken as allowed.
  state.access = access ?? state.access;
  const mayWrite = state.access?.messages ?? true;

  // Both come from whoever set up the panel and may be missing; a button is drawn only for those
  // given.
  const { onMakeGame, onRefresh } = options;
  // An empty place that is appended at once and filled later, so the row of active people stands
  // above the chats however long it takes to load.
  const active = h('div');
  body.append(
    h(
      'div',
      { class: 'vs-bar' },
      h('h3', { text: 'Chats' }),
      mayWrite && barButton('✏️ New group', () => newChat(panel)),
      onMakeGame && barButton('🎮 Make a game', onMakeGame),
      onRefresh && barButton('↻ Refresh', onRefresh, 'Get the newest version of the app'),
    ),
    mayWrite ? '' : messagesOff(),
    ...(requests > 0 ? [requestsRow(panel, requests)] : []),
    (mayWrite && secretRow(panel)) || '',
    active,
  );
  await activeRow(panel, active);
  // Filling that row was a second wait, so the view is checked a second time before the chats are
  // added.
  if (!panel.shows('chats')) return;
  // The invitation to find friends needs an inbox that is really empty: no chats, none archived,
  // and a player who may write. With archived chats alone, only the row to the archive follows.
  if (chats.length > 0) {
    body.append(
      h(
        'div',
        { class: 'vs-chats' },
        chats.map((row) => chatRow(panel, row)),
      ),
    );
  } else if (mayWrite && archived === 0) {
    body.append(
      h(
        'div',
        { class: 'vs-empty' },
        h('p', { text: 'No chats yet. Message a friend, or start a group chat.' }),
        h('button', {
          type: 'button',
          class: 'vs-gold',
          text: '👫 Find friends',
          on: { click: () => panel.show('friends') },
        }),
      ),
    );
  }
  if (archived > 0) {
    body.append(
      shelfRow(
        '🗄️',
        `Archived chats (${archived})`,
        'Chats you put away. A new message brings one back.',
        () => panel.show('archived'),
      ),
    );
  }
}

const barButton = (text: string, click: () => unknown, title?: string) =>
  h('button', { type: 'button', class: 'vs-sm', text, title, on: { click } });

/**
 * The count is used twice, in words and as the badge: 1 gives “1 person who isn’t your friend”, 3
 * gives “3 people who aren’t your friends”.
 */
function requestsRow(panel: Panel, count: number): HTMLElement {
  const who =
    count === 1 ? '1 person who isn’t your friend' : `${count} people who aren’t your friends`;
  return shelfRow('📨', 'Message requests', who, () => panel.show('msgreq'), count);
}

/**
 * Looks like a chat row but leads to another list. Without a count, or with 0, it has no badge.
 */
function shelfRow(
  icon: string,
  name: string,
  line: string,
  click: () => unknown,
  count?: number,
): HTMLElement {
  return h(
    'button',
    { type: 'button', class: 'vs-chatrow', on: { click } },
    h('span', { class: 'vs-av vs-shelf', 'aria-hidden': 'true', text: icon }),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: name }),
      h('span', { class: 'vs-last', text: line }),
    ),
    count ? h('span', { class: 'vs-badge', text: count }) : null,
  );
}

async function renderArchived(panel: Panel): Promise<void> {
  const { body } = panel;
  // Appended before the request, so the header already stands while the list loads and also when
  // it fails.
  body.append(talkHead(panel, { title: '🗄️ Archived chats' }));
  const reply = await panel.call('/social/inbox?archived=1');
  if (!panel.shows('archived')) return;
  if (!reply.ok) {
    body.append(note(errText(reply), 'vs-err'));
    return;
  }
  const { chats } = reply.j;
  body.append(
    note(
      'Archived chats stay here until a new message comes in. Nothing is deleted, and nobody is told.',
    ),
    chats.length > 0
      ? h(
          'div',
          { class: 'vs-chats' },
          chats.map((row) => chatRow(panel, row)),
        )
      : note('No archived chats.'),
  );
}

/**
 * Says who wrote the last message where the text does not. An own “Hi” becomes “You: Hi”; one from
 * Sam becomes “Sam: Hi” in a group and stays “Hi” in a chat of two, where the row already carries
 * the name. The order matters: the service and unsent texts must be caught before “You: ” is put
 * in front.
 */
export function lastLine({ type, last }: Pick<InboxRow, 'type' | 'last'>): string {
  if (last.kind === 'invite') return '🎮 Game invite';
  // "You unsent a message" says already who it was.
  if (last.kind === 'system' || (last.mine && last.kind === 'unsent')) return last.text;
  if (last.mine) return `You: ${last.text}`;
  return type === 'group' && last.from ? `${last.from}: ${last.text}` : last.text;
}

/** One chat of the inbox. */
function chatRow(panel: Panel, row: InboxRow): HTMLElement {
  const { type, id, username, display_name: name, pinned, unread, last } = row;
  const isGroup = type === 'group';
  // A group is opened by its id, a conversation of two by the other one's username.
  const open = () => (isGroup ? panel.show('gchat', id) : panel.show('chat', username));
  const menu = () => chatPrefMenu(panel, row);
  // The button for more stands beside the row's button and not inside it, because HTML does not
  // allow a button within a button.
  return h(
    'div',
    {
      class: unread ? 'vs-chatline vs-unread' : 'vs-chatline',
      on: {
        contextmenu: (event) => {
          // Keeps the browser's own menu away, so that a right click opens the same menu as the ⋯
          // button.
          event.preventDefault();
          menu();
        },
      },
    },
    h(
      'button',
      { type: 'button', class: 'vs-chatrow', on: { click: open } },
      isGroup ? gface(row.faces) : avatar(row.avatar, null, row.online),
      h(
        'span',
        { class: 'vs-words' },
        h('b', { text: pinned ? `📌 ${name}` : name }),
        h('span', { class: 'vs-last', text: lastLine(row) }),
      ),
      h(
        'span',
        { class: 'vs-when' },
        h('small', null, age(last.at)),
        unread ? h('span', { class: 'vs-badge', text: unread }) : null,
      ),
    ),
    h('button', {
      type: 'button',
      class: 'vs-icon vs-ghost',
      'aria-label': `More for ${name}`,
      text: '⋯',
      on: { click: menu },
    }),
  );
}

/** Pins a chat or puts it away, for the viewer alone. */
function chatPrefMenu(panel: Panel, row: InboxRow): void {
  // Flags missing from the row count as false, so the menu then offers to pin and to archive.
  const { type, id, username, display_name: name, pinned = false, archived = false } = row;
  const choice = (text: string, change: { pin: boolean } | { archive: boolean }) => {
    const click = async () => {
      // Names the chat the way the server is asked for it. Archiving group 7 sends { archive:
      // true, chat: 7 }; pinning a chat of two sends pin and the username.
      const which = type === 'group' ? { chat: id } : { username };
      const reply = await panel.call('/social/chat-pref', {
        method: 'POST',
        body: { ...change, ...which },
      });
      // The menu closes whether or not the change worked; an error is handed to the redraw to be
      // shown there. The server's own message is flashed only after a success, once the list is
      // drawn again. The badges are renewed in both cases.
      closeLayer(panel);
      await panel.render(reply.ok ? null : errText(reply));
      if (reply.ok && reply.j.text) flash(panel, String(reply.j.text));
      await panel.badges();
    };
    return h('button', { type: 'button', text, on: { click } });
  };
  // An archived chat offers only the way back; pinning is for chats that are in the inbox.
  dialog(
    panel,
    name,
    h(
      'div',
      { class: 'vs-menu' },
      !archived && choice(pinned ? '📌 Unpin' : '📌 Pin to the top', { pin: !pinned }),
      choice(archived ? '📤 Move back to Chats' : '🗄️ Archive', { archive: !archived }),
    ),
    h('p', { class: 'vs-hint', text: 'Only you see this. Nobody is told.' }),
    cancelRow(panel),
  );
}
