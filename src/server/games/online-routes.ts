/*
 * Shows makers the online play of their Godot games, changes its plan, and tells a running game
 * which passes its player owns. A free plan is active at once. A paid one needs a confirmed
 * grown-up and a payment page, and becomes active through the function that startPaidPlan returns.
 * Turning online play off keeps the plan but marks it canceled.
 */
import {
  type MultiplayerInfo,
  type OnlineGame,
  type OnlinePlan,
  PASS_LIMITS,
} from '../../common/games/online-play';
import type { Accounts } from '../accounts/accounts';
import { type ApiRequest, ok, type Routes, refuse } from '../http';
import type { GrownUpsOnly } from './grown-ups-only';
import { type OnlinePlans, PLAN_LIMITS, PLAN_PRICE_USD } from './online-plans';
import { GONE, ownGame } from './own-game';
import type { Payments } from './payments';
import { playLink } from './publish-routes';
import type { Published, PublishedGame } from './published';
import type { Shop } from './shop';

export interface OnlineServices {
  accounts: Accounts;
  published: Published;
  plans: OnlinePlans;
  payments: Payments;
  shop: Shop;
  grownUpsOnly: GrownUpsOnly;
}

/**
 * A kid reads just this; for others who are not confirmed, grownUpsOnly adds how to get confirmed.
 */
const ASK_PARENT =
  'Only a grown-up can pay for a server. Ask a parent, or pick the Free Server: it costs nothing.';

/** Online play of the player's own games, and what a played game asks about its player. */
export function onlineRoutes(services: OnlineServices): Routes {
  const { accounts, published, plans, payments, shop, grownUpsOnly } = services;
  // Puts one game together from the plans and the shop, afresh for each request. Hours are rounded
  // to a tenth, so 12.34 shows as 12.3, and passes are copied field by field so that nothing else
  // about an item is sent.
  const shown = (request: ApiRequest, { id, title }: PublishedGame): OnlineGame => ({
    id,
    title,
    url: playLink(request, id),
    plan: plans.planOf(id),
    usage: { room_hours: Math.round(plans.hoursOf(id) * 10) / 10 },
    sales: shop.salesOfGame(id),
    passes: shop.itemsOfGame(id).map(({ id, name, price_usd, kind, code, active }) => ({
      id,
      name,
      price_usd,
      kind,
      code,
      active,
    })),
    live: plans.planOf(id)?.status === 'active',
  });

  return {
    'GET /mp/mine': accounts.signedIn((request, account) => {
      const payout = shop.payoutOf(account);
      return ok({
        test_mode: true,
        games: published
          .ofAccount(account)
          .filter(({ engine }) => engine === 'godot')
          .map((game) => shown(request, game)),
        caps: PLAN_LIMITS,
        plan_price_usd: PLAN_PRICE_USD,
        pass_price: PASS_LIMITS.price,
        payout: payout && {
          ready: payout.ready,
          guardian: payout.guardian,
          country: payout.country,
        },
        countries: ['CA', 'US'],
      } satisfies MultiplayerInfo);
    }),

    'POST /mp/plan': accounts.signedIn((request, account) => {
      const { body, headers } = request;
      const game = ownGame(published, account, body.gameId);
      if (!game) return GONE;
      const old = plans.planOf(game.id);
      if (body.plan === 'off') {
        // Plan and player count stay in the row; only the status changes. Without a plan there is
        // nothing to cancel, and the answer is still ok.
        if (old) plans.setPlan(game.id, { ...old, status: 'canceled' });
        return ok({});
      }
      if (body.plan !== 'free' && body.plan !== 'paid') return refuse(400, 'Pick a plan.');
      const plan: OnlinePlan = body.plan;
      // Whole players from 2 to 8: 6.7 gives 6, 1 gives 2 and 20 gives 8, while 0 or no number
      // gives 4. setPlan then lowers it to what the plan allows, so 8 on the free plan is stored
      // as 4.
      const max_players = Math.min(8, Math.max(2, Math.floor(Number(body.maxPlayers)) || 4));
      // No payment is needed for the free plan, nor to change the player count of a paid plan that
      // is already active.
      if (plan === 'free' || (old?.plan === 'paid' && old.status === 'active')) {
        plans.setPlan(game.id, { plan, status: 'active', max_players });
        return ok({ test_mode: true });
      }
      // Comes after the free plan has been dealt with, so a kid can still choose that one.
      const refusal = grownUpsOnly(request, account, ASK_PARENT);
      if (refusal) return refusal;
      // The free server goes on until the payment is there.
      if (old?.status !== 'active') {
        // setPlan replaces the row, so writing "pending" over an active free plan would close it
        // while the player pays. startPaidPlan accepts either state.
        plans.setPlan(game.id, { plan, status: 'pending', max_players });
      }
      const page = payments.open(
        'plan',
        game.id,
        `Multiplayer Server for ${game.title}, US$${PLAN_PRICE_USD} a month`,
      );
      return ok({ url: `http://${headers.host}${page}`, test_mode: true });
    }),

    'POST /mp/plan/refresh': accounts.signedIn(({ body }, account) => {
      const game = ownGame(published, account, body.gameId);
      if (!game) return GONE;
      const plan = plans.planOf(game.id);
      // Only "pending" is refused. A payment begun over an active free plan leaves no "pending"
      // behind, so until it is paid the answer is that free plan, and the client has to look at
      // which plan it got.
      return plan?.status === 'pending'
        ? refuse(402, 'No payment has come yet. Finish it in your browser, then check again.')
        : ok({ plan });
    }),

    // Asked by the played game: whoever has the player's key is the player.
    'GET /games/:id/passes/mine': ({ params, query }) =>
      ok({ passes: plans.passesOf(params.id!, query.get('pk') ?? '').map((code) => ({ code })) }),
  };
}

/** What a paid Multiplayer Server begins with. */
export function startPaidPlan(plans: OnlinePlans) {
  // The returned function answers whether it started the plan.
  return (game: string): boolean => {
    const old = plans.planOf(game);
    const isPaid = old?.plan === 'paid' && old.status === 'active';
    // Only a pending plan or an active free one can start. A second call for the same game finds
    // it paid and active and answers false, as does a call after the plan was canceled.
    if (!old || old.status === 'canceled' || isPaid) return false;
    // Starts with all 8 places of the paid plan, whatever number the old row held.
    plans.setPlan(game, {
      plan: 'paid',
      status: 'active',
      max_players: PLAN_LIMITS.paid.players,
    });
    return true;
  };
}
