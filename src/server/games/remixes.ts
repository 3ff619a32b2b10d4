import { randomBytes } from 'node:crypto';
import type { Account } from '../accounts/accounts';
import type { Store } from '../store';

/** What a creator's game is made of, for those who build on it. */
interface RemixSource {
  name: string;
  engine: string;
  files: Record<string, string>;
  /** Its pictures, sounds and 3D models, in Base64. */
  binary_assets: Record<string, string>;
}

export interface Credit {
  username: string;
  title: string;
}

export type Remixes = ReturnType<typeof createRemixes>;

const TABLES = [
  `create table published_games (
    id text primary key,
    account integer not null references accounts on delete cascade,
    -- The creator's own name for it, in My games.
    game_id text not null,
    title text not null
  );
  create table remix_sources (
    published text primary key references published_games on delete cascade,
    name text not null,
    engine text not null,
    files text not null
  );
  create table remix_off (
    account integer not null references accounts on delete cascade,
    game_id text not null,
    primary key (account, game_id)
  );
  create table remix_credits (
    account integer not null references accounts on delete cascade,
    game_id text not null,
    username text not null,
    title text not null,
    primary key (account, game_id)
  )`,
  // Games from Roblox were sent, too: whole places, with the number of their maker's account there.
  `delete from remix_sources where files like '%"vellumo-import.json":%'`,
  `alter table remix_sources add column binary_assets text not null default '{}'`,
];

interface Published {
  id: string;
  account: number;
  game_id: string;
  title: string;
  username: string;
}

/**
 * Building on each other's published games. `mayPlay`: who may have to do with whose games, which is
 * decided elsewhere.
 */
export function createRemixes(
  store: Store,
  mayPlay: (player: Account, creator: Account) => boolean,
) {
  store.tables('remixes', TABLES);

  const published = (id: string) =>
    store.get<Published>(
      `select published_games.*, username from published_games
       join accounts on accounts.id = account where published_games.id = ?`,
      id,
    );
  const isOff = (account: number, gameId: string) =>
    store.get('select 1 from remix_off where account = ? and game_id = ?', account, gameId) !==
    undefined;

  /** The published game, when this player may build on it. */
  const open = (player: Account, id: string): Published | null => {
    const game = published(id);
    if (!game || isOff(game.account, game.game_id)) return null;
    const creator = { id: game.account, username: game.username };
    const isThere = store.get('select 1 from remix_sources where published = ?', id);
    return isThere && mayPlay(player, creator) ? game : null;
  };

  return {
    /** Notes that a game of My games can be played by others; publishing it again changes its title. */
    publish(creator: Account, id: string, gameId: string, title: string): void {
      store.run(
        `insert into published_games values (:id, :account, :gameId, :title)
         on conflict do update set title = :title where account = :account`,
        { id, account: creator.id, gameId, title },
      );
    },

    /** Answers how many published games got the new name. */
    rename: (creator: Account, gameId: string, title: string): number =>
      store.run(
        'update published_games set title = ? where account = ? and game_id = ?',
        title,
        creator.id,
        gameId,
      ).changes,

    mayBuildOn: (player: Account, id: string): boolean => open(player, id) !== null,

    /**
     * Keeps what a published game is made of, and which one of My games it is: only now that is told.
     * False when the published game is not this player's.
     */
    keepSource(
      creator: Account,
      id: string,
      gameId: string,
      { name, engine, files, binary_assets }: RemixSource,
    ): boolean {
      if (published(id)?.account !== creator.id) return false;
      store.run('update published_games set game_id = ? where id = ?', gameId, id);
      store.run(
        'insert or replace into remix_sources values (:id, :name, :engine, :files, :assets)',
        {
          id,
          name,
          engine,
          files: JSON.stringify(files),
          assets: JSON.stringify(binary_assets),
        },
      );
      return true;
    },

    switchOff(creator: Account, gameId: string, off: boolean): void {
      store.run(
        off
          ? 'insert or ignore into remix_off values (?, ?)'
          : 'delete from remix_off where account = ? and game_id = ?',
        creator.id,
        gameId,
      );
    },

    /** What a player's list shows: whom copies credit, and which games nobody may build on. */
    mine(player: Account): { credits: Record<string, Credit>; off: string[] } {
      const credits = store.all<Credit & { game_id: string }>(
        'select game_id, username, title from remix_credits where account = ?',
        player.id,
      );
      const off = store.all<{ game_id: string }>(
        'select game_id from remix_off where account = ?',
        player.id,
      );
      return {
        credits: Object.fromEntries(
          credits.map(({ game_id, username, title }) => [game_id, { username, title }]),
        ),
        off: off.map(({ game_id }) => game_id),
      };
    },

    /** Makes a copy of the player's own, with the creator's credit; null when that may not be. */
    copy(
      player: Account,
      id: string,
      wantedId: string,
    ): (RemixSource & { id: string; credit: Credit }) | null {
      const game = open(player, id);
      const source = store.get<Record<keyof RemixSource, string>>(
        'select name, engine, files, binary_assets from remix_sources where published = ?',
        id,
      );
      if (!game || !source) return null;
      const taken = store.get(
        'select 1 from remix_credits where account = ? and game_id = ?',
        player.id,
        wantedId,
      );
      const copyId = taken ? `pcr${randomBytes(8).toString('hex')}` : wantedId;
      const credit = { username: game.username, title: game.title };
      store.run(
        'insert into remix_credits values (?, ?, ?, ?)',
        player.id,
        copyId,
        credit.username,
        credit.title,
      );
      const { name, engine } = source;
      const [files, binary_assets] = [source.files, source.binary_assets].map((json) =>
        JSON.parse(json),
      );
      return { id: copyId, name, engine, files, binary_assets, credit };
    },
  };
}
