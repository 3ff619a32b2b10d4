import type { Account } from '../accounts/accounts';
import type { Store } from '../store';
import type { OnlinePlans } from './online-plans';
import type { Published } from './published';

interface Services {
  store: Store;
  published: Published;
  plans: OnlinePlans;
  now(): number;
}

/** What money has to say before an account is deleted. */
export function createAccountEnd({ store, published, plans, now }: Services) {
  store.tables('account-end', [
    // Without the account, which is gone.
    `create table kept_sales (
      username text not null,
      month text not null,
      game text not null,
      cents integer not null,
      deleted_at integer not null
    )`,
  ]);

  return {
    /** Why it cannot be deleted now, in words for its player. */
    keepsAccount: (account: Account): string[] =>
      published
        .ofAccount(account)
        .filter(({ id }) => {
          const plan = plans.planOf(id);
          return plan?.plan === 'paid' && plan.status === 'active';
        })
        .map(({ title }) => `“${title}” has a paid server. Switch it to the free one first.`),

    /** Sales stay, as the law wants it. */
    keepRecords: ({ id, username }: Account): void =>
      void store.run(
        `insert into kept_sales
         select :username, month, game, cents, :now from sales where seller = :id`,
        { id, username, now: now() },
      ),
  };
}
