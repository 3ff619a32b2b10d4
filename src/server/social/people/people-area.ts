/*
 * Joins the parts about people into one area: their routes, the numbers for the page's regular
 * poll, what can be reported, what an account may take out, and what to clean up. Photos and pokes
 * are created once and used both for their routes and for the hooks further down.
 */
import type { Area } from '../area';
import type { Social } from '../core';
import type { Reported } from '../reports';
import { ageRoutes } from './age-routes';
import { alertRoutes, isThere } from './alert-routes';
import { friendsRoutes } from './friends-routes';
import { inviteRoutes } from './invite-routes';
import { meRoutes } from './me-routes';
import { createPhotos } from './photos';
import { createPokes } from './poke-routes';
import { profileRoutes } from './profile-routes';
import { searchRoutes } from './search-routes';
import { welcomeRoutes } from './welcome-routes';

/** People: who they are, and who is whose friend. */
export function peopleArea(social: Social): Area {
  const { friends, alerts, people, may, invites } = social;
  const pokes = createPokes(social);
  const photos = createPhotos(social);

  // Looks up by the bare name, whoever reports. The evidence holds the name and bio as they are at
  // this moment, so a later edit does not change what was reported.
  const person = (_reporter: unknown, username: string): Reported | undefined => {
    const about = people.byName(username);
    if (!about) return undefined;
    const { display_name, bio } = people.profile(about);
    return { about, evidence: { display_name, bio } };
  };

  return {
    routes: {
      ...ageRoutes(social),
      ...meRoutes(social),
      ...profileRoutes(social),
      ...photos.routes,
      ...friendsRoutes(social),
      ...searchRoutes(social),
      ...inviteRoutes(social),
      ...pokes.routes,
      ...alertRoutes(social),
      ...welcomeRoutes(social),
    },

    // The alert count goes through the same `isThere` as the "Alerts" tab, so the badge and the
    // list agree. The cheap test for unread comes first.
    poll: (account) => ({
      requests: friends.whoAsked(account).filter((other) => may.askToBeFriends(account, other))
        .length,
      notif_unread: alerts
        .list(account)
        .filter(({ unread }) => unread)
        .filter(isThere(social, account)).length,
      ...pokes.news(account),
    }),

    reportable: { user: person, profile: person },

    // Friends appear by user name alone, without their ids.
    takeOut: (account) => ({
      profile: [people.profile(account)],
      photos: photos.listOf(account),
      friends: friends.of(account).map(({ username }) => ({ username })),
    }),

    endLinks: invites.endAll,

    removeAccount: photos.removeAll,
  };
}
