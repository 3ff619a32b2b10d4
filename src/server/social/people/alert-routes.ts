import type { AlertItem } from '../../../common/social/alerts';
import type { Account } from '../../accounts/accounts';
import { ok } from '../../http';
import type { Alert } from '../alerts';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';

/** Targets whose ids are numbers: the page looks them up by these. */
const NUMBERED = ['post', 'group', 'event'];

/** An alert is there as long as where it leads, such as a group, and comes back with it. */
export function isThere({ areas, may }: Social, account: Account): (alert: Alert) => boolean {
  const isOpen = may.isOpen(account);
  return ({ kind, actor, target }) => {
    // Behind the gate only what the server itself says.
    if (actor && !(isOpen && may.seePerson(account, actor))) return false;
    if (kind === 'poke' && actor) return may.poke(actor, account);
    const find = target && areas.flatMap(({ finds }) => finds?.[target.kind] ?? [])[0];
    return !find || find(account, String(target.id));
  };
}

/** The "Alerts" tab. */
export function alertRoutes(social: Social): SocialRoutes {
  const { accounts, alerts, people, may, desk } = social;

  /** What the page opens: of a comment, its post. */
  function placeOf({ kind, id }: NonNullable<Alert['target']>): AlertItem['target'] {
    if (kind !== 'comment') return { kind, id: NUMBERED.includes(kind) ? Number(id) : id };
    const post = desk.feed.postOf(Number(id));
    return post === undefined ? undefined : { kind: 'post', id: post, comment: Number(id) };
  }

  const seenBy = (account: Account) => alerts.list(account).filter(isThere(social, account));

  return {
    'GET /social/notifications': accounts.signedIn((_request, account) => {
      const seen = seenBy(account);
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
      // What is switched off comes back as news.
      const ids = Array.isArray(body.ids) ? body.ids : seenBy(account).map(({ id }) => id);
      alerts.setRead(account, ids.map(Number));
      return ok({});
    }),
  };
}
