/** An account's Build Credits, in US dollars. A plan's credits are spent before the rest. */
export interface Wallet {
  balanceUsd: number;
  starterGiven: boolean;
  plan: CurrentPlan | null;
  /** When the first Build was finished. */
  gameDevSince: number | null;
}

/** What something cost, by where it was taken from. */
export interface Paid {
  fromPlan: number;
  fromBalance: number;
}

interface CurrentPlan {
  id: PlanId;
  leftUsd: number;
  resetsAt: number;
}

export type PlanId = 'basic' | 'mid' | 'ultra';

interface PlanOffer {
  name: string;
  price_usd: number;
  credit_usd: number;
  bonus_pct: number;
  perks: string[];
}

export const PLANS: Record<PlanId, PlanOffer> = {
  basic: {
    name: 'Basic',
    price_usd: 5,
    credit_usd: 5,
    bonus_pct: 0,
    perks: ['Save up to 10 templates'],
  },
  mid: {
    name: 'Maker',
    price_usd: 10,
    credit_usd: 11,
    bonus_pct: 10,
    perks: ['Save up to 25 templates'],
  },
  ultra: {
    name: 'Ultra',
    price_usd: 20,
    credit_usd: 24,
    bonus_pct: 20,
    perks: ['Save up to 100 templates'],
  },
};

const TEMPLATES_WITHOUT_PLAN = 3;
const TEMPLATES: Record<PlanId, number> = { basic: 10, mid: 25, ultra: 100 };
const MONTH = 30 * 24 * 60 * 60 * 1000;

/** Ends a plan when its month is over: no payment can come here that would begin the next one. */
export function keepPlanDate(wallet: Wallet, now: number): void {
  if (wallet.plan && now >= wallet.plan.resetsAt) wallet.plan = null;
}

/** Begins a month on a plan. What is left of an earlier one's credits stays, and has no end. */
export function startPlan(wallet: Wallet, id: PlanId, now: number): void {
  wallet.balanceUsd = money(wallet.balanceUsd + (wallet.plan?.leftUsd ?? 0));
  wallet.plan = { id, leftUsd: PLANS[id].credit_usd, resetsAt: now + MONTH };
}

export function hasCredits(wallet: Wallet): boolean {
  return wallet.balanceUsd + (wallet.plan?.leftUsd ?? 0) > 0;
}

/** Takes a price, but never more than is there. */
export function pay(wallet: Wallet, price: number): Paid {
  // What is taken can be given back to the millionth.
  const usd = money(price);
  const fromPlan = Math.min(usd, wallet.plan?.leftUsd ?? 0);
  const fromBalance = Math.min(usd - fromPlan, wallet.balanceUsd);
  if (wallet.plan) wallet.plan.leftUsd = money(wallet.plan.leftUsd - fromPlan);
  wallet.balanceUsd = money(wallet.balanceUsd - fromBalance);
  return { fromPlan, fromBalance };
}

/** What came from a plan goes to the balance when that plan has ended. */
export function giveBack(wallet: Wallet, { fromPlan, fromBalance }: Paid): void {
  const toPlan = wallet.plan ? fromPlan : 0;
  if (wallet.plan) wallet.plan.leftUsd = money(wallet.plan.leftUsd + toPlan);
  wallet.balanceUsd = money(wallet.balanceUsd + fromBalance + fromPlan - toPlan);
}

export function planRecord(wallet: Wallet) {
  const { plan } = wallet;
  if (!plan) return null;
  return {
    id: plan.id,
    name: PLANS[plan.id].name,
    active: true,
    left_usd: plan.leftUsd,
    monthly_credits_usd: PLANS[plan.id].credit_usd,
    payment_failed: false,
    cancel_at_period_end: true,
    next_plan: null,
    next_plan_name: null,
    resets_at: plan.resetsAt,
  };
}

export function savedTemplatesLimit(wallet: Wallet): number {
  return wallet.plan ? TEMPLATES[wallet.plan.id] : TEMPLATES_WITHOUT_PLAN;
}

/** Whole millionths of a dollar, so that sums of many small charges stay exact. */
export function money(usd: number): number {
  return Math.round(usd * 1e6) / 1e6;
}
