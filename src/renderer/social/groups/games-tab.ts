/*
 * Shows the games that members have added to a group, each on a card with its badges and
 * reactions, and a button to add one more. Adding and removing both go through act, which sends
 * the request and draws the whole screen anew, so no card is changed by hand here.
 */
import type { GroupDetail, GroupGame, GroupReply } from '../../../common/social/groups';
import { button, h } from '../../elements';
import { reactBar } from '../feed/react-bar';
import { pickGame } from '../feed/share-game';
import { closeLayer } from '../frame/dialogs';
import { badgeBtns } from '../frame/game-badges';
import { note } from '../frame/notes';
import { report2 } from '../frame/report';
import { headButton } from '../messages/talk-head';
import type { Panel } from '../panel';
import { act } from './act';

/** Games of the members, for the others to play. */
export function gamesTab(panel: Panel, { group, games }: GroupReply): void {
  const add = () =>
    pickGame(panel, `Add a game to ${group.name}`, (game) => {
      // The picker closes without waiting for the server. A refusal is told by the screen that act
      // draws afterwards.
      closeLayer(panel);
      return act(panel, group.id, 'games/add', { game_id: game.id });
    });
  panel.body.append(
    button('➕ Add one of my games', add, 'vs-gold'),
    ...(games.length > 0
      ? games.map((game) => gameCard(panel, group, game))
      : [note('No games yet. Add one of yours!')]),
  );
}

/**
 * Two ids meet here: `group` goes into the path of a request, while the game's `id` names what is
 * reported, reacted to or removed.
 */
function gameCard(panel: Panel, { id: group }: GroupDetail, game: GroupGame): HTMLElement {
  const { id, title, added_by, badges, reactions, my_reaction, can_remove } = game;
  const report = () => report2(panel, 'game', id, `“${title}”`);
  return h(
    'article',
    { class: 'vs-card', 'data-game': id },
    h(
      'div',
      { class: 'vs-row' },
      h(
        'span',
        { class: 'vs-words' },
        h('b', { text: title }),
        h('small', { text: `added by ${added_by}` }),
      ),
      headButton('⚑', report, 'Report this game', 'Report this game'),
    ),
    h('div', { class: 'vs-pills' }, badgeBtns(panel, badges, id)),
    reactBar(panel, 'game', id, reactions, my_reaction),
    can_remove &&
      h(
        'div',
        { class: 'vs-row vs-end' },
        button('Remove', () => act(panel, group, 'games/remove', { game_id: id }), 'vs-sm'),
      ),
  );
}
