import type { Accounts } from '../accounts/accounts';
import { ok, type Routes, refuse, text } from '../http';
import {
  hasCredits,
  money,
  PLANS,
  type PlanId,
  planRecord,
  savedTemplatesLimit,
  startPlan,
} from './wallet';
import type { Wallets } from './wallets';

/**
 * What a code gives: Build Credits in US dollars, or a month on a plan. The server on this computer
 * takes no money, so a plan starts only by a code, for whoever wants to see how it looks.
 */
const CODES: Record<string, { usd: number } | { plan: PlanId }> = {
  PLAYTIME: { usd: 5 },
  TRYBASIC: { plan: 'basic' },
  TRYMAKER: { plan: 'mid' },
  TRYULTRA: { plan: 'ultra' },
};

const NO_PAYMENTS =
  "This computer's own server takes no payments. Under “Have a code?” the code PLAYTIME gives more Build Credits.";

export function walletRoutes(accounts: Accounts, wallets: Wallets, now: () => number): Routes {
  return {
    'GET /wallet': accounts.signedIn((_request, account) => {
      const wallet = wallets.of(account);
      return ok({
        username: account.username,
        owner: accounts.isOwner(account),
        owner_free: false,
        cost_rate: false,
        balance_usd: wallet.balanceUsd,
        out_of_credits: !hasCredits(wallet),
        monthly_left_usd: wallet.plan?.leftUsd ?? 0,
        plan: planRecord(wallet),
        plans: Object.entries(PLANS).map(([id, plan]) => ({ id, ...plan })),
        credit_packs: [],
        test_mode: true,
        badge: null,
        game_dev: wallet.gameDevSince !== null,
        game_dev_since: wallet.gameDevSince,
        saved_templates_limit: savedTemplatesLimit(wallet),
      });
    }),

    'POST /stripe/checkout': accounts.signedIn(() => refuse(501, NO_PAYMENTS)),

    'POST /plans/change': accounts.signedIn(() => refuse(402, NO_PAYMENTS)),

    'POST /plans/cancel': accounts.signedIn((_request, account) => {
      const plan = planRecord(wallets.of(account));
      if (!plan) return refuse(400, 'You have no plan to cancel.');
      const message = 'Your plan ends at its next reset. You keep this month’s credits until then.';
      return ok({ message, plan });
    }),

    'POST /promo/redeem': accounts.signedIn(({ body }, account) => {
      const code = text(body.code).trim().toUpperCase();
      const gift = Object.hasOwn(CODES, code) ? CODES[code]! : null;
      if (!gift) return refuse(404, 'That code does not work. Check the spelling.');
      return wallets.change(account, (wallet) => {
        if (!wallets.useCode(account, code)) return refuse(409, 'You already used that code.');
        if ('usd' in gift) wallet.balanceUsd = money(wallet.balanceUsd + gift.usd);
        else startPlan(wallet, gift.plan, now());
        return ok({ message: 'Code added!', wallet: { balance_usd: wallet.balanceUsd } });
      });
    }),

    'POST /build/refund': accounts.signedIn(({ body }, account) =>
      ok({ refunded: wallets.refund(account, text(body.run_id), true) }),
    ),
  };
}
