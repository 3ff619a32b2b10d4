import type { Account } from '../accounts/accounts';
import { confirmLine } from '../family/confirm-routes';
import type { Family } from '../family/family';
import { type ApiRequest, type JsonAnswer, refuse } from '../http';

/** Null for a confirmed grown-up; to anybody else, a refusal that sends them to a parent. */
export type GrownUpsOnly = (
  request: ApiRequest,
  account: Account,
  text: string,
) => JsonAnswer | null;

const OR_CONFIRM =
  'Are you 18 or older? Whoever runs this server has to confirm it first. Its log has the address for that.';

/** Money is for grown-ups, and being one is what was confirmed, never what somebody says of themselves. */
export function grownUpsOnly(family: Family, log: (line: string) => void): GrownUpsOnly {
  return (request, account, text) => {
    if (family.isGrownUp(account)) return null;
    const isKid = family.ageOf(account) === 'kid';
    if (!isKid) log(confirmLine(family, request, account));
    return refuse(403, isKid ? text : `${text} ${OR_CONFIRM}`, { code: 'grown_up' });
  };
}
