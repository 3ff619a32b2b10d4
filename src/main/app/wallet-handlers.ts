import type { Handlers } from '../../common/bridge';
import type {
  CheckoutReply,
  PlanChangeReply,
  PlanId,
  RedeemReply,
  WalletReply,
} from '../../common/wallet';
import type { Account } from './account';
import { isAllowedCheckout } from './links';
import type { Settings } from './settings';
import { balanceOf, isPlanId, planOf, walletInfo } from './wallet';

interface WalletServices {
  settings: Settings;
  account: Account;
  openLink(url: string): Promise<void>;
}

const PACK = /^[a-z0-9_]{1,16}$/;
const CODE_LENGTH = 24;

/** The account's Build Credits. Paying itself happens in the system's browser. */
export function walletHandlers({ settings, account, openLink }: WalletServices) {
  const readWallet = async (): Promise<WalletReply> => {
    const { ok, status, stale, j } = await account.call('/wallet', { endsSignIn: true });
    if (stale) return readWallet();
    if (status === 401) return { ok: false, signedIn: false };
    if (!ok) return { ok: false, signedIn: true, message: j.error };
    if (typeof j.owner === 'boolean') settings.setOwner(j.owner);
    settings.setBilling(j);
    return walletInfo(j);
  };

  /** For requests that spend or change something: only a signed-in player can make them. */
  const signedIn =
    <Given, Reply>(run: (given: Partial<Given>) => Promise<Reply>) =>
    async (given: Partial<Given>): Promise<Reply | { ok: false; message: string }> =>
      settings.getAccountToken() ? run(given ?? {}) : { ok: false, message: 'Sign in first.' };

  return {
    wallet: readWallet,

    upgrade: signedIn(
      async ({ pack, plan }: { pack?: string; plan?: PlanId }): Promise<CheckoutReply> => {
        const body = isPlanId(plan)
          ? { plan }
          : PACK.test(pack ?? '')
            ? { pack }
            : { plan: 'basic' };
        const { ok, j } = await account.call('/stripe/checkout', { method: 'POST', body });
        if (!ok || !isAllowedCheckout(j.url)) {
          return { ok: false, message: j.error || 'Could not open the payment page.' };
        }
        await openLink(String(j.url));
        return { ok: true };
      },
    ),

    'plan-change': signedIn(
      async ({ plan, cancel }: { plan?: PlanId; cancel?: boolean }): Promise<PlanChangeReply> => {
        if (cancel !== true && !isPlanId(plan)) return { ok: false, message: 'Pick a plan.' };
        const { ok, j } =
          cancel === true
            ? await account.call('/plans/cancel', { method: 'POST', body: {} })
            : await account.call('/plans/change', { method: 'POST', body: { plan } });
        if (ok) return { ok, message: j.message as string | undefined, plan: planOf(j.plan) };
        return { ok, message: j.error || 'Could not change the plan. Please try again.' };
      },
    ),

    'promo-redeem': signedIn(async (given: { code?: string }): Promise<RedeemReply> => {
      const code = String(given.code ?? '')
        .trim()
        .slice(0, CODE_LENGTH);
      if (!code) return { ok: false, message: 'Type your code first.' };
      const { ok, status, j } = await account.call('/promo/redeem', {
        method: 'POST',
        body: { code },
        endsSignIn: true,
      });
      if (status === 401) return { ok: false, message: 'Please sign in again.' };
      if (ok) return { ok, message: j.message as string | undefined, balance: balanceOf(j.wallet) };
      return { ok, message: j.error || 'Could not use that code. Please try again.' };
    }),
  } satisfies Partial<Handlers>;
}
