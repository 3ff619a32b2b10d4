/*
 * Moves the accounts in `accounts.json` into the store. The file is read and parsed first, then
 * its accounts go in within one transaction, and only after that is the file deleted. For each
 * account the row comes first, since the wallet, used codes, charges and tokens all need the id
 * that it gets. Without a readable file there is nothing to move.
 */
import { readFileSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import type { Wallet } from './credits/wallet';
import type { Wallets } from './credits/wallets';
import type { Store } from './store';

/** What the server wrote before it had a store. */
interface AccountsFile {
  accounts: Record<string, OldAccount>;
  /** From the hash of a token to the key of its account. */
  tokens: Record<string, string>;
}

interface OldAccount {
  username: string;
  salt: string;
  passwordHash: string;
  createdAt: number;
  wallet: Wallet & {
    charges: { requestId: string; fromPlan: number; fromBalance: number }[];
    usedCodes: string[];
  };
}

/** Brings the accounts of an earlier version into the store and removes their files. */
export function takeOverFiles(folder: string, store: Store, wallets: Wallets): void {
  const file = join(folder, 'accounts.json');
  const old = read(file);
  if (old) {
    store.transaction(() => {
      for (const [key, account] of Object.entries(old.accounts)) {
        const tokens = Object.keys(old.tokens).filter((hash) => old.tokens[hash] === key);
        takeOver(account, tokens, store, wallets);
      }
    });
    // Reached only if the transaction did not throw, so a failed move leaves the file for another
    // call.
    rmSync(file);
  }
  // Replies to steps that an application may have sent again, minutes later at most.
  rmSync(join(folder, 'build-replies.json'), { force: true });
}

function takeOver(old: OldAccount, tokens: string[], store: Store, wallets: Wallets): void {
  const { username, salt, passwordHash, createdAt } = old;
  const { changes, id } = store.run(
    `insert into accounts (username, salt, password_hash, created_at)
     values (:username, :salt, :passwordHash, :createdAt) on conflict do nothing`,
    { username, salt, passwordHash, createdAt },
  );
  // No new row means that it conflicts with one in the store. That one keeps its wallet, charges
  // and tokens, and the old ones are dropped.
  if (changes === 0) return;

  const account = { id, username };
  const { charges, usedCodes, ...wallet } = old.wallet;
  wallets.change(account, (fresh) => Object.assign(fresh, wallet));
  for (const code of usedCodes) wallets.useCode(account, code);
  for (const { requestId, fromPlan, fromBalance } of charges.filter((each) => each.requestId)) {
    store.run(
      'insert into charges (account, request_id, from_plan, from_balance) values (?, ?, ?, ?)',
      id,
      requestId,
      fromPlan,
      fromBalance,
    );
  }
  for (const hash of tokens)
    store.run('insert into tokens (hash, account) values (?, ?)', hash, id);
}

function read(file: string): AccountsFile | null {
  let text: string;
  try {
    text = readFileSync(file, 'utf8');
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return null;
    throw error;
  }
  try {
    return JSON.parse(text) as AccountsFile;
  } catch {
    // Text that is not JSON is set aside under another name, so the next call finds no file
    // instead of failing on it again.
    renameSync(file, `${file}.bad`);
    return null;
  }
}
