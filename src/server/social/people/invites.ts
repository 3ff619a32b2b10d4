import { randomInt } from 'node:crypto';
import type { Account } from '../../accounts/accounts';
import type { Store } from '../../store';
import type { Who } from '../friends';

const CODE_LETTERS = 'abcdefghijkmnpqrstuvwxyz23456789';
const CODE_LENGTH = 10;

export interface Invite {
  code: string;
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
  ]);

  const find = (code: string): Invite | undefined => {
    const found = store.get<{ code: string; id: number; username: string; game: string }>(
      `select code, accounts.id, username, game from invites join accounts on accounts.id = account
       where code = ?`,
      code,
    );
    return (
      found && {
        code,
        inviter: { id: found.id, username: found.username },
        game: found.game || null,
      }
    );
  };

  return {
    find,

    /** The same at each call. */
    codeOf({ id }: Who, game = ''): string {
      const code = Array.from(
        { length: CODE_LENGTH },
        () => CODE_LETTERS[randomInt(CODE_LETTERS.length)],
      ).join('');
      store.run('insert or ignore into invites values (?, ?, ?)', code, id, game);
      return store.get<{ code: string }>(
        'select code from invites where account = ? and game = ?',
        id,
        game,
      )!.code;
    },

    /** Whether this account has ever made one. */
    hasInvited: ({ id }: Who): boolean =>
      store.get('select 1 from invites where account = ? limit 1', id) !== undefined,

    endAll: ({ id }: Who): void => void store.run('delete from invites where account = ?', id),

    keepWaiting: ({ id }: Who, code: string): void =>
      void store.run('insert or replace into waiting_invites values (?, ?)', id, code),
    stopWaiting: ({ id }: Who): void =>
      void store.run('delete from waiting_invites where account = ?', id),

    /** What waits for this account's gate to open: what it accepted, and who accepted its own. */
    waitingFor: ({ id }: Who): { account: Account; code: string }[] =>
      store
        .all<{ id: number; username: string; code: string }>(
          `select accounts.id, username, waiting_invites.code
           from waiting_invites join accounts on accounts.id = waiting_invites.account
           join invites on invites.code = waiting_invites.code
           where waiting_invites.account = :id or invites.account = :id`,
          { id },
        )
        .map(({ code, ...account }) => ({ account, code })),
  };
}
