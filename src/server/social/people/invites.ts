import type { Account } from '../../accounts/accounts';
import { randomCode } from '../../random-code';
import type { Store } from '../../store';
import type { Who } from '../friends';

const CODE_LENGTH = 10;

export interface Invite {
  inviter: Account;
  /** The published game that it was for. */
  game: string | null;
}

export type Invites = ReturnType<typeof createInvites>;

/** Links by which players invite others, and the ones accepted that wait for an age or a parent. */
export function createInvites(store: Store) {
  store.tables('invites', [
    `create table invites (
      code text primary key,
      account integer not null references accounts on delete cascade,
      -- Empty for an invite without a game.
      game text not null,
      unique (account, game)
    );
    create table waiting_invites (
      account integer primary key references accounts on delete cascade,
      code text not null references invites on delete cascade
    )`,
    `-- Whoever has accepted goes on waiting when the inviter gets new links.
    create table waiting_guests (
      account integer primary key references accounts on delete cascade,
      inviter integer not null references accounts on delete cascade
    );
    insert into waiting_guests select waiting_invites.account, invites.account
      from waiting_invites join invites using (code);
    drop table waiting_invites`,
  ]);

  const find = (code: string): Invite | undefined => {
    const found = store.get<Account & { game: string }>(
      `select accounts.id, username, game from invites join accounts on accounts.id = account
       where code = ?`,
      code,
    );
    if (!found) return undefined;
    const { game, ...inviter } = found;
    return { inviter, game: game || null };
  };

  return {
    find,

    /** The same at each call. */
    codeOf({ id }: Who, game = ''): string {
      store.run(
        'insert or ignore into invites values (?, ?, ?)',
        randomCode(CODE_LENGTH),
        id,
        game,
      );
      return store.get<{ code: string }>(
        'select code from invites where account = ? and game = ?',
        id,
        game,
      )!.code;
    },

    /** Whether this account has ever made one. */
    hasInvited: ({ id }: Who): boolean =>
      store.get('select 1 from invites where account = ? limit 1', id) !== undefined,

    /** The links that are out lead nowhere from now on, and the account has new ones. */
    renew({ id }: Who): void {
      for (const { code } of store.all<{ code: string }>(
        'select code from invites where account = ?',
        id,
      )) {
        store.run('update invites set code = ? where code = ?', randomCode(CODE_LENGTH), code);
      }
    },

    /** Nobody comes by this account's links any more, who waits included. */
    endAll({ id }: Who): void {
      store.run('delete from invites where account = ?', id);
      store.run('delete from waiting_guests where inviter = ?', id);
    },

    keepWaiting: (guest: Who, inviter: Who): void =>
      void store.run('insert or replace into waiting_guests values (?, ?)', guest.id, inviter.id),
    stopWaiting: ({ id }: Who): void =>
      void store.run('delete from waiting_guests where account = ?', id),

    /** What waits for this account's gate to open: what it accepted, and who accepted its own. */
    waitingFor: ({ id }: Who): { guest: Account; inviter: Account }[] =>
      store
        .all<{ guest: number; guestName: string; inviter: number; inviterName: string }>(
          `select account as guest, g.username as guestName, inviter, i.username as inviterName
           from waiting_guests join accounts g on g.id = account join accounts i on i.id = inviter
           where account = :id or inviter = :id`,
          { id },
        )
        .map(({ guest, guestName, inviter, inviterName }) => ({
          guest: { id: guest, username: guestName },
          inviter: { id: inviter, username: inviterName },
        })),
  };
}
