/*
 * Keeps playlists and their items in two tables and turns the rows into what the client shows. An
 * item is stored as a source, an id within that source and a title; channel, thumbnail, length and
 * availability are worked out on reading. `find` and `of` filter by owner, while the methods that
 * change an existing playlist take only its id, so callers get the playlist from `find` first. The
 * order lives in `place`, which `add` and `reorder` write and `itemsOf` sorts by.
 */
import type {
  Playlist,
  PlaylistItem,
  PlaylistSummary,
  WholePlaylist,
} from '../../../common/social/music';
import type { Account } from '../../accounts/accounts';
import type { Store } from '../../store';
import type { Desk } from '../desk';
import type { Who } from '../friends';
import { songOf } from './songs';

export type Playlists = ReturnType<typeof createPlaylists>;

type Source = PlaylistItem['source'];

interface ItemRow {
  id: number;
  source: Source;
  source_id: string;
  title: string;
}

/** Playlists of an account. Nobody else sees them. */
export function createPlaylists(store: Store, desk: Desk) {
  store.tables('playlists', [
    `create table playlists (
      id integer primary key,
      account integer not null references accounts on delete cascade,
      name text not null
    );
    create index playlists_account on playlists (account);
    create table playlist_items (
      id integer primary key,
      playlist integer not null references playlists on delete cascade,
      source text not null,
      source_id text not null,
      title text not null,
      place integer not null,
      unique (playlist, source, source_id)
    )`,
  ]);

  // Only the order of `place` matters, so the gaps that `take` leaves do no harm; `id` settles
  // equal places.
  const itemsOf = (playlist: number): ItemRow[] =>
    store.all<ItemRow>(
      'select id, source, source_id, title from playlist_items where playlist = ? order by place, id',
      playlist,
    );

  const playlists = {
    find: (owner: Who, id: number): Playlist | undefined =>
      store.get<Playlist>(
        'select id, name from playlists where id = ? and account = ?',
        id,
        owner.id,
      ),

    of: (owner: Who): PlaylistSummary[] =>
      store
        .all<Playlist>('select id, name from playlists where account = ? order by id', owner.id)
        .map((playlist) => {
          const items = itemsOf(playlist.id);
          // The picture is that of the first YouTube item. A list without one gets no `thumb` key
          // at all.
          const pictured = items.find(({ source }) => source === 'youtube');
          const thumb = pictured && thumbOf(pictured.source_id);
          return { ...playlist, count: items.length, ...(thumb && { thumb }) };
        }),

    /** With all that is in it. An own video that was deleted stays in the list, and says so. */
    whole(owner: Account, playlist: Playlist): WholePlaylist {
      const rows = itemsOf(playlist.id);
      // The owner's videos are fetched once for the whole list, and not at all when it holds only
      // YouTube items.
      const own = rows.some(({ source }) => source === 'vellumo')
        ? desk.media.ownVideos(owner)
        : [];
      const items = rows.map((row): PlaylistItem => {
        if (row.source === 'youtube') {
          const { channel } = songOf(row.source_id);
          return { ...row, channel, thumb_url: thumbOf(row.source_id) };
        }
        // `source_id` is a text column and video ids are numbers, so they are compared as strings;
        // a row that is found gets the number back below.
        const video = own.find(({ id }) => String(id) === row.source_id);
        if (!video) return { ...row, available: false };
        const { seconds, media } = video;
        return { ...row, source_id: video.id, duration_s: seconds, available: true, media };
      });
      return { playlist, items };
    },

    create: (owner: Who, name: string): Playlist => ({
      id: store.run('insert into playlists (account, name) values (?, ?)', owner.id, name).id,
      name,
    }),

    rename: (id: number, name: string): void =>
      void store.run('update playlists set name = ? where id = ?', name, id),

    // Its items need no delete of their own, as their table declares `on delete cascade`.
    remove: (id: number): void => void store.run('delete from playlists where id = ?', id),

    /** At its end; false when it is in there already. */
    add(id: number, source: Source, sourceId: string, title: string): boolean {
      // `max(place)` gives one row even for an empty playlist, where `coalesce` turns null into 0,
      // so the first item gets place 1. After places 1, 2 and 5 the next is 6. The unique key on
      // playlist, source and source id makes a repeat an ignored insert with no changes.
      const { changes } = store.run(
        `insert or ignore into playlist_items (playlist, source, source_id, title, place)
         select ?1, ?2, ?3, ?4, coalesce(max(place), 0) + 1 from playlist_items where playlist = ?1`,
        id,
        source,
        sourceId,
        title,
      );
      return changes > 0;
    },

    // Asks for the playlist as well as the item, so an item id from another playlist deletes
    // nothing.
    take: (id: number, item: number): void =>
      void store.run('delete from playlist_items where playlist = ? and id = ?', id, item),

    /** What `order` leaves out, as another window may just have added it, comes last. */
    reorder(id: number, order: readonly unknown[]): void {
      // Items 5, 7 and 9 with the order [9, 5] get 9 at 0, 5 at 1 and 7 at 2 + 1 = 3. Adding
      // `order.length` puts the left-out ones behind the named ones, in the sequence they had. Ids
      // match by strict equality, so "9" as a string counts as left out, and unknown ids are
      // passed over.
      const places = itemsOf(id).map((item, i) => {
        const at = order.indexOf(item.id);
        return { item: item.id, place: at < 0 ? order.length + i : at };
      });
      // One transaction, so that a failure half-way does not leave old and new places mixed.
      store.transaction(() => {
        for (const { item, place } of places) {
          store.run('update playlist_items set place = ? where id = ?', place, item);
        }
      });
    },
  };
  return playlists;
}

function thumbOf(id: string): string {
  return `https://i.ytimg.com/vi/${id}/mqdefault.jpg`;
}
