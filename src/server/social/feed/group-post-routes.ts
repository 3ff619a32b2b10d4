/*
 * Lets moderators pin posts of their group and decide on those that wait there. Each route passes
 * through asModerator, which finds the group and checks the role; approving and declining also
 * pass through waiting, which finds the post in that group's queue. Both decisions change the post
 * first and then send its author an alert.
 */
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, refuse } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import type { Feed } from './feed-records';
import { NO_POST } from './feed-routes';
import type { PostRow } from './posts';

const NOT_A_MOD = refuse(403, 'Only the mods of a group can do that.');

/** What moderators do with the posts of their group. */
export function groupPostRoutes({ accounts, alerts }: Social, feed: Feed): SocialRoutes {
  // NoInfer keeps the handler's own result from deciding Reply, so a handler that answers
  // something else is a type error.
  const asModerator = <Reply>(
    answer: (account: Account, group: number, request: ApiRequest) => NoInfer<Answer<Reply>>,
  ) =>
    accounts.signedIn<Reply>((request, account) => {
      const group = feed.groupFor(account, Number(request.params.id) || null);
      // An unknown group and a missing role get the same refusal. Handlers receive the id of the
      // group that was checked, not the raw parameter.
      return group?.moderates ? answer(account, group.id, request) : NOT_A_MOD;
    });

  /** About a post that waits there. */
  const waiting = (answer: (account: Account, post: PostRow, author: Account) => void) =>
    asModerator<object>((account, group, { params }) => {
      // The search covers only this group's queue, so a post of another group or one already
      // decided gives NO_POST, and a second approval sends no second alert.
      const post = feed.pending(account, group).find(({ id }) => id === Number(params.post));
      if (!post) return NO_POST;
      // The author is looked up before the handler runs, because declining removes the post.
      answer(account, post, feed.authorOf(post));
      return ok({});
    });

  return {
    'POST /social/groups/:id/pin': asModerator((account, group, { body }) => {
      const post = feed.findPost(account, body.post_id);
      // findPost knows nothing of the group in the path. Without this comparison a moderator of
      // one group could pin posts in another. A post that is not found fails it too.
      if (post?.grp !== group || post.is_pending) return NO_POST;
      // Only a real true pins; any other value unpins.
      feed.posts.setPinned(post.id, body.on === true);
      return ok({});
    }),

    'GET /social/groups/:id/pending': asModerator((account, group) =>
      ok({ posts: feed.shown(account, feed.pending(account, group)) }),
    ),

    'POST /social/groups/:id/pending/:post/approve': waiting((account, post, author) => {
      feed.posts.setPending(post.id, false);
      alerts.add(author, {
        kind: 'post_approved',
        icon: '✅',
        text: 'A mod said yes to your post',
        actor: account,
        target: { kind: 'post', id: post.id },
      });
    }),

    'POST /social/groups/:id/pending/:post/decline': waiting((account, post, author) => {
      // The post is gone after this, so the alert leads to the group instead. The group is never
      // null here, as the post came from a group's queue.
      feed.removePost(post.id);
      alerts.add(author, {
        kind: 'post_declined',
        icon: '📝',
        actor: account,
        text: 'A mod did not put your post into the group',
        target: { kind: 'group', id: post.grp! },
      });
    }),
  };
}
