import { ok, type Routes, refuse, text } from '../http';
import type { Accounts } from './accounts';

/** Making an account, which the portal site does, and signing in and out. */
export function accountRoutes(accounts: Accounts, starterUsd: number): Routes {
  return {
    'POST /api/auth/register': async ({ body }) => {
      if (body.agree !== true) {
        return refuse(400, 'Please tick the box to agree to the privacy policy.');
      }
      const made = await accounts.register(text(body.username), text(body.password));
      return typeof made === 'string' ? refuse(400, made) : ok({ username: made.username });
    },

    'POST /auth/login': async ({ body }) => {
      const signedIn = await accounts.signIn(text(body.username), text(body.password));
      if (!signedIn) return refuse(401, 'Wrong username or password.');
      const { account, token } = signedIn;
      const first = !account.wallet.starterGiven;
      if (first) {
        account.wallet.starterGiven = true;
        account.wallet.balanceUsd += starterUsd;
        accounts.save();
      }
      return ok({
        token,
        username: account.username,
        owner: accounts.isOwner(account),
        owner_free: false,
        cost_rate: false,
        wallet: { balance_usd: account.wallet.balanceUsd },
        ...(first && { starter_credit_usd: starterUsd }),
      });
    },

    'POST /auth/logout': (request) => {
      accounts.signOut(request);
      return ok({});
    },

    // The application only asks whether it may look: the status is the answer.
    'GET /admin/promo': accounts.signedIn((_request, account) =>
      accounts.isOwner(account) ? ok({}) : refuse(403, 'Only the owner can see this.'),
    ),
  };
}
