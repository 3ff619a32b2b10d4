import type { GameBadge } from '../../../common/social/people';
import { playTap } from '../frame/game-badges';
import { playUrl } from '../frame/games';
import { openPage } from '../frame/open-page';
import type { Panel } from '../panel';

interface Playable {
  id?: string;
  /** Where the record is about somebody who plays it. */
  game_id?: string;
  badges?: GameBadge[];
}

/** Opens a game where it plays; without such a place nothing happens. */
export function playGame(panel: Panel, game: Playable, link?: string | null): void {
  const address = link ?? playUrl(game);
  if (!address) return;
  playTap(panel, game.game_id ?? game.id);
  void openPage(panel, address);
}
