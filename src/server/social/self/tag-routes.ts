import type { TagReview } from '../../../common/social/self';
import type { Account } from '../../accounts/accounts';
import { type JsonAnswer, ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';

const GONE = refuse(404, 'That tag is not there any more.');
const PARENT_REVIEWS = refuse(403, 'Your parent checks tags of you before they show.');

/** Tags of oneself: taking them off, and looking at them before others do. */
export function tagRoutes({ accounts, tags, people, family }: Social): SocialRoutes {
  const review = (account: Account): JsonAnswer<TagReview> => {
    const isParents = family.reviewsTags(account);
    return ok({
      reviewer: isParents ? 'parent' : 'self',
      self_on: tags.reviews(account),
      tags: isParents
        ? []
        : tags.waiting(account).map(({ by, ...tag }) => ({
            ...tag,
            by: people.names(account, by),
          })),
    });
  };

  return {
    'POST /social/tags/remove': accounts.signedIn(({ body }, account) =>
      tags.remove(text(body.kind), String(body.id), account)
        ? ok({ text: 'You are not tagged there any more.' })
        : GONE,
    ),

    'GET /social/tags/review': accounts.signedIn((_request, account) => review(account)),

    'POST /social/tags/review': accounts.signedIn(({ body }, account) => {
      if (family.reviewsTags(account)) return PARENT_REVIEWS;
      if (typeof body.on === 'boolean') {
        tags.review(account, body.on);
        return review(account);
      }
      return tags.answer(account, text(body.kind), String(body.id), body.action) ? ok({}) : GONE;
    }),
  };
}
