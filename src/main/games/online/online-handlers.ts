import type { Handlers } from '../../../common/bridge';
import type { MultiplayerReply, OnlineRefusal, PlanReply } from '../../../common/online-play';
import type { ServerRecord } from '../../../common/server-reply';
import { type Account, isAllowedStripe } from '../../app';

export interface OnlineServices {
  call: Account['call'];
  /** The account's token; null when nobody is signed in. */
  token(): string | null;
  serverUrl: string;
  openLink(url: string): Promise<void>;
}

type Answer = (ServerRecord & { ok: true }) | OnlineRefusal;

const PLANS = ['paid', 'free', 'off'];

/** Online play of published games. The server decides everything; paying happens in the system's browser. */
export function onlineHandlers(services: OnlineServices) {
  const { serverUrl, openLink } = services;

  async function call(path: string, method = 'GET', body?: object): Promise<Answer> {
    const token = services.token();
    if (!token) return { ok: false, code: 'signed_out', text: 'Sign in first.' };
    const { ok, status, j } = await services.call(path, { token, method, body, endsSignIn: true });
    if (ok) return { ...j, ok };
    if (status === 401) return { ok, code: 'signed_out', text: 'Please sign in again.' };
    return { ok, code: j.code, text: j.error || 'Something went wrong. Please try again.' };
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
      if (!isAllowedStripe(reply.url, serverUrl)) {
        return { ok: false, text: 'Could not open the payment page.' };
      }
      await openLink(String(reply.url));
      return { ok: true, checkout: true, test_mode: reply.test_mode as boolean | undefined };
    },
  } satisfies Partial<Handlers>;
}
