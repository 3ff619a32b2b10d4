import type { CreditPack, Plan, PlanId, PlanOffer, WalletInfo } from '../../common/wallet';

const PLANS: readonly unknown[] = ['basic', 'mid', 'ultra'] satisfies PlanId[];

export function isPlanId(value: unknown): value is PlanId {
  return PLANS.includes(value);
}

/** The server's wallet reply as the page gets it. */
export function walletInfo(reply: Record<string, unknown>): WalletInfo {
  return {
    ok: true,
    signedIn: true,
    username: String(reply.username ?? ''),
    balance: balanceOf(reply),
    ownerFree: reply.owner_free === true,
    costRate: reply.cost_rate === true,
    outOfCredits: reply.out_of_credits === true,
    subscription: reply.subscription,
    packs: listOf<CreditPack>(reply.credit_packs),
    testMode: Boolean(reply.test_mode),
    plans: listOf<PlanOffer>(reply.plans),
    plan: planOf(reply.plan),
    monthlyLeft: numberOf(reply.monthly_left_usd) ?? 0,
    nextResetLabel: String(reply.next_reset_label ?? ''),
    ultra: reply.ultra ?? null,
    badge: reply.badge ?? null,
    gameDev: Boolean(reply.game_dev),
    gameDevSince: numberOf(reply.game_dev_since) || null,
    savedTemplatesLimit: numberOf(reply.saved_templates_limit),
  };
}

export function balanceOf(wallet: unknown): number | null {
  return numberOf((wallet as { balance_usd?: unknown } | undefined)?.balance_usd);
}

export function planOf(value: unknown): Plan | null {
  return (value as Plan | undefined) ?? null;
}

function listOf<Item>(value: unknown): Item[] {
  return Array.isArray(value) ? value : [];
}

function numberOf(value: unknown): number | null {
  return typeof value === 'number' && Number.isFinite(value) ? value : null;
}
