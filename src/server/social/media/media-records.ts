/*
 * Joins the media store with the feed and the rules of friendship, and hands both on to the routes
 * of this folder. `find` is the lookup that asks `maySee` first, while `media.find` returns a row
 * to any caller, who must then check it. `post` and `remove` keep the list of ids in a post and
 * the `post` column of the media rows in step.
 */
import { join } from 'node:path';
import type { Media } from '../../../common/social/media';
import type { Account } from '../../accounts/accounts';
import type { Social } from '../core';
import { createFeed } from '../feed/feed-records';
import { createMediaStore, type MediaRow, PART_SIZE, STORY_MS } from './media-store';

export type MediaRecords = ReturnType<typeof createMedia>;

/** Own pictures and videos as each viewer sees them. */
export function createMedia(social: Social) {
  const { store, may, people, friends, now } = social;
  const media = createMediaStore(store, join(social.folder, 'media'), now);
  const feed = createFeed(social);
  const ownerOf = ({ account, username }: MediaRow): Account => ({ id: account, username });

  function maySee(viewer: Account, row: MediaRow): boolean {
    const owner = ownerOf(row);
    // A video still on its way is refused even to its owner.
    if (row.sha256 || !may.seeMedia(viewer, owner)) return false;
    const isMine = owner.id === viewer.id;
    if (row.post !== null) return feed.findPost(viewer, row.post) !== undefined;
    if (row.is_story) {
      const isFor = isMine || !row.is_close || friends.isClose(owner, viewer);
      // A story of exactly 24 hours is over, which matches the `<=` in the store's `sweep`.
      return isFor && row.at > now() - STORY_MS;
    }
    // What is left is in an album or not placed yet; the latter shows to its owner alone.
    return isMine || row.album !== null;
  }

  return {
    media,
    feed,
    ownerOf,
    maySee,

    /** One that this viewer may see. */
    find(viewer: Account, id: unknown): MediaRow | undefined {
      const row = media.find(id);
      return row && maySee(viewer, row) ? row : undefined;
    },

    record: (
      viewer: Account,
      { id, account, kind, mime, size, w, h, seconds, caption, is_reel }: MediaRow,
    ): Media => ({
      id,
      kind,
      mime,
      w,
      h,
      parts: kind === 'picture' ? 1 : Math.ceil(size / PART_SIZE),
      ...(seconds && { seconds }),
      ...(caption && { caption: people.plainWords(viewer, { account, text: caption }) }),
      ...(is_reel && { reel: true }),
    }),

    /** Shows them to friends, as one post. */
    post(account: Account, ids: number[], caption: string): number {
      // The post comes first because its id goes into the media rows. The transaction keeps a
      // failure from leaving a post with only some of its pictures placed.
      return store.transaction(() => {
        const post = feed.posts.add(account, { kind: 'media', text: caption, media: ids });
        for (const id of ids) media.placeInPost(id, post);
        feed.setTags(account, 'post', post, caption);
        return post;
      });
    },

    /** Takes it away for everyone; a post goes with its last picture. */
    remove(row: MediaRow): void {
      const post = row.post === null ? undefined : feed.posts.find(row.post);
      // Taking 5 out of a post with [4, 5] leaves [4], and the post stays. Media without a post
      // also yields an empty list, but `post` is undefined then, so just the media is erased.
      const left = post ? (JSON.parse(post.media) as number[]).filter((id) => id !== row.id) : [];
      if (post && left.length === 0) feed.removePost(post.id);
      else {
        if (post) feed.posts.setMedia(post.id, left);
        media.erase(row.id);
      }
    },
  };
}
