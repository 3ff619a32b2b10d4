import type { Account, Accounts } from '../accounts/accounts';
import { charge, hasCredits, keepPlanDate, planRecord } from '../credits/wallet';
import { type Answer, ok, type Routes, refuse } from '../http';
import type { StateFile } from '../state-file';
import type { Ai, AiRequest } from './ai';
import { type ChatRequest, type Completion, estimateUsage, priceOf } from './completion';

/** The newest answered steps, so that one that is sent again costs nothing and is not done twice. */
export interface ReplyData {
  replies: { account: string; requestId: string; reply: unknown }[];
}

const REPLIES_KEPT = 20;

export function buildRoutes(
  accounts: Accounts,
  state: StateFile<ReplyData>,
  ai: Ai,
  now: () => number,
): Routes {
  const { replies } = state.data;
  const running = new Map<string, Promise<Answer>>();

  async function answer(request: AiRequest, account: Account): Promise<Answer> {
    const { wallet } = account;
    keepPlanDate(wallet, now());
    if (!hasCredits(wallet)) {
      return refuse(402, 'You are out of Build Credits.', { code: 'out_of_credits' });
    }
    const given = await ai(request);
    if ('failure' in given) return given.failure;

    const { completion } = given;
    const usage = completion.usage ?? estimateUsage(request.chat, completion);
    const price = given.wallet?.charged_usd;
    const charged = charge(
      wallet,
      request.id ?? '',
      typeof price === 'number' ? price : priceOf(usage),
    );
    const firstGame = wallet.gameDevSince === null && finishesBuild(request, completion);
    if (firstGame) wallet.gameDevSince = now();
    accounts.save();
    const bvl = {
      charged_usd: charged,
      balance_usd: wallet.balanceUsd,
      ...(wallet.plan && { plan: planRecord(wallet) }),
      ...(firstGame && { first_game: true }),
      ...given.wallet,
    };
    const reply = { ...completion, bvl };
    if (request.id) {
      replies.push({ account: account.username, requestId: request.id, reply });
      replies.splice(0, replies.length - REPLIES_KEPT);
      state.save();
    }
    return ok(reply);
  }

  return {
    'POST /build': accounts.signedIn(({ body, headers }, account) => {
      if (!Array.isArray(body.messages)) return refuse(400, 'There is nothing to answer.');
      const chat = body as ChatRequest;
      const player = account.username;
      const id = headers['x-bvl-request-id'];
      if (!id) return answer({ player, chat }, account);

      const stored = replies.find((entry) => entry.requestId === id && entry.account === player);
      if (stored) return ok(stored.reply);
      const key = `${player} ${id}`;
      const answering = running.get(key) ?? answer({ id, player, chat }, account);
      running.set(key, answering);
      return answering.finally(() => running.delete(key));
    }),
  };
}

/** The reply after which the application says "Done!": no more tools, after some were used. */
function finishesBuild({ id, chat }: AiRequest, { choices }: Completion): boolean {
  const choice = choices[0];
  const turn = chat.messages.slice(chat.messages.findLastIndex(({ role }) => role === 'user'));
  return (
    id !== undefined &&
    choice?.finish_reason === 'stop' &&
    !choice.message.tool_calls?.length &&
    turn.some(({ role }) => role === 'tool')
  );
}
