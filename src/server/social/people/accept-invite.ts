import type { Account } from '../../accounts/accounts';
import type { Social } from '../core';
import { tellOfRequest } from './tell-of-request';

export type Accepted = 'friends' | 'requested' | 'age' | 'parent' | 'inviter' | null;

/**
 * Follows an invite link: friends at once. It is a request where the inviter is a kid, who decides itself,
 * or has turned this player away before: a link works for ever, a friendship need not.
 * Answers what it waits for while one of the two is behind the gate; null when the link leads nowhere.
 */
export function acceptInvite(social: Social, account: Account, inviter: Account): Accepted {
  const { may, friends, family, invites } = social;
  if (inviter.id === account.id || may.isBlocked(account, inviter)) return null;
  if (may.isOpen(inviter) && !may.shareOutside(inviter)) return null;
  if (!may.isOpen(account) || !may.isOpen(inviter)) {
    invites.keepWaiting(account, inviter);
    if (may.isOpen(account)) return 'inviter';
    return family.ageOf(account) === 'unknown' ? 'age' : 'parent';
  }
  invites.stopWaiting(account);
  if (may.areFriends(account, inviter)) return 'friends';
  if (!may.askAgain(account, inviter)) return null;
  if (may.isKid(inviter) || friends.hasTurnedAway(inviter, account)) {
    const friend = friends.ask(account, inviter);
    tellOfRequest(social, account, inviter, friend);
    return friend;
  }
  friends.befriend(account, inviter);
  tellOfRequest(social, account, inviter, 'friends');
  return 'friends';
}

/** Once an account is past the gate, what it had accepted takes effect. Call it whenever a gate may have opened. */
export function settleInvites(social: Social, account: Account): void {
  const { may, invites } = social;
  if (!may.isOpen(account)) return;
  for (const { guest, inviter } of invites.waitingFor(account)) {
    acceptInvite(social, guest, inviter);
  }
}
