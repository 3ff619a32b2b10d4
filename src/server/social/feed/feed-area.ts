/*
 * Puts the feed's routes together and offers the rest of the server what it needs from posts,
 * comments and reactions. Lookups for a viewer go through findPost, findComment or `shown`, so the
 * rules of sight in the feed records apply here too. The activity lists share `page`, which turns
 * rows into items with a cursor for the next request. Clearing up and taking out data work on
 * stored rows without asking who may see them.
 */
import { cut } from '../../../common/cut';
import { type Post, TAG } from '../../../common/social/feed';
import type { ActivityItem, ActivityPage } from '../../../common/social/self';
import type { Account } from '../../accounts/accounts';
import type { Area } from '../area';
import type { Social } from '../core';
import type { Desk } from '../desk';
import { commentRoutes } from './comment-routes';
import type { CommentRow } from './comment-store';
import { createFeed } from './feed-records';
import { feedRoutes } from './feed-routes';
import { groupPostRoutes } from './group-post-routes';
import { postRoutes, sharedPostPage } from './post-routes';
import type { PostRow } from './posts';
import { previewRoutes } from './preview-routes';

const PAGE = 20;
const FOUND = 20;

/** Posts with their comments, reactions and polls. */
export function feedArea(social: Social): Area & Desk['feed'] {
  const { friends, games, may, people } = social;
  const feed = createFeed(social);

  /** A page of what an account did; `rows` may be one longer than it. */
  function page<Row>(
    rows: Row[],
    idOf: (row: Row) => number,
    item: (row: Row) => ActivityItem,
  ): ActivityPage {
    // Callers ask for PAGE + 1 rows, and the extra one only tells whether there is more. With 21
    // rows, 20 are shown, `more` is true and `next` is the id of the 20th, below which the next
    // page begins. Without rows there is no `next`.
    const shown = rows.slice(0, PAGE);
    const last = shown.at(-1);
    return {
      items: shown.map(item),
      more: rows.length > PAGE,
      ...(last && { next: String(idOf(last)) }),
    };
  }
  // A missing or unreadable cursor starts at the newest row, as no id lies above this number.
  const cursor = (before: string) => Number(before) || Number.MAX_SAFE_INTEGER;
  const titleOf = (viewer: Account, { game }: PostRow) =>
    game ? games.find(viewer, game)?.title : undefined;
  const begin = (viewer: Account, row: PostRow | CommentRow) =>
    cut(people.plainWords(viewer, row), 60);
  // Tries the post's first words, then the title of its game. A post that the viewer may not see
  // comes in as undefined and ends as 'a post'.
  const named = (viewer: Account, post: PostRow | undefined) =>
    (post && (begin(viewer, post) || titleOf(viewer, post))) || 'a post';

  return {
    routes: {
      ...feedRoutes(social, feed),
      ...postRoutes(social, feed),
      ...sharedPostPage(social, feed),
      ...previewRoutes(social, feed),
      ...commentRoutes(social, feed),
      ...groupPostRoutes(social, feed),
    },

    poll: (account, since) => ({ reactions: feed.reactions.received(account, since) }),

    finds: {
      post: (viewer, id) => feed.findPost(viewer, id) !== undefined,
      comment: (viewer, id) => feed.findComment(viewer, id) !== undefined,
    },

    reportable: {
      // Only what the reporter may see can be reported. The evidence is the stored row, not the
      // text as this reporter reads it.
      post(reporter, id) {
        const row = feed.findPost(reporter, id);
        return row && { about: feed.authorOf(row), evidence: row };
      },
      comment(reporter, id) {
        const found = feed.findComment(reporter, id);
        return found && { about: feed.authorOf(found.row), evidence: found };
      },
    },

    findPosts(viewer, words) {
      const authors = [viewer, ...friends.of(viewer)].map(({ id }) => id);
      const found = feed.list(viewer, { authors, words, limit: FOUND });
      // Not by a name that this viewer does not get to read.
      const isRead = ({ text }: Post) => text.toLowerCase().includes(words.toLowerCase());
      return feed.shown(viewer, found).filter(isRead);
    },

    activity: {
      posts: (account, before) =>
        page(
          feed.posts.own(account, cursor(before), PAGE + 1),
          ({ id }) => id,
          (row) => {
            // Undefined for a post outside groups, and also when the account no longer gets the
            // group; `privacy` says 'group' in that second case all the same.
            const group = feed.groupFor(account, row.grp);
            return {
              id: row.id,
              post_id: row.id,
              text: row.text,
              at: row.at,
              where: group?.name,
              game: titleOf(account, row),
              privacy: row.grp === null ? row.privacy : 'group',
            };
          },
        ),
      comments: (account, before) =>
        page(
          feed.comments.by(account, cursor(before), PAGE + 1),
          ({ id }) => id,
          ({ id, post, text, at }) => {
            // The post may be out of sight by now. The comment is still listed, but without a link
            // to the post.
            const on = feed.findPost(account, post);
            return { id, text, at, on: named(account, on), ...(on && { post_id: on.id }) };
          },
        ),
      // Pages by rowid, because the `id` of a reaction is that of the post, comment or game it
      // stands on.
      reactions: (account, before) =>
        page(
          feed.reactions.by(account, cursor(before), PAGE + 1),
          ({ rowid }) => rowid,
          ({ rowid, target, id, kind, at }) => {
            // A reaction to a comment takes its post from the comment, so that post_id leads to
            // the right page.
            const comment = target === 'comment' ? feed.findComment(account, id) : undefined;
            const post = target === 'post' ? feed.findPost(account, id) : comment?.on;
            // Games fall back to 'a game'. A comment that is out of sight has no post either, so
            // it reads 'a post'.
            const text =
              target === 'game'
                ? (games.find(account, id)?.title ?? 'a game')
                : comment
                  ? begin(account, comment.row)
                  : named(account, post);
            return {
              id: rowid,
              text,
              at,
              reaction: kind,
              target,
              target_id: id,
              ...(post && { post_id: post.id }),
            };
          },
        ),
    },

    unreact(account, target, id) {
      // Narrows a plain string to the three kinds that reactions know. Anything else changes
      // nothing and gives false.
      if (target !== 'post' && target !== 'comment' && target !== 'game') return false;
      feed.reactions.set(account, target, id, '');
      return true;
    },

    postsOf(viewer, author) {
      // Asked up front, so an author whose posts are closed to this viewer costs no query.
      if (!may.seePosts(viewer, author)) return [];
      return feed.shown(viewer, feed.list(viewer, { authors: [author.id], limit: PAGE }));
    },

    postsBetween: (account, from, until) =>
      feed.shown(
        account,
        feed.posts.list({ viewer: account, authors: [account.id], from, until, limit: PAGE }),
      ),

    // Undefined in two cases: the viewer may not see the post, or gets no summary of its author.
    post(viewer, id) {
      const row = feed.findPost(viewer, id);
      return row && feed.post(viewer, row);
    },

    // Asks for no viewer and gives just the post's id, so callers must check sight themselves.
    postOf: (comment) => feed.comments.find(comment)?.post,

    startThread(author, group, text) {
      feed.posts.add(author, { kind: 'text', text, group, isWeekly: true });
    },

    postCard(viewer, id) {
      const post = this.post(viewer, id);
      if (!post) return;
      const { author, text, game } = post;
      return {
        kind: 'post',
        id: post.id,
        text: text.replace(TAG, '@$1'),
        author: { display_name: author.display_name, avatar: author.avatar },
        ...(game && { game: { title: game.title } }),
      };
    },

    pendingPosts: (viewer, group) => feed.pending(viewer, group).length,
    // Goes through removePost for each one, since that also forgets reactions and tags and erases
    // media, which deleting the rows alone would leave behind. Each post is its own transaction,
    // so a failure halfway keeps the earlier removals.
    endGroup(id) {
      for (const post of feed.posts.inGroup(id)) feed.removePost(post);
    },

    // Removes the links of this account's posts and leaves the posts themselves.
    endLinks: ({ id }) =>
      void social.store.run(
        'delete from post_links where post in (select id from posts where account = ?)',
        id,
      ),

    reactionsTo: (viewer, id) => feed.reactions.of(viewer, 'game', id),

    // `received` takes a starting time, as in `poll`; 0 reaches back to the beginning.
    counts: (who) => ({
      posts: feed.posts.count(who),
      comments: feed.comments.count(who),
      reactions: feed.reactions.received(who, 0),
    }),

    // Starts from the newest and takes at most 100,000 of each. The texts are as stored, not as
    // some viewer would read them.
    takeOut: (account) => ({
      posts: feed.posts
        .own(account, Number.MAX_SAFE_INTEGER, 100_000)
        .map(({ text, at, game }) => ({ text, at, game })),
      comments: feed.comments
        .by(account, Number.MAX_SAFE_INTEGER, 100_000)
        .map(({ text, at }) => ({ text, at })),
    }),
  };
}
