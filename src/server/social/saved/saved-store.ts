/*
 * Stores which posts and games an account saved, and the folders it sorts them into. Items are
 * addressed by account, kind and id, so the same id may stand once as a post and once as a game. A
 * folder is looked up for its account first, and the row found is then passed on to be renamed or
 * removed. Limits, and whether the thing exists, are for the caller to check.
 */
import type { SavedKind } from '../../../common/social/saved';
import type { Store } from '../../store';
import type { Who } from '../friends';

export interface SavedRow {
  /**
   * The id of the post or game, not the number of the row.
   */
  id: string;
  /**
   * Null while the item is in no folder.
   */
  folder: number | null;
}

interface FolderRow {
  id: number;
  name: string;
}

/**
 * `nr` grows with each insert and so gives the order of saving. Deleting a folder sets `folder` to
 * null in its items, which is why they survive it.
 */
const TABLES = [
  `create table saved_folders (
    id integer primary key autoincrement,
    account integer not null references accounts on delete cascade,
    name text not null
  );
  create index saved_folders_account on saved_folders (account);
  create table saved_items (
    nr integer primary key autoincrement,
    account integer not null references accounts on delete cascade,
    kind text not null,
    id text not null,
    folder integer references saved_folders on delete set null,
    unique (account, kind, id)
  );
  create index saved_items_folder on saved_items (folder)`,
];

/** What players keep for themselves, and how they sort it. */
export function createSaved(store: Store) {
  store.tables('saved', TABLES);

  return {
    find: ({ id: account }: Who, kind: SavedKind, id: string): SavedRow | undefined =>
      store.get<SavedRow>(
        'select id, folder from saved_items where account = ? and kind = ? and id = ?',
        account,
        kind,
        id,
      ),
    /** What was saved last comes first. */
    list: ({ id }: Who, kind: SavedKind): SavedRow[] =>
      store.all<SavedRow>(
        'select id, folder from saved_items where account = ? and kind = ? order by nr desc',
        id,
        kind,
      ),
    // A repeat is ignored, so the item keeps its place in the list and its folder.
    add: ({ id: account }: Who, kind: SavedKind, id: string): void =>
      void store.run(
        'insert or ignore into saved_items (account, kind, id) values (?, ?, ?)',
        account,
        kind,
        id,
      ),
    remove: ({ id: account }: Who, kind: SavedKind, id: string): void =>
      void store.run(
        'delete from saved_items where account = ? and kind = ? and id = ?',
        account,
        kind,
        id,
      ),
    // Does not check whose folder it is: pass only an id that was found for this account.
    move: ({ id: account }: Who, kind: SavedKind, id: string, folder: number | null): void =>
      void store.run(
        'update saved_items set folder = ? where account = ? and kind = ? and id = ?',
        folder,
        account,
        kind,
        id,
      ),

    folders: ({ id }: Who): FolderRow[] =>
      store.all<FolderRow>('select id, name from saved_folders where account = ? order by id', id),
    // Takes the id as it was sent. Text that is no number becomes 0, which finds nothing, as the
    // ids count up from 1.
    folder: ({ id: account }: Who, id: unknown): FolderRow | undefined =>
      store.get<FolderRow>(
        'select id, name from saved_folders where account = ? and id = ?',
        account,
        Number(id) || 0,
      ),
    makeFolder: ({ id }: Who, name: string): number =>
      store.run('insert into saved_folders (account, name) values (?, ?)', id, name).id,
    rename: ({ id }: FolderRow, name: string): void =>
      void store.run('update saved_folders set name = ? where id = ?', name, id),
    /** What is in it stays saved. */
    removeFolder: ({ id }: FolderRow): void =>
      void store.run('delete from saved_folders where id = ?', id),
  };
}
