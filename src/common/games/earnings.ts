import type { MembershipPass } from './online-play';

/** How far a child's wish for an item has come. */
export type BuyState = 'asked' | 'paying' | 'declined' | 'paid';

export interface Waiver {
  /** "applied", "waiting", or why not. */
  status: string;
  title: string;
  amount_usd: number;
  note: string;
}

/** The sales of one month, such as "2026-03", and what became of the money. */
export interface EarnMonth {
  month: string;
  sales: number;
  gross_usd: number;
  stripe_fee_usd: number;
  vellumo_usd: number;
  you_usd: number;
  waivers: Waiver[];
}

/** What a child has asked its parent to buy. */
export interface PurchaseRequest {
  id: string;
  kid: string;
  item: Pick<MembershipPass, 'name' | 'kind' | 'price_usd'> & { game: string; perks: string };
}

/** All that the Earnings page shows. */
export interface EarnSummary {
  /** Selling is open for this account. */
  enabled: boolean;
  /** The server can take payments. */
  key_ready: boolean;
  /** No real money moves. */
  test_mode: boolean;
  requests: PurchaseRequest[];
  /** "parent": the sales go to a parent, `payout_parent`. */
  payout: { via: 'parent' | 'own'; ready: boolean } | null;
  payout_parent: string | null;
  /** This account may be paid. */
  adult_ok: boolean;
  has_parent: boolean;
  kids: { id: number; username: string; payouts_linked: boolean }[];
  month: string;
  this_month: { gross_usd: number; qualified: boolean; need_usd: number };
  /** How many paid servers the account has. */
  hosting_plans: number;
  /** Sales of a month that make its hosting free. */
  waive_min_usd: number;
  fee_rule: string;
  months: EarnMonth[];
  passes: (MembershipPass & { game: string })[];
}

/** An item as somebody sees it who may buy it. */
export interface BuyRecord {
  test_mode: boolean;
  item: {
    game: string;
    creator: string;
    name: string;
    perks: string;
    kind: MembershipPass['kind'];
    price_usd: number;
    /** On sale. */
    active: boolean;
  };
  owned: boolean;
  can_pay: boolean;
  /** There is a parent to ask. */
  can_ask: boolean;
  asked: BuyState | null;
}
