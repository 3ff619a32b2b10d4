import type { OwnGroup } from '../../common/social/groups';
import type { AccessRights, PersonSummary } from '../../common/social/people';
import type { OwnProfile } from '../../common/social/profile';
import { button, h } from '../elements';
import { actBtn, avatar, counted, gavatar, nBadge } from '../social';
import { type Around, box, hint, list, personRow, row } from './parts';

const MOST_GROUPS = 5;
const MOST_FRIENDS = 12;

export interface Friends {
  friends: PersonSummary[];
  incoming: PersonSummary[];
}

/** The player, the ways to their things, and their friends. */
export function leftColumn(
  around: Around,
  me: OwnProfile,
  access: Partial<AccessRights>,
  friends: Friends | null,
  groups: OwnGroup[],
): HTMLElement[] {
  const boxes = [
    profileBox(around, me, access.friends ? friends : null),
    shortcuts(around, access, groups),
  ];
  if (!access.friends) return [...boxes, friendsOff(access)];
  return [
    ...boxes,
    box('🔎 Find friends', around.search),
    ...(friends?.incoming.length ? [requests(around, friends.incoming)] : []),
    friendsBox(around, friends?.friends ?? []),
  ];
}

function profileBox({ ctl }: Around, me: OwnProfile, friends: Friends | null): HTMLElement {
  const { username, display_name } = me;
  return box(
    null,
    h(
      'button',
      {
        type: 'button',
        class: 'vs-go',
        'data-act': 'myProfile',
        on: { click: () => ctl.show('me') },
      },
      avatar(me.avatar, 'lg'),
      h(
        'span',
        { class: 'vs-words' },
        h('b', { text: display_name || username }),
        h('small', { text: `@${username}` }),
        friends && h('small', { text: counted(friends.friends.length, 'friend') }),
      ),
    ),
    h(
      'div',
      { class: 'vs-row vs-even' },
      actBtn('inviteFriends', '➕ Invite friends', () => ctl.share({}), 'vs-sm vs-gold'),
      actBtn('fbInvite', '📘 Invite from Facebook', () => ctl.fbInvite(), 'vs-sm'),
    ),
  );
}

function shortcuts(around: Around, access: Partial<AccessRights>, groups: OwnGroup[]): HTMLElement {
  const { ctl, myGames, creator } = around;
  const way = (act: string, icon: string, name: string, line: string | null, go: () => void) => {
    const made = row(h('span', { class: 'vs-menuicon', text: icon }), name, line, go);
    made.querySelector('button')!.dataset.act = act;
    return made;
  };
  return box(
    null,
    list(
      way('scMyGames', '🎮', 'My Games', null, myGames),
      way(
        ...(['scCreator', '📊', 'Creator Dashboard'] as const),
        ...(['Online play, memberships, payouts', creator] as const),
      ),
    ),
    h('h3', { text: 'Your groups' }),
    access.groups && groups.length > 0
      ? list(
          ...groups
            .slice(0, MOST_GROUPS)
            .map(({ id, name, avatar: face, unread }) =>
              row(gavatar(face), name, null, () => ctl.show('group', id), nBadge(unread)),
            ),
        )
      : hint(access.groups ? 'You haven’t joined a group yet.' : groupsOff(access)),
  );
}

export function groupsOff({ age }: Partial<AccessRights>): string {
  return age === 'kid'
    ? 'Groups are off until a parent turns them on.'
    : 'Groups open once Friends is on.';
}

function friendsOff({ age }: Partial<AccessRights>): HTMLElement {
  const text =
    age === 'unknown'
      ? 'Answer the quick age question in the middle to start adding friends.'
      : 'Friends are off for your account until a parent turns them on.';
  return box('👫 Friends', hint(text));
}

function requests({ ctl, send }: Around, incoming: PersonSummary[]): HTMLElement {
  return box(
    `Friend requests (${incoming.length})`,
    list(
      ...incoming.map((person) => {
        const { username } = person;
        const answer = (how: string) => () => send(`/social/friends/${how}`, { username });
        const decline = button('✕', answer('decline'), 'vs-sm');
        Object.assign(decline, { title: 'No thanks', ariaLabel: 'No thanks' });
        const row = personRow(
          ...([person, null, () => ctl.show('profile', username)] as const),
          actBtn('accept', 'Accept', answer('accept'), 'vs-sm vs-gold'),
          decline,
        );
        row.classList.add('vs-asks');
        return row;
      }),
    ),
  );
}

function friendsBox({ ctl }: Around, friends: PersonSummary[]): HTMLElement {
  if (friends.length === 0) {
    return box('Friends', hint('No friends yet. Search above or invite someone you know.'));
  }
  const sorted = [...friends].sort((a, b) => Number(b.online) - Number(a.online));
  const rows = sorted
    .slice(0, MOST_FRIENDS)
    .map((friend) =>
      personRow(friend, friend.online ? 'Online' : null, () =>
        ctl.show('profile', friend.username),
      ),
    );
  const all = () => ctl.show('friends');
  return box(
    `Friends (${friends.length})`,
    list(...rows),
    friends.length > MOST_FRIENDS && button('See all friends', all, 'vs-sm'),
  );
}
