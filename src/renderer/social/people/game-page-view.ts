/*
 * Shows one published game on a page of its own. The panel hands the game's id to keep, which
 * stores it in the panel state. Draw then reads it back, asks the server for the page and builds
 * the card from the reply, or shows an error note. The back arrow is drawn in both cases, so a
 * failed load still leaves a way out.
 */
import type { GamePage } from '../../../common/social/games';
import { h } from '../../elements';
import { thumbInto } from '../feed/game-pictures';
import { playGame } from '../feed/play-game';
import { reactBar } from '../feed/react-bar';
import { actBtn } from '../frame/act-button';
import { counted } from '../frame/counted';
import { playUrl } from '../frame/games';
import { errText, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';
import { followBtn, followersChip, officialChip } from './follows';
import { share } from './share-sheet';

/** A published game, for whoever has heard of it. */
export const gamePageView: View = {
  tab: 'feed',
  // Coming from another game page leaves the stored way back alone, so feed, game A, game B still
  // leads back to the feed and not round in a circle. From a profile the arrow leads to the
  // friends screen.
  keep(state, id, _sub, from) {
    state.p2arg = String(id ?? '');
    if (from[0] !== 'game') state.gameBack = from[0] === 'profile' ? ['friends'] : from;
  },
  async draw(panel) {
    const { body, state } = panel;
    const id = state.p2arg ?? '';
    const reply = await panel.call(`/social/games/${encodeURIComponent(id)}/page`);
    // The player may have moved on during the call, even to another game, and this reply must not
    // land in the body of that screen.
    if (!panel.shows('game') || state.p2arg !== id) return;
    body.append(subHead(panel, '🎮 Game', ...(state.gameBack ?? (['feed'] as const))));
    if (reply.ok) body.append(page(panel, reply.j));
    else body.append(note(errText(reply), 'vs-err'));
  },
};

/**
 * The owner gets no follow button. The reason for not being able to follow is shown just to
 * someone who is neither the owner nor already a follower.
 */
function page(panel: Panel, shown: GamePage): HTMLElement {
  const { game, by, followers, official, mine, following, can_follow, why } = shown;
  const { id, title, thumb, description, plays, reactions, my_reaction } = game;
  const picture = h('div', { class: 'vs-gamecover', text: '🎮' });
  // Not awaited: the card appears at once with the emoji in the cover, and the picture is left to
  // arrive later.
  void thumbInto(panel, picture, thumb, `Picture of ${title}`);
  const maker = by && (() => panel.show('profile', by.username));
  return h(
    'section',
    { class: 'vs-card vs-gamepage', 'data-game': id },
    picture,
    h('h2', { text: title }),
    maker && actBtn(null, `by ${by.display_name}`, maker, 'vs-sm vs-ghost vs-maker'),
    description && h('p', { class: 'vs-text', text: description }),
    h(
      'div',
      { class: 'vs-chips' },
      h('span', { class: 'vs-chip', text: `▶ ${counted(plays, 'play')}` }),
      followersChip(followers),
      official && officialChip(),
    ),
    h(
      'div',
      { class: 'vs-row' },
      playUrl(game) !== null && actBtn('play', '▶ Play', () => playGame(panel, game), 'vs-gold'),
      !mine && followBtn(panel, 'game', id, following, can_follow),
      actBtn('shareGame', '📣 Share', () => share(panel, { gameId: id, name: title })),
    ),
    !mine && !following && !can_follow && why && note(why),
    reactions && reactBar(panel, 'game', id, reactions, my_reaction),
  );
}
