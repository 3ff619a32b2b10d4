import type { Account } from '../../accounts/accounts';
import type { Social } from '../core';
import { endLink } from '../parents/parent-links';

/** Neither is there for the other from now on. The other one is not told. */
export function block(social: Social, account: Account, other: Account): void {
  const { friends, family, alerts, desk, invites, may } = social;
  friends.block(account, other);
  if (!may.keepInvites(other, account)) invites.endAll(account);
  // Somebody who once got a kid's code, and whom nobody has confirmed as its parent.
  const link = family.linksOfKid(account).find(({ parent }) => parent.id === other.id);
  if (link && !link.isVerified) endLink(social, other, account);
  desk.secret.endForbidden(account);
  alerts.forgetBetween(account, other);
}
