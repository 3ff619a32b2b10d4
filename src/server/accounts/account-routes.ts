import type { Wallets } from '../credits/wallets';
import { ok, type Routes, refuse, text } from '../http';
import { isFitToRead } from '../safety/words';
import { type Accounts, USERNAME } from './accounts';

/** Making an account, which the portal site does, and signing in and out. */
export function accountRoutes(accounts: Accounts, wallets: Wallets, starterUsd: number): Routes {
  return {
    'POST /api/auth/register': async ({ body }) => {
      if (body.agree !== true) {
        return refuse(400, 'Please tick the box to agree to the privacy policy.');
      }
      const username = text(body.username);
      if (USERNAME.test(username) && !isFitToRead(username.replaceAll('_', ' '))) {
        return refuse(400, 'Please pick another username: everybody can read it.');
      }
      const problem = await accounts.register(username, text(body.password));
      return problem ? refuse(400, problem) : ok({ username });
    },

    'POST /auth/login': async ({ body }) => {
      const problem = accounts.restProblem(text(body.username));
      if (problem) return problem;
      const signedIn = await accounts.signIn(text(body.username), text(body.password));
      if (!signedIn) return refuse(401, 'Wrong username or password.');
      const { account, token } = signedIn;
      const first = wallets.giveStarter(account, starterUsd);
      return ok({
        token,
        username: account.username,
        owner: accounts.isOwner(account),
        owner_free: false,
        cost_rate: false,
        wallet: { balance_usd: wallets.of(account).balanceUsd },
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
