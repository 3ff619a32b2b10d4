import { ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';

const CONFIRM = 'DELETE';

/** Everything that is kept of an account, to take along or to delete. */
export function dataRoutes(social: Social): SocialRoutes {
  const { accounts, areas, published, money, store, log } = social;

  return {
    'GET /social/account/export': accounts.signedIn((_request, account) => {
      const all: Record<string, unknown[]> = { posts: [], photos: [], friends: [], games: [] };
      for (const area of areas) {
        for (const [name, list] of Object.entries(area.takeOut?.(account) ?? {})) {
          all[name] = [...(all[name] ?? []), ...list];
        }
      }
      return ok({ username: account.username, ...all });
    }),

    'GET /social/account/delete-check': accounts.signedIn((_request, account) =>
      ok({ blockers: money.keepsAccount(account).map((text) => ({ text })) }),
    ),

    'POST /social/account/delete': accounts.signedIn(async ({ body }, account) => {
      if (text(body.confirm).trim().toUpperCase() !== CONFIRM) {
        return refuse(400, `Type ${CONFIRM} to confirm.`);
      }
      const problem = accounts.restProblem(account.username);
      if (problem) return problem;
      if (!(await accounts.isPassword(account, text(body.password)))) {
        return refuse(403, 'That is not your password.');
      }
      const [blocker] = money.keepsAccount(account);
      if (blocker) return refuse(409, blocker);
      money.keepRecords(account);
      for (const area of areas) area.removeAccount?.(account);
      published.removeAll(account);
      accounts.remove(account);
      try {
        store.clearLog();
      } catch {
        // Such as on a full disk. It is tried again each minute.
      }
      log(`${account.username} has deleted their account.`);
      return ok({
        text: 'Your account and everything in it are gone. Bye, and thanks for playing!',
      });
    }),
  };
}
