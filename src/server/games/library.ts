/*
 * Stores players' games in two tables: a short row for the list, and the large contents beside it.
 * Saving and removing change both in one transaction, and finding a game needs both. The account
 * is part of every key and query, so two players can use the same game id without touching each
 * other's game. The time of a save moves forward with each one, even if the clock does not.
 */
import type { Account } from '../accounts/accounts';
import type { Store } from '../store';

/** Everything of a game that its player's other devices need. */
interface SavedGame {
  engine: string;
  name: string;
  summary: string;
  files: Record<string, string>;
  /** Bytes in Base64. */
  binaryAssets: Record<string, string>;
  /**
   * Any JSON value, given back as it was saved; undefined comes back as null.
   */
  memory: unknown;
}

export type Library = ReturnType<typeof createLibrary>;

const TABLES = [
  `create table games (
    account integer not null references accounts on delete cascade,
    id text not null,
    engine text not null,
    name text not null,
    summary text not null,
    updated_at integer not null,
    primary key (account, id)
  );
  -- Apart, so that the list of a player's games is read without them.
  create table game_contents (
    account integer not null,
    id text not null,
    files text not null,
    binary_assets text not null,
    memory text not null,
    primary key (account, id),
    foreign key (account, id) references games on delete cascade
  )`,
];

/** A picture that an AI made on the phone: a computer that has it does not send it again. */
const GENERATED = 'assets/generated/';

/**
 * Saving reads only updated_at through this type, so the other fields are not there in that one
 * row.
 */
interface Row {
  id: string;
  engine: string;
  name: string;
  summary: string;
  updated_at: number;
}

/** The games that players have saved to their accounts. */
export function createLibrary(store: Store, now: () => number) {
  store.tables('games', TABLES);

  // Still JSON texts: find parses all three, while save needs only the assets.
  const contents = (account: Account, id: string) =>
    store.get<{ files: string; binary_assets: string; memory: string }>(
      'select files, binary_assets, memory from game_contents where account = ? and id = ?',
      account.id,
      id,
    );

  return {
    // These are the columns as they are, so the time is updated_at here but updatedAt in what find
    // returns.
    list: (account: Account) =>
      store.all<Row>(
        `select id, engine, name, summary, updated_at from games where account = ?
         order by updated_at desc`,
        account.id,
      ),

    find(account: Account, id: string): (SavedGame & { updatedAt: number }) | null {
      const row = store.get<Row>(
        'select * from games where account = ? and id = ?',
        account.id,
        id,
      );
      const rest = row && contents(account, id);
      if (!row || !rest) return null;
      return {
        engine: row.engine,
        name: row.name,
        summary: row.summary,
        updatedAt: row.updated_at,
        files: JSON.parse(rest.files),
        binaryAssets: JSON.parse(rest.binary_assets),
        memory: JSON.parse(rest.memory),
      };
    },

    /** Answers when it was saved; no two states of a game have the same time. */
    save(account: Account, id: string, game: SavedGame): number {
      // The old time and assets are read in the same transaction as the writes that build on them,
      // so a failure cannot leave a new time beside old contents.
      return store.transaction(() => {
        const { engine, name, summary, files, binaryAssets, memory } = game;
        const old = store.get<Row>(
          'select updated_at from games where account = ? and id = ?',
          account.id,
          id,
        );
        // Generated pictures that are already stored stay, even when this save leaves them out;
        // all other assets are replaced. With generated/cat.png and icon.png stored under assets
        // and only hero.png sent, cat.png and hero.png remain. For the same path the new one wins,
        // because it is spread last.
        const assets = { ...generatedIn(contents(account, id)?.binary_assets), ...binaryAssets };
        // If the last save was at 5000 and the clock says 4990, this one gets 5001; at 6000 it
        // gets 6000.
        const updatedAt = Math.max(now(), (old?.updated_at ?? 0) + 1);
        // This row has to come before the contents, whose foreign key points to it.
        store.run(
          `insert into games values (:account, :id, :engine, :name, :summary, :updatedAt)
           on conflict do update set engine = :engine, name = :name, summary = :summary,
             updated_at = :updatedAt`,
          { account: account.id, id, engine, name, summary, updatedAt },
        );
        // The whole row is replaced, so a file missing from this save is gone. Memory falls back
        // to null because undefined has no JSON text and the column must not be null.
        store.run(
          'insert or replace into game_contents values (:account, :id, :files, :assets, :memory)',
          {
            account: account.id,
            id,
            files: JSON.stringify(files),
            assets: JSON.stringify(assets),
            memory: JSON.stringify(memory ?? null),
          },
        );
        return updatedAt;
      });
    },

    /** A new name is no new state: nobody has to fetch the game for it. */
    rename: (account: Account, id: string, name: string): number =>
      store.run('update games set name = ? where account = ? and id = ?', name, account.id, id)
        .changes,

    remove(account: Account, id: string): boolean {
      return store.transaction(() => {
        // Contents go first, as they refer to the games row. Only the second delete decides
        // whether there was a game.
        store.run('delete from game_contents where account = ? and id = ?', account.id, id);
        const { changes } = store.run(
          'delete from games where account = ? and id = ?',
          account.id,
          id,
        );
        return changes > 0;
      });
    },
  };
}

/**
 * A first save has no stored assets, and undefined then counts as an empty record.
 */
function generatedIn(assets: string | undefined): Record<string, string> {
  const entries = Object.entries<string>(JSON.parse(assets ?? '{}'));
  return Object.fromEntries(entries.filter(([path]) => path.startsWith(GENERATED)));
}
