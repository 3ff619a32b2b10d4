import { existsSync } from 'node:fs';
import { portalLink } from '../../common/sites';
import type { GameSummary } from '../../common/social/feed';
import type { Playing, SocialGame } from '../../common/social/games';
import type { GameBadge } from '../../common/social/people';
import type { Account } from '../accounts/accounts';
import type { Published, PublishedGame } from '../games/published';
import { type Refusal, refuse } from '../http';
import type { Store } from '../store';
import type { Desk } from './desk';
import type { Who } from './friends';
import type { May } from './may';
import type { People } from './persons';
import type { Tags } from './tags';

/**
 * Published games in the social part.
 *
 *   games.summary(game)         // for a post or message that shares it: GameSummary
 *   games.card(viewer, game)    // with plays, reactions, maker and helpers: SocialGame
 *   games.find(viewer, id)      // the game itself, unless its maker is behind a block
 */
export type Games = ReturnType<typeof createGames>;

const ONLY_MAKER = refuse(403, 'Only who made that game can share it.');
const DAY_MS = 24 * 60 * 60_000;
/** The page tells when a game is opened, and nothing tells when it is closed. */
const PLAYING_MS = 45 * 60_000;

interface Services {
  store: Store;
  published: Published;
  people: People;
  may: May;
  tags: Tags;
  desk: Desk;
  now(): number;
}

export function createGames({ store, published, people, may, tags, desk, now }: Services) {
  store.tables('game_plays', [
    `create table game_plays (
      game text not null references published_games on delete cascade,
      account integer not null references accounts on delete cascade,
      day integer not null,
      primary key (game, account, day)
    ) without rowid`,
  ]);
  const playing = new Map<number, { game: string; at: number }>();

  /** Where it plays: all published games do so on the web, but those that live on Roblox. */
  const badges = ({ id, engine, robloxUrl }: PublishedGame): GameBadge[] => [
    engine === 'roblox'
      ? { kind: 'roblox', url: robloxUrl }
      : { kind: 'web', url: portalLink(`/play/${id}`) },
  ];

  const summary = (game: PublishedGame): GameSummary => ({
    id: game.id,
    title: game.title,
    description: game.description,
    badges: badges(game),
    ...(existsSync(published.pictureFile(game)) && {
      thumb: `/g/${game.id}/thumb?v=${game.version}`,
    }),
  });

  /** By others than its maker, each once a day. */
  const plays = ({ id, account }: PublishedGame): number =>
    store.get<{ count: number }>(
      'select count(*) as count from game_plays where game = ? and account <> ?',
      id,
      account,
    )!.count;

  const find = (viewer: Who, id: string): PublishedGame | undefined => {
    const game = published.find(id);
    return game && may.seePerson(viewer, { id: game.account }) ? game : undefined;
  };

  return {
    find,
    summary,
    plays,

    /** A game that somebody wants to show to others, or why not; `none` where there is no such game. */
    toShow(account: Account, id: string, none: Refusal): PublishedGame | Refusal {
      const game = find(account, id);
      if (!game) return none;
      return may.postGame(account, { id: game.account }) ? game : ONLY_MAKER;
    },

    card(viewer: Account, game: PublishedGame): SocialGame {
      const maker = { id: game.account, username: game.username };
      const helpers = tags.shown('game', game.id);
      const saved = desk.saved.savedAs(viewer, 'game', game.id);
      const known = helpers.filter((helper) => may.seeMaker(viewer, helper));
      return {
        ...summary(game),
        plays: plays(game),
        ...desk.feed.reactionsTo(viewer, game.id),
        ...(may.seeMaker(viewer, maker) && { by: people.summary(viewer, maker) }),
        with: people.list(viewer, known),
        with_more: helpers.length - known.length,
        with_me: helpers.some(({ id }) => id === viewer.id),
        ...(may.isOpen(viewer) && { saved: saved !== undefined, folder_id: saved?.folder ?? null }),
      };
    },

    notePlay(player: Who, game: PublishedGame): void {
      playing.set(player.id, { game: game.id, at: now() });
      const day = Math.floor(now() / DAY_MS);
      store.run('insert or ignore into game_plays values (?, ?, ?)', game.id, player.id, day);
    },

    /** What somebody plays now, where this viewer may see that. */
    playingOf(viewer: Who, player: Who): Playing | undefined {
      const latest = playing.get(player.id);
      const isNow = latest && latest.at > now() - PLAYING_MS && people.isOnline(player);
      const game = isNow && may.seePlaying(viewer, player) && published.find(latest.game);
      return game && may.findGame(viewer, { id: game.account })
        ? { game_id: game.id, title: game.title, play_url: badges(game)[0]?.url ?? '' }
        : undefined;
    },
  };
}
