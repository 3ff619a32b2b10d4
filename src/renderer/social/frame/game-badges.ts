import { BADGES, type GameBadge } from '../../../common/social/people';
import { h } from '../../elements';
import type { Panel } from '../panel';
import { openPage } from './open-page';

/** Tells friends what is being played. Nobody waits for it. */
export function playTap(panel: Panel, gameId: string | number | null | undefined): void {
  if (gameId) void panel.call('/social/playing', { method: 'POST', body: { game_id: gameId } });
}

/** A pill for each version of a game; one that is online plays it. */
export function badgeBtns(
  panel: Panel,
  badges: readonly GameBadge[] | null | undefined,
  gameId: string | number | null | undefined,
): HTMLElement[] {
  return (badges ?? []).map(({ kind, url }) => {
    const label = kind in BADGES ? BADGES[kind as keyof typeof BADGES] : kind;
    const look = `vs-pill vs-${kind}`;
    if (!url) return h('span', { class: look, title: 'Not online yet', text: label });
    const play = () => {
      playTap(panel, gameId);
      void openPage(panel, url);
    };
    return h('button', {
      type: 'button',
      class: look,
      title: `Play the ${label} version`,
      text: label,
      on: { click: play },
    });
  });
}
