/*
 * Draws the screen of one person, from the header with its buttons down to the posts. `keep`
 * stores the username in `state.with`, and `draw` reads it from there, loads the profile and hands
 * the reply to the helpers. What the two people can do together follows from flags in that reply,
 * joined with the viewer's own access in `panel.state`.
 */
import type { ProfileView } from '../../../common/social/profile';
import { h } from '../../elements';
import { postCard } from '../feed/post-card';
import { actBtn } from '../frame/act-button';
import { avatar, forgetPhoto } from '../frame/avatar';
import { errText, messagesOff, note } from '../frame/notes';
import { albumsSec } from '../media/albums';
import { callService } from '../messages/call-buttons';
import { secretBtn } from '../messages/secret/start';
import type { Panel, View } from '../panel';
import { answerBtn } from './answer-button';
import { block, report } from './block-and-report';
import { coverOf } from './cover';
import { followLine } from './follows';
import { statsBox } from './levels';
import { photoReport } from './photo-report';
import { joinBtn, playingText } from './playing';
import { pokeBtn } from './pokes';
import { profileGames, profileTop, viewsLine } from './profile-parts';

/** A person: as much of them as the viewer may see, and what the two can do together. */
export const profileView: View = {
  tab: 'friends',
  open: true,
  keep(state, username) {
    // Always a string: a missing username becomes empty text and not the word "undefined".
    state.with = String(username ?? '');
    // They may have another one by now.
    forgetPhoto(state.with);
  },
  async draw(panel) {
    const { body, state } = panel;
    const username = state.with ?? '';
    const reply = await panel.call(`/social/profile/${encodeURIComponent(username)}`);
    // Another screen, or another person's profile, may have been opened during the wait; a late
    // reply must not be drawn into it.
    if (!panel.shows('profile', username)) return;
    if (!reply.ok) {
      body.append(note(errText(reply), 'vs-err'));
      return;
    }
    const profile = reply.j;
    const self = profile.friend === 'self';
    const { posts } = profile;
    // Decides only the words shown for an empty list. Whether there are posts to draw depends on
    // `posts` alone.
    const isNear = self || profile.friend === 'friends';
    const noPosts = () => note(isNear ? 'No posts yet.' : 'Posts are for friends only.');
    // This is the browser's own `append`, which would write a null as the text "null"; hence the
    // empty string when there is no stats box.
    body.append(
      head(panel, profile, self),
      statsBox(profile.stats, self) ?? '',
      ...profileGames(panel, profile, self),
      albumsSec(panel, profile),
      h('h3', { text: '📰 Posts' }),
      ...(posts.length > 0 ? posts.map((post) => postCard(panel, post)) : [noPosts()]),
    );
  },
};

function head(panel: Panel, profile: ProfileView, self: boolean): HTMLElement {
  const { username, display_name, bio, views, online, playing } = profile;
  const back = h('button', {
    type: 'button',
    class: 'vs-icon vs-back',
    'aria-label': 'Back',
    text: '←',
    on: { click: () => panel.show(self ? 'me' : 'friends') },
  });
  // The buttons for other people are not built on one's own profile. The note at the end needs
  // `messages` to be exactly false, so it stays away while the access is not known.
  return h(
    'section',
    { class: 'vs-card vs-profile', 'data-user': username },
    coverOf(profile),
    back,
    avatar(profile.avatar, 'xl', online),
    h('h2', { text: display_name }),
    h('small', { text: `@${username}` }),
    bio && h('p', { class: 'vs-text', text: bio }),
    viewsLine(views),
    profileTop(profile, self),
    followLine(panel, profile, self),
    playing &&
      h(
        'div',
        { class: 'vs-row', 'data-act': 'playingNow' },
        h('span', { text: playingText(playing) }),
        joinBtn(panel, playing),
      ),
    h(
      'div',
      { class: 'vs-row vs-profilebtns' },
      self ? actBtn(null, '✏️ Edit profile', () => panel.show('me')) : actions(panel, profile),
    ),
    profile.friend === 'friends' && panel.state.access?.messages === false && messagesOff(),
  );
}

function actions(panel: Panel, profile: ProfileView) {
  const { username, friend, blocked, can_message, can_request, can_call, cover_photo } = profile;
  const chat = () => panel.show('chat', username);
  // Starts no call itself; it opens the chat, where the call is made.
  const call = actBtn('profileCall', '📞 Call', chat);
  call.title = 'Voice or video call (in the chat)';
  // Entries that do not apply stay in the list as falsy values. A missing `can_call` counts as
  // allowed, unlike `can_message`, which must be set; the call button also needs a call service
  // that is ready. Reporting the person is offered even when they are blocked, while reporting a
  // photo needs an avatar or a cover to report.
  return [
    relation(panel, profile),
    (can_message || can_request) && actBtn('message', '💬 Message', chat),
    can_message && can_call !== false && callService()?.ready() && call,
    friend === 'friends' && panel.state.access?.pokes && pokeBtn(panel, username),
    friend === 'friends' &&
      !blocked &&
      secretBtn(panel, username, profile.display_name, '🔒 Secret chat'),
    !blocked && actBtn('block', 'Block', () => block(panel, username)),
    actBtn('report', 'Report', () => report(panel, username, 'profile')),
    (profile.avatar.p || cover_photo) &&
      actBtn('reportPhoto', '⚑ Report photo', () => photoReport(panel, profile), 'vs-sm'),
  ];
}

function relation(panel: Panel, profile: ProfileView): HTMLElement | null {
  // Comes before the friend state, so a blocked person gets only the way to unblock, whatever
  // `friend` says.
  if (profile.blocked) return answerBtn(panel, 'unblock', 'Unblock', profile, '');
  switch (profile.friend) {
    // Only an explicit false stops the request; a missing `can_add` still gives the button.
    case 'none':
      // Whoever may not ask reads why.
      if (profile.can_add === false) return profile.note ? note(profile.note) : null;
      return answerBtn(panel, 'request', '➕ Add friend', profile, 'vs-gold');
    case 'incoming':
      return answerBtn(panel, 'accept', 'Accept friend', profile, 'vs-gold');
    case 'requested':
      return note('Friend request sent');
    // Friends need no button here, as there is nothing left to ask or answer.
    default:
      return null;
  }
}
