import type { Area } from '../area';
import type { Social } from '../core';
import { ageRoutes } from './age-routes';
import { friendsRoutes } from './friends-routes';

/** People: who they are, and who is whose friend. */
export function peopleArea(social: Social): Area {
  const { friends, alerts } = social;
  return {
    routes: { ...ageRoutes(social), ...friendsRoutes(social) },
    poll: (account) => ({
      requests: friends.whoAsked(account).length,
      notif_unread: alerts.unread(account),
    }),
  };
}
