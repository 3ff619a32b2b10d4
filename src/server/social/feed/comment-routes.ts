/*
 * Handles writing, editing and deleting comments below posts. Each route first finds the post or
 * comment as the signed-in account may see it, then checks rights, and only then looks at the
 * words. Saving goes through the feed's comment store, followed by setTags, which needs the
 * comment's id. A new comment also alerts the post's author and the writer of the comment it
 * answers.
 */
import { COMMENT_MAX } from '../../../common/social/feed';
import type { Account } from '../../accounts/accounts';
import { ok, type Refusal, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import { ENOUGH, isEnough, type Social } from '../core';
import type { Feed } from './feed-records';
import { NO_POST, WAITS } from './feed-routes';

const NO_COMMENT = refuse(404, 'That comment is not there any more.');
const NOT_YOURS = refuse(403, 'That is not your comment.');
export const MUTED = refuse(403, 'A mod muted you in this group for now.');

export function commentRoutes(social: Social, feed: Feed): SocialRoutes {
  const { accounts, people, texts, alerts } = social;

  /** The words of a comment, or what is wrong with them. */
  function wordsIn(account: Account, sent: unknown, author: Account): string | Refusal {
    // Callers tell the two results apart by type: a string is the trimmed text to store, anything
    // else goes back as the reply.
    const words = text(sent).trim();
    if (!words) return refuse(400, 'Write something first.');
    if (words.length > COMMENT_MAX) return refuse(400, 'That is too long.');
    const problem = texts.problem(account, words, { to: [author] });
    return problem ? refuse(400, problem, { code: 'filtered' }) : words;
  }

  return {
    'POST /social/posts/:id/comments': accounts.signedIn(({ params, body }, account) => {
      const post = feed.findPost(account, params.id);
      if (!post) return NO_POST;
      if (post.is_pending) return WAITS;
      if (!feed.mayAnswer(account, post)) return refuse(403, 'Only friends can comment here.');
      // mayComment also asks mayAnswer, which has just passed, so what can fail here is the right
      // to write in the group.
      if (!feed.mayComment(account, post)) return MUTED;
      const parent = body.parent_id ? feed.findComment(account, body.parent_id) : undefined;
      // Also catches a parent that was not found, as undefined differs from the post's id. A
      // parent below another post is refused too.
      if (body.parent_id && parent?.on.id !== post.id) return NO_COMMENT;
      // Only comments without a parent carry can_reply, so threads stay one level deep: if 5
      // answers 3, nobody can answer 5.
      if (parent && !feed.comment(account, parent.row, post)?.can_reply) {
        return refuse(403, 'You can’t answer that comment.');
      }
      const author = feed.authorOf(post);
      const words = wordsIn(account, body.text, author);
      if (typeof words !== 'string') return words;

      // The limit counts this account's comments below this one post.
      const own = feed.comments.of(post.id).filter((each) => each.account === account.id);
      if (isEnough(own)) return ENOUGH;
      const id = feed.comments.add(account, post.id, parent?.row.id ?? null, words);
      feed.setTags(account, 'comment', id, words);
      const tell = (to: Account, said: string) =>
        alerts.add(to, {
          kind: 'comment',
          icon: '💬',
          actor: account,
          text: `${people.nameFor(to, account)} ${said}`,
          target: { kind: 'post', id: post.id },
        });
      tell(author, 'commented on your post');
      // Someone who wrote both the post and the answered comment hears of it once.
      if (parent && parent.row.account !== author.id) {
        tell(feed.authorOf(parent.row), 'answered your comment');
      }
      return ok({ comment: { id } });
    }),

    'POST /social/comments/:id/edit': accounts.signedIn(({ params, body }, account) => {
      const found = feed.findComment(account, params.id);
      if (!found) return NO_COMMENT;
      const { row, on } = found;
      if (row.account !== account.id) return NOT_YOURS;
      // A mute in a group stops changes to old comments as well as new ones.
      if (!feed.mayWriteBelow(account, on)) return MUTED;
      const words = wordsIn(account, body.text, feed.authorOf(on));
      if (typeof words !== 'string') return words;
      feed.comments.setText(row.id, words);
      // row.text still holds the words from before the update. With them setTags asks only newly
      // named friends and drops the tags that are gone.
      feed.setTags(account, 'comment', row.id, words, row.text);
      return ok({});
    }),

    'POST /social/comments/:id/delete': accounts.signedIn(({ params }, account) => {
      // Own comments can go even where their writer may no longer read the post. Others must see
      // the comment and have can_delete, as the post's author or a moderator of its group does.
      if (!feed.isOwnComment(account, params.id)) {
        const found = feed.findComment(account, params.id);
        if (!found) return NO_COMMENT;
        if (!feed.comment(account, found.row, found.on)?.can_delete) return NOT_YOURS;
      }
      feed.removeComment(Number(params.id));
      return ok({});
    }),
  };
}
