import {
  createReadStream,
  createWriteStream,
  existsSync,
  mkdirSync,
  readdirSync,
  rmSync,
  statSync,
} from 'node:fs';
import { rename, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import type { Account } from '../accounts/accounts';
import { randomCode } from '../random-code';
import { readOn } from '../read-on';
import type { Store } from '../store';
import { storeFiles } from '../store-files';

export interface Publication {
  engine: 'godot' | 'roblox';
  title: string;
  description: string;
  kind: 'single' | 'multiplayer';
  /** The page of a Roblox game; empty for the others. */
  robloxUrl: string;
}

/** A game that anyone with its link can play. */
export interface PublishedGame extends Publication {
  id: string;
  /** Its creator. */
  account: number;
  username: string;
  /** What it is in their My games; empty where nobody has told. */
  gameId: string;
  /** Counts up with each publish. */
  version: number;
  publishedAt: number;
}

export type Published = ReturnType<typeof createPublished>;

/** How much of a pack comes in one part. */
export const CHUNK = 1_572_864;

/** The longest pause in an upload, as when this server was away meanwhile. */
const UPLOAD_MS = 60 * 60_000;

const TABLES = [
  `create table published (
    -- The title lies there, since renaming a game changes it.
    id text primary key references published_games on delete cascade,
    version integer not null,
    engine text not null,
    description text not null,
    kind text not null,
    roblox_url text not null,
    published_at integer not null
  );
  -- What is being uploaded. The game plays as it was until all has arrived.
  create table publish_drafts (
    id text primary key,
    account integer not null references accounts on delete cascade,
    version integer not null,
    pack_bytes integer not null,
    game text not null
  )`,
];

/** As long as the code of a game's short link, so that both are one. */
const ID_LENGTH = 7;

const SELECT = `select published.id, published_games.account, username, title, game_id as gameId,
  version, engine, description, kind, roblox_url as robloxUrl, published_at as publishedAt
  from published join published_games on published_games.id = published.id
  join accounts on accounts.id = published_games.account`;

interface Draft {
  id: string;
  account: number;
  version: number;
  pack_bytes: number;
  game: string;
}

interface PublishedOptions {
  store: Store;
  /** For packs and pictures. */
  folder: string;
  /** Notes the game among those that others can build on, which hold its title. */
  listGame(creator: Account, id: string, title: string): void;
  now(): number;
}

/** The games that players have published, with the packs that play in the browser. */
export function createPublished({ store, folder, listGame, now }: PublishedOptions) {
  store.tables('published', TABLES);

  const file = (id: string, name: string) => join(folder, id, name);
  const draftOf = (account: Account, id: string, version: number) =>
    store.get<Draft>(
      'select * from publish_drafts where id = ? and account = ? and version = ?',
      id,
      account.id,
      version,
    );
  const find = (id: string) => store.get<PublishedGame>(`${SELECT} where published.id = ?`, id);

  /** Whoever waited too long asks again meanwhile: two at once would spoil the pack. */
  const finishing = new Map<string, Promise<PublishedGame | null>>();

  async function putTogether(
    account: Account,
    id: string,
    version: number,
  ): Promise<PublishedGame | null> {
    const draft = draftOf(account, id, version);
    if (!draft) {
      // Whoever missed the answer asks again.
      const game = find(id);
      return game?.account === account.id && game.version === version ? game : null;
    }
    const parts = Array.from({ length: Math.ceil(draft.pack_bytes / CHUNK) }, (_, part) =>
      join(file(id, `${version}`), String(part)),
    );
    if (parts.some((part, at) => sizeOf(part) !== partSize(draft.pack_bytes, at))) return null;
    const whole = file(id, `${version}.pck`);
    rmSync(whole, { force: true });
    for (const part of parts) {
      await pipeline(createReadStream(part), createWriteStream(whole, { flags: 'a' }));
    }
    const { title, ...game } = JSON.parse(draft.game) as Publication;
    const before = find(id)?.version ?? 0;
    storeFiles(store, {
      row: () => {
        listGame(account, id, title);
        store.run(
          `insert into published
           values (:id, :version, :engine, :description, :kind, :robloxUrl, :now)
           on conflict do update set version = :version, engine = :engine,
             description = :description, kind = :kind, roblox_url = :robloxUrl, published_at = :now`,
          { ...game, id, version, now: now() },
        );
        store.run('delete from publish_drafts where id = ?', id);
      },
      files: () => (parts.length > 0 ? [[whole]] : []),
      replaced: [file(id, `${version}`), file(id, `${before}.pck`)],
    });
    return find(id) ?? null;
  }

  /**
   * What is left of publishes that were killed: replaced packs, and parts whose rest nobody sends any
   * more. An empty folder stays, since no other game may get its link.
   */
  function removeLeftovers(): void {
    for (const id of existsSync(folder) ? readdirSync(folder) : []) {
      const draft = store.get<Draft>('select * from publish_drafts where id = ?', id);
      const kept = ['picture', `${find(id)?.version}.pck`];
      for (const name of readdirSync(join(folder, id))) {
        const isSent =
          name === `${draft?.version}` && now() - statSync(file(id, name)).mtimeMs < UPLOAD_MS;
        if (!isSent && !kept.includes(name)) rmSync(file(id, name), { recursive: true });
      }
    }
  }
  removeLeftovers();

  return {
    find,

    ofAccount: (account: Pick<Account, 'id'>) =>
      store.all<PublishedGame>(
        `${SELECT} where published_games.account = ? order by published_at desc`,
        account.id,
      ),

    /** By title, the newest first, of those that `isShown`. */
    search: (words: string, most: number, isShown: (game: PublishedGame) => boolean) =>
      readOn(
        most,
        (limit, skip) =>
          store.all<PublishedGame>(
            `${SELECT} where instr(lower(title), lower(:words))
             order by published_at desc, published.id limit :limit offset :skip`,
            { words, limit, skip },
          ),
        isShown,
      ),

    /** Takes all games of an account down, with their files. */
    removeAll(account: Pick<Account, 'id'>): void {
      const ids = store.all<{ id: string }>(
        `select id from published_games where account = :id
         union select id from publish_drafts where account = :id`,
        { id: account.id },
      );
      store.run('delete from published_games where account = ?', account.id);
      for (const { id } of ids) rmSync(join(folder, id), { recursive: true, force: true });
    },

    /** Begins an upload. `oldId` names the game to update, or an upload that never ended, where it is this player's. */
    begin(
      account: Account,
      game: Publication,
      { oldId, packBytes }: { oldId: string; packBytes: number },
    ): { id: string; version: number; updated: boolean } {
      const old = find(oldId);
      const updated = old?.account === account.id;
      const draft = store.get<Draft>('select * from publish_drafts where id = ?', oldId);
      const isOwn = updated || (!old && draft?.account === account.id);
      const id = isOwn ? oldId : newId((taken) => existsSync(join(folder, taken)));
      const earlier = isOwn ? draft : undefined;
      if (earlier) rmSync(file(id, `${earlier.version}`), { recursive: true, force: true });
      const version = Math.max(earlier?.version ?? 0, updated ? old.version : 0) + 1;
      mkdirSync(file(id, `${version}`), { recursive: true });
      store.run(
        `insert or replace into publish_drafts values (:id, :account, :version, :packBytes, :game)`,
        { id, account: account.id, version, packBytes, game: JSON.stringify(game) },
      );
      return { id, version, updated };
    },

    /** False when no such part of such an upload is waited for. */
    async addPart(
      account: Account,
      upload: { id: string; version: number; part: number },
      bytes: Uint8Array,
    ): Promise<boolean> {
      const draft = draftOf(account, upload.id, upload.version);
      if (!draft || bytes.length !== partSize(draft.pack_bytes, upload.part)) return false;
      await writeFile(join(file(upload.id, `${upload.version}`), String(upload.part)), bytes);
      return true;
    },

    async setPicture(account: Account, id: string, bytes: Uint8Array): Promise<boolean> {
      const draft = store.get(
        'select 1 from publish_drafts where id = ? and account = ?',
        id,
        account.id,
      );
      if (!draft && find(id)?.account !== account.id) return false;
      await writeFile(file(id, 'picture.new'), bytes, { flush: true });
      await rename(file(id, 'picture.new'), file(id, 'picture'));
      return true;
    },

    /** From now on the game plays as it was uploaded; null when something of it is missing. */
    finish(account: Account, id: string, version: number): Promise<PublishedGame | null> {
      const key = `${account.id}/${id}/${version}`;
      const running =
        finishing.get(key) ??
        putTogether(account, id, version).finally(() => finishing.delete(key));
      finishing.set(key, running);
      return running;
    },

    packFile: ({ id, version }: PublishedGame) => file(id, `${version}.pck`),
    pictureFile: ({ id }: PublishedGame) => file(id, 'picture'),
  };
}

function newId(isTaken: (id: string) => boolean): string {
  const id = randomCode(ID_LENGTH);
  return isTaken(id) ? newId(isTaken) : id;
}

/** The bytes of part `at` of a pack; 0 when it has no such part. */
function partSize(packBytes: number, at: number): number {
  return at < 0 ? 0 : Math.max(0, Math.min(CHUNK, packBytes - at * CHUNK));
}

function sizeOf(file: string): number {
  return statSync(file, { throwIfNoEntry: false })?.size ?? -1;
}
