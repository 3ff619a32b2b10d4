import type { PrivacyReply } from '../../../common/social/self';
import { type Feature, SWITCHES } from '../../../common/social/switches';
import type { Account } from '../../accounts/accounts';
import { ok } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';

export function privacyRoutes({ accounts, privacy, may, family }: Social): SocialRoutes {
  /** A kid's parent has decided the rest, and only friends see a kid. */
  const record = (account: Account): PrivacyReply => {
    const isKid = may.isKid(account);
    const works = may.works(account);
    const hasParent = isKid && family.linksOfKid(account).length > 0;
    return {
      privacy: { ...privacy.of(account), ...(isKid && { see: 'friends' }) },
      access: may.access(account),
      ...(hasParent && {
        parent: SWITCHES.map(([key, label]) => ({
          key,
          label,
          on: works[key.replace(/_ok$/, '') as Feature],
        })),
      }),
    };
  };

  return {
    'GET /social/privacy': accounts.signedIn((_request, account) => ok(record(account))),

    'POST /social/privacy': accounts.signedIn(({ body }, account) => {
      const { see, msg, ...rest } = body;
      const isKid = may.isKid(account);
      privacy.set(account, {
        ...rest,
        ...(!isKid && { see }),
        ...(!(isKid && msg === 'requests') && { msg }),
      });
      return ok(record(account));
    }),
  };
}
