import type { Post } from '../../../common/social/feed';
import type { GameBadge } from '../../../common/social/people';

/** Where a game plays: in the browser if it can. */
export function playUrl(game: { badges?: GameBadge[] } | null | undefined): string | null {
  const online = game?.badges?.filter(({ url }) => url) ?? [];
  return (online.find(({ kind }) => kind === 'web') ?? online[0])?.url ?? null;
}

/** The newest post of each game that can be played. */
export function latestGames(posts: Post[], max = 12): Post[] {
  const latest = new Map<string, Post>();
  for (const post of posts) {
    if (latest.size === (max || 12)) break;
    const { game } = post;
    if (game?.id && playUrl(game) && !latest.has(game.id)) latest.set(game.id, post);
  }
  return [...latest.values()];
}
