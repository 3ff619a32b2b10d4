import type { MultiplayerInfo, OnlineGame, OnlinePlan } from '../../common/online-play';
import type { Account, Accounts } from '../accounts/accounts';
import { type ApiRequest, ok, type Routes, refuse, text } from '../http';
import { type OnlinePlans, PLAN_LIMITS } from './online-plans';
import type { Payments } from './payments';
import { playLink } from './publish-routes';
import type { Published, PublishedGame } from './published';

export interface OnlineServices {
  accounts: Accounts;
  published: Published;
  plans: OnlinePlans;
  payments: Payments;
}

const PLAN_PRICE_USD = 5;
const GONE = refuse(404, 'That game is not published any more.');

/** Online play of the player's own games, and what a played game asks about its player. */
export function onlineRoutes({ accounts, published, plans, payments }: OnlineServices): Routes {
  const ownGame = (account: Account, id: unknown): PublishedGame | null => {
    const game = published.find(text(id));
    return game?.account === account.id && game.engine === 'godot' ? game : null;
  };
  const shown = (request: ApiRequest, { id, title }: PublishedGame): OnlineGame => ({
    id,
    title,
    url: playLink(request, id),
    plan: plans.planOf(id),
    usage: { room_hours: Math.round(plans.hoursOf(id) * 10) / 10 },
    sales: { count: 0, your_share_usd: 0 },
    passes: [],
    live: false,
  });

  return {
    'GET /mp/mine': accounts.signedIn((request, account) =>
      ok({
        test_mode: true,
        games: published
          .ofAccount(account)
          .filter(({ engine }) => engine === 'godot')
          .map((game) => shown(request, game)),
        caps: PLAN_LIMITS,
        plan_price_usd: PLAN_PRICE_USD,
        pass_price: { min: 1, max: 20 },
        payout: null,
        countries: ['CA', 'US'],
      } satisfies MultiplayerInfo),
    ),

    'POST /mp/plan': accounts.signedIn(({ body, headers }, account) => {
      const game = ownGame(account, body.gameId);
      if (!game) return GONE;
      const old = plans.planOf(game.id);
      if (body.plan === 'off') {
        if (old) plans.setPlan(game.id, { ...old, status: 'canceled' });
        return ok({});
      }
      if (body.plan !== 'free' && body.plan !== 'paid') return refuse(400, 'Pick a plan.');
      const plan: OnlinePlan = body.plan;
      const max_players = Math.min(8, Math.max(2, Math.floor(Number(body.maxPlayers)) || 4));
      if (plan === 'free' || (old?.plan === 'paid' && old.status === 'active')) {
        plans.setPlan(game.id, { plan, status: 'active', max_players });
        return ok({ test_mode: true });
      }
      plans.setPlan(game.id, { plan, status: 'pending', max_players });
      const page = payments.open('plan', game.id, `Multiplayer Server for ${game.title}`);
      return ok({ url: `http://${headers.host}${page}`, test_mode: true });
    }),

    // Asked by the played game: whoever has the player's key is the player.
    'GET /games/:id/passes/mine': ({ params, query }) =>
      ok({ passes: plans.passesOf(params.id!, query.get('pk') ?? '').map((code) => ({ code })) }),
  };
}

/** What a paid Multiplayer Server begins with. */
export function startPaidPlan(plans: OnlinePlans) {
  return (game: string): boolean => {
    const plan = plans.planOf(game);
    if (plan?.status !== 'pending') return false;
    plans.setPlan(game, { ...plan, status: 'active' });
    return true;
  };
}
