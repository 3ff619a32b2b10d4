/*
 * Serves the stories of an account and its unmuted friends, with who has viewed them, and the
 * reels from their posts. Stories are media rows that carry `is_story` and have no post, so their
 * routes work on the row itself, first through `findStory` or `findOwn`. Reels do hang on a post,
 * and the feed decides for each whether it may be shown. Views are stored by the `seen` route and
 * read back both for the viewer's unseen marks and for the author's list of viewers.
 */
import type { ReelItem, StoryItem, StoryPerson } from '../../../common/social/media';
import type { Account } from '../../accounts/accounts';
import { ok, refuse } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import { fileReport } from '../safety/report-routes';
import type { MediaRecords } from './media-records';
import { evidenceOf, THANKS } from './media-routes';
import type { MediaRow } from './media-store';

const GONE = refuse(404, 'That story has ended.');
const MOST_REELS = 30;

/** What shows on top of the feed: the stories of the last day, and reels. */
export function storyRoutes(social: Social, records: MediaRecords): SocialRoutes {
  const { accounts, may, friends, mutes, people } = social;
  const { media, feed } = records;

  const findStory = (viewer: Account, id: unknown): MediaRow | undefined => {
    const row = records.find(viewer, id);
    // Other media that the viewer may see is turned away here, so a story route cannot act on the
    // id of a post's picture.
    return row?.is_story ? row : undefined;
  };
  const findOwn = (account: Account, id: unknown): MediaRow | undefined => {
    const row = findStory(account, id);
    return row?.account === account.id ? row : undefined;
  };
  /** Friends whom the viewer has not muted. */
  const shown = (viewer: Account) =>
    friends.of(viewer).filter((friend) => !mutes.isMuted(viewer, friend));

  function storiesOf(viewer: Account, author: Account): StoryPerson | null {
    const mine = author.id === viewer.id;
    const items = media
      .stories(author)
      .filter((row) => records.maySee(viewer, row))
      .map((row): StoryItem => {
        // One's own stories count as seen, since the `seen` route stores no view by the author.
        const seen = mine || media.views(row.id).some(({ id }) => id === viewer.id);
        return { ...records.record(viewer, row), at: row.at, close: row.is_close === 1, seen };
      });
    // Stays false without items, which skips the summary. The null returned below is filtered out
    // by the stories route, so the people it sorts have at least one item.
    const user = items.length > 0 && people.summary(viewer, author);
    if (!user) return null;
    const unseen = items.some(({ seen }) => !seen);
    return { user, items, unseen, mine };
  }

  return {
    'GET /social/stories': accounts.signedIn((_request, account) => {
      media.sweep();
      const on = may.useMedia(account);
      // Items run from oldest to newest, so the last one carries the latest time.
      const newest = ({ items }: StoryPerson) => items.at(-1)!.at;
      const all = on ? [account, ...shown(account)].map((each) => storiesOf(account, each)) : [];
      // One's own stories lead, then people with something unseen, then the latest story. A friend
      // with an unseen story from 9:00 comes before one whose story from 11:00 has been seen.
      const list = all
        .filter((person) => person !== null)
        .sort(
          (a, b) =>
            Number(b.mine) - Number(a.mine) ||
            Number(b.unseen) - Number(a.unseen) ||
            newest(b) - newest(a),
        );
      return ok({ on, can_post: on, people: list });
    }),

    'POST /social/stories/:id/seen': accounts.signedIn(({ params }, account) => {
      const row = findStory(account, params.id);
      // A repeated view changes nothing: the store ignores the second insert and keeps the first
      // time.
      if (row && row.account !== account.id) media.countView(row.id, account);
      return ok({});
    }),

    'GET /social/stories/:id/viewers': accounts.signedIn(({ params }, account) => {
      const row = findOwn(account, params.id);
      if (!row) return GONE;
      // Somebody who has viewed the story but is no longer a friend drops out of the list and of
      // the count.
      const viewers = media
        .views(row.id)
        .filter((viewer) => may.areFriends(account, viewer))
        .flatMap(({ at, ...viewer }) => {
          const user = people.summary(account, viewer);
          return user ? { user, at } : [];
        });
      return ok({ viewers, count: viewers.length });
    }),

    'POST /social/stories/:id/delete': accounts.signedIn(({ params }, account) => {
      const row = findOwn(account, params.id);
      if (!row) return GONE;
      media.erase(row.id);
      return ok({});
    }),

    'POST /social/stories/:id/report': accounts.signedIn(async (request, account) => {
      const row = findStory(account, request.params.id);
      if (!row) return GONE;
      const about = records.ownerOf(row);
      const evidence = await evidenceOf(records, row);
      fileReport(social, request, account, 'story', { about, evidence });
      return ok({ text: THANKS });
    }),

    'GET /social/reels': accounts.signedIn((_request, account) => {
      const authors = [account, ...shown(account)].map(({ id }) => id);
      const reels: ReelItem[] = [];
      for (const row of media.reels(authors)) {
        // The store knows only authors and `is_reel`; whether this viewer may see the post is
        // asked here.
        const found = feed.findPost(account, row.post);
        const post = found && feed.post(account, found);
        if (!post?.media) continue;
        reels.push({ media: post.media, author: post.author, at: post.at, post_id: post.id });
        // Counted after the skips, so posts that cannot be shown do not use up places.
        if (reels.length === MOST_REELS) break;
      }
      return ok({ reels });
    }),
  };
}
