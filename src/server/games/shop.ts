import { randomBytes } from 'node:crypto';
import type { BuyState, EarnMonth, Waiver } from '../../common/games/earnings';
import type { MembershipPass } from '../../common/games/online-play';
import type { Account } from '../accounts/accounts';
import type { Family } from '../family/family';
import type { Store } from '../store';

export type Shop = ReturnType<typeof createShop>;

/** What a maker sells in a game. */
export interface Item extends MembershipPass {
  perks: string;
  game: string;
  title: string;
  /** The maker. */
  seller: number;
  creator: string;
}

/** A player stands before an item, to pay or to ask a parent. */
export interface Buy {
  id: string;
  pass: string;
  buyer: number;
  /** By which a parent answers. */
  request: string;
  state: BuyState | null;
}

export interface Payout {
  country: string;
  ready: boolean;
  /** For a child's sales, not the grown-up's own. */
  guardian: boolean;
  /** Whose account it is. */
  owner: Account;
}

/** What a game's hosting costs nothing from, in a month. */
export const WAIVE_CENTS = 2500;

const TABLES = [
  `create table payouts (
    account integer primary key references accounts on delete cascade,
    country text not null,
    guardian integer not null,
    ready integer not null
  );
  create table kid_payouts (
    kid integer primary key references accounts on delete cascade,
    parent integer not null references accounts on delete cascade
  );
  create table buys (
    id text primary key,
    pass text not null references passes on delete cascade,
    buyer integer not null references accounts on delete cascade,
    request text not null unique,
    state text,
    unique (pass, buyer)
  );
  create table sales (
    seller integer not null references accounts on delete cascade,
    -- Such as 2026-03.
    month text not null,
    -- Both stay when the game is taken down.
    game text not null,
    cents integer not null
  );
  create index sales_of on sales (seller, month);
  create table hosting_waivers (
    seller integer not null references accounts on delete cascade,
    month text not null,
    game text not null,
    title text not null,
    cents integer not null,
    primary key (month, game)
  )`,
];

const ITEMS = `select passes.id, name, perks, price_usd, kind, code, active, game, title,
  published_games.account as seller, username as creator
  from passes join published_games on published_games.id = game
  join accounts on accounts.id = published_games.account`;

/** What makers sell in their games, who buys it, and whose account the sales go to. */
export function createShop(store: Store, family: Family, now: () => number) {
  store.tables('shop', TABLES);
  const month = () => new Date(now()).toISOString().slice(0, 7);
  const shown = (item: Item): Item => ({ ...item, active: Boolean(item.active) });
  const findBuy = (id: string) => store.get<Buy>('select * from buys where id = ?', id);

  function ownPayout(owner: Account): Payout | null {
    const found = store.get<{ country: string; guardian: number; ready: number }>(
      'select country, guardian, ready from payouts where account = ?',
      owner.id,
    );
    if (!found || !family.isGrownUp(owner)) return null;
    const { country, guardian, ready } = found;
    return { country, guardian: Boolean(guardian), ready: Boolean(ready), owner };
  }

  /** Of the parent who is paid for this account's sales. */
  const payingParent = (account: Account): Account | undefined => {
    const { parent } =
      store.get<{ parent: number }>('select parent from kid_payouts where kid = ?', account.id) ??
      {};
    return family.parentsOf(account).find(({ id }) => id === parent);
  };

  /** Where the sales of an account go; a parent's account for a kid. */
  function payoutOf(account: Account): Payout | null {
    const own = ownPayout(account);
    const parent = !own && payingParent(account);
    const theirs = parent && ownPayout(parent);
    return theirs ? { ...theirs, guardian: true } : own;
  }

  const isOnSale = ({ active, seller, creator }: Item): boolean =>
    active && payoutOf({ id: seller, username: creator })?.ready === true;

  return {
    month,
    payingParent,

    payoutOf,

    beginPayout({ id }: Account, country: string, guardian: boolean): void {
      store.run(
        `insert into payouts values (:id, :country, :guardian, 0)
         on conflict do update set country = :country, guardian = :guardian`,
        { id, country, guardian: Number(guardian) },
      );
    },

    finishPayout: (account: number): boolean =>
      store.run('update payouts set ready = 1 where account = ?', account).changes > 0,

    /** From now on this parent is paid for the kid's sales, or nobody is. */
    payForKid(kid: Account, parent: Account | null): void {
      store.run('delete from kid_payouts where kid = ?', kid.id);
      if (parent) store.run('insert into kid_payouts values (?, ?)', kid.id, parent.id);
    },

    itemsOfGame: (game: string) =>
      store.all<Item>(`${ITEMS} where game = ? order by passes.rowid`, game).map(shown),
    itemsOf: ({ id }: Account) =>
      store
        .all<Item>(`${ITEMS} where published_games.account = ? order by passes.rowid`, id)
        .map(shown),
    item(id: string): Item | null {
      const found = store.get<Item>(`${ITEMS} where passes.id = ?`, id);
      return found ? shown(found) : null;
    },

    addItem(game: string, item: Omit<MembershipPass, 'id' | 'active'> & { perks: string }): void {
      store.run(
        `insert into passes (id, game, name, perks, price_usd, kind, code, active)
         values (:id, :game, :name, :perks, :price_usd, :kind, :code, 1)`,
        { ...item, game, id: randomBytes(8).toString('hex') },
      );
    },

    setActive(id: string, active: boolean): void {
      store.run('update passes set active = ? where id = ?', Number(active), id);
    },

    /** The one way to an item that this player has; it keeps what was asked and answered. */
    openBuy(item: Item, buyer: Account): Buy {
      store.run(
        'insert or ignore into buys values (?, ?, ?, ?, null)',
        randomBytes(12).toString('hex'),
        item.id,
        buyer.id,
        randomBytes(8).toString('hex'),
      );
      return store.get<Buy>('select * from buys where pass = ? and buyer = ?', item.id, buyer.id)!;
    },
    findBuy,
    setBuy(id: string, state: BuyState): void {
      store.run("update buys set state = ? where id = ? and state is not 'paid'", state, id);
    },

    /** What this kid waits for an answer to. */
    requestsOf: ({ id }: Account) =>
      store.all<Buy>("select * from buys where buyer = ? and state in ('asked', 'paying')", id),
    findRequest: (request: string) =>
      store.get<Buy>('select * from buys where request = ?', request),

    isOnSale,

    /**
     * Whoever stood at the payment page can have changed their mind since, and the maker, too: false when
     * this is no longer being bought, or no longer sold. `hosting`: the seller's paid servers.
     */
    sell(
      buyId: string,
      hosting: (seller: number) => { id: string; title: string; cents: number }[],
    ): boolean {
      const buy = findBuy(buyId);
      const item = buy && this.item(buy.pass);
      if (!item || buy.state !== 'paying' || !isOnSale(item)) return false;
      const { seller, game } = item;
      store.transaction(() => {
        this.setBuy(buyId, 'paid');
        const cents = Math.round(item.price_usd * 100);
        store.run('insert into sales values (?, ?, ?, ?)', seller, month(), game, cents);
        if (this.soldIn({ id: seller }, month()) < WAIVE_CENTS) return;
        for (const { id, title, cents: price } of hosting(seller)) {
          store.run(
            'insert or ignore into hosting_waivers values (?, ?, ?, ?, ?)',
            seller,
            month(),
            id,
            title,
            price,
          );
        }
      });
      return true;
    },

    soldIn: ({ id }: Pick<Account, 'id'>, when: string): number =>
      store.get<{ cents: number | null }>(
        'select sum(cents) as cents from sales where seller = ? and month = ?',
        id,
        when,
      )?.cents ?? 0,

    salesOfGame(game: string): { count: number; your_share_usd: number } {
      const sales = store.all<{ cents: number }>('select cents from sales where game = ?', game);
      const yours = sales.reduce((sum, { cents }) => sum + split(cents).you, 0);
      return { count: sales.length, your_share_usd: yours / 100 };
    },

    /** The newest first. */
    monthsOf({ id }: Account): EarnMonth[] {
      const months = new Map<string, EarnMonth>();
      const sales = store.all<{ month: string; cents: number }>(
        'select month, cents from sales where seller = ? order by month desc',
        id,
      );
      for (const { month: when, cents } of sales) {
        const sum = months.get(when) ?? newMonth(when);
        const { fee, vellumo, you } = split(cents);
        months.set(when, {
          ...sum,
          sales: sum.sales + 1,
          gross_usd: add(sum.gross_usd, cents),
          stripe_fee_usd: add(sum.stripe_fee_usd, fee),
          vellumo_usd: add(sum.vellumo_usd, vellumo),
          you_usd: add(sum.you_usd, you),
        });
      }
      const waivers = store.all<{ month: string; title: string; cents: number }>(
        'select month, title, cents from hosting_waivers where seller = ? order by title',
        id,
      );
      for (const { month: when, title, cents } of waivers) {
        months.get(when)?.waivers.push(waiver(title, cents, when === month()));
      }
      return [...months.values()];
    },
  };
}

/** The card company keeps its fee; maker and Vellumo share the rest. All in cents. */
export function split(cents: number): { fee: number; vellumo: number; you: number } {
  const fee = Math.min(cents, Math.round(cents * 0.029) + 30);
  const you = Math.floor((cents - fee) / 2);
  return { fee, you, vellumo: cents - fee - you };
}

function add(usd: number, cents: number): number {
  return (Math.round(usd * 100) + cents) / 100;
}

function newMonth(month: string): EarnMonth {
  return {
    month,
    sales: 0,
    gross_usd: 0,
    stripe_fee_usd: 0,
    vellumo_usd: 0,
    you_usd: 0,
    waivers: [],
  };
}

function waiver(title: string, cents: number, isRunning: boolean): Waiver {
  return isRunning
    ? {
        status: 'waiting',
        title,
        amount_usd: cents / 100,
        note: `Hosting for ${title} is free this month. It is taken off when the month ends.`,
      }
    : {
        status: 'applied',
        title,
        amount_usd: cents / 100,
        note: 'Your games sold enough that month.',
      };
}
