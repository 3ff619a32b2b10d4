/*
 * Gathers a kid's settings and state into the card that a parent's routes send.
 */
import type { LinkedKid } from '../../../common/social/parents';
import type { ParentLink } from '../../family/family';
import type { Social } from '../core';

/** A kid as its card on the parent's page shows it. */
export function linkedKid({ people, family, may, tags }: Social, link: ParentLink): LinkedKid {
  const { kid, isVerified, alerts } = link;
  // Stays empty unless this parent is verified, and lists only unverified parents, so nobody finds
  // themselves among the newcomers.
  const newcomers = family
    .linksOfKid(kid)
    .filter((other) => isVerified && !other.isVerified)
    .map(({ parent }) => people.names(link.parent, parent));
  // An unknown age counts as `kid` here, and `secret_ok` is then false whatever was stored.
  const isTeen = family.ageOf(kid) === 'teen';
  return {
    ...people.names(link.parent, kid),
    verified: isVerified,
    set: family.switchesOf(kid),
    works: may.works(kid),
    alerts,
    review_tags: family.reviewsTags(kid),
    tags_waiting: tags.waiting(kid).length,
    secret_age: isTeen ? 'teen' : 'kid',
    secret_ok: isTeen && family.allowsSecrets(kid),
    ...(newcomers.length > 0 && { newcomers }),
  };
}
