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
    finds: {
      // While a parent reviews them.
      tags(parent, id) {
        const kid = family.kidsOf(parent).find((each) => each.id === Number(id));
        return kid !== undefined && family.reviewsTags(kid) && tags.waiting(kid).length > 0;
      },
    },
    removeAccount(account) {
      family.noteGone(account);
      for (const parent of family.parentsOf(account)) {
        const text = `@${account.username} has deleted their account here.`;
        alerts.add(parent, { kind: 'parent_alert', icon: '🛡️', text });
      }
      for (const { kid } of family.linksOfParent(account)) endLink(social, account, kid);
    },
  };
}
