/*
 * Draws the head of the social panel in one of two arrangements, which drawHead picks with
 * appMode: a bar on top plus a tab bar, or a row of dock tabs with the window buttons at its end.
 * Two tables describe the tabs, and tabButton turns an entry into a button, or into null when
 * pressing it could do nothing. Counts, lit tabs and the host's abilities are read from the panel
 * while drawing, so a change in them shows only after drawHead has run again.
 */
import { BRAND } from '../../../common/social/people';
import { h } from '../../elements';
import type { Panel, ViewName } from '../panel';
import { share } from '../people/share-sheet';
import type { PanelState } from '../state';
import { avatar } from './avatar';
import { buildSheet } from './build-sheet';
import { hasDating, openDating } from './dating';
import { fbInvite } from './facebook-invite';
import { gateOf } from './gate';
import { redraw } from './keep-place';
import { appMenu, newMenu } from './menus';
import { nBadge } from './pieces';

/** One way out of the head. It is left out while its screen is not there or its host cannot do it. */
interface Tab {
  /**
   * Wins over `press`: a tab with a view just shows that screen.
   */
  view?: ViewName;
  act?: string;
  /**
   * A function is called at each drawing, so the picture on the "Me" tab follows the state.
   */
  icon: string | ((panel: Panel) => Node);
  label: string;
  title?: string;
  /** What a screen reader says, where the label is too short for it. */
  spoken?: string;
  count?: (state: PanelState) => number;
  /** Undefined when the host has no such thing. */
  press?: (panel: Panel) => (() => unknown) | undefined;
}

/**
 * The dock's tab and the app bar's button both use this sum, so they agree: 2 unread and 1 cunread
 * give 3.
 */
const chats = (state: PanelState) => state.unread + state.cunread;
const groups = (state: PanelState) => state.gunread + state.ginv;

const DOCK: readonly Tab[] = [
  { act: 'myGames', icon: '📂', label: 'My games', press: ({ options }) => options.onMyGames },
  {
    act: 'openDating',
    icon: '💘',
    label: 'Dating',
    // Giving undefined rather than an idle function is what makes tabButton leave the tab out.
    press: (panel) => (hasDating(panel) ? () => openDating(panel) : undefined),
  },
  { view: 'chats', icon: '💬', label: 'Chats', count: chats },
  { view: 'feed', icon: '📰', label: 'Feed', count: (state) => state.react },
  { view: 'groups', icon: '👥', label: 'Groups', count: groups },
  { view: 'friends', icon: '👫', label: 'Friends', count: (state) => state.requests },
  { view: 'notifs', icon: '🔔', label: 'Alerts', count: (state) => state.nunread },
  { view: 'me', icon: '🙂', label: 'Me' },
  { act: 'invite', icon: '➕', label: 'Invite', press: (panel) => () => share(panel, {}) },
];

const APP: readonly Tab[] = [
  { view: 'feed', icon: '🏠', label: 'Home', count: (state) => state.react },
  { view: 'music', icon: '🎵', label: 'Music' },
  { view: 'friends', icon: '👫', label: 'Friends', count: (state) => state.requests },
  {
    act: 'build',
    icon: '🎮',
    label: 'Build',
    title: 'Build a game',
    press: (panel) => () => buildSheet(panel),
  },
  {
    act: 'myGamesTab',
    icon: '📂',
    label: 'My games',
    spoken: 'My games: play, keep building, share',
    press: ({ options }) => options.onMyGames,
  },
  { view: 'groups', icon: '👥', label: 'Groups', count: groups },
  { view: 'notifs', icon: '🔔', label: 'Alerts', count: (state) => state.nunread },
  { view: 'me', icon: ({ state }) => avatar(state.me?.avatar, 'tab'), label: 'Me' },
];

/** The phone's arrangement: a bar on top, the tabs at the bottom. */
export const appMode = ({ options }: Panel) => !!options.phone || options.layout === 'page';

/** Whether the screen belongs to this tab. */
const isLit = ({ state, view }: Panel, tab: ViewName | undefined) =>
  !!tab && (state.view === tab || view?.tab === tab);

/**
 * Sets each class and the hidden flag both ways, so a later call undoes what an earlier one set.
 */
export function drawHead(panel: Panel): void {
  const { host, head, options, view } = panel;
  const app = appMode(panel);
  // One that a parent has held back has no way out of its own.
  const talking = !!view?.conversation && !gateOf(panel.state);
  host.classList.toggle('vs-app', app);
  host.classList.toggle('vs-conv', talking);
  // In a conversation the head gives up its room on the phone, the page and the full layout. A
  // plain dock keeps its head, since both halves of the bracket are false there.
  head.hidden = talking && (app || options.layout === 'full');
  redraw(head, ...(app ? [appBar(panel), tabBar(panel)] : dockTabs(panel)));
}

function dockTabs(panel: Panel): (HTMLElement | string)[] {
  const { options, state } = panel;
  // On the viewer's own profile no dock tab is lit, even if the view names one as its own. The tab
  // bar makes no such exception.
  const ownProfile = state.view === 'profile' && state.with === state.meId;
  const tabs = DOCK.map((tab) =>
    tabButton(panel, tab, tab.count?.(state), !ownProfile && isLit(panel, tab.view)),
  );
  // Needs both a host that can expand and the dock layout; in the full layout there is no such
  // button.
  const fullPage =
    options.onExpand && options.layout === 'dock'
      ? sign(options.onExpand, '⤢', 'Open the full page', 'fullPage')
      : null;
  // Replaces only the tooltip; the label for screen readers stays the one given to sign.
  if (fullPage) fullPage.title = 'Open the full Vellumo page';
  const place = h('div', { class: 'vs-place' }, fullPage, closeButton(panel));
  // Takes out the nulls of tabs whose host cannot do them, so that redraw gets real elements only.
  return [...tabs, place].filter((each) => each !== null);
}

function tabBar(panel: Panel): HTMLElement {
  return h(
    'nav',
    { class: 'vs-tabbar', 'aria-label': 'Vellumo sections' },
    APP.map((tab) => {
      // The badge is cut to "9+" but the spoken label keeps the number: 12 alerts show "9+" and
      // read "Alerts (12 new)", while 9 still shows as 9.
      const count = tab.count?.(panel.state) ?? 0;
      const button = tabButton(panel, tab, count > 9 ? '9+' : count, isLit(panel, tab.view));
      // Takes the place of the tab's `spoken` text, which therefore stays only while the count is
      // 0. The button may be null here.
      if (count) button?.setAttribute('aria-label', `${tab.label} (${count} new)`);
      return button;
    }),
  );
}

/**
 * A missing count becomes 0, and 0 draws no badge. The text "9+" passes the same test, as it is
 * not the number 0.
 */
function tabButton(panel: Panel, tab: Tab, count: string | number = 0, lit = false) {
  const { view, act, icon, label } = tab;
  const press = view ? () => panel.show(view) : tab.press?.(panel);
  if (!press) return null;
  return h(
    'button',
    {
      type: 'button',
      class: lit ? 'vs-tab on' : 'vs-tab',
      'data-view': view,
      'data-act': act,
      title: tab.title ?? label,
      'aria-label': tab.spoken,
      'aria-current': lit && 'page',
      on: { click: () => press() },
    },
    h(
      'span',
      { class: 'vs-tabicon', 'aria-hidden': 'true' },
      typeof icon === 'string' ? icon : icon(panel),
    ),
    h('span', { class: 'vs-tablabel', text: label }),
    count !== 0 && h('span', { class: 'vs-badge', text: count }),
  );
}

/**
 * Chats has no entry in APP, so its lit state, count and spoken label are worked out here by hand.
 */
function appBar(panel: Panel): HTMLElement {
  const { state } = panel;
  const unread = chats(state);
  const talks = sign(() => panel.show('chats'), '💬', 'Chats');
  talks.dataset.view = 'chats';
  talks.classList.toggle('on', isLit(panel, 'chats'));
  if (unread) {
    talks.ariaLabel = `Chats (${unread} new)`;
    // The `!` leans on the test above: a badge is asked for only when there is something to count.
    talks.append(nBadge(unread)!);
  }
  // The state is set before the screen is shown, so the search finds it from its first drawing.
  const find = () => {
    state.findBack = 'feed';
    return panel.show('search');
  };
  return h(
    'div',
    { class: 'vs-appbar' },
    sign(() => appMenu(panel), '☰', 'Menu', 'menu'),
    h('strong', { 'data-brand': 'name', 'aria-label': BRAND.legal, text: BRAND.name }),
    h('span', { class: 'vs-space' }),
    sign(() => newMenu(panel), '+', 'New post or game', 'newPost'),
    sign(find, '🔍', 'Search', 'openSearch'),
    talks,
    panel.options.layout === 'page' &&
      sign(() => fbInvite(panel), '📘', 'Invite from Facebook', 'fbInvite'),
    closeButton(panel),
  );
}

const closeButton = ({ options }: Panel) =>
  options.onClose && options.layout !== 'page' ? sign(options.onClose, '✕', 'Close chat') : null;

/**
 * A button with a mere sign on it: the sign is hidden from screen readers, which get the label
 * instead. The press is called without the click event, so a host's function put here directly
 * receives no argument.
 */
function sign(press: () => unknown, text: string, label: string, act?: string) {
  return h(
    'button',
    {
      type: 'button',
      class: 'vs-icon vs-ghost',
      title: label,
      'aria-label': label,
      'data-act': act,
      on: { click: () => press() },
    },
    h('span', { 'aria-hidden': 'true', text }),
  );
}
