/*
 * Builds the panel's two menus, the large one for what has no tab and the small one for making
 * something. Each is a dialog around `menuList`, which turns rows into buttons. A press closes the
 * menu first and then runs the row's action, which shows a view, opens a further dialog or calls
 * the host. Rows are worked out when the menu opens, so they reflect the settings and host options
 * of that moment.
 */
import { BRAND } from '../../../common/social/people';
import { h } from '../../elements';
import { offerKeyboard } from '../../typed-words';
import { shareOwnGame } from '../feed/share-game';
import type { Panel, ViewName } from '../panel';
import { share } from '../people/share-sheet';
import { buildSheet } from './build-sheet';
import { hasDating, openDating } from './dating';
import { closeLayer, closeRow, dialog } from './dialogs';
import { fbInvite } from './facebook-invite';
import { soundPrefs } from './sounds';
import { THEME_LABEL, themePref } from './theme';

/** One line of a menu: the name of its action, sign, words, what it does, and a second line. */
type MenuRow = [act: string, icon: string, label: string, run: () => unknown, line?: string];

/** A list of buttons; a missing row is left out. */
export function menuList(
  panel: Panel,
  rows: readonly (MenuRow | false | null | undefined)[],
): HTMLElement {
  return h(
    'div',
    { class: 'vs-menu' },
    rows.map((row) => {
      // Lets callers write `condition && row`: when the condition fails, false or undefined lands
      // in the list and no button is made for it.
      if (!row) return null;
      const [act, icon, label, run, line] = row;
      // The order matters. Some actions, such as `fbInvite`, put up a dialog of their own, and
      // closing afterwards would take that one away.
      const press = () => {
        closeLayer(panel);
        run();
      };
      return h(
        'button',
        { type: 'button', 'data-act': act, on: { click: press } },
        h('span', { class: 'vs-menuicon', 'aria-hidden': 'true', text: icon }),
        h(
          'span',
          { class: 'vs-words' },
          h('b', { text: label }),
          line && h('small', { text: line }),
        ),
      );
    }),
  );
}

/** Everything that has no place among the tabs. */
export function appMenu(panel: Panel): void {
  const { options } = panel;
  // Read once per opening; it picks both the sign and the second line of the Sounds row, so the
  // two agree.
  const { mute } = soundPrefs();
  // Makes the row for the common case, a press that shows a view. `act` names the button in
  // `data-act` and is separate from the view: "openMe" shows "me", and "openPlaylists" shows
  // "watch".
  const to = (act: string, icon: string, label: string, view: ViewName, line?: string): MenuRow => [
    act,
    icon,
    label,
    () => panel.show(view),
    line,
  ];
  // The host may leave these out, and their rows then go too. They are handed over as bare
  // functions and run without `options` as their `this`.
  const { onMyGames, onRefresh } = options;
  // The array's order is the order on screen. Several rows depend on the host: the Facebook one
  // needs the "page" layout, and Notifications needs `options.push`, turned into a boolean because
  // a row may be false but not some other value.
  dialog(
    panel,
    `☰ ${BRAND.name} menu`,
    closeRow(panel),
    menuList(panel, [
      onMyGames && ['myGames', '📂', 'My games', onMyGames, 'Play, keep building, rename'],
      ['build', '🎮', 'Build a game', () => buildSheet(panel)],
      to('openMe', '🙂', 'My profile', 'me'),
      ['invite', '➕', 'Invite friends', () => share(panel, {})],
      options.layout === 'page' && [
        'fbInviteMenu',
        '📘',
        'Invite from Facebook',
        () => fbInvite(panel),
      ],
      to('openSaved', '🔖', 'Saved', 'saved'),
      to('openMusic', '🎵', 'Music', 'music', 'Search songs, Trending, play'),
      to('openPlaylists', '📃', 'My Playlists', 'watch', 'YouTube + Vellumo videos'),
      to('openPrivacy', '🔒', 'Privacy', 'privacy'),
      to('openAlarms', '⏰', 'Alarms', 'alarms', 'Alarms & reminders'),
      to('openMuted', '🔇', 'Muted in my feed', 'muted', 'People you snoozed or muted'),
      to('openTheme', '🌓', 'Dark mode', 'theme', THEME_LABEL[themePref()]),
      to(
        'openSounds',
        mute ? '🔇' : '🔊',
        'Sounds',
        'sounds',
        mute ? 'All muted' : 'Messages, notifications, calls',
      ),
      !!options.push && to('openPush', '🔔', 'Notifications', 'pushset'),
      to('openParent', '👪', 'Parent settings', 'parent'),
      to('openAccount', '👤', 'Account', 'account', 'Download my data · Delete account'),
      hasDating(panel) && [
        'openDating',
        '💘',
        'Dating',
        () => openDating(panel),
        'Adults only · verified',
      ],
      onRefresh && ['refreshApp', '↻', 'Refresh the app', onRefresh],
    ]),
  );
}

export function newMenu(panel: Panel): void {
  // The composer stands in the feed, so the feed has to be shown before its text field can be
  // looked up.
  const writePost = async () => {
    if (!panel.shows('feed')) await panel.show('feed');
    // Asked again after the wait, as the panel may be on another view by then. In that case the
    // keyboard is not offered.
    if (panel.shows('feed')) offerKeyboard(panel.body.querySelector('.vs-composer textarea'));
  };
  dialog(
    panel,
    '+ Make something',
    menuList(panel, [
      ['writePost', '✏️', 'Write a post', writePost],
      ['pickGame', '🎮', 'Share a game', () => shareOwnGame(panel)],
      ['build', '🛠️', 'Build a new game', () => buildSheet(panel)],
    ]),
    closeRow(panel),
  );
}
