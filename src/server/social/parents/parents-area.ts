import type { Area } from '../area';
import type { Social } from '../core';
import { kidRoutes } from './kid-routes';
import { linkRoutes } from './link-routes';
import { endLink } from './parent-links';

/** The "Parent" page: linking a kid and a parent, what the kid may do, and what it did. */
export function parentsArea(social: Social): Area {
  const { alerts, family, tags } = social;
  return {
    routes: { ...linkRoutes(social), ...kidRoutes(social) },
    removeAccount(account) {
      family.noteGone(account);
      for (const parent of family.parentsOf(account)) {
        const text = `@${account.username} has deleted their account here.`;
        alerts.add(parent, { kind: 'parent_alert', icon: '🛡️', text });
        tags.forgetCall(parent, account);
      }
      for (const { kid } of family.linksOfParent(account)) endLink(social, account, kid);
    },
  };
}
