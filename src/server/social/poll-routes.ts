/*
 * Gathers the counters and the newest message of all areas into one answer to the page's regular
 * request. The same request marks the account as online, even when it is not open and gets no
 * news.
 */
import type { Counters, NewestMessage } from '../../common/social/poll';
import { ok } from '../http';
import type { AreaNews, SocialRoutes } from './area';
import type { Social } from './core';

const NOTHING: Counters = {
  unread: 0,
  chat_unread: 0,
  requests: 0,
  group_unread: 0,
  group_invites: 0,
  notif_unread: 0,
  pokes: 0,
  reactions: 0,
};

/** The one request by which the page learns of everything new. Each area brings its part. */
export function pollRoutes({ accounts, areas, may, people, now }: Social): SocialRoutes {
  return {
    'GET /social/poll': accounts.signedIn(({ query }, account) => {
      people.noteOnline(account);
      // A missing or unreadable number becomes 0.
      const since = Number(query.get('rsince')) || 0;
      // Behind the gate nothing of other people arrives.
      const news = may.isOpen(account)
        ? areas.flatMap((area): AreaNews[] => (area.poll ? [area.poll(account, since)] : []))
        : [];
      // Keeps the message with the latest time; on a tie the later area wins.
      const latest = news
        .flatMap(({ newest }) => newest ?? [])
        .reduce<AreaNews['newest']>((a, b) => (a && a.at > b.at ? a : b), undefined);
      // Parts are laid over zeros, so each counter is present even without news. Areas that send
      // the same key overwrite each other; nothing is added up.
      const { newest: _own, ...counts } = Object.assign({}, NOTHING, ...news) as AreaNews;
      return ok({
        ...(counts as Counters),
        ...(latest && { newest: message(latest) }),
        access: may.access(account),
        media: may.useMedia(account),
        now: now(),
      });
    }),
  };
}

/**
 * The time served only to compare areas and is not sent.
 */
const message = ({ at: _, ...newest }: NonNullable<AreaNews['newest']>): NewestMessage => newest;
