export type PlanId = 'basic' | 'mid' | 'ultra';

/** The account's monthly plan, as the server sends it. Money is in US dollars. */
export interface Plan {
  id: PlanId;
  name: string;
  /** Absent counts as active. */
  active?: boolean;
  left_usd: number;
  monthly_credits_usd: number;
  resets_at?: string | number | null;
  resets_label?: string;
  payment_failed?: boolean;
  cancel_at_period_end?: boolean;
  next_plan?: PlanId | null;
  next_plan_name?: string | null;
}

export interface PlanOffer {
  id: PlanId;
  name: string;
  price_usd: number;
  credit_usd: number;
  bonus_pct: number;
  perks: string[];
}

/** Credits that are bought once. */
export interface CreditPack {
  id: string;
  label: string;
}

export interface WalletInfo {
  ok: true;
  signedIn: true;
  username: string;
  balance: number | null;
  ownerFree: boolean;
  costRate: boolean;
  outOfCredits: boolean;
  subscription: unknown;
  packs: CreditPack[];
  testMode: boolean;
  plans: PlanOffer[];
  plan: Plan | null;
  monthlyLeft: number;
  nextResetLabel: string;
  ultra: unknown;
  badge: unknown;
  gameDev: boolean;
  gameDevSince: number | null;
  savedTemplatesLimit: number | null;
}

export type WalletReply =
  WalletInfo | { ok: false; signedIn: false } | { ok: false; signedIn: true; message?: string };

export type CheckoutReply = { ok: true } | { ok: false; message: string };

export type PlanChangeReply =
  { ok: true; message?: string; plan?: Plan | null } | { ok: false; message?: string };

export type RedeemReply =
  { ok: true; message?: string; balance: number | null } | { ok: false; message: string };
