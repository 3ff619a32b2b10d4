/*
 * Draws the screen of followed makers and games, with new games from them on top. One request
 * brings all three lists; `section` puts each list of rows under a heading, and every row carries
 * a button to stop following.
 */
import type { GameSummary } from '../../../common/social/feed';
import type { Maker } from '../../../common/social/friends';
import { h } from '../../elements';
import { playGame } from '../feed/play-game';
import { actBtn } from '../frame/act-button';
import { playUrl } from '../frame/games';
import { errText, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';
import { followBtn } from './follows';
import { gamesGrid } from './games-grid';
import { personRow } from './person-row';

/** The makers and games whose news the player wants. */
export const followingView: View = {
  tab: 'me',
  async draw(panel) {
    const { body, state } = panel;
    body.append(subHead(panel, '⭐ Following'));
    const reply = await panel.call('/social/following');
    // The player may have moved on while the request ran, and these lists would land on another
    // screen's body.
    if (!panel.shows('following')) return;
    const { note: instead, creators = [], games = [], updates = [] } = reply.j;
    // A successful answer can carry a note in place of lists. It is shown plainly, while a failure
    // gets the error style.
    if (!reply.ok || instead) {
      body.append(reply.ok ? note(instead!) : note(errText(reply), 'vs-err'));
      return;
    }
    // Only what is followed counts here, so updates alone do not keep the empty text away.
    if (creators.length + games.length === 0) {
      const text =
        state.access?.age === 'kid'
          ? 'Follow your friends (or official pages) and their new games show up here.'
          : 'Follow makers and games from their pages. Their new games show up here.';
      body.append(note(text, 'vs-empty'));
      return;
    }
    if (updates.length > 0) {
      body.append(
        h('h3', { text: '🆕 New from people you follow' }),
        gamesGrid(panel, updates, false),
      );
    }
    body.append(
      ...section(`👤 Makers (${creators.length})`, creators, (maker) => makerRow(panel, maker)),
      ...section(`🎮 Games (${games.length})`, games, (game) => gameRow(panel, game)),
    );
  },
};

/**
 * An empty list gives no elements at all, so its heading does not appear either.
 */
function section<Each>(title: string, list: Each[], row: (each: Each) => HTMLElement) {
  if (list.length === 0) return [];
  return [h('h3', { text: title }), h('div', { class: 'vs-list' }, list.map(row))];
}

/**
 * An official maker who is also a friend reads “✅ Official · Friend”; one who is neither shows
 * just the user name with its @.
 */
function makerRow(panel: Panel, maker: Maker): HTMLElement {
  const { username, official, friend } = maker;
  const line = (official ? '✅ Official · ' : '') + (friend ? 'Friend' : `@${username}`);
  // Everybody listed is followed already, so the first `true` makes the button end that. It then
  // redraws the screen.
  return personRow(panel, maker, line, followBtn(panel, 'user', username, true, true));
}

/**
 * Play is offered only if `playUrl` finds an address for the game; the title opens the game page
 * in any case.
 */
function gameRow(panel: Panel, game: GameSummary): HTMLElement {
  return h(
    'div',
    { class: 'vs-item', 'data-game': game.id },
    h(
      'button',
      { type: 'button', class: 'vs-words', on: { click: () => panel.show('game', game.id) } },
      h('b', { text: `🎮 ${game.title}` }),
      h('small', { text: 'Open the game page' }),
    ),
    playUrl(game) !== null && actBtn('play', '▶ Play', () => playGame(panel, game), 'vs-sm'),
    followBtn(panel, 'game', game.id, true, true),
  );
}
