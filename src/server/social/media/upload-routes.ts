/*
 * Takes in pictures and videos, has them checked, and then places them. A picture comes in one
 * request. A video takes several: `beginVideo` has the sent frames checked and stores a row with
 * an empty file, the part route fills the file, and `check` examines the whole once the last part
 * is in. Until `arrived` clears `sha256`, the row counts as unfinished and `maySee` refuses it.
 * Pictures sent with `hold` stay unplaced until a post or an album claims them through `ownIn`.
 */
import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { CAPTION_MAX } from '../../../common/social/feed';
import { MEDIA_LIMITS, MIB, MOST_PICTURES, type Uploaded } from '../../../common/social/media';
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, type Refusal, refuse, text } from '../../http';
import { dataAddress, pictureIn } from '../../safety/jpeg';
import { videoFrames } from '../../safety/video-frames';
import { emptyNotes } from '../../safety/video-notes';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import type { MediaRecords } from './media-records';
import { type MediaRow, PART_SIZE } from './media-store';

export const NOT_ALLOWED = refuse(
  403,
  'Pictures and videos are off for your account. Ask a parent to turn them on.',
);
const NO_PICTURE = refuse(400, 'We couldn’t read that picture. Try a different one.');
const NO_VIDEO = refuse(400, 'We couldn’t read that video. Try an MP4 or MOV video.');
const NOT_WHOLE = refuse(400, 'The video did not arrive whole. Please try again.');
const NO_UPLOAD = refuse(404, 'That upload has ended. Please try again.');
const TOO_LONG = refuse(400, `Videos can be up to ${MEDIA_LIMITS.video.seconds} seconds long.`);

const MOST_FRAMES = 40;
/**
 * Allowed over the limit both for the length that the page states and for the one measured from
 * the file, so the two steps agree.
 */
const TOLERANCE_SEC = 0.5;

/** Everything is looked at before anybody else sees it. */
export function uploadRoutes(social: Social, records: MediaRecords): SocialRoutes {
  const { accounts, may, texts, checkPictures, log } = social;
  const { media } = records;

  /** The routes below work only while pictures and videos are on for the account. */
  const allowed = <Reply>(
    answer: (request: ApiRequest, account: Account) => NoInfer<Promise<Answer<Reply>>>,
  ) =>
    accounts.signedIn<Reply>(async (request, account) =>
      may.useMedia(account) ? answer(request, account) : NOT_ALLOWED,
    );

  /** The caption, or what is wrong with it. */
  function captionIn(account: Account, body: Record<string, unknown>): string | Refusal {
    const caption = text(body.caption).trim();
    if (caption.length > CAPTION_MAX) return refuse(400, 'That is too long.');
    const problem = texts.problem(account, caption);
    return problem ? refuse(400, problem, { code: 'filtered' }) : caption;
  }

  function share(account: Account, row: MediaRow, caption: string): Answer<Uploaded> {
    // A story shows by its row alone; anything else needs a post to be seen by friends.
    if (!row.is_story) records.post(account, [row.id], caption);
    return ok({ status: 'approved', story: row.is_story === 1 });
  }

  async function takePicture(
    account: Account,
    body: Record<string, unknown>,
  ): Promise<Answer<Uploaded>> {
    const caption = captionIn(account, body);
    if (typeof caption !== 'string') return caption;
    const jpeg = pictureIn(body.image);
    if (!jpeg) return NO_PICTURE;
    // Comes before `media.add`, so a refused picture leaves neither a row nor a file.
    const problem = await checkPictures(account, [dataAddress(jpeg.bytes)]);
    if (problem) return refuse(422, problem);
    const isHeld = body.hold === true;
    // `hold` wins over `story`: a held picture has to stay free for a later post or album.
    const isStory = !isHeld && body.story === true;
    // The caption is kept on the row just for a story. For a picture shared at once it becomes the
    // text of the post, and held pictures get theirs when they are posted.
    const id = media.add(
      account,
      {
        kind: 'picture',
        mime: 'image/jpeg',
        size: jpeg.bytes.length,
        w: jpeg.w,
        h: jpeg.h,
        isStory,
        isClose: isStory && body.close === true,
        caption: isStory ? caption : '',
      },
      [['bytes', jpeg.bytes]],
    );
    return isHeld ? ok({ id }) : share(account, media.find(id)!, caption);
  }

  async function beginVideo(
    account: Account,
    body: Record<string, unknown>,
  ): Promise<Answer<Uploaded>> {
    const { mb, seconds: longest, mime: types } = MEDIA_LIMITS.video;
    const caption = captionIn(account, body);
    if (typeof caption !== 'string') return caption;
    const [size, seconds] = [Number(body.size), Number(body.seconds)];
    const mime = text(body.mime);
    const sha256 = text(body.sha256);
    if (!types.includes(mime) || !Number.isInteger(size) || size < 1) return NO_VIDEO;
    if (size > mb * MIB) return refuse(413, `Videos can be up to ${mb} MB.`);
    // Written as a negation because a missing length becomes NaN, which `seconds <= 0` would let
    // through.
    if (!(seconds > 0) || !/^[0-9a-f]{64}$/.test(sha256)) return NO_VIDEO;
    if (seconds > longest + TOLERANCE_SEC) return TOO_LONG;
    const sent = Array.isArray(body.frames) ? body.frames : [];
    // `Object` turns null into an empty object, so a malformed entry gives undefined instead of
    // throwing, and `isWhole` then refuses the whole upload.
    const frames = sent.map((frame) => pictureIn(Object(frame).image)?.bytes);
    const poster = pictureIn(body.poster);
    const [w, h] = [Number(body.w), Number(body.h)];
    const hasSize = [w, h].every((side) => Number.isInteger(side) && side > 0);
    const isWhole =
      frames.length > 0 && frames.length <= MOST_FRAMES && !frames.includes(undefined);
    if (!poster || !hasSize || !isWhole) return NO_VIDEO;
    // The set drops equal images, so a poster that is also one of the frames is checked once.
    const seen = [...new Set([poster.bytes, ...frames].map((frame) => dataAddress(frame!)))];
    const problem = await checkPictures(account, seen);
    if (problem) return refuse(422, problem);
    const isStory = body.story === true;
    // Storing `sha256` is what marks the video as on its way. The caption is kept for every video,
    // since the `done` request reads it from the row. The empty `bytes` file must exist from the
    // start: `writePart` opens it with `r+`, which does not create files.
    const id = media.add(
      account,
      {
        kind: 'video',
        mime,
        size,
        w,
        h,
        seconds,
        sha256,
        caption,
        isStory,
        isClose: isStory && body.close === true,
        isReel: !isStory && body.reel === true,
      },
      [
        ['bytes', ''],
        ['poster.jpg', poster.bytes],
        ['frames.json', JSON.stringify(seen.map((frame) => frame.slice(frame.indexOf(',') + 1)))],
      ],
    );
    return ok({ status: 'upload', id, parts: Math.ceil(size / PART_SIZE), part_size: PART_SIZE });
  }

  /** A video of the account's own that is still on its way. */
  function uploadOf(account: Account, id: unknown): MediaRow | undefined {
    const row = media.find(id);
    // Once `arrived` has cleared `sha256`, the same id is no longer an upload, so late parts and a
    // second `done` end here.
    return row?.account === account.id && row.sha256 ? row : undefined;
  }

  /** What is wrong with a video that has come; null when others may see it. */
  async function problemOf(account: Account, row: MediaRow): Promise<Refusal | null> {
    const { id, mime, size, sha256 } = row;
    const bytes = readFileSync(media.videoFile(id));
    // The hash is of the file as the page sent it, so it has to be compared before `emptyNotes`
    // works on the bytes.
    const digest = createHash('sha256').update(bytes).digest('hex');
    if (bytes.length !== size || digest !== sha256) return NOT_WHOLE;
    // First, so that what is looked at is what others see.
    emptyNotes(bytes);
    // Written back before the frames are taken, because `videoFrames` reads the file and not this
    // buffer.
    writeFileSync(media.videoFile(id), bytes);
    const longest = MEDIA_LIMITS.video.seconds + TOLERANCE_SEC;
    const found = await videoFrames(media.videoFile(id), mime, longest);
    if (found === 'missing') {
      log('Safety: only the frames that the page sent were looked at, since ffmpeg is missing.');
      return null;
    }
    if (found === 'too long') return TOO_LONG;
    if (found === 'unreadable') return NO_VIDEO;
    const problem = await checkPictures(account, found.frames.map(dataAddress));
    if (problem) return refuse(422, problem);
    // Replaces the frames that the page sent with those taken from the file, so a later report
    // shows what was really in the video.
    media.keepFrames(
      id,
      found.frames.map((frame) => frame.toString('base64')),
    );
    return null;
  }

  /** What the check says of videos that have come whole. From then on their bytes stay as they are. */
  const checks = new Map<number, Promise<Refusal | null>>();
  function check(account: Account, row: MediaRow): Promise<Refusal | null> {
    // The last part and `done` share one check. A second run would compare the hash with a file
    // that has been rewritten meanwhile, and could refuse a good video.
    const running = checks.get(row.id);
    if (running) return running;
    const checking = problemOf(account, row).then((problem) => {
      // A refused video is erased with its files, so the page has to begin a new upload. A passed
      // one keeps its entry until `done`, which also keeps further parts out.
      if (problem) {
        media.erase(row.id);
        checks.delete(row.id);
      }
      return problem;
    });
    // Set in the same turn as the lookup above, with no `await` between, so two requests cannot
    // both start a check.
    checks.set(row.id, checking);
    return checking;
  }

  return {
    'POST /social/media': allowed(({ body }, account) => {
      media.sweep();
      return body.kind === 'video' ? beginVideo(account, body) : takePicture(account, body);
    }),

    'POST /social/media/:id/part': allowed(async ({ params, body }, account) => {
      const row = uploadOf(account, params.id);
      // Once a check has begun, no part may change the file under it.
      if (!row || checks.has(row.id)) return NO_UPLOAD;
      const part = Number(body.n);
      // For 2,500,000 bytes, part 1 leaves 1,500,000 and must hold exactly 1,000,000; part 2
      // leaves 500,000 and must hold just that. Part 3 leaves less than nothing and is refused.
      const left = row.size - part * PART_SIZE;
      const bytes = Buffer.from(text(body.data), 'base64');
      const isPart = Number.isInteger(part) && part >= 0 && left > 0;
      if (!isPart || bytes.length !== Math.min(PART_SIZE, left)) return NOT_WHOLE;
      // The final part has to be sent after all the others. Its arrival starts the check, and a
      // file with gaps would fail the hash and be erased.
      media.writePart(row.id, part, bytes);
      // The page waits longer for a part than for the end, and looking takes a while.
      return (left <= PART_SIZE && (await check(account, row))) || ok({});
    }),

    'POST /social/media/:id/done': allowed(async ({ params }, account) => {
      const row = uploadOf(account, params.id);
      if (!row) return NO_UPLOAD;
      const problem = await check(account, row);
      if (problem) return problem;
      // Somebody may have said so twice.
      if (!uploadOf(account, row.id)) return NO_UPLOAD;
      // Clears `sha256` before the post is made, so the post does not point to a video that nobody
      // may see. `row` is the older copy, but `share` needs only its id, caption and story mark.
      media.arrived(row.id);
      checks.delete(row.id);
      return share(account, row, row.caption);
    }),

    'POST /social/photos/post': allowed(async ({ body }, account) => {
      const caption = captionIn(account, body);
      if (typeof caption !== 'string') return caption;
      const isPosted = ({ post }: MediaRow) =>
        post !== null && records.feed.posts.find(post)?.text === caption;
      // A repeat of a request that had worked finds all its pictures in posts with this very
      // caption, and is approved without posting them twice.
      if (!ownIn(records, account, body.ids, isPosted)) {
        const ids = ownIn(records, account, body.ids);
        if (!ids) return refuse(400, 'Those pictures are not there any more. Pick them again.');
        records.post(account, ids, caption);
      }
      return ok({ status: 'approved' });
    }),
  };
}

export const isHeld = ({ post, album }: MediaRow): boolean => post === null && album === null;

/**
 * The account's own pictures that passed the check and are shown nowhere yet; null when one is not. Where the
 * answer was lost, the same ones are sent again: `isThere` knows those that have come already.
 */
export function ownIn(
  { media }: MediaRecords,
  account: Account,
  sent: unknown,
  isThere = isHeld,
): number[] | null {
  // Doubles go after the conversion, so [3, '3', 5] becomes [3, 5]. Otherwise the count at the end
  // could not match.
  const ids = Array.isArray(sent) ? [...new Set(sent.map(Number))] : [];
  if (ids.length === 0 || ids.length > MOST_PICTURES) return null;
  // Stories are ruled out by name, since they too have neither post nor album and would pass
  // `isHeld`.
  const own = media
    .list(ids)
    .filter(
      (row) =>
        row.account === account.id && row.kind === 'picture' && !row.is_story && isThere(row),
    );
  // All or nothing: an unknown id brings no row, so one bad id makes the lengths differ. The ids
  // return in the order they were sent, which is the order a post stores.
  return own.length === ids.length ? ids : null;
}
