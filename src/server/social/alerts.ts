import type { Account } from '../accounts/accounts';
import type { Store } from '../store';
import type { Who } from './friends';
import type { May } from './may';

/**
 * What is addressed to a player: the list behind the "Alerts" tab. Any area adds to it:
 *
 *   alerts.add(friend, { kind: 'poke', actor: account, icon: '👉', text: `${name} poked you!` });
 *
 * - Nothing reaches somebody who is behind the gate, or who has to do with the actor no more.
 * - The same kind from the same actor about the same target takes the place of the one before.
 * - `forget` takes it back with what it was about, such as a request that is withdrawn.
 * - The page opens `target` (post, group, game, event, thread), else the actor's profile. While the target
 *   is not there for the player, such as a group when Groups are off, nor is the alert (`Area.finds`).
 */
export type Alerts = ReturnType<typeof createAlerts>;

export interface Alert {
  kind: string;
  text: string;
  icon?: string;
  actor?: Account;
  target?: { kind: string; id: string | number };
}

interface KeptAlert extends Alert {
  id: number;
  at: number;
  unread: boolean;
}

/**
 * Of what people did, reactions without a name included, and as many of what the server itself says, such as
 * to parents: neither pushes out the other. All of them are listed: what counts as unread is there to be read.
 */
const KEPT = 100;

interface Services {
  store: Store;
  may: May;
  now(): number;
}

export function createAlerts({ store, may, now }: Services) {
  store.tables('alerts', [
    `create table alerts (
      id integer primary key autoincrement,
      account integer not null references accounts on delete cascade,
      kind text not null,
      text text not null,
      icon text,
      actor integer references accounts on delete cascade,
      target_kind text,
      target text,
      at integer not null,
      is_read integer not null default 0
    );
    create index alerts_account on alerts (account, id)`,
  ]);

  const forget = ({ id }: Who, { kind, actor, target }: Omit<Alert, 'text' | 'icon'>): void =>
    void store.run(
      `delete from alerts where account = :id and kind = :kind and actor is :actor
       and target_kind is :targetKind and target is :target`,
      {
        id,
        kind,
        actor: actor?.id ?? null,
        targetKind: target?.kind ?? null,
        target: target ? String(target.id) : null,
      },
    );

  return {
    add(to: Who, alert: Alert): void {
      const { kind, text, icon, actor, target } = alert;
      if (actor && (actor.id === to.id || !may.isOpen(to) || may.isBlocked(to, actor))) return;
      store.transaction(() => {
        // Alerts of the server itself, which have no actor, say something new each time.
        if (actor) forget(to, alert);
        store.run(
          `insert into alerts (account, kind, text, icon, actor, target_kind, target, at)
           values (:account, :kind, :text, :icon, :actor, :targetKind, :target, :now)`,
          {
            account: to.id,
            kind,
            text,
            icon: icon ?? null,
            actor: actor?.id ?? null,
            targetKind: target?.kind ?? null,
            target: target ? String(target.id) : null,
            now: now(),
          },
        );
        store.run(
          `delete from alerts where id in (select id from (
             select id, row_number() over (
               partition by actor is null and kind <> 'reaction' order by id desc
             ) as place from alerts where account = ?
           ) where place > ?)`,
          to.id,
          KEPT,
        );
      });
    },

    /** Takes one back. */
    forget,

    /** After a block neither has anything of the other's. */
    forgetBetween: (a: Who, b: Who): void =>
      void store.run(
        'delete from alerts where (account = :a and actor = :b) or (account = :b and actor = :a)',
        { a: a.id, b: b.id },
      ),

    setRead: ({ id }: Who, ids: number[]): void =>
      void store.run(
        `update alerts set is_read = 1 where account = ?
         and id in (select value from json_each(?))`,
        id,
        JSON.stringify(ids),
      ),

    /** Newest first. */
    list: ({ id }: Who): KeptAlert[] =>
      store
        .all<Row>(
          `select alerts.*, username from alerts left join accounts on accounts.id = actor
           where account = ? order by alerts.id desc`,
          id,
        )
        .map((row) => ({
          id: row.id,
          kind: row.kind,
          text: row.text,
          at: row.at,
          unread: !row.is_read,
          ...(row.icon && { icon: row.icon }),
          ...(row.actor && { actor: { id: row.actor, username: row.username! } }),
          ...(row.target_kind && { target: { kind: row.target_kind, id: row.target! } }),
        })),
  };
}

interface Row {
  id: number;
  kind: string;
  text: string;
  icon: string | null;
  actor: number | null;
  username: string | null;
  target_kind: string | null;
  target: string | null;
  at: number;
  is_read: number;
}
