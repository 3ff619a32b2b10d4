import type { Account } from '../../accounts/accounts';
import type { Confirmed } from '../../family/family';
import type { Social } from '../core';
import type { Who } from '../friends';
import { settleInvites } from '../people/accept-invite';

/** One alert for each link, however often its code was typed. */
const aboutLink = (parent: Who, kid: Who) => ({
  kind: 'parent_alert',
  target: { kind: 'parent', id: `${parent.id}-${kid.id}` },
});

/** Somebody has typed a kid's code, who may be a stranger. */
export function tellOfLink({ family, alerts }: Social, parent: Account, kid: Account): void {
  const about = aboutLink(parent, kid);
  alerts.forget(kid, about);
  alerts.add(kid, {
    ...about,
    icon: '👪',
    text: `@${parent.username} says they are your parent. Somebody checks that first.`,
  });
  for (const other of family.parentsOf(kid)) {
    alerts.forget(other, about);
    alerts.add(other, {
      ...about,
      icon: '🛡️',
      text: `@${parent.username} has linked @${kid.username} as a parent, too. You can end that on your Parent page.`,
    });
  }
}

/** Whoever runs the server knows somebody for a grown-up, or for the parent of a kid. */
export function linkConfirmed(social: Social, { account, kid }: Confirmed): void {
  const { alerts, desk } = social;
  // Their age is another one now, or was not known at all.
  settleInvites(social, account);
  desk.secret.endForbidden(account);
  if (!kid) return;
  const about = aboutLink(account, kid);
  alerts.forget(kid, about);
  alerts.add(kid, { ...about, icon: '👪', text: `@${account.username} is your parent here` });
}

/** What somebody unconfirmed has held back goes on with the end of their link. */
export function endLink(social: Social, parent: Account, kid: Account): void {
  const { family, alerts } = social;
  family.unlink(parent, kid);
  for (const who of [kid, ...family.parentsOf(kid)]) alerts.forget(who, aboutLink(parent, kid));
  settleInvites(social, kid);
}
