import { createHash, randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { newWallet, type Wallet } from '../credits/wallet';
import { type ApiRequest, type Route, refuse, text } from '../http';
import type { StateFile } from '../state-file';

const derive = promisify(scrypt) as (
  password: string,
  salt: string,
  length: number,
) => Promise<Buffer>;

const USERNAME = /^\w{3,20}$/;
const KEY_BYTES = 32;

export interface Account {
  username: string;
  salt: string;
  passwordHash: string;
  createdAt: number;
  wallet: Wallet;
}

export interface AccountData {
  /** By the user name in lower case: "Mia" and "mia" are the same player. */
  accounts: Record<string, Account>;
  /** From the hash of a token to the key of its account; the token itself is nowhere on disk. */
  tokens: Record<string, string>;
}

export type Accounts = ReturnType<typeof createAccounts>;

export function createAccounts(state: StateFile<AccountData>, owner: string | undefined) {
  const { accounts, tokens } = state.data;

  return {
    save: state.save,

    isOwner: (account: Account) => account.username.toLowerCase() === owner?.toLowerCase(),

    /** Answers the new account, or what is wrong as a text for the player. */
    async register(username: string, password: string): Promise<Account | string> {
      if (!USERNAME.test(username)) return 'Pick a username of 3 to 20 letters, numbers or _.';
      if (password.length < 8 || password.length > 200) {
        return 'Please use a password of at least 8 characters.';
      }
      const salt = randomBytes(16).toString('hex');
      const passwordHash = (await derive(password, salt, KEY_BYTES)).toString('hex');
      const key = username.toLowerCase();
      if (Object.hasOwn(accounts, key)) return 'That username is taken. Try another one.';
      const account = { username, salt, passwordHash, createdAt: Date.now(), wallet: newWallet() };
      accounts[key] = account;
      state.save();
      return account;
    },

    async signIn(
      username: string,
      password: string,
    ): Promise<{ account: Account; token: string } | null> {
      const key = username.toLowerCase();
      const account = Object.hasOwn(accounts, key) ? accounts[key]! : null;
      const given = await derive(password, account?.salt ?? '', KEY_BYTES);
      if (!account || !timingSafeEqual(given, Buffer.from(account.passwordHash, 'hex')))
        return null;
      const token = randomBytes(32).toString('base64url');
      tokens[hash(token)] = key;
      state.save();
      return { account, token };
    },

    signOut(request: ApiRequest): void {
      delete tokens[hash(tokenOf(request))];
      state.save();
    },

    of(request: ApiRequest): Account | null {
      const key = tokens[hash(tokenOf(request))];
      return key === undefined ? null : (accounts[key] ?? null);
    },

    /** A route that only a signed-in player reaches. */
    signedIn(route: (request: ApiRequest, account: Account) => ReturnType<Route>): Route {
      return (request) => {
        const account = this.of(request);
        return account
          ? route(request, account)
          : refuse(401, 'Please sign in again.', { code: 'signed_out' });
      };
    },
  };
}

function tokenOf(request: ApiRequest): string {
  return text(request.headers.authorization).replace(/^Bearer /i, '');
}

function hash(token: string): string {
  return createHash('sha256').update(token).digest('hex');
}
