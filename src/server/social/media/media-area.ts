import { cut } from '../../../common/cut';
import { CAPTION_MAX } from '../../../common/social/feed';
import { MEDIA_LIMITS } from '../../../common/social/media';
import type { Account } from '../../accounts/accounts';
import type { Area } from '../area';
import type { Social } from '../core';
import type { Desk } from '../desk';
import { albumRoutes } from './album-routes';
import { createMedia } from './media-records';
import { mediaRoutes } from './media-routes';
import type { MediaRow } from './media-store';
import { storyRoutes } from './story-routes';
import { uploadRoutes } from './upload-routes';

/** Of a video in a playlist, which has no title but the first words of its post. */
const VIDEO_TITLE = 80;

/** Pictures and videos of the players' own: in posts, stories, reels and albums. */
export function mediaArea(social: Social): Area & Desk['media'] {
  const records = createMedia(social);
  const { media } = records;

  function titleOf(account: Account, { post }: MediaRow): string {
    const found = records.feed.posts.find(post!);
    return cut((found && social.people.plainWords(account, found)) || 'My video', VIDEO_TITLE);
  }

  return {
    routes: {
      ...mediaRoutes(social, records),
      ...uploadRoutes(social, records),
      ...storyRoutes(social, records),
      ...albumRoutes(social, records),
    },

    config: () => ({
      // What this server can do. Whether the account may is told with every poll, as `media`.
      media_post: true,
      media_limits: MEDIA_LIMITS,
      limits: { caption: CAPTION_MAX },
    }),

    // Whether the post itself may be seen is for the feed to say.
    mediaOf(viewer, ids) {
      const seen = media
        .list(ids)
        .filter((row) => social.may.seeMedia(viewer, records.ownerOf(row)))
        .map((row) => records.record(viewer, row));
      return seen.length > 0 ? seen : undefined;
    },
    eraseMedia(ids) {
      for (const id of ids) media.erase(id);
    },

    ownVideos: (account) =>
      media
        .own(account)
        .filter(({ kind, post, sha256 }) => kind === 'video' && post !== null && !sha256)
        .map((row) => ({
          id: row.id,
          title: titleOf(account, row),
          ...(row.seconds && { seconds: row.seconds }),
          media: { ...records.record(account, row), poster: true },
        })),

    takeOut: (account) => ({
      photos: media.own(account).map(({ kind, caption, at, w, h, seconds }) => ({
        kind,
        caption,
        at,
        w,
        h,
        seconds,
      })),
    }),
    removeAccount(account) {
      for (const { id } of media.own(account)) media.erase(id);
    },
  };
}
