import type { Account } from '../../accounts/accounts';
import type { Social } from '../core';
import { endLink } from '../parents/parent-links';

/**
 * Neither is there for the other from now on. The other one is not told. `alias`: how the list of the blocked
 * calls somebody whom the account does not know.
 */
export function block(social: Social, account: Account, other: Account, alias?: string): void {
  const { friends, family, alerts, desk, invites } = social;
  friends.block(account, other, alias);
  // By an old link they could come back under another name.
  invites.renew(account);
  // Somebody who once got a kid's code, and whom nobody has confirmed as its parent.
  const link = family.linksOfKid(account).find(({ parent }) => parent.id === other.id);
  if (link && !link.isVerified) endLink(social, other, account);
  desk.secret.endForbidden(account);
  alerts.forgetBetween(account, other);
}
