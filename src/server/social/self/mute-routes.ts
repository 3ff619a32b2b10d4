import { ok } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY, type Social } from '../core';

const SNOOZE_DAYS = 30;

export function muteRoutes({ accounts, people, mutes }: Social): SocialRoutes {
  return {
    'POST /social/mute': accounts.signedIn(({ body }, account) => {
      const author = people.find(account, body.username);
      if (!author || author.id === account.id) return NOBODY;
      const isSnooze = Number(body.days) > 0;
      mutes.mute(account, author, isSnooze ? SNOOZE_DAYS : 0);
      const name = people.nameFor(account, author);
      return ok({
        text: isSnooze ? `${name} is snoozed for ${SNOOZE_DAYS} days.` : `${name} is muted.`,
      });
    }),

    'GET /social/mutes': accounts.signedIn((_request, account) =>
      ok({
        muted: people.list(account, mutes.list(account), ({ until }) =>
          until === null ? {} : { until },
        ),
      }),
    ),

    'POST /social/unmute': accounts.signedIn(({ body }, account) => {
      const author = people.byName(body.username);
      if (!author) return NOBODY;
      mutes.unmute(account, author);
      return ok({ text: `You see ${people.nameFor(account, author)}’s posts again.` });
    }),
  };
}
