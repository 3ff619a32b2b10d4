import type { Area } from '../area';
import type { Social } from '../core';
import { activityRoutes } from './activity-routes';
import { birthdayRoutes } from './birthday-routes';
import { dataRoutes } from './data-routes';
import { muteRoutes } from './mute-routes';
import { privacyRoutes } from './privacy-routes';
import { tagRoutes } from './tag-routes';

/** What somebody settles for themselves: privacy, muted people, tags, their birthday, their own doings and data. */
export function selfArea(social: Social): Area {
  return {
    routes: {
      ...privacyRoutes(social),
      ...muteRoutes(social),
      ...tagRoutes(social),
      ...activityRoutes(social),
      ...dataRoutes(social),
      ...birthdayRoutes(social),
    },
  };
}
