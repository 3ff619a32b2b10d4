/*
 * Lets a maker put a new item up for sale in a game, and later stop or resume its sale. A new item
 * has to pass the checks in order: the game is the maker's own, payouts are set up, online play is
 * active, and the texts and the price fit. Only then is its code chosen, against the codes that
 * the game already uses. The shop is not changed until every check has passed.
 */
import { type MembershipPass, PASS_LIMITS } from '../../common/games/online-play';
import type { Accounts } from '../accounts/accounts';
import { ok, type Routes, refuse, text } from '../http';
import type { TextCheck } from '../safety/words';
import type { GrownUpsOnly } from './grown-ups-only';
import type { OnlinePlans } from './online-plans';
import { GONE, ownGame } from './own-game';
import type { Published } from './published';
import type { Shop } from './shop';

interface ItemServices {
  problemIn: TextCheck;
  accounts: Accounts;
  published: Published;
  plans: OnlinePlans;
  shop: Shop;
  grownUpsOnly: GrownUpsOnly;
}

const ASK_PARENT =
  'Only a grown-up can be paid for what you sell. Ask a parent to link with you and to set up payouts first.';

/** What makers sell in their games: a new item, and whether it is on sale. */
export function itemRoutes(services: ItemServices): Routes {
  const { accounts, published, plans, shop, grownUpsOnly, problemIn } = services;
  return {
    'POST /mp/passes': accounts.signedIn((request, account) => {
      const { body } = request;
      const game = ownGame(published, account, body.gameId);
      if (!game) return GONE;
      // For a confirmed grown-up grownUpsOnly answers null, so the 409 about payouts follows;
      // anybody else gets its 403.
      if (!shop.payoutOf(account)) {
        return (
          grownUpsOnly(request, account, ASK_PARENT) ??
          refuse(409, 'Set up payouts first, then you can sell.')
        );
      }
      // A game without a plan fails here just as one whose plan is pending or canceled.
      if (plans.planOf(game.id)?.status !== 'active') {
        return refuse(409, 'Turn on online play for this game first.');
      }
      const name = text(body.name).trim();
      const perks = text(body.perks).trim();
      // Rounds to whole cents: 1.999 becomes 200 cents, so 2. Something that is no number becomes
      // NaN and is caught by the price check below.
      const price_usd = Math.round(Number(body.price_usd) * 100) / 100;
      if (!name || name.length > PASS_LIMITS.name) return refuse(400, 'Give it a name.');
      if (perks.length > PASS_LIMITS.perks) return refuse(400, 'Say in fewer words what they get.');
      const problem = problemIn(account, name) ?? problemIn(account, perks);
      if (problem) return refuse(400, problem);
      // Asked as "not inside the range" because each comparison with NaN is false. Turned round
      // into "below or above", the check would let NaN through.
      if (!(price_usd >= PASS_LIMITS.price.min && price_usd <= PASS_LIMITS.price.max)) {
        const { min, max } = PASS_LIMITS.price;
        return refuse(400, `Pick a price from $${min.toFixed(2)} to $${max.toFixed(2)}.`);
      }
      const items = shop.itemsOfGame(game.id);
      if (items.length >= PASS_LIMITS.count)
        return refuse(409, 'A game can sell 20 things at most.');
      const taken = items.map((item) => item.code);
      // A code that the maker typed comes before the name, but both go through the same cleaning.
      const code = newCode(text(body.code) || name, taken);
      shop.addItem(game.id, { name, perks, price_usd, kind: kindOf(body.kind), code });
      return ok({ pass: { code } });
    }),

    'POST /mp/passes/:id': accounts.signedIn(({ params, body }, account) => {
      const item = shop.item(params.id!);
      // A missing item has an undefined seller, so it gets the same answer as somebody else's
      // item.
      if (item?.seller !== account.id) return refuse(404, 'That is not there any more.');
      // To stop is always safe.
      if (body.active === true && !shop.payoutOf(account)) {
        return refuse(409, 'Set up payouts first, then you can sell.');
      }
      // Anything but a literal true stops the sale.
      shop.setActive(item.id, body.active === true);
      return ok({});
    }),
  };
}

function kindOf(kind: unknown): MembershipPass['kind'] {
  return kind === 'monthly' || kind === 'game' ? kind : 'once';
}

/** The text by which the game asks for it: short, and its own in this game. */
function newCode(from: string, taken: string[]): string {
  // The underscores at the ends go last, because the cut at 26 can leave a new one there. "Super
  // Sword!" becomes "super_sword_" and then "super_sword"; a name without Latin letters or digits
  // ends up empty and becomes "extra".
  const words = from
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '_')
    .slice(0, 26)
    .replace(/^_+|_+$/g, '');
  const code = words || 'extra';
  // The first try is the plain code, then come _2, _3 and so on: with "extra" and "extra_2" taken,
  // the answer is "extra_3".
  for (let n = 2; ; n++) {
    const next = n === 2 ? code : `${code}_${n - 1}`;
    if (!taken.includes(next)) return next;
  }
}
