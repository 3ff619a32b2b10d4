/*
 * Adds a section with the friends who are active now to a slot that the caller provides. The list
 * comes from the server, and `card` turns each friend into a face that opens the profile, with a
 * join button beside it.
 */
import type { ActiveFriend } from '../../../common/social/friends';
import { h } from '../../elements';
import { avatar } from '../frame/avatar';
import type { Panel } from '../panel';
import { joinBtn, playingText } from './playing';

/** The friends who are there now, and what they play. */
export async function activeRow(panel: Panel, slot: HTMLElement): Promise<void> {
  const reply = await panel.call('/social/active');
  const { friends = [] } = reply.j;
  // A failed request and an empty list both leave the slot as it was, without a message.
  if (!reply.ok || friends.length === 0) return;
  slot.append(
    h(
      'section',
      { class: 'vs-active', 'aria-label': 'Active friends' },
      h('h3', { text: '🟢 Active friends' }),
      h(
        'div',
        { class: 'vs-activelist', role: 'list' },
        friends.map((friend) => card(panel, friend)),
      ),
    ),
  );
}

/**
 * The join button stands next to the face button, not inside it, because HTML does not allow a
 * button within a button.
 */
function card(panel: Panel, { username, display_name, online, playing, ...person }: ActiveFriend) {
  return h(
    'div',
    { role: 'listitem', 'data-user': username },
    h(
      'button',
      {
        type: 'button',
        class: 'vs-activeface',
        on: { click: () => panel.show('profile', username) },
      },
      avatar(person.avatar, null, online),
      h(
        'span',
        { class: 'vs-words' },
        h('b', { text: display_name }),
        h('small', { text: playing ? playingText(playing) : 'Online' }),
      ),
    ),
    joinBtn(panel, playing),
  );
}
