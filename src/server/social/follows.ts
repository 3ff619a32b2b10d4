/*
 * Stores two kinds of follows, of a maker and of a single game, in two tables that are independent
 * of each other. One call switches a follow on or off, and repeating it changes nothing. Who is
 * followed can be listed for the follower, while makers and games only get a number.
 */
import type { Account } from '../accounts/accounts';
import type { Store } from '../store';
import type { Who } from './friends';

/** Whose new games, and which games, somebody wants to hear of. Nobody sees who follows. */
export function createFollows(store: Store) {
  // The primary keys begin with `account`, which serves the lists of one follower; the extra
  // indexes serve the counts from the other side. Rows go with the account, maker or game they
  // name.
  store.tables('follows', [
    `create table follows (
      account integer not null references accounts on delete cascade,
      maker integer not null references accounts on delete cascade,
      primary key (account, maker)
    ) without rowid;
    create index follows_maker on follows (maker);
    create table game_follows (
      account integer not null references accounts on delete cascade,
      game text not null references published_games on delete cascade,
      primary key (account, game)
    ) without rowid;
    create index game_follows_game on game_follows (game)`,
  ]);

  // The query must name its column `count`. An aggregate without grouping gives one row even when
  // nothing matches, so the result is 0 and never undefined.
  const count = (sql: string, id: string | number): number =>
    store.get<{ count: number }>(sql, id)!.count;

  return {
    follows: (account: Who, maker: Who): boolean =>
      store.get('select 1 from follows where account = ? and maker = ?', account.id, maker.id) !==
      undefined,
    // Both statements take the account first and the maker second, so one pair of arguments fits
    // either.
    follow: (account: Who, maker: Who, on: boolean): void =>
      void store.run(
        on
          ? 'insert or ignore into follows values (?, ?)'
          : 'delete from follows where account = ? and maker = ?',
        account.id,
        maker.id,
      ),
    // Only `id` and `username` are filled in, whatever else `Account` has.
    makers: ({ id }: Who): Account[] =>
      store.all(
        `select id, username from follows join accounts on id = maker
         where account = ? order by username`,
        id,
      ),
    followers: ({ id }: Who): number =>
      count('select count(*) as count from follows where maker = ?', id),

    followsGame: (account: Who, game: string): boolean =>
      store.get('select 1 from game_follows where account = ? and game = ?', account.id, game) !==
      undefined,
    followGame: (account: Who, game: string, on: boolean): void =>
      void store.run(
        on
          ? 'insert or ignore into game_follows values (?, ?)'
          : 'delete from game_follows where account = ? and game = ?',
        account.id,
        game,
      ),
    // In no promised order, unlike `makers`.
    games: ({ id }: Who): string[] =>
      store
        .all<{ game: string }>('select game from game_follows where account = ?', id)
        .map(({ game }) => game),
    gameFollowers: (game: string): number =>
      count('select count(*) as count from game_follows where game = ?', game),
  };
}
