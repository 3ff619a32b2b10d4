import type { BuyRecord, EarnSummary, PurchaseRequest } from '../../common/games/earnings';
import type { Account, Accounts } from '../accounts/accounts';
import type { Family } from '../family/family';
import { type ApiRequest, ok, type Route, type Routes, refuse, text } from '../http';
import type { GrownUpsOnly } from './grown-ups-only';
import { type OnlinePlans, PLAN_PRICE_USD } from './online-plans';
import type { Payments } from './payments';
import { gameOrigin } from './publish-routes';
import type { Published } from './published';
import { type Buy, type Item, type Shop, WAIVE_CENTS } from './shop';

interface EarnServices {
  accounts: Accounts;
  family: Family;
  published: Published;
  plans: OnlinePlans;
  payments: Payments;
  shop: Shop;
  grownUpsOnly: GrownUpsOnly;
}

const GONE = refuse(404, 'That is not there any more.');
const NOT_ON_SALE = refuse(409, 'This is not for sale right now.');
const PAY_TEXT = 'Grown-ups pay for things in games. Ask a parent.';
const PAYOUT_TEXT =
  'Payouts only go to grown-ups. Ask a parent to link with you, and to pay your sales into their account.';
const FEE_RULE =
  'Stripe keeps a card fee of 2.9% and US$0.30 of each sale. You and Vellumo share the rest.';

/** What makers earn, where it is paid to, and buying what they sell. */
export function earnRoutes(services: EarnServices): Routes {
  const { accounts, family, payments, plans, published, shop, grownUpsOnly } = services;

  const paidServers = (account: Pick<Account, 'id'>) =>
    published
      .ofAccount(account)
      .filter(({ id }) => isPaid(plans, id))
      .map(({ id }) => id);
  const pageLink = ({ headers }: ApiRequest, path: string) => `http://${headers.host}${path}`;
  const payPage = (request: ApiRequest, buy: Buy, { name, title, price_usd, game }: Item) => {
    shop.setBuy(buy.id, 'paying');
    const about = `${name} in ${title}, US$${price_usd.toFixed(2)}`;
    return ok({ url: gameOrigin(request, game) + payments.open('buy', buy.id, about, game) });
  };

  /** A route about an item that this player stands before. */
  const withBuy = (
    route: (request: ApiRequest, account: Account, buy: Buy, item: Item) => ReturnType<Route>,
  ): Route =>
    accounts.signedIn((request, account) => {
      const buy = shop.findBuy(request.params.id!);
      const item = buy?.buyer === account.id && shop.item(buy.pass);
      return item ? route(request, account, buy!, item) : GONE;
    });

  /** A route by which a parent answers what their child has asked for. */
  const withRequest = (
    route: (request: ApiRequest, parent: Account, buy: Buy, item: Item) => ReturnType<Route>,
  ): Route =>
    accounts.signedIn((request, account) => {
      const buy = shop.findRequest(request.params.id!);
      const isTheirs = buy && family.kidsOf(account).some(({ id }) => id === buy.buyer);
      const isOpen = buy?.state === 'asked' || buy?.state === 'paying';
      const item = isTheirs && isOpen && shop.item(buy.pass);
      return item ? route(request, account, buy!, item) : GONE;
    });

  return {
    'GET /earn/summary': accounts.signedIn(({ query }, account) => {
      if (query.get('peek') === '1') return ok({ enabled: true });
      const payout = shop.payoutOf(account);
      const payingParent = shop.payingParent(account);
      const isOwn = payout?.owner.id === account.id;
      const month = shop.month();
      const sold = shop.soldIn(account, month);
      const kids = family.kidsOf(account);
      return ok({
        enabled: true,
        key_ready: true,
        test_mode: true,
        requests: kids.flatMap((kid) =>
          shop.requestsOf(kid).flatMap((buy): PurchaseRequest[] => {
            const item = shop.item(buy.pass);
            if (!item) return [];
            const { name, kind, price_usd, perks, title: game } = item;
            return [
              { id: buy.request, kid: kid.username, item: { name, kind, price_usd, perks, game } },
            ];
          }),
        ),
        payout:
          payingParent && !isOwn
            ? { via: 'parent', ready: payout?.ready === true }
            : payout && { via: 'own', ready: payout.ready },
        payout_parent: (!isOwn && payingParent?.username) || null,
        adult_ok: family.isGrownUp(account),
        has_parent: family.parentsOf(account).length > 0,
        kids: kids.map((kid) => ({
          ...kid,
          payouts_linked: shop.payingParent(kid)?.id === account.id,
        })),
        month,
        this_month: {
          gross_usd: sold / 100,
          qualified: sold >= WAIVE_CENTS,
          need_usd: Math.max(0, WAIVE_CENTS - sold) / 100,
        },
        hosting_plans: paidServers(account).length,
        waive_min_usd: WAIVE_CENTS / 100,
        fee_rule: FEE_RULE,
        months: shop.monthsOf(account),
        passes: shop.itemsOf(account).map(({ id, name, price_usd, kind, code, active, title }) => ({
          id,
          name,
          price_usd,
          kind,
          code,
          active,
          game: title,
        })),
      } satisfies EarnSummary);
    }),

    'POST /earn/requests/:id/pay': withRequest((request, parent, buy, item) => {
      const refusal = grownUpsOnly(request, parent, PAY_TEXT);
      if (refusal) return refusal;
      if (!shop.isOnSale(item)) return NOT_ON_SALE;
      return payPage(request, buy, item);
    }),
    'POST /earn/requests/:id/decline': withRequest((_request, _parent, buy) => {
      shop.setBuy(buy.id, 'declined');
      return ok({});
    }),

    // The maker sees what a player of the game would.
    'POST /earn/test-buy': accounts.signedIn(({ body }, account) => {
      const item = shop.item(text(body.passId));
      return item?.seller === account.id ? ok({ buy: shop.openBuy(item, account).id }) : GONE;
    }),
    'GET /earn/buy/:id': withBuy((_request, account, buy, item) => {
      const { title: game, name, perks, kind, price_usd } = item;
      // Anybody who plays the game comes here, so it names nobody who may be a child.
      const creator = family.ageOf({ id: item.seller }) === 'teen' ? item.creator : '';
      const isGrownUp = family.isGrownUp(account);
      return ok({
        test_mode: true,
        item: { game, creator, name, perks, kind, price_usd, active: shop.isOnSale(item) },
        owned: buy.state === 'paid',
        can_pay: isGrownUp,
        can_ask: !isGrownUp && family.parentsOf(account).length > 0,
        asked: buy.state,
      } satisfies BuyRecord);
    }),
    'POST /earn/buy/:id/pay': withBuy((request, account, buy, item) => {
      const refusal = grownUpsOnly(request, account, PAY_TEXT);
      if (refusal) return refusal;
      return shop.isOnSale(item) && buy.state !== 'paid'
        ? payPage(request, buy, item)
        : NOT_ON_SALE;
    }),
    'POST /earn/buy/:id/ask': withBuy((_request, account, buy, item) => {
      if (family.parentsOf(account).length === 0) {
        return refuse(403, 'Ask a parent to link with you first. Then you can ask them here.');
      }
      if (!shop.isOnSale(item) || buy.state === 'paid') return NOT_ON_SALE;
      if (buy.state !== 'paying') shop.setBuy(buy.id, 'asked');
      return ok({});
    }),

    'POST /payouts/onboard': accounts.signedIn((request, account) => {
      const refusal = grownUpsOnly(request, account, PAYOUT_TEXT);
      if (refusal) return refusal;
      const country = request.body.country === 'US' ? 'US' : 'CA';
      shop.beginPayout(account, country, request.body.who === 'guardian');
      const page = payments.open('payout', `${account.id}`, `Payouts for ${account.username}`);
      return ok({ url: pageLink(request, page) });
    }),
    'GET /payouts/status': accounts.signedIn((_request, account) => {
      const payout = shop.payoutOf(account);
      return ok({ ready: payout?.ready === true });
    }),
    'POST /payouts/dashboard': accounts.signedIn((request, account) => {
      const refusal = grownUpsOnly(request, account, 'That page is your parent’s. Ask them.');
      if (refusal) return refusal;
      if (!shop.payoutOf(account)?.ready) return refuse(409, 'Payout setup is not finished yet.');
      const people = [
        account,
        ...family.kidsOf(account).filter((kid) => shop.payingParent(kid)?.id === account.id),
      ];
      const usd = people
        .flatMap((each) => shop.monthsOf(each))
        .reduce((sum, { you_usd }) => sum + you_usd, 0);
      const title = `Payouts for ${account.username}: US$${usd.toFixed(2)}, in play money`;
      return ok({ url: pageLink(request, payments.open('dashboard', '', title)) });
    }),
    'POST /payouts/link-kid': accounts.signedIn((request, account) => {
      const refusal = grownUpsOnly(request, account, PAYOUT_TEXT);
      const kid = family.kidsOf(account).find(({ id }) => id === Number(request.body.kid));
      if (refusal || !kid) return refusal ?? GONE;
      if (!shop.payoutOf(account)) return refuse(409, 'Set up your own payouts first.');
      shop.payForKid(kid, account);
      return ok({});
    }),
    'POST /payouts/unlink-kid': accounts.signedIn(({ body }, account) => {
      const kid = family.kidsOf(account).find(({ id }) => id === Number(body.kid));
      if (!kid || shop.payingParent(kid)?.id !== account.id) return GONE;
      shop.payForKid(kid, null);
      return ok({});
    }),
  };
}

/** What a payment for an item does. */
export function sellItem({
  plans,
  published,
  shop,
}: Pick<EarnServices, 'plans' | 'published' | 'shop'>) {
  const hosting = (seller: number) =>
    published
      .ofAccount({ id: seller })
      .filter(({ id }) => isPaid(plans, id))
      .map(({ id, title }) => ({ id, title, cents: PLAN_PRICE_USD * 100 }));
  return (id: string, playerKey: string): boolean => {
    if (!shop.sell(id, hosting)) return false;
    if (playerKey) plans.givePass(shop.findBuy(id)!.pass, playerKey);
    return true;
  };
}

function isPaid(plans: OnlinePlans, game: string): boolean {
  const plan = plans.planOf(game);
  return plan?.plan === 'paid' && plan.status === 'active';
}
