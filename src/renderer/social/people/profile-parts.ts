/*
 * Supplies the pieces of a profile that need no request of their own: the line of views, the facts
 * at the top, and the sections of games. Each function turns fields of an already loaded profile
 * into elements, which the profile screen puts in place. `self` tells whether the viewer is
 * looking at their own profile.
 */
import type { SocialGame } from '../../../common/social/games';
import type { ProfileView } from '../../../common/social/profile';
import { h } from '../../elements';
import { actBtn } from '../frame/act-button';
import { counted } from '../frame/counted';
import { badgeBtns } from '../frame/game-badges';
import { note } from '../frame/notes';
import { aboutChips } from '../frame/pieces';
import type { Panel } from '../panel';
import { gamesGrid, pinCard } from './games-grid';

/** How often a profile was looked at. */
export function viewsLine(views: number): HTMLElement {
  return h('small', {
    title: 'How many times people looked at this profile (we never show who)',
    text: `👀 Seen ${counted(views, 'time')}`,
  });
}

/** The friends, counted, and what the person says about themselves. */
export function profileTop(profile: ProfileView, self: boolean): (HTMLElement | null | false)[] {
  const { username, friend_count: friends, about, details_hidden } = profile;
  // A count of 0 is still shown, while a missing count leaves the line out; a plain truth test
  // would mix up the two. The gaps stay in the list as false or null.
  return [
    typeof friends === 'number' &&
      h('span', { 'data-act': 'friendCount', text: `👫 ${counted(friends, 'friend')}` }),
    aboutChips(about),
    !self && details_hidden && note(`Only @${username}’s friends can see more.`),
  ];
}

/** The games that a person has pinned, made, and helped to make. */
export function profileGames(
  panel: Panel,
  { pins, games, cocreated }: ProfileView,
  self: boolean,
): HTMLElement[] {
  // A function, so the cards are built only when there is something to put under the heading.
  const pinned = () => [
    h('h3', { text: '📌 Pinned games' }),
    h(
      'div',
      { class: 'vs-games' },
      pins.map((game) => pinCard(panel, game, self)),
    ),
  ];
  const helped = () => [
    h('h3', { text: '🤝 Helped make' }),
    h(
      'div',
      { class: 'vs-games' },
      cocreated.map((game) => helpedCard(panel, game)),
    ),
  ];
  // Pinned and helped games vanish with their headings when empty; the heading for the games stays
  // even for an empty list.
  return [
    ...(pins.length > 0 ? pinned() : []),
    h('h3', { text: '🎮 Games' }),
    gamesGrid(panel, games, self),
    ...(cocreated.length > 0 ? helped() : []),
  ];
}

function helpedCard(panel: Panel, { id, title, by, badges }: SocialGame): HTMLElement {
  // Without a `by` this stays falsy, and the button that reads the maker's name is never built.
  const maker = by && (() => panel.show('profile', by.username));
  return h(
    'article',
    { class: 'vs-card vs-gamecard', 'data-game': id },
    h('b', { text: title }),
    maker && actBtn(null, `by ${by.display_name}`, maker, 'vs-sm vs-ghost vs-maker'),
    h('div', { class: 'vs-row' }, badgeBtns(panel, badges, id)),
  );
}
