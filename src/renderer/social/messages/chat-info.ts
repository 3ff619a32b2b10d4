/*
 * Shows the dialog for a group chat, with its name, its members and the ways to add friends or
 * leave. All its own requests go through post(), which builds the address from the chat's id and
 * the act. Renaming and removing go on through change(), which shows an error inside the dialog
 * or, on success, closes it and redraws the panel. Adding runs through the friend picker and
 * leaving through a confirmation, so each handles its reply in its own way. What is shown comes
 * from the reply handed in and is not updated while the dialog is open.
 */
import type { ReplyOf } from '../../../common/server-reply';
import {
  CHAT_NAME_CHARS,
  type ChatMember,
  type GroupChatReply,
} from '../../../common/social/messages';
import { h } from '../../elements';
import { avatar } from '../frame/avatar';
import { closeLayer, confirmDo, dialog } from '../frame/dialogs';
import { errText, flash } from '../frame/notes';
import { pickFriends } from '../frame/pick-friends';
import type { Panel } from '../panel';
import { block } from '../people/block-and-report';
import { KID_FRIENDS } from './new-chat';

/** Who is in a group chat, what it is called, and the way out. */
export function chatInfo(panel: Panel, id: number, chat: GroupChatReply): void {
  const { title, name, members, i_own, can_send, problem } = chat;
  const result = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const post = (act: string, body: object = {}): Promise<ReplyOf> =>
    panel.call(`/social/chat/${id}/${act}`, { method: 'POST', body });
  const change = async (act: string, body: object) => {
    // Clears the error of an earlier try, so that it does not stand there while the new one runs.
    result.textContent = '';
    const reply = await post(act, body);
    // The dialog may have been closed during the request. Going on would close whatever layer has
    // been opened since, and redraw the panel under the player.
    if (!result.isConnected) return;
    if (!reply.ok) {
      result.textContent = errText(reply);
      return;
    }
    closeLayer(panel);
    await panel.render();
  };

  const field = h('input', {
    maxlength: CHAT_NAME_CHARS,
    placeholder: 'Group name',
    'aria-label': 'Group name',
    autocomplete: 'off',
    value: name,
  });
  // Does not use change(), which would redraw the chat that was just left. Success leads to the
  // list of chats instead, and an error is flashed over the panel.
  const leave = async () => {
    const reply = await post('leave');
    if (reply.ok) await panel.show('chats');
    else flash(panel, errText(reply), 'vs-err');
  };
  // Only the owner gets a remove function for each member; for others it is false and no button is
  // drawn. “Add friends” is disabled while nothing can be sent, except when the reason is
  // kid_friends.
  dialog(
    panel,
    `ℹ️ ${title}`,
    h(
      'div',
      { class: 'vs-row' },
      field,
      h('button', {
        type: 'button',
        text: 'Save name',
        on: { click: () => change('rename', { name: field.value.trim() }) },
      }),
    ),
    h('h4', { text: `People (${members.length})` }),
    h(
      'div',
      { class: 'vs-members' },
      members.map((member) =>
        memberRow(panel, member, i_own && (() => change('remove', { username: member.username }))),
      ),
    ),
    result,
    h(
      'div',
      { class: 'vs-row' },
      h('button', {
        type: 'button',
        disabled: !can_send && problem !== 'kid_friends',
        text: '➕ Add friends',
        on: { click: () => addFriends(panel, members, (username) => post('add', { username })) },
      }),
      h('button', {
        type: 'button',
        text: 'Leave group',
        on: {
          click: () =>
            confirmDo(
              panel,
              'Leave this group?',
              'You won’t get its messages any more. A friend can add you back.',
              'Leave',
              leave,
            ),
        },
      }),
      h('button', { type: 'button', text: 'Close', on: { click: () => closeLayer(panel) } }),
    ),
  );
}

/**
 * The viewer's own row has no buttons. Everybody else can be blocked, whether or not the viewer
 * may remove them.
 */
function memberRow(
  panel: Panel,
  { username, display_name, avatar: face, online, me, role }: ChatMember,
  remove: false | (() => unknown),
): HTMLElement {
  const button = (text: string, click: () => unknown) =>
    h('button', { type: 'button', class: 'vs-sm', text, on: { click } });
  return h(
    'div',
    { class: 'vs-person' },
    avatar(face, 'sm', online),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: me ? 'You' : display_name }),
      h('small', { text: role === 'owner' ? `Made the group · @${username}` : `@${username}` }),
    ),
    !me &&
      h(
        'span',
        { class: 'vs-row' },
        remove && button('Remove', remove),
        button('Block', () => block(panel, username)),
      ),
  );
}

function addFriends(
  panel: Panel,
  members: readonly ChatMember[],
  add: (username: string) => Promise<ReplyOf>,
): void {
  void pickFriends(panel, {
    title: '➕ Add friends',
    skip: members.map(({ username }) => username),
    label: 'Add',
    hint: KID_FRIENDS,
    // Adds one after the other and stops at the first refusal, whose reply goes back to the
    // picker. Those added before it stay in: if the second of three is refused, the first is a
    // member and the third was not asked for. The dialog closes only when all went well.
    async onPick(usernames) {
      for (const username of usernames) {
        const reply = await add(username);
        if (!reply.ok) return reply;
      }
      closeLayer(panel);
      await panel.render();
      return undefined;
    },
  });
}
