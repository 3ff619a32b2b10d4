/*
 * Stores the photos of dating profiles as a table row and a JPEG file each, and holds a new one
 * back until somebody approves it. A photo enters through add, which checks it, writes it as
 * waiting and logs the address of a page with a random token. The two routes look the row up by
 * that token while it waits: a yes changes its status, another answer deletes it. Deletions pass
 * through one inner function, which also hands on the main flag.
 */
import { randomBytes } from 'node:crypto';
import { rmSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { DatingPhoto } from '../../../common/social/dating';
import type { Account } from '../../accounts/accounts';
import { type ApiRequest, escaped, portalPage, type Routes, refuse } from '../../http';
import { dataAddress, pictureIn } from '../../safety/jpeg';
import { storeFiles } from '../../store-files';
import type { Social } from '../core';
import type { Who } from '../friends';

interface PhotoRow {
  id: string;
  account: number;
  is_main: number;
  status: 'waiting' | 'approved';
  token: string;
}

/**
 * The bytes are those of the decoded JPEG, not of its base64 text: 614,400 is 600 × 1024, and a
 * photo of exactly that size still passes. Waiting photos count towards max too.
 */
export const PHOTO_LIMITS = { max: 4, side: 1080, bytes: 614_400 };

const LOOKED = portalPage('Nothing to check', '<h1>Somebody has looked at that photo</h1>');

/** Photos of dating profiles. Whoever runs the server looks at each before anybody else sees it. */
export function createDatingPhotos({ store, checkPictures, log, ...social }: Social) {
  const folder = join(social.folder, 'dating');
  store.tables('dating_photos', [
    `create table dating_photos (
      n integer primary key autoincrement,
      id text not null unique,
      account integer not null references accounts on delete cascade,
      is_main integer not null default 0,
      status text not null default 'waiting',
      -- The key to the page where it is checked.
      token text not null unique
    );
    create index dating_photos_account on dating_photos (account)`,
  ]);
  const fileOf = (id: string) => join(folder, `${id}.jpg`);

  // The main photo comes first, then the others in the order of upload, since n grows with each
  // insert. The inner remove relies on this order to choose the next main photo.
  const rowsOf = ({ id }: Who): PhotoRow[] =>
    store.all<PhotoRow>(
      'select * from dating_photos where account = ? order by is_main desc, n',
      id,
    );
  const find = (id: string) => store.get<PhotoRow>('select * from dating_photos where id = ?', id);
  // Stops finding the row as soon as it is approved or deleted, so the first answer counts and the
  // page cannot take back a yes later.
  const waiting = (token: string) =>
    store.get<PhotoRow & { username: string }>(
      `select dating_photos.*, username from dating_photos join accounts on accounts.id = account
       where token = ? and status = 'waiting'`,
      token,
    );

  // One update sets the flag on this id and clears it on the account's other photos, so there are
  // never two main ones. The id has to belong to the account: one that matches none of its rows
  // would clear them all.
  function setMain({ id: account }: Who, id: string): void {
    store.run('update dating_photos set is_main = (id = ?) where account = ?', id, account);
  }

  // The row goes first, so that rowsOf no longer finds it when the next main photo is chosen. With
  // photos 1 (main), 2 and 3, removing 1 makes 2 the main one; removing 3 changes no flag.
  function remove({ id, account, is_main }: PhotoRow): void {
    store.run('delete from dating_photos where id = ?', id);
    rmSync(fileOf(id), { force: true });
    const [next] = rowsOf({ id: account });
    if (is_main && next) setMain({ id: account }, next.id);
  }

  const routes: Routes = {
    'GET /dating-photo/:token': async ({ params }) => {
      const photo = waiting(params.token!);
      // A file that cannot be read counts as no photo, and the page then says the same as for a
      // token already used.
      const data = photo && (await readFile(fileOf(photo.id)).catch(() => null));
      if (!data) return LOOKED;
      return portalPage(
        'Check a photo',
        `<h1>May other grown-ups see this photo of ${escaped(photo.username)} in Dating?</h1>
        <img style="aspect-ratio:auto" src="data:image/jpeg;base64,${data.toString('base64')}" alt="">
        <p>It has to show the person alone, clearly, and with clothes on.</p>
        <form method="post" action="/dating-photo/${photo.token}/yes"><button>Yes</button></form>
        <form method="post" action="/dating-photo/${photo.token}/no"><button>No, delete it</button></form>`,
      );
    },
    'POST /dating-photo/:token/:answer': ({ params }) => {
      const photo = waiting(params.token!);
      if (!photo) return LOOKED;
      if (params.answer === 'yes') {
        store.run("update dating_photos set status = 'approved' where id = ?", photo.id);
      } else {
        remove(photo);
      }
      return portalPage('Thank you', '<h1>Thank you</h1>');
    },
  };

  return {
    routes,

    list: (who: Who): DatingPhoto[] =>
      rowsOf(who).map(({ id, is_main, status }) => ({ id, main: is_main === 1, status })),
    /** The ids of those that others see. */
    shown: (who: Who): string[] =>
      rowsOf(who).flatMap(({ id, status }) => (status === 'approved' ? id : [])),

    /** Answers its id, or why it is not taken. */
    async add({ headers, body }: ApiRequest, account: Account) {
      const jpeg = pictureIn(body.image)?.bytes;
      if (!jpeg || jpeg.length > PHOTO_LIMITS.bytes) {
        return refuse(400, 'That photo didn’t work. Try a different one.');
      }
      const problem = await checkPictures(account, [dataAddress(jpeg)]);
      if (problem) return refuse(422, problem);
      // Counted after the picture check, the last await here, so a photo that came in meanwhile is
      // included.
      if (rowsOf(account).length >= PHOTO_LIMITS.max) {
        return refuse(409, `You have ${PHOTO_LIMITS.max} photos. Delete one first.`);
      }
      // Two separate random values: list hands out the id, which therefore must not open the page
      // for approval.
      const [id, token] = [randomBytes(12).toString('hex'), randomBytes(16).toString('hex')];
      storeFiles(store, {
        // The select gives is_main 1 when the account has no photo yet and 0 otherwise. The status
        // is left to the table's default, waiting.
        row: () =>
          store.run(
            `insert into dating_photos (id, account, is_main, token)
             select :id, :account, not exists (select 1 from dating_photos where account = :account), :token`,
            { id, account: account.id, token },
          ),
        files: () => [[fileOf(id), jpeg]],
      });
      log(
        `${account.username} has a new photo in Dating. Nobody else sees it before you say yes at http://${headers.host}/dating-photo/${token}`,
      );
      return id;
    },

    /** Whose it is, and whether others may see it at all. */
    async read(id: string) {
      // A waiting photo is answered too, with isShown false; the caller has to decide by owner and
      // isShown who gets the data.
      const photo = find(id);
      const data = photo && (await readFile(fileOf(id)).catch(() => null));
      return data
        ? {
            owner: photo.account,
            isShown: photo.status === 'approved',
            data: data.toString('base64'),
          }
        : null;
    },

    setMain,
    /** False when this account has no such photo. */
    remove(who: Who, id: string): boolean {
      // Searching the account's own rows keeps one account from deleting another's photo by its
      // id.
      const photo = rowsOf(who).find((each) => each.id === id);
      if (photo) remove(photo);
      return photo !== undefined;
    },
    // The cascade from accounts drops rows but no files, and the file names come from the rows, so
    // this has to run while they still exist.
    removeAll(who: Who): void {
      for (const photo of rowsOf(who)) remove(photo);
    },
  };
}
