import type { BatchItem } from './list';
import { QUICK_FIX_STEPS } from './request-kind';

/** US dollars for one Build, while this computer knows fewer than two charged Builds of its kind. */
export const DEFAULT_COST = { normal: 0.02, fast: 0.005 } as const;

/** What one Build of each kind is expected to cost, in US dollars. */
export interface CostBasis {
  normal: number;
  fast: number;
  quick: number;
  /** The normal or the Fast figure comes from this computer's own recent Builds. */
  fromHistory: boolean;
}

/** Who pays for a Build, and how. */
interface Payer {
  /** The owner's own AI key pays; then the other two are false. */
  ownKey?: boolean;
  ownerFree?: boolean;
  /** The AI provider's price without markup. */
  costRate?: boolean;
}

export type BuildEstimate = CostBasis & Required<Payer>;

/** From what this computer's latest Builds were charged, in US dollars. */
export function estimateBasis(costs: Record<'normal' | 'fast' | 'quick', number[]>): CostBasis {
  const normal = average(costs.normal);
  const fast = average(costs.fast);
  const usual = normal ?? DEFAULT_COST.normal;
  return {
    normal: usual,
    fast: fast ?? DEFAULT_COST.fast,
    quick: average(costs.quick) ?? quickCost(usual),
    fromHistory: normal !== null || fast !== null,
  };
}

function average(amounts: number[]): number | null {
  if (amounts.length < 2) return null;
  return amounts.reduce((sum, amount) => sum + amount, 0) / amounts.length;
}

function quickCost(normal: number): number {
  return Math.max(0.005, 0.3 * normal);
}

/** Rounds cents up, so that a Build never costs more than was said. */
export function usd(amount: unknown): string {
  const dollars = typeof amount === 'number' && amount > 0 ? amount : 0;
  if (dollars >= 0.995) return `$${(Math.round(dollars * 100) / 100).toFixed(2)}`;
  if (dollars >= 0.01) return `$${(Math.ceil(dollars * 100 - 1e-9) / 100).toFixed(2)}`;
  return dollars > 0 ? 'less than $0.01' : '$0.00';
}

function aboutUsd(amount: number): string {
  const text = usd(amount);
  return text.startsWith('$') ? `about ${text}` : text;
}

const AT_COST = 'AI provider cost, no markup. Server costs tracked separately.';

/** What a whole build list will cost; empty without items. */
export function estimateLine(
  items: Pick<BatchItem, 'fast'>[],
  basis: (Partial<CostBasis> & Payer) | null,
  who: Payer | null,
): string {
  if (items.length === 0) return '';
  const fast = items.filter((item) => item.fast).length;
  const normal = items.length - fast;
  const kinds = fast === 0 ? '' : ` (${normal > 0 ? `${normal} normal, ` : ''}${fast} Fast)`;
  const count = `${items.length} ${items.length === 1 ? 'Build' : 'Builds'}${kinds}`;

  if (who?.ownKey) return `Total estimate: ${count}, using your own AI key (no Build Credits).`;
  if (who?.ownerFree) return `Total estimate: ${count}, free for you (owner account).`;
  if (who?.costRate || basis?.costRate) return `${count}: ${AT_COST}`;
  const total =
    normal * (basis?.normal || DEFAULT_COST.normal) + fast * (basis?.fast || DEFAULT_COST.fast);
  return `Total estimate: ${aboutUsd(total)} of Build Credits for ${count}. Bigger changes can use a bit more.`;
}

/** What the next Build will cost. */
export function singleEstimate(
  basis: (Partial<CostBasis> & Payer) | null,
  options: Payer & { fast?: boolean; quick?: boolean } = {},
): string {
  if (options.ownKey) return 'This Build uses your own AI key (no Build Credits).';
  if (options.ownerFree) return 'This Build is free for you (owner account).';
  if (options.costRate || basis?.costRate) return AT_COST;
  const normal = basis?.normal || DEFAULT_COST.normal;
  if (options.quick) {
    const amount = aboutUsd(basis?.quick || quickCost(normal));
    return `Quick fix · ${amount} of Build Credits (up to ${QUICK_FIX_STEPS} steps).`;
  }
  return options.fast
    ? `This ⚡ Fast Build: ${aboutUsd(basis?.fast || DEFAULT_COST.fast)} of Build Credits.`
    : `This Build: ${aboutUsd(normal)} of Build Credits. Big builds can use more.`;
}
