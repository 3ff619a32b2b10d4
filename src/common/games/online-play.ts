/** What online play of a game runs on; "off" ends it. */
export type OnlinePlan = 'paid' | 'free';
export type PlanChoice = OnlinePlan | 'off';

export interface GamePlan {
  plan: OnlinePlan;
  /** "pending": waits for its payment. */
  status: 'active' | 'pending' | 'canceled';
  max_players: number;
}

/** A paid extra of a game, which players buy on the game's play page. */
export interface MembershipPass {
  id: string;
  name: string;
  price_usd: number;
  /** "game": the whole game. */
  kind: 'once' | 'monthly' | 'game';
  /** By this text the game asks for it. */
  code: string;
  /** On sale. */
  active: boolean;
}

/** One published game of the player, as online play sees it. */
export interface OnlineGame {
  id: string;
  title: string;
  url: string;
  plan: GamePlan | null;
  /** Of this month. */
  usage: { room_hours: number };
  sales: { count: number; your_share_usd: number };
  passes: MembershipPass[];
  /** It can sell. */
  live: boolean;
}

/** The player's online play, as the server tells it. */
export interface MultiplayerInfo {
  /** No real money moves. */
  test_mode: boolean;
  games: OnlineGame[];
  /** What each plan allows in a month. */
  caps: Record<OnlinePlan, { room_hours: number }>;
  plan_price_usd: number;
  pass_price: { min: number; max: number };
  payout: { ready: boolean; guardian: boolean; country: string } | null;
  countries: string[];
}

export interface PlanRequest {
  gameId: string;
  plan: PlanChoice;
  maxPlayers: number;
}

export interface NewPass {
  gameId: string;
  name: string;
  /** What the buyer gets. */
  perks: string;
  price_usd: number;
  kind: 'once' | 'monthly';
  /** Left out, the server makes one from the name. */
  code?: string;
}

/** What the server takes for an extra of a game. */
export const PASS_LIMITS = {
  name: 60,
  perks: 220,
  code: 30,
  price: { min: 0.99, max: 20 },
  count: 20,
};

/** Who sets up payouts. The server counts only what it knows of the account. */
export type PayoutWho = 'adult' | 'guardian';

export type OnlineRefusal = { ok: false; code?: string; text: string };
export type MultiplayerReply = ({ ok: true } & MultiplayerInfo) | OnlineRefusal;
export type PlanReply = { ok: true; checkout?: true; test_mode?: boolean } | OnlineRefusal;
/** `code` may be missing, and after the smallest mistakes the text, too. */
export type OnlineReply<More = unknown> =
  ({ ok: true } & More) | (Partial<OnlineRefusal> & { ok: false });
export type AddNetReply = { ok: boolean; text: string };

/** Whether a wish asks for a game that is played together over the internet. */
export function wantsOnline(prompt: string): boolean {
  return /\b(?:online|multi-?player|net ?play)\b/i.test(prompt);
}
