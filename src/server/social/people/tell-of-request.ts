import type { Account } from '../../accounts/accounts';
import type { Social } from '../core';

/** The alert for a request that was sent, or for the yes to one. */
export function tellOfRequest(
  { alerts, people, friends, may }: Social,
  from: Account,
  to: Account,
  friend: 'friends' | 'requested',
): void {
  const name = people.nameFor(to, from);
  if (friend === 'requested') {
    // Who takes a request back and asks again could otherwise send a child one alert after another.
    if (may.isKid(to) && !friends.announce(from, to)) return;
    const text = `${name} wants to be your friend`;
    alerts.add(to, { kind: 'friend_request', icon: '👫', text, actor: from });
  } else {
    alerts.forget(from, { kind: 'friend_request', actor: to });
    alerts.add(to, {
      kind: 'friend',
      icon: '👫',
      text: `You and ${name} are friends now`,
      actor: from,
    });
  }
}
