/*
 * Stores whether an account is over 13, then brings its groups and waiting invites in line and
 * answers with its new access.
 */
import { ok, refuse } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import { settleInvites } from './accept-invite';

/** The question that comes before everything with other people. */
export function ageRoutes(social: Social): SocialRoutes {
  const { accounts, family, may, desk } = social;
  return {
    'POST /social/age': accounts.signedIn(({ body }, account) => {
      if (typeof body.over13 !== 'boolean') return refuse(400, 'Please pick one of the two.');
      if (body.over13 && family.ageOf(account) === 'kid') {
        return refuse(403, 'Your account is for a kid. Ask a parent for help.');
      }
      // Has to come first: the steps after it and the answer depend on the age that is stored
      // here.
      family.setAge(account, body.over13);
      if (may.isKid(account)) desk.groups.leavePublic(account);
      settleInvites(social, account);
      return ok({ access: may.access(account) });
    }),
  };
}
