import type { ShareTarget } from '../../common/games/my-games';
import { showSocial } from './places';
import { socialPanel } from './social-panel';

/** Opens the ways to share a game over the Social page; without an answer, those to invite somebody. */
export async function shareGame(asked: Promise<ShareTarget>, name = ''): Promise<void> {
  const target = await asked.catch(() => null);
  showSocial();
  await socialPanel().share({
    gameId: target?.gameId ?? undefined,
    name: target?.name || name,
  });
}

/** Begins a post about a game, which the player finishes and sends. */
export function postAbout(name: string): void {
  showSocial();
  void socialPanel().postDraft(`I made a game called “${name}”! 🎮`);
}
