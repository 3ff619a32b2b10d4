import { mkdirSync, rmSync, statSync } from 'node:fs';
import { dirname } from 'node:path';
import sqlite, { type Database, type Statement } from 'node-sqlite3-wasm';

export type Value = string | number | boolean | null | Uint8Array;
/** For the `?` of a statement, in their order; or one record for its `:name`s. */
type Values = Value[] | [Record<string, Value>];

/**
 * Everything that the server remembers. A statement is prepared at its first use and kept, so its text
 * must stay the same from call to call: what changes goes in as a value, never into the text. A list
 * goes in as JSON, for `id in (select value from json_each(?))`.
 */
export interface Store {
  all<Row>(sql: string, ...values: Values): Row[];
  /** The first row. All are read, so a statement that finds many says `limit 1`. */
  get<Row>(sql: string, ...values: Values): Row | undefined;
  run(sql: string, ...values: Values): { changes: number; id: number };
  /** All of it happens, or after an error nothing. It cannot wait for anything; one may hold another. */
  transaction<Result>(work: () => Result): Result;
  /**
   * Makes the tables of one area. A step that has been released never changes: what is new comes as
   * one more step at the end, which a store that already stands gets at its next start.
   */
  tables(area: string, steps: string[]): void;
  /** What was deleted stands in the log of changes until this has been called. */
  clearLog(): void;
  close(): void;
}

const MOST_REWRITTEN = 300 * 1024 * 1024;

/** Opens the store in a file, which no other process may have open. */
export function openStore(file: string): Store {
  mkdirSync(dirname(file), { recursive: true });
  // A process that was killed leaves its lock behind.
  rmSync(`${file}.lock`, { recursive: true, force: true });
  const db = new sqlite.Database(file);
  // Written to a log first, the store stays whole through a power cut. Each change waits for the disk, since
  // whoever was answered counts on it. What is deleted is overwritten: players were told that it is gone.
  db.exec(`
    pragma secure_delete = on;
    pragma locking_mode = exclusive;
    pragma journal_mode = wal;
    pragma synchronous = full;
    create table if not exists areas (name text primary key, steps integer not null);
  `);
  clearOld(db, file);
  return storeOf(db);
}

/** Once: what was deleted before deleted things were overwritten. */
function clearOld(db: Database, file: string): void {
  const { user_version: version } = db.get('pragma user_version') as { user_version: number };
  // It is rewritten in memory.
  if (version > 0 || statSync(file).size > MOST_REWRITTEN) return;
  try {
    db.exec('vacuum; pragma user_version = 1');
  } catch {
    // A full disk, for one. The next start tries it again.
  }
}

function storeOf(db: Database): Store {
  const statements = new Map<string, Statement>();

  function prepared<Result>(sql: string, use: (statement: Statement) => Result): Result {
    const statement = statements.get(sql) ?? db.prepare(sql);
    statements.set(sql, statement);
    try {
      return use(statement);
    } catch (error) {
      // It would report the same error once more at its next use.
      statements.delete(sql);
      finalize(statement);
      throw error;
    }
  }

  const store: Store = {
    all: <Row>(sql: string, ...values: Values) =>
      prepared(sql, (statement) => statement.all(bound(values)) as Row[]),

    // Read to the end: a statement that still has rows keeps the log from being cleared.
    get: <Row>(sql: string, ...values: Values) => store.all<Row>(sql, ...values)[0],

    run: (sql, ...values) =>
      prepared(sql, (statement) => {
        const { changes, lastInsertRowid } = statement.run(bound(values));
        return { changes, id: Number(lastInsertRowid) };
      }),

    transaction(work) {
      db.exec('savepoint work');
      try {
        const result = work();
        if (result instanceof Promise) throw new Error('A transaction cannot wait.');
        db.exec('release work');
        return result;
      } catch (error) {
        // A full disk, for one, has already taken everything back.
        if (db.inTransaction) db.exec('rollback to work; release work');
        throw error;
      }
    },

    tables(area, steps) {
      const known = store.get<{ steps: number }>('select steps from areas where name = ?', area);
      const missing = steps.slice(known?.steps ?? 0);
      if (missing.length === 0) return;
      // What a power cut takes of them is made again, so a first start need not wait for each.
      db.exec('pragma synchronous = normal');
      store.transaction(() => {
        for (const step of missing) db.exec(step);
        store.run('insert or replace into areas values (?, ?)', area, steps.length);
      });
      db.exec('pragma synchronous = full');
    },

    clearLog: () => db.exec('pragma wal_checkpoint(truncate)'),

    close() {
      for (const statement of statements.values()) finalize(statement);
      statements.clear();
      if (db.isOpen) db.close();
    },
  };
  return store;
}

function bound(values: Values) {
  const [first] = values;
  if (first === null || typeof first !== 'object' || first instanceof Uint8Array) {
    return values as Value[];
  }
  return Object.fromEntries(Object.entries(first).map(([name, value]) => [`:${name}`, value]));
}

function finalize(statement: Statement): void {
  try {
    statement.finalize();
  } catch {
    // It only repeats the statement's last error.
  }
}
