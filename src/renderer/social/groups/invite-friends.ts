/*
 * Opens a dialog at once and fills it with the viewer's friends when they have arrived, each with
 * an Invite button. The friends and the group are fetched together, so that friends who are
 * members already can be marked. The rows share one line for problems, and each row keeps track of
 * its own button.
 */
import type { PersonSummary } from '../../../common/social/people';
import { button, h } from '../../elements';
import { avatar } from '../frame/avatar';
import { closeLayer, dialog } from '../frame/dialogs';
import { errText, note } from '../frame/notes';
import type { Panel } from '../panel';

/** Chooses friends to invite into a group. */
export async function inviteToGroup(
  panel: Panel,
  { id, name }: { id: number; name: string },
): Promise<void> {
  const list = h('div', { class: 'vs-choices' }, note('Loading friends…'));
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  dialog(
    panel,
    `Invite friends to ${name}`,
    list,
    problem,
    h(
      'div',
      { class: 'vs-row vs-end' },
      button('Done', () => closeLayer(panel), 'vs-gold'),
    ),
  );

  const [reply, group] = await Promise.all([
    panel.call('/social/friends'),
    panel.call(`/social/groups/${id}`),
  ]);
  // If the group's answer brings no members, nobody is marked and each friend can be pressed; the
  // reply to the invite can still turn the button into "In group".
  const members = group.j.members ?? [];
  const isIn = (username: string) => members.some((member) => member.username === username);
  const friends = reply.j.friends ?? [];
  if (!reply.ok) list.replaceChildren(note(errText(reply), 'vs-err'));
  else if (friends.length === 0) {
    list.replaceChildren(note('Add friends first, then invite them here.'));
  } else {
    list.replaceChildren(
      ...friends.map((friend) => inviteRow(panel, id, friend, isIn(friend.username), problem)),
    );
  }
}

function inviteRow(
  panel: Panel,
  group: number,
  { username, display_name, avatar: face }: PersonSummary,
  isIn: boolean,
  problem: HTMLElement,
): HTMLElement {
  const invite = h('button', {
    type: 'button',
    class: 'vs-sm',
    text: 'Invite',
    'aria-label': `Invite ${display_name}`,
  });
  const done = (text: string) => {
    invite.disabled = true;
    invite.textContent = text;
    // The label would hide the new text from screen readers, so it goes.
    invite.ariaLabel = null;
  };
  if (isIn) done('In group');
  invite.onclick = async () => {
    // Disabled during the request, so that a second press sends nothing. Only a failure enables it
    // again.
    invite.disabled = true;
    problem.textContent = '';
    const reply = await panel.call(`/social/groups/${group}/invite`, {
      method: 'POST',
      body: { username },
    });
    if (reply.ok) {
      // A status of 'member' means that there is nothing left to accept.
      done(reply.j.status === 'member' ? 'In group' : 'Invited');
      return;
    }
    invite.disabled = false;
    problem.textContent = errText(reply);
  };
  return h(
    'div',
    { class: 'vs-invitee', 'data-user': username },
    avatar(face),
    h('span', { class: 'vs-words' }, h('b', { text: display_name })),
    invite,
  );
}
