import { CAPTION_MAX } from '../../../common/social/feed';
import { MEDIA_LIMITS } from '../../../common/social/media';
import type { Area } from '../area';
import type { Social } from '../core';
import { albumRoutes } from './album-routes';
import { createMedia } from './media-records';
import { mediaRoutes } from './media-routes';
import { storyRoutes } from './story-routes';
import { uploadRoutes } from './upload-routes';

/** Pictures and videos of the players' own: in posts, stories, reels and albums. */
export function mediaArea(social: Social): Area {
  const records = createMedia(social);
  const { media } = records;

  return {
    routes: {
      ...mediaRoutes(social, records),
      ...uploadRoutes(social, records),
      ...storyRoutes(social, records),
      ...albumRoutes(social, records),
    },

    config: (account) => ({
      media_post: social.may.useMedia(account),
      media_limits: MEDIA_LIMITS,
      limits: { caption: CAPTION_MAX },
    }),

    // Whether the post itself may be seen is for the feed to say.
    mediaOf(viewer, ids) {
      const seen = media
        .list(ids)
        .filter((row) => social.may.seeMedia(viewer, records.ownerOf(row)))
        .map(records.record);
      return seen.length > 0 ? seen : undefined;
    },
    eraseMedia(ids) {
      for (const id of ids) media.erase(id);
    },

    takeOut: (account) => ({
      photos: media.own(account).map(({ kind, caption, at, w, h, seconds }) => ({
        ...{ kind, caption, at, w, h, seconds },
      })),
    }),
    removeAccount(account) {
      for (const { id } of media.own(account)) media.erase(id);
    },
  };
}
