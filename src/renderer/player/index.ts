import { onAccountChange } from '../state';
import { createPlayer } from './player';

export type { MiniQueueItem } from './queue';
export type { MiniMeta, MiniPlayer, MiniState } from './types';

/** The page's one player of music and videos. It lies outside every screen, so it plays on between them. */
export const BvlMini = createPlayer();

/** Called once, with the page. */
export function startPlayer(): void {
  Object.assign(window, { BvlMini });
  // Videos are to be seen: nothing plays in the background.
  document.addEventListener('visibilitychange', () => {
    if (document.hidden && BvlMini.state.on && !BvlMini.state.paused) BvlMini.pause(true);
  });
  // The next one at a family's computer does not go on with somebody else's videos.
  onAccountChange(() => {
    if (BvlMini.state.on) BvlMini.close();
  });
  if (document.readyState === 'complete') watchGame();
  else window.addEventListener('load', watchGame, { once: true });
}

/** Some hosts of the page show games in an element of it. */
function watchGame(): void {
  const game = document.getElementById('player');
  if (!game) return;
  new MutationObserver(() => {
    if (game.hidden) BvlMini.gameEnd();
    else BvlMini.gameStart();
  }).observe(game, { attributes: true, attributeFilter: ['hidden'] });
}
