/** Live progress of an AI run: the page's step counter and the AI's thought bubble. */
export interface ProgressEvent {
  /** From 1. */
  step: number;
  maxSteps: number;
  /** "thinking": a request to the AI is about to go out; "say": the AI wrote text beside its tool calls. */
  phase: 'thinking' | 'say';
  say?: string;
}

/** What one AI run did and what it used. */
export interface BuildStats {
  /** The last step whose AI reply arrived. */
  rounds: number;
  maxSteps: number;
  /** Calls that the AI asked for, skipped ones included. */
  toolCalls: number;
  toolOk: number;
  toolFail: number;
  /** Calls that were to change the game's files, and those of them that did. */
  changes: number;
  changesOk: number;
  promptTokens: number;
  completionTokens: number;
  /** Prompt tokens that the provider served from its cache, at a fraction of the price. */
  cachedTokens: number;
  /** Some reply came without token counts. */
  estimated: boolean;
  chargedUsd: number;
  /** Ids of the reference notes that went with this run's turn. */
  knowledge: string[];
  ms: number;
  /** Requests that did not begin like the one before, so that the provider's cache could not serve them. */
  prefixBreaks: number;
  /** The first differing message of the first such request; -1 when there was none. */
  prefixAt: number;
  toolsChanged: boolean;
  /** Tool calls that ran side by side with others. */
  parallel: number;
  /** How often the conversation was shortened; absent when never. */
  compacted?: number;
}

/** What the product server adds to the reply of everything that costs Build Credits. */
export interface WalletUpdate {
  charged_usd?: number;
  balance_usd?: number;
  /** The server counts this as the player's first game. */
  first_game?: boolean;
  plan?: Record<string, unknown> | null;
  plan_notice?: string;
  /** The older name of `plan_notice`. */
  ultra_notice?: string;
  owner_free?: boolean;
  /** Pictures left in this hour. */
  left_this_hour?: number;
}

export type KeyTestCode =
  'ok' | 'empty' | 'wrong-key' | 'no-balance' | 'busy' | 'error' | 'network';

export interface KeyTestResult {
  ok: boolean;
  /** Absent when this player may not use an own key. */
  code?: KeyTestCode;
  message: string;
  /** Only on answers of the balance query. */
  balance?: string | null;
}

/** Follows a quick edit in the conversation when that did not come to its end. */
export const SAVED_SO_FAR = 'What it changed until then is in the game.';

/** Begins the application's own message after a reply that was too long. It is no request of the player. */
export const CUT_OFF_START = 'Your last reply was cut off';
