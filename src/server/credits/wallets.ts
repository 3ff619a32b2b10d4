import type { Account } from '../accounts/accounts';
import type { Store } from '../store';
import { giveBack, keepPlanDate, money, type Paid, pay, type Wallet } from './wallet';

const TABLES = [
  `create table wallets (
    account integer primary key references accounts on delete cascade,
    balance_usd real not null,
    starter_given integer not null,
    game_dev_since integer,
    -- Its record as JSON.
    plan text
  );
  -- A request id stands here once, whatever is sent again.
  create table charges (
    account integer not null references accounts on delete cascade,
    request_id text not null,
    from_plan real not null,
    from_balance real not null,
    primary key (account, request_id)
  ) without rowid;
  create table used_codes (
    account integer not null references accounts on delete cascade,
    code text not null,
    primary key (account, code)
  ) without rowid`,
  `create table builds (
    account integer not null references accounts on delete cascade,
    run_id text not null,
    -- Nothing was found wrong with it so far.
    is_good integer not null default 0,
    is_repaid integer not null default 0,
    primary key (account, run_id)
  ) without rowid`,
  // When it was given back because the application asked for it.
  'alter table builds add column claimed_at integer',
];

/**
 * Builds that an application gets back in a day. Only it sees what stands in the game, so nobody can tell
 * whether it says the truth.
 */
const CLAIMS_A_DAY = 10;
const DAY_MS = 24 * 60 * 60 * 1000;

export type Wallets = ReturnType<typeof createWallets>;

/** Every account's Build Credits. */
export function createWallets(store: Store, now: () => number) {
  store.tables('credits', TABLES);

  function of({ id }: Account): Wallet {
    const row = store.get<{
      balance_usd: number;
      starter_given: number;
      game_dev_since: number | null;
      plan: string | null;
    }>('select * from wallets where account = ?', id);
    const wallet: Wallet = {
      balanceUsd: row?.balance_usd ?? 0,
      starterGiven: row?.starter_given === 1,
      gameDevSince: row?.game_dev_since ?? null,
      plan: row?.plan ? JSON.parse(row.plan) : null,
    };
    keepPlanDate(wallet, now());
    return wallet;
  }

  /** Keeps what `work` does to the wallet. */
  function change<Result>(account: Account, work: (wallet: Wallet) => Result): Result {
    return store.transaction(() => {
      const wallet = of(account);
      const result = work(wallet);
      const { balanceUsd, starterGiven, gameDevSince, plan } = wallet;
      store.run(
        `insert into wallets (account, balance_usd, starter_given, game_dev_since, plan)
         values (:account, :balanceUsd, :starterGiven, :gameDevSince, :plan)
         on conflict do update set balance_usd = :balanceUsd, starter_given = :starterGiven,
           game_dev_since = :gameDevSince, plan = :plan`,
        {
          account: account.id,
          balanceUsd,
          starterGiven,
          gameDevSince,
          plan: plan && JSON.stringify(plan),
        },
      );
      return result;
    });
  }

  function claimsToday({ id }: Account): number {
    const since = now() - DAY_MS;
    return store.all('select 1 from builds where account = ? and claimed_at > ?', id, since).length;
  }

  return {
    of,
    change,

    /** True at an account's first time only. */
    giveStarter: (account: Account, usd: number): boolean =>
      change(account, (wallet) => {
        if (wallet.starterGiven) return false;
        wallet.starterGiven = true;
        wallet.balanceUsd = money(wallet.balanceUsd + usd);
        return true;
      }),

    /** True for an account's first finished game only. */
    noteFirstGame: (account: Account): boolean =>
      change(account, (wallet) => {
        if (wallet.gameDevSince !== null) return false;
        wallet.gameDevSince = now();
        return true;
      }),

    /** Answers what was taken. Chat turns have no request id. */
    charge: (account: Account, requestId: string | undefined, usd: number): number =>
      change(account, (wallet) => {
        const paid = pay(wallet, usd);
        if (requestId) {
          // An id whose reply is kept no more may come again, and the AI has answered it anew.
          store.run(
            `insert into charges (account, request_id, from_plan, from_balance)
             values (:account, :requestId, :fromPlan, :fromBalance)
             on conflict do update set from_plan = from_plan + excluded.from_plan,
               from_balance = from_balance + excluded.from_balance`,
            { account: account.id, requestId, ...paid },
          );
        }
        return money(paid.fromPlan + paid.fromBalance);
      }),

    noteBuild: ({ id }: Account, runId: string, isGood: boolean): void =>
      void store.run(
        `insert into builds (account, run_id, is_good) values (?, ?, ?)
         on conflict do update set is_good = excluded.is_good`,
        id,
        runId,
        isGood,
      ),

    /** Gives back all that the requests of a failed Build cost, once. `claimed`: the application says that it failed. */
    refund: (account: Account, runId: string, claimed = false): number =>
      change(account, (wallet) => {
        if (claimed && claimsToday(account) >= CLAIMS_A_DAY) return 0;
        const build = { account: account.id, start: `${runId}-` };
        // Behind the name of the Build stands only the number of the step.
        const requests = `account = :account and substr(request_id, 1, length(:start)) = :start
          and substr(request_id, length(:start) + 1) not glob '*[^0-9]*'`;
        const charges = store.all<Paid>(
          `select from_plan as fromPlan, from_balance as fromBalance from charges where ${requests}`,
          build,
        );
        if (charges.length === 0) return 0;
        const { changes } = store.run(
          `insert into builds (account, run_id, is_repaid, claimed_at) values (?, ?, 1, ?)
           on conflict do update set is_repaid = 1, claimed_at = excluded.claimed_at
             where not is_good and not is_repaid`,
          account.id,
          runId,
          claimed ? now() : null,
        );
        if (changes === 0) return 0;
        store.run(`update charges set from_plan = 0, from_balance = 0 where ${requests}`, build);
        for (const paid of charges) giveBack(wallet, paid);
        return money(charges.reduce((sum, paid) => sum + paid.fromPlan + paid.fromBalance, 0));
      }),

    /** False when the account has used that code before. */
    useCode: (account: Account, code: string): boolean =>
      store.run('insert into used_codes values (?, ?) on conflict do nothing', account.id, code)
        .changes === 1,
  };
}
