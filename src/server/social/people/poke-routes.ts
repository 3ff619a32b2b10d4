/*
 * Lets accounts poke each other, with one row for each poked and poker that holds a count and the
 * time of the last poke. Poking adds to the row of the friend, clears the one that came from them,
 * and leaves an alert. Dismissing sets the count to 0 but keeps the row, because both the pause
 * between pokes and the key in `news` still need its time. Reading goes through `pokesOf`, which
 * leaves out those who may not poke any more.
 */
import type { Account } from '../../accounts/accounts';
import { ok, refuse } from '../../http';
import type { AreaNews, SocialRoutes } from '../area';
import { NOBODY, type Social } from '../core';

const NOT_ALLOWED = refuse(403, 'You can’t poke them right now.');
const WAIT = refuse(429, 'You poked them just now. Wait for a poke back!');
const PAUSE_MS = 10_000;

interface Poke extends Account {
  count: number;
  at: number;
}

/** Friendly nudges between friends. */
export function createPokes(social: Social): {
  routes: SocialRoutes;
  news(account: Account): AreaNews;
} {
  const { accounts, people, may, alerts, store, now } = social;
  store.tables('pokes', [
    `create table pokes (
      poked integer not null references accounts on delete cascade,
      poker integer not null references accounts on delete cascade,
      count integer not null,
      at integer not null,
      primary key (poked, poker)
    ) without rowid`,
  ]);

  /** From who may still poke this one, the newest first; a dismissed one counts 0. */
  const pokesOf = (account: Account): Poke[] =>
    store
      .all<Poke>(
        `select id, username, count, at from pokes join accounts on id = poker
         where poked = ? order by at desc`,
        account.id,
      )
      .filter((poker) => may.poke(poker, account));

  const incoming = (account: Account) => pokesOf(account).filter(({ count }) => count > 0);

  // The count and the alert go together, so a poke that has been dealt with does not linger in the
  // "Alerts" tab.
  const dismiss = (account: Account, poker: Account) => {
    store.run('update pokes set count = 0 where poked = ? and poker = ?', account.id, poker.id);
    alerts.forget(account, { kind: 'poke', actor: poker });
  };

  return {
    routes: {
      'POST /social/poke': accounts.signedIn(({ body }, account) => {
        const friend = people.find(account, body.username);
        if (!friend) return NOBODY;
        if (!may.poke(account, friend)) return NOT_ALLOWED;
        // The friend's own list is searched for this account, as the row belongs to the one poked.
        // A dismissed poke is found too, so dismissing does not shorten the pause.
        const last = pokesOf(friend).find(({ id }) => id === account.id);
        // A second poke after 9 seconds has to wait; after exactly 10 it goes through.
        if (last && last.at > now() - PAUSE_MS) return WAIT;
        // The first poke makes the row with count 1, later ones add 1 and move the time. After a
        // dismissal the count goes from 0 to 1 again.
        store.run(
          `insert into pokes values (:poked, :poker, 1, :now)
           on conflict do update set count = count + 1, at = :now`,
          { poked: friend.id, poker: account.id, now: now() },
        );
        // A poke back answers the one that came.
        dismiss(account, friend);
        const text = `${people.displayName(account)} poked you!`;
        alerts.add(friend, { kind: 'poke', icon: '👉', text, actor: account });
        return ok({ text: `You poked ${people.displayName(friend)}! 👉` });
      }),

      'GET /social/pokes': accounts.signedIn((_request, account) =>
        ok({
          incoming: people.list(account, incoming(account), ({ count, at }) => ({ count, at })),
        }),
      ),

      'POST /social/pokes/:user/dismiss': accounts.signedIn(({ params }, account) => {
        // Taken by the bare name, so a poke can be cleared even if its sender is out of reach by
        // now. An unknown name changes nothing and still succeeds.
        const poker = people.byName(params.user);
        if (poker) dismiss(account, poker);
        return ok({});
      }),
    },

    news(account) {
      // If the dismissed ones were left out, dismissing the newest would bring an older poke to
      // the front, with a key that the page would announce as new.
      const pokes = pokesOf(account);
      // Also a dismissed one: the page takes every other key for a new poke.
      const [newest] = pokes;
      // `pokes` counts the people, not the pokes: one friend with a count of 3 and another with 1
      // make 2. The key holds the time, so another poke by the same friend gives a new one.
      return {
        pokes: pokes.filter(({ count }) => count > 0).length,
        ...(newest && {
          poke_newest: { key: `${newest.id}-${newest.at}`, from: people.displayName(newest) },
        }),
      };
    },
  };
}
