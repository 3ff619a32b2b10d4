import type { GroupsReply, OwnGroup } from '../../common/social/groups';
import type { InboxRow } from '../../common/social/messages';
import { FEATURED } from '../../common/social/outside';
import type { AccessRights, PersonSummary } from '../../common/social/people';
import { button, h } from '../elements';
import { actBtn, counted, gavatar, nBadge } from '../social';
import { groupsOff } from './left-column';
import { type Around, box, hint, list, personRow, row } from './parts';

const MOST_GROUPS = 8;
const MOST_CHATS = 6;
const MOST_ONLINE = 10;

/** Games for everybody, and whom the player may talk to. */
export function rightColumn(
  around: Around,
  access: Partial<AccessRights>,
  friends: PersonSummary[],
  chats: InboxRow[] | null,
  groups: GroupsReply | null,
): HTMLElement[] {
  return [
    featuredBox(around),
    access.groups && groups ? groupsBox(around, groups) : box('👥 Groups', hint(groupsOff(access))),
    ...(access.messages && chats ? [chatsBox(around, chats)] : []),
    ...(access.friends ? [onlineBox(around, access, friends)] : []),
  ];
}

export function featuredBox({ open }: Pick<Around, 'open'>): HTMLElement {
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  let newest = 0;
  const games = FEATURED.map(({ id, icon, title, line, url }) => {
    const play = async () => {
      problem.textContent = '';
      const turn = ++newest;
      const isOpen = await open(url);
      // What became of an earlier press says nothing about this one.
      if (!isOpen && turn === newest) problem.textContent = 'Could not open that page.';
    };
    return h(
      'button',
      {
        type: 'button',
        class: 'vs-item',
        'data-feat': id,
        title: `Play ${title}`,
        on: { click: play },
      },
      h('span', { class: 'vs-menuicon', 'aria-hidden': 'true', text: icon }),
      h('span', { class: 'vs-words' }, h('b', { text: title }), h('small', { text: line })),
      h('span', { class: 'vs-play', text: '▶ Play' }),
    );
  });
  return box('⭐ Featured', hint('Our own picks'), list(...games), problem);
}

function groupsBox({ ctl }: Around, { groups, invites, ...may }: GroupsReply): HTMLElement {
  const asked = invites?.length ?? 0;
  const all = () => ctl.show('groups');
  return box(
    '👥 Groups',
    groups.length > 0
      ? list(...groups.slice(0, MOST_GROUPS).map((group) => groupRow(ctl, group)))
      : hint('Make a group for your friends, or join one.'),
    asked > 0 && button(`📩 ${counted(asked, 'group invite')}`, all, 'vs-sm'),
    h(
      'div',
      { class: 'vs-row vs-even' },
      may.can_create && actBtn('newGroup', '➕ Make a group', ctl.newGroup, 'vs-sm vs-gold'),
      button(may.can_find === false ? 'All groups' : 'Find groups', all, 'vs-sm'),
    ),
  );
}

function groupRow(ctl: Around['ctl'], { id, name, members, role, unread, ...group }: OwnGroup) {
  const runs = role === 'owner' || role === 'mod';
  const mods = actBtn('mods', '🛡', () => ctl.show('group', id, 'members'), 'vs-sm');
  mods.title = 'Members and mods';
  return row(
    gavatar(group.avatar),
    name,
    counted(members, 'member') + (runs ? ` · ${role}` : ''),
    () => ctl.show('group', id),
    nBadge(unread),
    runs && mods,
  );
}

function chatsBox({ ctl }: Around, chats: InboxRow[]): HTMLElement {
  const rows = chats.slice(0, MOST_CHATS).map(({ display_name, last, unread = 0, ...chat }) => {
    const { username = '', avatar = {}, online = false } = chat;
    const open = () => ctl.show('chat', username);
    const person = { username, display_name, avatar, online };
    return personRow(person, lastLine(last), open, nBadge(unread));
  });
  return box(
    '💬 Chats',
    rows.length > 0 ? list(...rows) : hint('No chats yet.'),
    button('All chats', () => ctl.show('chats'), 'vs-sm'),
  );
}

function lastLine(last: InboxRow['last']): string {
  if (!last) return '';
  const { mine, kind, text = '' } = last;
  return (mine ? 'You: ' : '') + (kind === 'invite' ? '🎮 Game invite' : text);
}

function onlineBox(
  { ctl }: Around,
  { messages }: Partial<AccessRights>,
  friends: PersonSummary[],
): HTMLElement {
  const rows = friends
    .filter(({ online }) => online)
    .slice(0, MOST_ONLINE)
    .map((friend) => {
      const open = () => ctl.show(messages ? 'chat' : 'profile', friend.username);
      return personRow(friend, 'Online', open);
    });
  return box(
    '🟢 Online now',
    rows.length > 0 ? list(...rows) : hint('None of your friends are online right now.'),
  );
}
