/*
 * Keeps one avatar and one cover for each account: `people` holds the version number, and the
 * picture lies in a file named after account, slot and version. Viewing and reporting both go
 * through `photoFor`, so nobody can report a picture that they may not see. Uploading checks the
 * permission, the format and the content before anything is stored. Removing clears the version
 * first and the file after it.
 */
import { rmSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Account } from '../../accounts/accounts';
import { ok, refuse } from '../../http';
import { dataAddress, pictureIn } from '../../safety/jpeg';
import { storeFiles } from '../../store-files';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import type { PhotoSlot } from '../persons';
import { fileReport } from '../safety/report-routes';

const SLOTS: PhotoSlot[] = ['avatar', 'cover'];
const NO_PHOTO = refuse(404, 'There is no photo.');
const UNREADABLE = refuse(400, 'We couldn’t read that picture. Try a different one.');
const NOT_ALLOWED = refuse(403, 'Pictures are off for your account. Ask a parent to turn them on.');

/** Uploaded pictures of people, and their wide covers. */
export function createPhotos(social: Social) {
  const { store, accounts, people, may, checkPictures } = social;
  const folder = join(social.folder, 'photos');
  // With the version in the name, a replacement is written beside the old picture and not over it.
  const fileOf = ({ id }: Account, slot: PhotoSlot, version: number) =>
    join(folder, `${id}-${slot}-${version}.jpg`);

  /** The picture that this viewer may see. */
  async function photoFor(viewer: Account, username: string, slot: string) {
    // Unknown owner, unknown slot, no permission, no picture and an unreadable file all give null,
    // so the viewer gets the same answer for each. `isSlot` also keeps free text from the address
    // out of the file name.
    const owner = people.find(viewer, username);
    if (!owner || !isSlot(slot) || !may.seePhoto(viewer, owner)) return null;
    const version = people.photoVersion(owner, slot);
    if (version === undefined) return null;
    const bytes = await readFile(fileOf(owner, slot, version)).catch(() => null);
    return bytes && { owner, data: bytes.toString('base64') };
  }

  // The version must be read before it is cleared, since the file name is made from it. Clearing
  // it first means that a failure in between leaves a stray file, not a profile that points to a
  // missing one. `force` lets an absent file pass.
  function remove(account: Account, slot: PhotoSlot): void {
    const version = people.photoVersion(account, slot);
    if (version === undefined) return;
    people.setPhoto(account, slot, null);
    rmSync(fileOf(account, slot, version), { force: true });
  }

  const routes: SocialRoutes = {
    'GET /social/photo/:user/:slot': accounts.signedIn(async ({ params }, account) => {
      const photo = await photoFor(account, params.user!, params.slot!);
      return photo ? ok({ data: photo.data }) : NO_PHOTO;
    }),

    'POST /social/photo/:user/:slot/report': accounts.signedIn(async (request, account) => {
      const { user, slot } = request.params;
      const photo = await photoFor(account, user!, slot!);
      if (!photo) return NO_PHOTO;
      // The picture itself goes into the report, so it can still be judged after its owner has
      // changed or removed it.
      const evidence = { slot, jpeg: photo.data };
      fileReport(social, request, account, 'photo', { about: photo.owner, evidence });
      return ok({ text: 'Thanks for telling us. A grown-up will look at it.' });
    }),

    'POST /social/profile/photo': accounts.signedIn(async ({ body }, account) => {
      const { slot, image } = body;
      if (!may.useMedia(account)) return NOT_ALLOWED;
      const bytes = pictureIn(image)?.bytes;
      // An unknown slot gets the same answer as a broken picture. Both are settled before the
      // slower content check.
      if (!bytes || !isSlot(slot)) return UNREADABLE;
      const problem = await checkPictures(account, [dataAddress(bytes)]);
      if (problem) return refuse(422, problem);
      // Read after the await, so an upload that finished during the check is counted. With version
      // 3 stored, the new picture becomes 4 and the file of 3 is handed over as replaced; without
      // a picture it starts at 1.
      const before = people.photoVersion(account, slot) ?? 0;
      storeFiles(store, {
        row: () => people.setPhoto(account, slot, before + 1),
        files: () => [[fileOf(account, slot, before + 1), bytes]],
        replaced: [fileOf(account, slot, before)],
      });
      return ok({ text: 'Saved!' });
    }),

    'POST /social/profile/photo/remove': accounts.signedIn(({ body }, account) => {
      // Does not ask for `useMedia`: an account whose pictures have been turned off can still take
      // its own down.
      if (!isSlot(body.slot)) return NO_PHOTO;
      remove(account, body.slot);
      return ok({ text: 'Your photo is gone.' });
    }),
  };

  return {
    routes,
    listOf: (account: Account) =>
      SLOTS.filter((slot) => people.photoVersion(account, slot) !== undefined).map((slot) => ({
        kind: slot,
      })),
    // Has to run while `people` still knows the versions, or the files could not be found any
    // more. Empty slots are skipped.
    removeAll(account: Account): void {
      for (const slot of SLOTS) remove(account, slot);
    },
  };
}

function isSlot(slot: unknown): slot is PhotoSlot {
  return SLOTS.includes(slot as PhotoSlot);
}
