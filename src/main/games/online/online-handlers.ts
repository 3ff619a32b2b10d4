import type { Handlers } from '../../../common/bridge';
import {
  type AddNetReply,
  type MultiplayerReply,
  type OnlineRefusal,
  type OnlineReply,
  PASS_LIMITS,
  type PlanReply,
} from '../../../common/games/online-play';
import type { ServerRecord } from '../../../common/server-reply';
import { type Account, isAllowedStripe } from '../../app';

export interface OnlineServices {
  call: Account['call'];
  /** The account's token; null when nobody is signed in. */
  token(): string | null;
  serverUrl: string;
  openLink(url: string): Promise<void>;
  /** Gives the open game the online-play add-on. */
  addNet(): AddNetReply;
}

type Answer = (ServerRecord & { ok: true }) | OnlineRefusal;

const PLANS = ['paid', 'free', 'off'];
const WHO = ['guardian', 'adult'];
const PASS_ID = /^[0-9a-f]{16}$/;

/** Online play of published games. The server decides everything; paying happens in the system's browser. */
export function onlineHandlers(services: OnlineServices) {
  const { serverUrl, openLink, addNet } = services;

  async function call(path: string, method = 'GET', body?: object): Promise<Answer> {
    const token = services.token();
    if (!token) return { ok: false, code: 'signed_out', text: 'Sign in first.' };
    const { ok, status, j } = await services.call(path, { token, method, body, endsSignIn: true });
    if (ok) return { ...j, ok };
    if (status === 401) return { ok, code: 'signed_out', text: 'Please sign in again.' };
    return { ok, code: j.code, text: j.error || 'Something went wrong. Please try again.' };
  }

  /** Opens the page that the server answered, if it is one where the application lets people pay. */
  async function openPage(url: unknown): Promise<boolean> {
    if (!isAllowedStripe(url, serverUrl)) return false;
    await openLink(String(url));
    return true;
  }

  return {
    'mp-mine': () => call('/mp/mine') as Promise<MultiplayerReply>,

    'mp-plan': async (asked): Promise<PlanReply> => {
      const { gameId, plan, maxPlayers } = asked ?? {};
      const reply = await call('/mp/plan', 'POST', {
        gameId: String(gameId ?? ''),
        plan: PLANS.includes(plan) ? plan : '',
        maxPlayers: Number(maxPlayers) || 4,
      });
      if (!reply.ok || !reply.url) return reply as PlanReply;
      return (await openPage(reply.url))
        ? { ok: true, checkout: true, test_mode: reply.test_mode as boolean | undefined }
        : { ok: false, text: 'Could not open the payment page.' };
    },

    'mp-refresh': (gameId) =>
      call('/mp/plan/refresh', 'POST', { gameId: String(gameId ?? '') }) as Promise<OnlineReply>,

    'mp-pass-create': (asked) => {
      const { gameId, name, code, perks, price_usd, kind } = asked ?? {};
      return call('/mp/passes', 'POST', {
        gameId: String(gameId ?? ''),
        name: String(name ?? '').slice(0, PASS_LIMITS.name),
        code: String(code ?? '').slice(0, PASS_LIMITS.code),
        perks: String(perks ?? '').slice(0, PASS_LIMITS.perks),
        price_usd: Number(price_usd),
        kind: kind === 'monthly' ? kind : 'once',
      }) as Promise<OnlineReply<{ pass: { code: string } }>>;
    },

    'mp-pass-active': async (asked): Promise<OnlineReply> => {
      const { id, active } = asked ?? {};
      if (!PASS_ID.test(String(id))) return { ok: false };
      return call(`/mp/passes/${id}`, 'POST', { active: Boolean(active) });
    },

    'payout-onboard': async (asked): Promise<OnlineReply<{ opened: true }>> => {
      const { who, country } = asked ?? {};
      const reply = await call('/payouts/onboard', 'POST', {
        who: WHO.includes(who) ? who : '',
        country: country === 'US' ? 'US' : 'CA',
      });
      if (!reply.ok) return reply;
      return !reply.url || (await openPage(reply.url))
        ? { ok: true, opened: true }
        : { ok: false, text: 'Could not open the payout page.' };
    },

    'payout-status': () => call('/payouts/status') as Promise<OnlineReply>,

    'payout-dashboard': async (): Promise<OnlineReply> => {
      const reply = await call('/payouts/dashboard', 'POST');
      if (!reply.ok) return reply;
      return { ok: await openPage(reply.url) };
    },

    'mp-add-net': () => addNet(),
  } satisfies Partial<Handlers>;
}
