import {
  type Comment,
  FLAIRS,
  GENRES8,
  type Mentions,
  type Post,
  type PostPage,
  TAG,
} from '../../../common/social/feed';
import type { Media } from '../../../common/social/media';
import type { Account } from '../../accounts/accounts';
import { readOn } from '../../read-on';
import type { Social } from '../core';
import type { FeedGroup } from '../desk';
import { type CommentRow, createComments } from './comment-store';
import { createPolls } from './polls';
import { createPosts, type PostRow, type Wanted as WantedPosts } from './posts';
import { createReactions } from './reactions';

export type Feed = ReturnType<typeof createFeed>;
type Wanted = Omit<WantedPosts, 'viewer'>;

/** Posts and comments as each viewer sees them. Never send one past `post` or `comment`. */
export function createFeed(social: Social) {
  const { store, may, people, tags, games, desk, now } = social;
  const posts = createPosts(store, now);
  const comments = createComments(store, now);
  const reactions = createReactions(store, now);
  const polls = createPolls(store, now);

  const groupFor = (viewer: Account, id: number | null): FeedGroup | undefined =>
    id === null ? undefined : desk.groups.groupFor(viewer, id);

  const authorOf = ({ account, username }: PostRow | CommentRow): Account => ({
    id: account,
    username,
  });

  function mediaOf(viewer: Account, post: PostRow): Media[] | undefined {
    const ids = idsIn(post);
    return ids.length > 0 ? desk.media.mediaOf(viewer, ids) : undefined;
  }

  function maySee(viewer: Account, post: PostRow): boolean {
    const author = authorOf(post);
    const isMine = author.id === viewer.id;
    // Where pictures and videos are switched off, nothing would be left of these.
    if (post.kind === 'media' && !isMine && !mediaOf(viewer, post)) return false;
    if (post.kind === 'text' && !isMine && !people.words(viewer, post)) return false;
    if (post.game && !games.find(viewer, post.game)) return false;
    if (post.grp === null) return may.seePosts(viewer, author) && (isMine || post.privacy !== 'me');
    const group = groupFor(viewer, post.grp);
    const isShown = !post.is_pending || isMine || group?.moderates;
    return Boolean(group && isShown && may.seeInGroup(viewer, author));
  }

  const mayAnswer = (viewer: Account, post: PostRow): boolean =>
    !post.is_pending && may.answerPosts(viewer, authorOf(post), post.grp !== null);

  /**
   * Posts that the viewer may see, however many others stand between them: pictures that are switched off
   * for a kid, or what somebody whom it has blocked writes in a group.
   */
  function list(viewer: Account, { limit, skip = 0, ...wanted }: Wanted): PostRow[] {
    const found = readOn(
      skip + limit,
      (most, read) => posts.list({ ...wanted, viewer, skip: read, limit: most }),
      (row) => maySee(viewer, row),
    );
    return found.slice(skip);
  }

  /** A group's moderators can mute somebody, who then goes on reading and reacting there. */
  const mayWriteBelow = (viewer: Account, post: PostRow): boolean =>
    post.grp === null || Boolean(groupFor(viewer, post.grp)?.canPost);
  const mayComment = (viewer: Account, post: PostRow): boolean =>
    mayAnswer(viewer, post) && mayWriteBelow(viewer, post);

  /** Below a post of a friend stands what the friend's other friends say, whom the viewer may not know. */
  const maySeeComment = (viewer: Account, comment: CommentRow, post: PostRow): boolean =>
    post.grp === null
      ? may.seeComment(viewer, authorOf(comment))
      : may.seeInGroup(viewer, authorOf(comment));

  /** Without answers to what the viewer may not see: nobody would know what they are about. */
  function commentsFor(viewer: Account, post: PostRow): CommentRow[] {
    const seen = comments.of(post.id).filter((each) => maySeeComment(viewer, each, post));
    const ids = new Set<number | null>(seen.map(({ id }) => id));
    return seen.filter(({ parent }) => parent === null || ids.has(parent));
  }

  function mentions(viewer: Account, kind: 'post' | 'comment', id: number): Mentions {
    const known = tags.shown(kind, id).filter((tagged) => may.seeMaker(viewer, tagged));
    return Object.fromEntries(
      people
        .list(viewer, known)
        .map(({ username, display_name: name }) => [
          username.toLowerCase(),
          { username, name, link: true },
        ]),
    );
  }

  const isTagged = (viewer: Account, kind: 'post' | 'comment', id: number): boolean =>
    tags.shown(kind, id).some((tagged) => tagged.id === viewer.id);

  /** Until then the names of these friends are plain text, and whoever wrote them should know why. */
  function waiting(kind: 'post' | 'comment', id: number): { tags_wait?: string[] } {
    const shown = tags.shown(kind, id).map((each) => each.id);
    const names = tags.all(kind, id).filter((each) => !shown.includes(each.id));
    return names.length > 0 ? { tags_wait: names.map(people.displayName) } : {};
  }

  const isSaved = (viewer: Account, game: string): boolean =>
    desk.saved.savedAs(viewer, 'game', game) !== undefined;

  function post(viewer: Account, row: PostRow): Post | undefined {
    const author = people.summary(viewer, authorOf(row));
    if (!author) return;
    const isMine = row.account === viewer.id;
    const group = groupFor(viewer, row.grp);
    const game = row.game && games.find(viewer, row.game);
    const text = people.words(viewer, row);
    const media = mediaOf(viewer, row);
    const saved = desk.saved.savedAs(viewer, 'post', String(row.id));
    const flair = FLAIRS.find(([key]) => key === row.flair);
    return {
      id: row.id,
      kind: row.kind,
      at: row.at,
      mine: isMine,
      author,
      ...(group && { group: { id: group.id, name: group.name } }),
      ...(row.edited_at && { edited_at: row.edited_at }),
      pinned: row.is_pinned === 1,
      pending: row.is_pending === 1,
      text,
      mentions: mentions(viewer, 'post', row.id),
      poll: polls.of(viewer, row, mayAnswer(viewer, row)),
      ...(game && { game: { ...games.summary(game), saved: isSaved(viewer, game.id) } }),
      photos: media && media.length > 1 ? media : [],
      ...(media?.length === 1 && {
        media: { ...media[0]!, caption: text.replace(TAG, '$1') },
      }),
      ...reactions.of(viewer, 'post', row.id),
      comment_count: commentsFor(viewer, row).length,
      ...(isMine && { views: posts.views(row.id), ...waiting('post', row.id) }),
      saved: Boolean(saved),
      folder_id: saved?.folder ?? null,
      can_pin: Boolean(group?.moderates && !row.is_pending),
      can_edit: isMine,
      can_delete: isMine || Boolean(group?.moderates),
      tagged_me: isTagged(viewer, 'post', row.id),
      privacy: row.privacy,
      flair: flair ? { key: flair[0], label: flair[1] } : null,
      genre: row.genre === null ? null : (GENRES8[row.genre] ?? null),
      weekly: row.is_weekly === 1,
    };
  }

  function comment(viewer: Account, row: CommentRow, on: PostRow): Comment | undefined {
    const author = people.summary(viewer, authorOf(row));
    if (!author) return;
    const isMine = row.account === viewer.id;
    // In a group a kid reads everybody, and answers friends.
    const mayReact = mayAnswer(viewer, on) && (isMine || may.seeComment(viewer, authorOf(row)));
    const mayReply = mayReact && mayWriteBelow(viewer, on);
    return {
      id: row.id,
      at: row.at,
      mine: isMine,
      can_edit: isMine,
      can_react: mayReact,
      ...(row.parent ? { parent_id: row.parent } : { can_reply: mayReply }),
      ...(row.edited_at && { edited_at: row.edited_at }),
      author,
      text: people.words(viewer, row),
      mentions: mentions(viewer, 'comment', row.id),
      can_delete:
        isMine || on.account === viewer.id || Boolean(groupFor(viewer, on.grp)?.moderates),
      tagged_me: isTagged(viewer, 'comment', row.id),
      ...(isMine && waiting('comment', row.id)),
      ...reactions.of(viewer, 'comment', row.id),
    };
  }

  return {
    posts,
    comments,
    reactions,
    polls,
    groupFor,
    authorOf,
    maySee,
    list,
    mayAnswer,
    mayComment,
    mayWriteBelow,
    maySeeComment,
    post,
    comment,
    /** Those of a group that wait for this moderator. */
    pending: (viewer: Account, group: number): PostRow[] =>
      posts.pending(group).filter((row) => maySee(viewer, row)),
    /** Posts, without those that the viewer is not shown. */
    shown: (viewer: Account, rows: PostRow[]): Post[] =>
      rows.flatMap((row) => post(viewer, row) ?? []),

    /** What somebody wrote stays theirs to delete, also where they may not read any more. */
    isOwnPost: (author: Account, id: unknown): boolean =>
      posts.find(Number(id))?.account === author.id,
    isOwnComment: (author: Account, id: unknown): boolean =>
      comments.find(Number(id))?.account === author.id,

    /** A post that this viewer may see. */
    findPost(viewer: Account, id: unknown): PostRow | undefined {
      const found = posts.find(Number(id));
      return found && maySee(viewer, found) ? found : undefined;
    },

    /** A comment that this viewer may see, with its post. */
    findComment(viewer: Account, id: unknown): { row: CommentRow; on: PostRow } | undefined {
      const row = comments.find(Number(id));
      const on = row && posts.find(row.post);
      const isThere = on && maySee(viewer, on) && maySeeComment(viewer, row, on);
      return isThere ? { row, on } : undefined;
    },

    page(viewer: Account, row: PostRow): PostPage | undefined {
      const shown = post(viewer, row);
      if (!shown) return;
      return {
        ...shown,
        comments: commentsFor(viewer, row).flatMap((each) => comment(viewer, each, row) ?? []),
        // Said of those who are no friends. Of a block nobody is told.
        comments_hidden: comments
          .of(row.id)
          .some(
            (each) => !maySeeComment(viewer, each, row) && !may.isBlocked(viewer, authorOf(each)),
          ),
        can_comment: mayComment(viewer, row),
        muted: !mayWriteBelow(viewer, row),
      };
    },

    /** Friends' tags of a text that was written or changed: new ones are asked for, missing ones go. */
    setTags(
      author: Account,
      kind: 'post' | 'comment',
      id: number,
      text: string,
      before = '',
    ): void {
      const now = taggedIn(text);
      const old = taggedIn(before);
      const name = people.displayName(author);
      for (const username of now.filter((each) => !old.includes(each))) {
        const friend = people.find(author, username);
        const alert = `${name} tagged you in a ${kind}`;
        if (friend && friend.id !== author.id) {
          tags.add(author, friend, { kind, id, text, alert });
        }
      }
      for (const username of old.filter((each) => !now.includes(each))) {
        const friend = people.byName(username);
        if (friend) tags.remove(kind, id, friend);
      }
    },

    removeComment(id: number): void {
      const row = comments.find(id);
      const answers = row ? comments.of(row.post).filter(({ parent }) => parent === id) : [];
      store.transaction(() => {
        for (const each of [id, ...answers.map((answer) => answer.id)]) {
          reactions.forget('comment', each);
          tags.forget('comment', each);
        }
        comments.remove(id);
      });
    },

    removePost(id: number): void {
      store.transaction(() => {
        for (const each of comments.of(id)) {
          reactions.forget('comment', each.id);
          tags.forget('comment', each.id);
        }
        reactions.forget('post', id);
        tags.forget('post', id);
        const media = idsIn(posts.find(id));
        posts.remove(id);
        desk.media.eraseMedia(media);
      });
    },
  };
}

/** Its pictures or its video. */
function idsIn(post: PostRow | undefined): number[] {
  return post ? (JSON.parse(post.media) as number[]) : [];
}

function taggedIn(text: string): string[] {
  return [...new Set([...text.matchAll(TAG)].map(([, name]) => name!.toLowerCase()))];
}
