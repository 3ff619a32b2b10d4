import type { Playing } from '../../../common/social/games';
import { playGame } from '../feed/play-game';
import { actBtn } from '../frame/act-button';
import type { Panel } from '../panel';

/** What a friend does now. A game that is not published keeps its name to itself. */
export function playingText({ game_id, title }: Playing): string {
  return `🎮 Playing ${game_id ? title : 'a game'}`;
}

/** Opens the same game; nothing where it cannot be played from here. */
export function joinBtn(
  panel: Panel,
  playing: Playing | null | undefined,
  kind = '',
): HTMLElement | null {
  if (!playing?.play_url) return null;
  const button = actBtn(
    null,
    '▶ Join',
    () => playGame(panel, playing, playing.play_url),
    `vs-sm ${kind}`.trim(),
  );
  button.title = `Play ${playing.title} too`;
  button.addEventListener('click', (event) => event.stopPropagation());
  return button;
}
