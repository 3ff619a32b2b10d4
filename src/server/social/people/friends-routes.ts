/*
 * Answers the requests by which an account lists, asks, accepts, declines, removes, blocks and
 * unblocks others. Asking, accepting, declining and removing pass through `about`, which turns the
 * name in the body into a person or answers NOBODY; blocking and unblocking look the name up
 * themselves. What is allowed comes from `may`, the stored state from `friends`, and the alerts
 * that a change makes stale are forgotten in the same call. Declining and removing share `part`,
 * which can also renew the invite links.
 */
import type { Account } from '../../accounts/accounts';
import { type Answer, ok, refuse } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY, type Social } from '../core';
import { block } from './block';
import { tellOfRequest } from './tell-of-request';

const NOT_NOW = refuse(403, 'You can’t be friends with them right now.');
const KID_ASKS = refuse(
  403,
  'You can’t ask them. They can add you, or send you their invite link.',
);
const NOT_ASKED = refuse(404, 'That request is not there any more.');

/** Finding friends, asking them, and keeping others away. */
export function friendsRoutes(social: Social): SocialRoutes {
  // The two refusals at asking differ: KID_ASKS where the friendship itself would be fine but this
  // side may not start it, NOT_NOW where it is ruled out.
  const { accounts, people, friends, may, alerts, desk } = social;

  /** A route about the person whom the body names, who has not blocked the one who asks. */
  const about = <Reply>(answer: (account: Account, other: Account) => NoInfer<Answer<Reply>>) =>
    accounts.signedIn<Reply>(({ body }, account) => {
      const other = people.find(account, body.username);
      return other && other.id !== account.id ? answer(account, other) : NOBODY;
    });

  return {
    'GET /social/friends': accounts.signedIn((_request, account) => {
      // Filtered at each reading, so somebody with whom friendship is not allowed at the moment is
      // left out here without losing what is stored.
      const seen = (list: Account[]) =>
        people.list(
          account,
          list.filter((other) => may.beFriends(account, other)),
        );
      return ok({
        incoming: seen(friends.whoAsked(account)),
        friends: seen(friends.of(account)),
        outgoing: seen(friends.askedBy(account)),
        blocked: friends.blockedBy(account).map(({ username }) => ({ username })),
      });
    }),

    'POST /social/friends/request': about((account, other) => {
      // Asking a friend again is a success that changes nothing and sends no second alert.
      if (may.areFriends(account, other)) return ok({ friend: 'friends' });
      if (!may.askToBeFriends(account, other)) {
        return may.beFriends(account, other) ? KID_ASKS : NOT_NOW;
      }
      const friend = friends.ask(account, other);
      tellOfRequest(social, account, other, friend);
      return ok({ friend });
    }),

    'POST /social/friends/accept': about((account, other) => {
      // The order of the arguments matters: the other one must have asked this account. Without
      // this test anybody could make a friend by accepting a request that was never sent.
      if (!friends.hasAsked(other, account)) return NOT_ASKED;
      if (!may.beFriends(account, other)) return NOT_NOW;
      friends.befriend(account, other);
      tellOfRequest(social, account, other, 'friends');
      return ok({ friend: 'friends' });
    }),

    'POST /social/friends/decline': about((account, other) => {
      // Without the test, declining somebody who has not asked would end a friendship that already
      // stands. The alert goes either way, so a stale one can be cleared.
      if (friends.hasAsked(other, account)) part(social, account, other);
      alerts.forget(account, { kind: 'friend_request', actor: other });
      return ok({});
    }),

    /** Ends a friendship, or takes back a request. */
    'POST /social/friends/remove': about((account, other) => {
      // The alert to forget lies with the other one, as the request came from this account; at
      // declining it is the other way round.
      part(social, account, other);
      desk.secret.endForbidden(account);
      alerts.forget(other, { kind: 'friend_request', actor: account });
      return ok({});
    }),

    // Whoever was blocked by somebody may still block them back, so these ask for the bare name.
    'POST /social/friends/block': accounts.signedIn(({ body }, account) => {
      const other = people.byName(body.username);
      if (!other || other.id === account.id) return NOBODY;
      block(social, account, other);
      return ok({});
    }),

    'POST /social/friends/unblock': accounts.signedIn(({ body }, account) => {
      // The list of the blocked comes first, since it may call somebody by an alias that no
      // account goes by; the plain name is the second try.
      const other =
        friends.blockedBy(account).find(({ username }) => username === body.username) ??
        people.byName(body.username);
      if (!other) return ok({});
      friends.unblock(account, other);
      // Everybody else's link makes friends at once, and must not bring back whom they had blocked.
      if (may.isKid(account)) friends.forgive(account, other);
      return ok({});
    }),
  };
}

/**
 * `account` is the one who parts. When `friends.part` says so and `may` does not let the links
 * stand, this account's invite codes change, so a link that the other one still holds no longer
 * leads back.
 */
function part({ friends, invites, may }: Social, account: Account, other: Account): void {
  const isNo = friends.part(account, other);
  if (isNo && !may.keepInvites(other, account)) invites.renew(account);
}
