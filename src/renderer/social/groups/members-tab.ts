/*
 * Draws a group's members into the panel's body, under an invite button, and for the owner and
 * mods adds the banned people below. Each row joins an avatar, the name and the buttons that the
 * viewer's own role allows against that member. Changes to a member go out through `act` with the
 * group's id and the username; kicking and banning are asked about first, and muting goes by way
 * of `muteDialog`.
 */
import type {
  GroupDetail,
  GroupMember,
  GroupReply,
  GroupRole,
} from '../../../common/social/groups';
import { button, h } from '../../elements';
import { avatar } from '../frame/avatar';
import { confirmDo } from '../frame/dialogs';
import type { Panel } from '../panel';
import { act } from './act';
import { inviteToGroup } from './invite-friends';
import { muteDialog, untilText } from './mutes';

const ROLES: Record<GroupRole, string> = { owner: 'Owner', mod: 'Mod', member: 'Member' };

/** Who is in the group, and for its moderators what they can do about it. */
export function membersTab(panel: Panel, { group, members, bans, kid }: GroupReply): void {
  const isModerator = group.role !== 'member';
  panel.body.append(
    button('➕ Invite friends', () => inviteToGroup(panel, group), 'vs-gold'),
    h(
      'div',
      { class: 'vs-list' },
      members.map((member) => memberRow(panel, group, member, kid)),
    ),
  );
  // `bans` can be missing as well as empty; either way the heading is left out too, so nobody
  // reads “Banned (0)”.
  if (!isModerator || !bans?.length) return;
  panel.body.append(
    h('h3', { text: `Banned (${bans.length})` }),
    h(
      'div',
      { class: 'vs-list' },
      bans.map(({ username, display_name }) =>
        h(
          'div',
          { class: 'vs-item', 'data-user': username },
          h('span', { class: 'vs-words' }, h('b', { text: display_name })),
          button('Unban', () => act(panel, group.id, 'unban', { username }), 'vs-sm'),
        ),
      ),
    ),
  );
}

function memberRow(
  panel: Panel,
  group: GroupDetail,
  member: GroupMember,
  kid: boolean,
): HTMLElement {
  const { username, display_name: name, me, friend, online, role } = member;
  // To a kid, who is no friend is a name and nothing more.
  const words =
    kid && !friend && !me
      ? h('span', { class: 'vs-words' }, h('b', { text: name }), h('small', { text: ROLES[role] }))
      : h(
          'button',
          {
            type: 'button',
            class: 'vs-words',
            on: { click: () => panel.show('profile', username) },
          },
          h('b', { text: me ? `${name} (you)` : name }),
          h('small', { text: role === 'member' && online ? 'Online' : ROLES[role] }),
        );
  // Empty on your own row and for plain members, and the row then gets no span for actions.
  const actions = actionsFor(panel, group, member);
  return h(
    'div',
    { class: 'vs-item', 'data-user': username },
    avatar(member.avatar, null, online),
    words,
    actions.length > 0 && h('span', { class: 'vs-groupmore' }, actions),
  );
}

/**
 * Weighs the viewer's role (`mine`) against the member's (`role`). An owner looking at a mod gets
 * Remove mod, Mute, Kick and Ban; a mod looking at another mod gets the mute line at most.
 */
function actionsFor(panel: Panel, group: GroupDetail, member: GroupMember): HTMLElement[] {
  const { id, role: mine, mutes = {} } = group;
  const { username, display_name: name, me, role } = member;
  if (me || mine === 'member') return [];
  // Keyed by username; no entry means not muted, and that also picks between Mute and Unmute
  // below.
  const until = mutes[username];
  const send = (what: string, body = {}) => act(panel, id, what, { username, ...body });
  const actions: HTMLElement[] = [];
  if (mine === 'owner') {
    const next = role === 'mod' ? 'member' : 'mod';
    const label = role === 'mod' ? 'Remove mod' : 'Make mod';
    actions.push(button(label, () => send('role', { role: next }), 'vs-sm'));
  }
  // Added before the return below, so a mod sees this even on members they can do nothing about.
  if (until) actions.push(h('small', { text: `🔇 until ${untilText(until)}` }));
  // Nobody acts on the owner, and mods act on plain members alone.
  if (role === 'owner' || (mine !== 'owner' && role !== 'member')) return actions;
  const kick = () =>
    confirmDo(panel, `Remove ${name} from the group?`, 'They can join again later.', 'Remove', () =>
      send('kick'),
    );
  const ban = () =>
    confirmDo(
      panel,
      `Ban ${name}?`,
      'They are removed and can’t join again unless a mod unbans them.',
      'Ban',
      () => send('ban'),
    );
  const mute = () => muteDialog(panel, group, member, Boolean(until));
  return [
    ...actions,
    button(until ? 'Unmute' : '🔇 Mute', mute, 'vs-sm'),
    button('Kick', kick, 'vs-sm'),
    button('Ban', ban, 'vs-sm'),
  ];
}
