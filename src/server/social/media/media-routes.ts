/*
 * Hands out the bytes and posters of media, takes reports and lets owners delete. Viewing and
 * reporting go through `records.find`, so what a viewer may not see is answered just like what
 * does not exist. `evidenceOf` also serves the reports of stories.
 */
import { ok, refuse } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import { fileReport } from '../safety/report-routes';
import type { MediaRecords } from './media-records';
import type { MediaRow } from './media-store';

const GONE = refuse(404, 'That is not there any more.');
export const THANKS = 'Thanks for telling us. A grown-up will look at it.';

/** Looking at pictures and videos, reporting them, and taking one's own away. */
export function mediaRoutes(social: Social, records: MediaRecords): SocialRoutes {
  const { accounts } = social;
  const { media } = records;

  return {
    'GET /social/media/:id/part/:n': accounts.signedIn(async ({ params }, account) => {
      const row = records.find(account, params.id);
      const bytes = row && (await media.readPart(row, Number(params.n)));
      // An empty buffer means a missing file or a part past the end: a video of 2,500,000 bytes
      // has parts 0 to 2, and part 3 is empty.
      return bytes?.length ? ok({ data: bytes.toString('base64') }) : GONE;
    }),

    'GET /social/media/:id/poster': accounts.signedIn(async ({ params }, account) => {
      const row = records.find(account, params.id);
      const jpeg = row && (await media.poster(row.id));
      return jpeg ? ok({ data: jpeg.toString('base64') }) : GONE;
    }),

    'POST /social/media/:id/report': accounts.signedIn(async (request, account) => {
      const row = records.find(account, request.params.id);
      if (!row) return GONE;
      const about = records.ownerOf(row);
      // Gathered before the report is filed, as the owner may delete the original at any time
      // afterwards.
      const evidence = await evidenceOf(records, row);
      fileReport(social, request, account, row.kind, { about, evidence });
      return ok({ text: THANKS });
    }),

    'POST /social/media/:id/delete': accounts.signedIn(({ params }, account) => {
      // Looks past `maySee` on purpose of ownership: an owner can also remove a story that has
      // ended or a video that is half sent.
      const row = media.find(params.id);
      if (row?.account !== account.id) return GONE;
      records.remove(row);
      return ok({});
    }),
  };
}

/** A copy that stays when the picture or video is taken away: of a video what the check has seen. */
export async function evidenceOf({ media, feed }: MediaRecords, row: MediaRow): Promise<object> {
  const { id, kind, at, caption, post } = row;
  // Words of posted media live in the post, since the row's own caption may be empty.
  const words = post === null ? caption : feed.posts.find(post)?.text;
  const pictures =
    kind === 'video' ? media.frames(id) : [(await media.readPart(row, 0)).toString('base64')];
  return { id, kind, at, caption: words, pictures: pictures.map((jpeg) => ({ jpeg })) };
}
