/** An account's Build Credits, in US dollars. A plan's credits are spent before the rest. */
export interface Wallet {
  balanceUsd: number;
  starterGiven: boolean;
  plan: CurrentPlan | null;
  /** The newest charges, oldest first. A request id stands here once, whatever is sent again. */
  charges: Charge[];
  usedCodes: string[];
  /** When the first Build was finished. */
  gameDevSince: number | null;
}

interface Charge {
  requestId: string;
  fromPlan: number;
  fromBalance: number;
}

interface CurrentPlan {
  id: PlanId;
  leftUsd: number;
  resetsAt: number;
  next: PlanId | null;
  ends: boolean;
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
const CHARGES_KEPT = 1000;

export function isPlan(value: unknown): value is PlanId {
  return typeof value === 'string' && Object.hasOwn(PLANS, value);
}

export function newWallet(): Wallet {
  return {
    balanceUsd: 0,
    starterGiven: false,
    plan: null,
    charges: [],
    usedCodes: [],
    gameDevSince: null,
  };
}

/** Starts the plan's next month, or ends it, when its day has come. */
export function keepPlanDate(wallet: Wallet, now: number): void {
  while (wallet.plan && now >= wallet.plan.resetsAt) {
    const { id, next, ends, resetsAt } = wallet.plan;
    wallet.plan = ends ? null : startPlan(next ?? id, resetsAt);
  }
}

export function startPlan(id: PlanId, now: number): CurrentPlan {
  return { id, leftUsd: PLANS[id].credit_usd, resetsAt: now + MONTH, next: null, ends: false };
}

export function hasCredits(wallet: Wallet): boolean {
  return wallet.balanceUsd + (wallet.plan?.leftUsd ?? 0) > 0;
}

/**
 * Takes the price and answers what was taken: never more than is there, and once for each request
 * id. Chat turns have none.
 */
export function charge(wallet: Wallet, requestId: string, usd: number): number {
  if (requestId && wallet.charges.some((earlier) => earlier.requestId === requestId)) return 0;
  const fromPlan = Math.min(usd, wallet.plan?.leftUsd ?? 0);
  const fromBalance = Math.min(usd - fromPlan, wallet.balanceUsd);
  if (wallet.plan) wallet.plan.leftUsd = money(wallet.plan.leftUsd - fromPlan);
  wallet.balanceUsd = money(wallet.balanceUsd - fromBalance);
  wallet.charges.push({ requestId, fromPlan, fromBalance });
  wallet.charges.splice(0, wallet.charges.length - CHARGES_KEPT);
  return money(fromPlan + fromBalance);
}

/** Gives back all that a Build's requests cost, once. */
export function refund(wallet: Wallet, runId: string): number {
  const build = `${runId.slice(0, 40)}-`;
  let refunded = 0;
  for (const paid of wallet.charges.filter((entry) => entry.requestId.startsWith(build))) {
    const toPlan = wallet.plan ? paid.fromPlan : 0;
    if (wallet.plan) wallet.plan.leftUsd = money(wallet.plan.leftUsd + toPlan);
    wallet.balanceUsd = money(wallet.balanceUsd + paid.fromBalance + paid.fromPlan - toPlan);
    refunded += paid.fromPlan + paid.fromBalance;
    paid.fromPlan = 0;
    paid.fromBalance = 0;
  }
  return money(refunded);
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
    cancel_at_period_end: plan.ends,
    next_plan: plan.next,
    next_plan_name: plan.next && PLANS[plan.next].name,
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
