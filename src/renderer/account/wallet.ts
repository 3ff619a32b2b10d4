import type { Plan, PlanId } from '../../common/wallet';
import { bvl } from '../bridge';
import { add } from '../chat';
import { tellInSettings } from '../settings';
import { change, state } from '../state';
import { announce } from '../toast';
import { money, resetDate } from './wallet-texts';

const AGAIN_MS = 10_000;

/** An AI step has used the plan since its line was last shown. */
let planUsed = false;
let noticed = false;
/** A payment page is open in the browser, so coming back may bring new credits. */
let paying = false;

/** Keeps the shown money true: after each charged AI step, and when the player comes back from paying. */
export function startWallet(): void {
  bvl.onWallet((balance) => change({ balance }));
  bvl.onPlanInfo?.((news) => {
    if (!news) return;
    planUsed = true;
    change({ plan: { ...state.plan, ...news, active: true } as Plan });
  });
  bvl.onUltraNotice((text) => {
    if (noticed) return;
    noticed = true;
    add(`ℹ️ ${text}`, 'st');
    void refreshWallet();
  });
  bvl.onSignedOut(() => {
    change({ signedIn: false });
    announce('Please sign in again.', 'err');
  });
  bvl.onWindowFocus(() => {
    if (paying) void refreshWallet();
  });
}

let again: ReturnType<typeof setTimeout>;

/** Asks for the wallet again. Without an answer, what is shown stays. */
export async function refreshWallet(): Promise<void> {
  clearTimeout(again);
  if (!state.signedIn) return;
  const wallet = await bvl.wallet().catch(() => null);
  if (wallet?.signedIn === false) {
    change({ signedIn: false, username: '' });
    return;
  }
  if (!wallet?.ok) {
    // The application may have started before the network was there.
    if (state.balance === null) again = setTimeout(refreshWallet, AGAIN_MS);
    return;
  }
  // First alone: another name forgets what was known of the former account.
  change({ username: wallet.username || state.username });
  change({
    balance: wallet.balance,
    costRate: wallet.costRate,
    packs: wallet.packs,
    plans: wallet.plans,
    plan: wallet.plan,
    firstReset: wallet.nextResetLabel,
    gameDev: wallet.gameDev,
    gameDevSince: wallet.gameDevSince,
  });
}

/** Says how a purchase went, also where the Settings dialog hides the chat. */
export function tell(text: string, kind: 'st' | 'err'): void {
  add(text, kind);
  tellInSettings(text, kind === 'st' ? 'good' : 'bad');
}

/** Opens the payment page in the system's browser. */
export async function buy(choice: { pack?: string; plan?: PlanId }): Promise<void> {
  const reply = await bvl.upgrade(choice.pack, choice.plan).catch(() => null);
  if (reply?.ok) {
    paying = true;
    tell('Opened the payment page in your browser. Your credits appear here after paying.', 'st');
  } else {
    tell(reply?.message ?? 'Could not open the payment page.', 'err');
  }
}

export async function changePlan(plan?: PlanId, cancel?: boolean): Promise<void> {
  const reply = await bvl.changePlan(plan, cancel).catch(() => null);
  if (reply?.ok) {
    tell(reply.message ?? 'Done.', 'st');
    await refreshWallet();
  } else {
    tell(reply?.message ?? 'Could not change the plan.', 'err');
  }
}

/** The line about the monthly plan that stands under the next result, once. */
export function takePlanLine(): string | null {
  const { plan, costRate } = state;
  if (!planUsed || !plan) return null;
  planUsed = false;
  return `Monthly Credits left: ${money(plan.left_usd, costRate)} of ${money(plan.monthly_credits_usd, costRate)} (${plan.name}) · resets on ${resetDate(plan)}`;
}
