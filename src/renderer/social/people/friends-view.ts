/*
 * Draws the Friends screen: search and invites first, then requests, friends, people who were
 * asked and people who are blocked. Friendships and current activity come from two requests and
 * are joined by user name, so a row can say what somebody plays. `section` and `row` give the
 * lists a common shape, and each list brings its own buttons. Suggestions arrive last, in a slot
 * kept for them.
 */
import type { ActiveFriend } from '../../../common/social/friends';
import type { Playing } from '../../../common/social/games';
import { h } from '../../elements';
import { actBtn } from '../frame/act-button';
import { fbInvite } from '../frame/facebook-invite';
import { errText, note } from '../frame/notes';
import { isOld } from '../frame/poll';
import type { Panel, View } from '../panel';
import { answerBtn } from './answer-button';
import { friendSearch } from './friend-search';
import { type Person, personRow } from './person-row';
import { joinBtn, playingText } from './playing';
import { pokeBtn, pokeCards } from './pokes';
import { share } from './share-sheet';
import { suggestions } from './suggestions';

/** Who plays what now, by user name. */
type Plays = Map<string, Playing>;

/** Finds friends and lists them, with who asks, who was asked and who is kept away. */
export const friendsView: View = {
  refresh: isOld,
  async draw(panel) {
    const { body, state } = panel;
    // Asked for at the same time, since neither needs the other. Only a failure of the first ends
    // the drawing; without the second, the rows merely lack what people play.
    const [reply, active] = await Promise.all([
      panel.call('/social/friends'),
      panel.call('/social/active'),
    ]);
    if (!panel.shows('friends')) return;
    if (!reply.ok) {
      body.append(note(errText(reply), 'vs-err'));
      return;
    }
    // Pokes are skipped while the access is unknown. A missing `friends` setting counts as
    // allowed; only an explicit false turns them off.
    if (state.access && state.access.friends !== false) await pokeCards(panel);
    // Checked a second time because the wait for the pokes gave the player another chance to
    // leave.
    if (!panel.shows('friends')) return;

    const { incoming = [], friends = [], outgoing = [], blocked = [] } = reply.j;
    const plays = playsOf(active.ok ? active.j.friends : []);
    const invite = () => share(panel, {});
    // Put in place empty, so that suggestions appear above the lists however late they come.
    const suggested = h('div', { class: 'vs-slot' });
    body.append(
      friendSearch(panel),
      h(
        'div',
        { class: 'vs-row vs-even' },
        actBtn('inviteFriends', '➕ Invite', invite, 'vs-sm'),
        actBtn('fbInvite', '📘 Invite from Facebook', () => fbInvite(panel), 'vs-sm'),
      ),
      ...(state.cfg?.media ? [closeFriends(panel)] : []),
      suggested,
      ...section('Friend requests', incoming, (person) =>
        row(panel, person, plays, [
          answerBtn(panel, 'accept', 'Accept', person, 'vs-sm vs-gold'),
          answerBtn(panel, 'decline', 'No thanks', person),
        ]),
      ),
      ...section('Friends', friends, (person) =>
        row(panel, person, plays, [
          state.access?.pokes && pokeBtn(panel, person.username, true),
          state.access?.messages && messageBtn(panel, person),
        ]),
      ),
      ...section('Waiting for them', outgoing, (person) =>
        row(panel, person, plays, [answerBtn(panel, 'remove', 'Cancel', person)]),
      ),
      ...section('Blocked', blocked, (person) =>
        h(
          'div',
          { class: 'vs-item', 'data-user': person.username },
          h('span', { class: 'vs-words' }, h('b', { text: `@${person.username}` })),
          answerBtn(panel, 'unblock', 'Unblock', person),
        ),
      ),
    );
    // Open requests to others and blocked people do not count, so somebody who has only asked
    // still sees this hint.
    if (friends.length + incoming.length === 0) body.append(nobodyYet(invite));
    // Not awaited: the screen counts as drawn without the suggestions.
    void suggestions(panel, suggested);
  },
};

/**
 * Friends who are active but play nothing are left out, so a lookup gives either a game or
 * undefined.
 */
function playsOf(active: ActiveFriend[] | undefined): Plays {
  return new Map(
    (active ?? []).flatMap(({ username, playing }) => (playing ? [[username, playing]] : [])),
  );
}

/**
 * The heading carries the length, as in “Friends (3)”, and an empty list leaves no heading behind.
 */
function section<Each>(title: string, list: Each[], row: (each: Each) => HTMLElement) {
  if (list.length === 0) return [];
  return [
    h('h3', { text: `${title} (${list.length})` }),
    h('div', { class: 'vs-list' }, list.map(row)),
  ];
}

/**
 * What somebody plays wins over “Online”, and a person with neither gets no line. Buttons may be
 * false or undefined, which lets callers write a condition in front of each.
 */
function row(
  panel: Panel,
  person: Person,
  plays: Plays,
  buttons: (Node | false | undefined)[],
): HTMLElement {
  const playing = plays.get(person.username);
  const line = playing ? playingText(playing) : person.online ? 'Online' : null;
  return personRow(panel, person, line, joinBtn(panel, playing), ...buttons);
}

/**
 * The button shows nothing but an emoji, so the title and the label put its purpose into words;
 * the label also says whom the message is for.
 */
function messageBtn(panel: Panel, { username, display_name }: Person): HTMLElement {
  const open = () => panel.show('chat', username);
  const button = actBtn('message', '💬', open, 'vs-sm');
  button.title = 'Message';
  button.ariaLabel = `Message ${display_name}`;
  return button;
}

/**
 * Opens the screen where close friends are picked. The view adds this row only if the
 * configuration has `media` switched on.
 */
function closeFriends(panel: Panel): HTMLElement {
  const row = h(
    'button',
    {
      type: 'button',
      class: 'vs-item',
      'data-act': 'closeFriends',
      on: { click: () => panel.show('close') },
    },
    h('span', { class: 'vs-menuicon', 'aria-hidden': 'true', text: '⭐' }),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: 'Close friends' }),
      h('small', { text: 'Pick who sees your Close friends stories' }),
    ),
    h('span', { 'aria-hidden': 'true', text: '›' }),
  );
  return h('div', { class: 'vs-list' }, row);
}

/**
 * Takes the same `invite` function as the button at the top, so both open the same share sheet.
 */
function nobodyYet(invite: () => unknown): HTMLElement {
  return h(
    'section',
    { class: 'vs-card vs-empty' },
    h('span', { class: 'vs-sign', 'aria-hidden': 'true', text: '👫' }),
    h('p', { text: 'Add a friend by their username, or invite someone you know.' }),
    actBtn(null, '➕ Invite a friend', invite, 'vs-gold'),
  );
}
