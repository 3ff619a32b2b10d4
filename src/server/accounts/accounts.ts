import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { hashOf } from '../hash-of';
import { type ApiRequest, type Refusal, type Route, refuse, text } from '../http';
import type { Store } from '../store';
import { createTries } from '../tries';

const derive = promisify(scrypt) as (
  password: string,
  salt: string,
  length: number,
) => Promise<Buffer>;

export const USERNAME = /^\w{3,20}$/;
const KEY_BYTES = 32;
const WRONG_PASSWORDS = { most: 10, restMs: 10 * 60_000 };
const REST_TEXT = 'Too many wrong passwords. Wait ten minutes, then try again.';

const TABLES = [
  `create table accounts (
    id integer primary key,
    -- "Mia" and "mia" are the same player.
    username text not null unique collate nocase,
    salt text not null,
    password_hash text not null,
    created_at integer not null
  );
  create table tokens (
    -- The token itself is nowhere on disk.
    hash text primary key,
    account integer not null references accounts on delete cascade
  )`,
  // A new account never gets the id of a deleted one, by which something may still be kept.
  'create table former_accounts (id integer primary key)',
  // Nor does anybody else ever get its name: friends, blocks and parents go by it.
  `alter table former_accounts add column name_hash text;
   create index former_accounts_name on former_accounts (name_hash)`,
];

/** What other tables hold of an account is its `id`. */
export interface Account {
  id: number;
  username: string;
}

/** How a route answers a player who is signed in. What it may reply is told by its place in the table. */
export type PlayerRoute<Reply = unknown> = (
  request: ApiRequest,
  account: Account,
) => NoInfer<ReturnType<Route<Reply>>>;

export type Accounts = ReturnType<typeof createAccounts>;

export function createAccounts(store: Store, now: () => number) {
  store.tables('accounts', TABLES);
  let ownerId: number | undefined;
  const tries = createTries({ ...WRONG_PASSWORDS, now });

  /** The account whose password this is; none while its name rests. */
  async function check(username: string, password: string): Promise<Account | null> {
    if (!USERNAME.test(username)) return null;
    const name = username.toLowerCase();
    const found = store.get<Account & { salt: string; password_hash: string }>(
      'select id, username, salt, password_hash from accounts where username = ?',
      username,
    );
    // Only names that exist are counted: nobody's count is pushed out by thousands of others.
    if (found && !tries.begin(name)) return null;
    const given = await derive(password, found?.salt ?? '', KEY_BYTES);
    if (!found || !timingSafeEqual(given, Buffer.from(found.password_hash, 'hex'))) return null;
    tries.forget(name);
    return { id: found.id, username: found.username };
  }

  return {
    /** Only an account that is there by now: anybody may still take the name of another one. */
    nameOwner(username: string): void {
      ownerId = store.get<Account>('select id from accounts where username = ?', username)?.id;
    },

    owner: (): Account | undefined =>
      ownerId === undefined
        ? undefined
        : store.get<Account>('select id, username from accounts where id = ?', ownerId),
    isOwner: (account: Pick<Account, 'id'>) => account.id === ownerId,

    /** Answers what is wrong, as a text for the player, or null when the account is made. */
    async register(username: string, password: string): Promise<string | null> {
      if (!USERNAME.test(username)) return 'Pick a username of 3 to 20 letters, numbers or _.';
      if (password.length < 8 || password.length > 200) {
        return 'Please use a password of at least 8 characters.';
      }
      const salt = randomBytes(16).toString('hex');
      const passwordHash = (await derive(password, salt, KEY_BYTES)).toString('hex');
      const { changes } = store.run(
        `insert into accounts (id, username, salt, password_hash, created_at)
         select 1 + coalesce(max(id), 0), :username, :salt, :passwordHash, :now
         from (select id from accounts union all select id from former_accounts)
         having not exists (select 1 from former_accounts where name_hash = :nameHash)
         on conflict do nothing`,
        { username, salt, passwordHash, nameHash: nameHash(username), now: now() },
      );
      return changes === 0 ? 'That username is taken. Try another one.' : null;
    },

    async signIn(
      username: string,
      password: string,
    ): Promise<{ account: Account; token: string } | null> {
      const account = await check(username, password);
      if (!account) return null;
      const token = randomBytes(32).toString('base64url');
      store.run('insert into tokens (hash, account) values (?, ?)', hashOf(token), account.id);
      return { account, token };
    },

    /** For somebody signed in, who types it again. */
    isPassword: async ({ username }: Account, password: string): Promise<boolean> =>
      (await check(username, password)) !== null,

    /** After too many wrong passwords for a name, no other is looked at for a while. */
    restProblem: (username: string): Refusal | null =>
      tries.isResting(username.toLowerCase()) ? refuse(429, REST_TEXT) : null,

    /** For what has taken a while. */
    isThere: ({ id }: Account): boolean =>
      store.get('select 1 from accounts where id = ?', id) !== undefined,

    madeAt: ({ id }: Account): number =>
      store.get<{ created_at: number }>('select created_at from accounts where id = ?', id)
        ?.created_at ?? 0,

    /** With its tokens and everything that the store keeps of it. */
    remove({ id, username }: Account): void {
      store.transaction(() => {
        store.run('insert or ignore into former_accounts values (?, ?)', id, nameHash(username));
        store.run('delete from accounts where id = ?', id);
      });
    },

    signOut(request: ApiRequest): void {
      store.run('delete from tokens where hash = ?', hashOf(tokenOf(request)));
    },

    /** Names the sign-in that a request comes by, for what belongs to one device of an account. */
    signInOf: (request: ApiRequest): string => hashOf(tokenOf(request)),

    of(request: Pick<ApiRequest, 'headers'>): Account | undefined {
      return store.get<Account>(
        `select id, username from tokens join accounts on accounts.id = tokens.account
         where hash = ?`,
        hashOf(tokenOf(request)),
      );
    },

    /** A route that only a signed-in player reaches. */
    signedIn<Reply>(route: PlayerRoute<Reply>): Route<Reply> {
      return (request) => {
        const account = this.of(request);
        return account
          ? route(request, account)
          : refuse(401, 'Please sign in again.', { code: 'signed_out' });
      };
    },
  };
}

/** All that is left of the name of a deleted account. */
const nameHash = (username: string): string => hashOf(username.toLowerCase());

function tokenOf(request: Pick<ApiRequest, 'headers'>): string {
  return text(request.headers.authorization).replace(/^Bearer /i, '');
}
