/*
 * Builds the cards for published games, both for lists of games and for a game pinned to a
 * profile. The grid makes one card per game, and the card asks for its row of buttons, which
 * depends on whose game it is and which view is open. The view is read from the panel at the
 * moment of building, so a card drawn for one view keeps that view's buttons. A pinned card is
 * built separately, with a cover, a play count and a shorter set of buttons.
 */
import type { SocialGame } from '../../../common/social/games';
import { h } from '../../elements';
import { thumbInto } from '../feed/game-pictures';
import { playGame } from '../feed/play-game';
import { reactBar } from '../feed/react-bar';
import { postGame } from '../feed/share-game';
import { actBtn } from '../frame/act-button';
import { counted } from '../frame/counted';
import { badgeBtns } from '../frame/game-badges';
import { playUrl } from '../frame/games';
import { note } from '../frame/notes';
import { report2 } from '../frame/report';
import type { Panel } from '../panel';
import { moveDlg } from '../saved/move-to-folder';
import { laterBtn } from '../saved/save';
import { withLine } from './cocreators';
import { share } from './share-sheet';

/**
 * In characters. Longer descriptions are cut off at this length without an ellipsis.
 */
const LONGEST_ABOUT = 90;

/** Published games as cards, each with what the viewer can do with it. */
export function gamesGrid(panel: Panel, games: SocialGame[], mine: boolean): HTMLElement {
  // An empty list gives a note in place of the grid, worded for the owner when the games are the
  // viewer's own.
  if (games.length === 0) {
    return note(mine ? 'Publish a game and it shows up here.' : 'No games to show yet.');
  }
  return h(
    'div',
    { class: 'vs-games' },
    games.map((game) => card(panel, game, mine)),
  );
}

/**
 * The line about who made the game with whom is added on profiles, not in other lists. Reactions
 * are left out when the server sent none.
 */
function card(panel: Panel, game: SocialGame, mine: boolean): HTMLElement {
  const { id, title, description = '', badges, reactions, my_reaction } = game;
  return h(
    'article',
    { class: 'vs-card vs-gamecard', 'data-game': id },
    h('b', { text: title }),
    description && h('p', { class: 'vs-hint', text: description.slice(0, LONGEST_ABOUT) }),
    h('div', { class: 'vs-row' }, badgeBtns(panel, badges, id)),
    reactions && reactBar(panel, 'game', id, reactions, my_reaction),
    panel.shows('profile') && withLine(panel, game, mine),
    h('div', { class: 'vs-row vs-gamebtns' }, buttons(panel, game, mine)),
  );
}

/**
 * Gives a list in which a button that does not apply is left as a false value. In the saved view a
 * game can be played and, if still saved, put in a folder; both are missing elsewhere.
 */
function buttons(panel: Panel, game: SocialGame, mine: boolean) {
  const { id, title, saved, folder_id } = game;
  const onSaved = panel.shows('saved');
  // The click handler hands the button itself to postGame. That works because the handler runs on
  // a click, long after the constant has been set.
  const post = actBtn('postGame', '📰 Post', () => postGame(panel, game, post), 'vs-sm vs-gold');
  post.title = 'Post this game to your feed';
  const move = () => moveDlg(panel, 'game', id, folder_id);
  const about = () => report2(panel, 'game', id, `“${title}”`);
  // For a game of someone else, saved must be a real boolean before the button for later appears:
  // false still shows it, while a missing value means that the server did not say.
  return [
    mine && post,
    onSaved &&
      playUrl(game) !== null &&
      actBtn('playSaved', '▶ Play', () => playGame(panel, game), 'vs-sm vs-gold'),
    onSaved &&
      saved &&
      named(
        actBtn('moveSaved', '📁', move, 'vs-sm'),
        'Put in a folder',
        `Put ${title} in a folder`,
      ),
    !mine && typeof saved === 'boolean' && laterBtn(panel, game),
    actBtn('shareGame', '📣 Share', () => share(panel, { gameId: id, name: title }), 'vs-sm'),
    named(
      actBtn('gamePage', '⭐ Page', () => panel.show('game', id), 'vs-sm'),
      'Game page: plays, followers, Follow',
    ),
    !mine && named(actBtn(null, '⚑', about, 'vs-sm'), 'Report this game', 'Report this game'),
  ];
}

/**
 * Changes the given button and hands the same one back, so it can wrap a button inside a list.
 * Without spoken words the aria-label stays as it was.
 */
function named(button: HTMLElement, title: string, spoken?: string): HTMLElement {
  button.title = title;
  if (spoken) button.ariaLabel = spoken;
  return button;
}

/** A game that its maker has put on top of their profile. */
export function pinCard(panel: Panel, game: SocialGame, self: boolean): HTMLElement {
  // Plays may be missing and then count as 0. Unlike the cards in the grid, this one passes
  // reactions on to the bar even when there are none.
  const { id, title, thumb, plays = 0, badges, reactions, my_reaction } = game;
  const picture = h('div', { class: 'vs-gamecover', text: '🎮' });
  void thumbInto(panel, picture, thumb, `Picture of ${title}`);
  return h(
    'article',
    { class: 'vs-card vs-gamecard vs-pin', 'data-pin': id },
    picture,
    h('b', { text: title }),
    h('small', { 'data-act': 'plays', text: `▶ ${counted(plays, 'play')}` }),
    reactBar(panel, 'game', id, reactions, my_reaction),
    withLine(panel, game, self),
    h(
      'div',
      { class: 'vs-row vs-gamebtns' },
      playUrl(game) !== null &&
        actBtn('playPin', '▶ Play', () => playGame(panel, game), 'vs-sm vs-gold'),
      badgeBtns(panel, badges, id),
    ),
  );
}
