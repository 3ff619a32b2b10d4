/*
 * Serves the albums on a profile: listing them, opening one, and letting the owner create, rename,
 * fill and delete them. An album is a row of its own, and a picture belongs to it through the
 * `album` column of its media row, so counts and covers are worked out afresh for an answer.
 * `picturesIn` does not ask whether the viewer may see anything; the routes settle that before
 * they call it. Changes to an existing album go through `own`, which looks it up and compares its
 * owner with the account.
 */
import { ALBUM_NAME_MAX, type Album } from '../../../common/social/media';
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, type Refusal, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY, type Social } from '../core';
import type { MediaRecords } from './media-records';
import type { MediaRow } from './media-store';
import { isHeld, NOT_ALLOWED, ownIn } from './upload-routes';

const NO_ALBUM = refuse(404, 'That album is not there any more.');

interface AlbumRow {
  id: number;
  account: number;
  name: string;
}

/** Pictures that somebody keeps together on their profile, for friends. */
export function albumRoutes(social: Social, records: MediaRecords): SocialRoutes {
  const { accounts, store, people, may, texts } = social;
  const { media } = records;

  const picturesIn = (viewer: Account, { id }: AlbumRow) => {
    const ids = store.all<{ id: number }>('select id from media where album = ? order by id', id);
    return media.list(ids.map((each) => each.id)).map((row) => records.record(viewer, row));
  };
  const albumOf = (viewer: Account, row: AlbumRow): Album => {
    const pictures = picturesIn(viewer, row);
    // Pictures come in order of id, so the last is the newest upload, whichever was put in last.
    // With pictures 4, 7 and 9 the cover is 9; an empty album gets no `cover` key.
    const cover = pictures.at(-1);
    return { id: row.id, name: row.name, count: pictures.length, ...(cover && { cover }) };
  };
  // Takes whatever the address holds: 'abc' becomes NaN and then 0, an id that autoincrement does
  // not hand out, so nothing is found.
  const find = (id: unknown): AlbumRow | undefined =>
    store.get<AlbumRow>('select * from albums where id = ?', Number(id) || 0);

  /** A route that changes an album of the account's own. */
  const own = <Reply>(
    answer: (album: AlbumRow, account: Account, request: ApiRequest) => NoInfer<Answer<Reply>>,
  ) =>
    accounts.signedIn<Reply>((request, account) => {
      const album = find(request.params.id);
      return album?.account === account.id ? answer(album, account, request) : NO_ALBUM;
    });

  /** The name, or what is wrong with it. */
  function nameIn(account: Account, body: Record<string, unknown>): string | Refusal {
    // Runs of white space shrink to one space before the length is measured, so '  My   pets '
    // counts as the 7 characters of 'My pets'.
    const name = text(body.name).replace(/\s+/g, ' ').trim();
    if (!name) return refuse(400, 'Give the album a name.');
    if (name.length > ALBUM_NAME_MAX) return refuse(400, 'That is too long.');
    const problem = texts.problem(account, name);
    return problem ? refuse(400, problem, { code: 'filtered' }) : name;
  }

  return {
    'GET /social/albums/:user': accounts.signedIn(({ params }, account) => {
      const owner = people.find(account, params.user!);
      if (!owner) return NOBODY;
      // `hidden` tells albums that this viewer may not see from a profile that has none.
      if (!may.seeMedia(account, owner)) return ok({ hidden: true, albums: [], can_add: false });
      const rows = store.all<AlbumRow>(
        'select * from albums where account = ? order by id',
        owner.id,
      );
      return ok({
        hidden: false,
        albums: rows.map((row) => albumOf(account, row)),
        can_add: owner.id === account.id,
      });
    }),

    'GET /social/albums/:user/:id': accounts.signedIn(({ params }, account) => {
      if (!may.useMedia(account)) return NOT_ALLOWED;
      const owner = people.find(account, params.user!);
      const album = find(params.id);
      // The album must belong to the user named in the address, not just exist. A wrong pair gets
      // the same answer as an album that is gone.
      const isThere = owner && album?.account === owner.id && may.seeMedia(account, owner);
      if (!isThere) return NO_ALBUM;
      const mine = owner.id === account.id;
      return ok({
        album: albumOf(account, album),
        photos: picturesIn(account, album),
        mine,
        can_add: mine,
      });
    }),

    'POST /social/albums': accounts.signedIn(({ body }, account) => {
      if (!may.useMedia(account)) return NOT_ALLOWED;
      const name = nameIn(account, body);
      if (typeof name !== 'string') return name;
      const { id } = store.run(
        'insert into albums (account, name) values (?, ?)',
        account.id,
        name,
      );
      return ok({ album: albumOf(account, find(id)!) });
    }),

    'POST /social/albums/:id/rename': own((album, account, { body }) => {
      const name = nameIn(account, body);
      if (typeof name !== 'string') return name;
      store.run('update albums set name = ? where id = ?', name, album.id);
      return ok({ album: albumOf(account, find(album.id)!) });
    }),

    'POST /social/albums/:id/add': own((album, account, { body }) => {
      if (!may.useMedia(account)) return NOT_ALLOWED;
      // Pictures already in this album pass too, so a request repeated after a lost answer
      // succeeds.
      const isThere = (row: MediaRow) => isHeld(row) || row.album === album.id;
      const ids = ownIn(records, account, body.ids, isThere);
      if (!ids) return refuse(400, 'Those pictures are not there any more. Pick them again.');
      for (const id of ids) media.placeInAlbum(id, album.id);
      return ok({});
    }),

    'POST /social/albums/:id/delete': own((album, account) => {
      // Pictures go before the album, because `erase` also removes their files. With the album row
      // deleted first, the cascade on `media.album` would take the picture rows and leave no ids
      // to find the files by.
      for (const { id } of picturesIn(account, album)) media.erase(id);
      store.run('delete from albums where id = ?', album.id);
      return ok({});
    }),
  };
}
