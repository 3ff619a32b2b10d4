/*
 * Works out a new player's checklist afresh on each request from games, friends, photo and
 * invites. It stores nothing itself, so a step can become open again, for example when the last
 * friend is gone.
 */
import { ok } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';

/**
 * Thirty days: an account made 29 days ago is still new, one made exactly 30 days ago is not.
 */
const NEW_MS = 30 * 24 * 60 * 60_000;

/** The first steps of a new player, and which of them are done. */
export function welcomeRoutes(social: Social): SocialRoutes {
  const { accounts, published, library, friends, people, invites, now } = social;
  return {
    'GET /social/welcome': accounts.signedIn((_request, account) =>
      ok({
        steps: {
          game: library.list(account).length > 0 || published.ofAccount(account).length > 0,
          friends: friends.of(account).length > 0,
          photo: people.photoVersion(account, 'avatar') !== undefined,
          invite: invites.hasInvited(account),
        },
        new: accounts.madeAt(account) > now() - NEW_MS,
      }),
    ),
  };
}
