/*
 * Draws the page of one group. `keep` notes in the panel's state which group and which part of it
 * are wanted, and renderGroup then fetches the group and draws either a preview with the way in,
 * for who has no role, or the head with the chosen tab below it. Pressing a tab goes through
 * panel.show with that tab, so the page is fetched and drawn from the state again. Work that
 * follows a request first checks that the same group is still open.
 */
import type { GroupReply, GroupRole } from '../../../common/social/groups';
import { button, h } from '../../elements';
import { offerKeyboard } from '../../typed-words';
import { eventsList } from '../events/events-list';
import { gavatar } from '../frame/avatar';
import { errText, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import { isOld } from '../frame/poll';
import { openTalk } from '../messages/talk';
import { headButton } from '../messages/talk-head';
import { pollTalk } from '../messages/talk-screen';
import type { Panel, View } from '../panel';
import { isHere } from './act';
import { groupChat } from './chat-tab';
import { gamesTab } from './games-tab';
import { groupMenu } from './group-menu';
import { membersText } from './group-row';
import type { GroupTab } from './groups-state';
import { joinGroup, rulesBox } from './join';
import { groupManage } from './manage-tab';
import { membersTab } from './members-tab';
import { untilText } from './mutes';
import { postsTab } from './posts-tab';

/** One group: for its members with everything in it, for others with the way in. */
export const groupView: View = {
  tab: 'groups',
  // Only the chat counts as live; the other tabs don't.
  live: ({ gview }) => gview === 'chat',
  keep(state, id, tab) {
    const group = Number(id);
    // This has to compare before `state.group` is overwritten below. Going from Posts in group 5
    // to group 7 opens the chat, while coming back to group 5 without a tab stays on Posts. A tab
    // that is named wins over both, because it is set afterwards.
    if (state.group !== group) state.gview = 'chat';
    if (tab) state.gview = tab as GroupTab;
    state.group = group;
    openTalk(state, 'group', group);
  },
  draw: (panel) => renderGroup(panel, panel.state.group ?? 0),
  async refresh(panel) {
    // Outside the chat nothing is fetched for the head or the talk here; isOld alone gives the
    // answer.
    if (panel.state.gview !== 'chat') return isOld(panel);
    await countMembers(panel);
    return pollTalk(panel);
  },
};

/** Others come and go while somebody chats. */
async function countMembers(panel: Panel): Promise<void> {
  const id = panel.state.group ?? 0;
  const { ok, j } = await panel.call(`/social/groups/${id}`);
  const line = panel.body.querySelector('.vs-grouphead small');
  // The viewer may have gone to another group during the request, and its head must not get this
  // group's count. A failed request leaves the old line standing.
  if (ok && line && isHere(panel, id)) line.textContent = aboutLine(j);
}

/** What a tab shows below the group's head. The chat takes the head along. */
type Draw = (panel: Panel, reply: GroupReply, head: HTMLElement) => unknown;

interface TabRow {
  icon: string;
  label: string;
  forModerators?: boolean;
  /** How much waits there. */
  count?(reply: GroupReply): number;
  draw: Draw;
}

/**
 * The order here is the order of the tabs on screen. 'events' has no row, as it is opened from the
 * head and drawn by eventsTab, which is why the record is partial.
 */
const TABS: Partial<Record<GroupTab, TabRow>> = {
  chat: { icon: '💬', label: 'Chat', draw: groupChat },
  posts: { icon: '📰', label: 'Posts', draw: postsTab },
  games: { icon: '🎮', label: 'Games', draw: gamesTab },
  members: { icon: '👥', label: 'People', draw: membersTab },
  manage: {
    icon: '🛠',
    label: 'Manage',
    forModerators: true,
    // Either number may be missing and then counts as 0: two requests and no `pending_posts` show
    // as "Manage (2)".
    count: ({ group }) => (group.requests ?? 0) + (group.pending_posts ?? 0),
    draw: groupManage,
  },
};

const isModerator = (role: GroupRole | undefined): boolean => role === 'owner' || role === 'mod';

async function renderGroup(panel: Panel, id: number): Promise<void> {
  const { state, body } = panel;
  const answer = await panel.call(`/social/groups/${id}`);
  // The body may belong to another screen by now, so a late answer is dropped.
  if (!isHere(panel, id)) return;
  if (!answer.ok) {
    body.append(subHead(panel, '', 'groups'), note(errText(answer), 'vs-err'));
    return;
  }
  const reply = answer.j;
  const { role } = reply.group;
  // No role means that the viewer is not a member.
  if (!role) {
    body.append(preview(panel, reply));
    return;
  }
  // The state can still say 'manage' for somebody who is no moderator, such as a mod who has lost
  // the role. This must come before groupHead, since the tabs read `gview` to mark the selected
  // one.
  if (state.gview === 'manage' && !isModerator(role)) state.gview = 'chat';
  const head = groupHead(panel, reply);
  body.append(head);
  // Without this branch 'events' would fall through to the members tab, as TABS has no row for it.
  if (state.gview === 'events') await eventsTab(panel, reply);
  else await (TABS[state.gview] ?? TABS.members!).draw(panel, reply, head);
}

/** For who is no member. */
function preview(panel: Panel, { group }: GroupReply): HTMLElement {
  const { id, name, about, members, member_approval, requested, invited, can_join } = group;
  // An invitation goes before approval: somebody invited to a group with `member_approval` reads
  // "Accept invite" and takes the 'accept' path, not 'join'.
  const label = invited ? 'Accept invite' : member_approval ? 'Ask to join' : 'Join group';
  const join = () => joinGroup(panel, id, invited ? 'accept' : 'join', group);
  const way = can_join ? button(label, join, 'vs-gold') : note('You can’t join this group.');
  return h(
    'section',
    { class: 'vs-card vs-groupcard' },
    subHead(panel, '', 'groups'),
    gavatar(group.avatar, 'lg'),
    h('h3', { text: name }),
    about && h('p', { text: about }),
    h('small', {
      text: membersText(members) + (member_approval ? ' · mods approve new members' : ''),
    }),
    rulesBox(group.rules),
    requested ? note('✅ Request sent. A mod will look at it.', 'vs-ok') : way,
  );
}

const ROLES: Record<GroupRole, string> = {
  owner: ' · you are the owner',
  mod: ' · you are a mod',
  member: '',
};

const aboutLine = ({ group }: GroupReply): string =>
  membersText(group.members) + ROLES[group.role ?? 'member'];

function groupHead(panel: Panel, reply: GroupReply): HTMLElement {
  const { group } = reply;
  const { muted_until: until } = group;
  const sub = subHead(panel, '', 'groups');
  const events = headButton('📅', () => openTab(panel, 'events'), 'Group events', 'Events');
  const more = headButton('⋯', () => groupMenu(panel, group, reply), 'Group options', 'More');
  // The last element that subHead made gives way to the picture, the words and the two buttons.
  // The class names here matter: countMembers finds its line as the `small` inside
  // `.vs-grouphead`.
  sub.lastElementChild!.replaceWith(
    gavatar(group.avatar),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: group.name }),
      h('small', { text: aboutLine(reply) }),
    ),
    events,
    more,
  );
  return h(
    'div',
    { class: 'vs-grouphead' },
    sub,
    until &&
      note(`🔇 A mod muted you here until ${untilText(until)}. You can still read and react.`),
    tabs(panel, reply),
  );
}

function tabs(panel: Panel, reply: GroupReply): HTMLElement {
  const { gview } = panel.state;
  const rows = Object.entries(TABS) as [GroupTab, TabRow][];
  const shown = rows.filter(
    ([, { forModerators }]) => !forModerators || isModerator(reply.group.role),
  );
  return h(
    'div',
    { class: 'vs-grouptabs', role: 'tablist', 'aria-label': 'Parts of the group' },
    shown.map(([key, { icon, label, count }]) => {
      // Tabs without a `count` have nothing waiting, and a 0 is not written out.
      const waiting = count?.(reply) ?? 0;
      return h(
        'button',
        {
          type: 'button',
          role: 'tab',
          'aria-selected': key === gview ? 'true' : 'false',
          on: { click: ({ detail }) => openTab(panel, key, detail === 0) },
        },
        h('span', { text: icon }),
        waiting > 0 ? ` ${label} (${waiting})` : ` ${label}`,
      );
    }),
  );
}

async function openTab(panel: Panel, tab: GroupTab, byKeyboard = false): Promise<void> {
  // The tabs are made anew by this, so the selected one can be looked up only after it. A click
  // has a `detail` of 0 when it came from the keyboard, and only then is the new tab offered to
  // it.
  await panel.show('group', panel.state.group, tab);
  if (byKeyboard) offerKeyboard(panel.body.querySelector('.vs-grouptabs [aria-selected="true"]'));
}

function eventsTab(panel: Panel, { group }: GroupReply): Promise<void> {
  panel.body.append(h('h3', { text: `📅 Events in ${group.name}` }));
  return eventsList(panel, group.id);
}
