import type { AlertItem } from '../../../common/social/alerts';
import { ok } from '../../http';
import type { Alert } from '../alerts';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';

/** Targets whose ids are numbers: the page looks them up by these. */
const NUMBERED = ['post', 'group', 'event'];

/** The "Alerts" tab. */
export function alertRoutes({ accounts, alerts, people, may, desk }: Social): SocialRoutes {
  /** What the page opens: of a comment, its post. */
  function placeOf({ kind, id }: NonNullable<Alert['target']>): AlertItem['target'] {
    if (kind !== 'comment') return { kind, id: NUMBERED.includes(kind) ? Number(id) : id };
    const post = desk.feed.postOf(Number(id));
    return post === undefined ? undefined : { kind: 'post', id: post, comment: Number(id) };
  }

  return {
    'GET /social/notifications': accounts.signedIn((_request, account) => {
      // Behind the gate only what the server itself says.
      const seen = alerts.list(account).filter(({ actor }) => !actor || may.isOpen(account));
      const unread = seen.filter((alert) => alert.unread).length;
      const items = seen.map(({ actor, target, ...alert }) => ({
        ...alert,
        ...(actor && { actor: people.summary(account, actor) }),
        target: target && placeOf(target),
        can_poke_back: alert.kind === 'poke' && actor !== undefined && may.poke(account, actor),
      }));
      return ok({ access: may.access(account), unread, items });
    }),

    'POST /social/notifications/read': accounts.signedIn(({ body }, account) => {
      alerts.setRead(account, Array.isArray(body.ids) ? body.ids.map(Number) : undefined);
      return ok({});
    }),
  };
}
