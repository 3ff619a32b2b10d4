import type { Plan } from '../../common/wallet';
import type { PageState } from '../state';

const LOW_USD = 0.1;

/** Stands behind the name of who has finished a Build. */
export const BADGE = ' 🎮 Game Developer';

/** With four decimals for an account that pays the AI provider's price: it sees its small amounts. */
export function money(usd: number | null | undefined, costRate = false): string {
  return `$${(Number(usd) || 0).toFixed(costRate ? 4 : 2)}`;
}

/** The day on which a plan's credits start anew. */
export function resetDate({ resets_at: at, resets_label: label }: Plan): string {
  const date = at ? new Date(at) : null;
  if (!date || Number.isNaN(date.getTime())) return label ?? '';
  return date.toLocaleDateString(undefined, { month: 'short', day: 'numeric' });
}

export function activePlan(plan: Plan | null): Plan | null {
  return plan && plan.active !== false ? plan : null;
}

interface WalletPill {
  look: 'ultra' | 'low' | '';
  /** Shown with " · " between them. */
  parts: { who: string; plan?: string; credits?: string };
  title: string;
}

type Account = Pick<
  PageState,
  'useOwnKey' | 'signedIn' | 'username' | 'balance' | 'costRate' | 'gameDev' | 'plan'
>;

/** Who is signed in and what is left, for the header; null when there is nothing to show. */
export function walletPill(account: Account): WalletPill | null {
  const { useOwnKey, signedIn, username, balance, costRate, gameDev } = account;
  if (useOwnKey) return { look: '', parts: { who: 'Own AI key' }, title: '' };
  if (!signedIn) return null;
  const plan = activePlan(account.plan);
  const ultra = plan?.id === 'ultra';
  const low = balance !== null && balance <= LOW_USD && !(plan && plan.left_usd > 0);
  const usd = (amount: number) => money(amount, costRate);
  const left = balance === null ? '...' : usd(balance);
  return {
    look: ultra ? 'ultra' : low ? 'low' : '',
    parts: {
      who: `👤 ${username || '...'}${gameDev ? BADGE : ''}`,
      plan: plan ? `${ultra ? '★ ' : ''}${plan.name}: ${usd(plan.left_usd)} left` : undefined,
      credits: `Credits: ${left}`,
    },
    title: [
      `Signed in as ${username}`,
      gameDev && '🎮 Game Developer badge (you finished your first Build)',
      plan &&
        `${plan.name} plan: ${usd(plan.left_usd)} of ${usd(plan.monthly_credits_usd)} monthly Credits left, resets on ${resetDate(plan)}`,
      `Other Build Credits (wallet): ${left}`,
    ]
      .filter(Boolean)
      .join('\n'),
  };
}
