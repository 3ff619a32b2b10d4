import { CUT_OFF_START } from '../../common/ai-run';
import type { Account, Accounts } from '../accounts/accounts';
import { hasCredits, planRecord } from '../credits/wallet';
import type { Wallets } from '../credits/wallets';
import { type Answer, inTime, ok, type Routes, refuse, TOO_BIG } from '../http';
import type { Store } from '../store';
import type { Ai, AiAnswer, AiRequest } from './ai';
import { currentTurn, hasChanged } from './builder/conversation';
import { type ChatRequest, type Completion, estimateUsage, isChat, priceOf } from './completion';
import { createReplies } from './replies';

interface BuildServices {
  store: Store;
  accounts: Accounts;
  wallets: Wallets;
  ai: Ai;
  /** Told of each finished Build. */
  built(account: Account): void;
}

/** The application gives up on a request of which it has heard nothing for three minutes. */
const SILENT_MS = 20_000;
/** In bytes. No AI could read as much at once, and going through it keeps everybody waiting. */
const LONGEST_CONVERSATION = 4 * 1024 * 1024;

export function buildRoutes({ store, accounts, wallets, ai, built }: BuildServices): Routes {
  const replies = createReplies(store);
  const running = new Map<string, Promise<Answer>>();

  async function answer(request: AiRequest, account: Account): Promise<Answer> {
    // Before the reply, which may never come: credits run out, or the player presses Stop.
    if (isFixRound(request)) wallets.noteBuild(account, buildOf(request), false);
    if (!hasCredits(wallets.of(account))) {
      return refuse(402, 'You are out of Build Credits.', { code: 'out_of_credits' });
    }
    const giveBack = () => {
      if (!request.id) return;
      wallets.noteBuild(account, buildOf(request), false);
      wallets.refund(account, buildOf(request));
    };
    const given = await ai(request).catch((error) => {
      giveBack();
      throw error;
    });
    if ('failure' in given) {
      if (given.free) giveBack();
      return given.failure;
    }
    return store.transaction(() => {
      const reply = charge(request, account, given);
      if (request.id) replies.keep(account, request.id, reply);
      return ok(reply);
    });
  }

  /** Answers the reply together with what it cost. */
  function charge(request: AiRequest, account: Account, { completion, wallet: fixed }: AiAnswer) {
    const usage = completion.usage ?? estimateUsage(request.chat, completion);
    const price = typeof fixed?.charged_usd === 'number' ? fixed.charged_usd : priceOf(usage);
    const charged = wallets.charge(account, request.id, price);
    const isBuilt = finishesBuild(request, completion);
    if (isBuilt) built(account);
    if (request.id && !isFixRound(request)) {
      wallets.noteBuild(account, buildOf(request), hasChangedGame(request.chat));
    }
    const firstGame = isBuilt && wallets.noteFirstGame(account);
    const wallet = wallets.of(account);
    const bvl = {
      charged_usd: charged,
      balance_usd: wallet.balanceUsd,
      ...(wallet.plan && { plan: planRecord(wallet) }),
      ...(firstGame && { first_game: true }),
      ...fixed,
    };
    return { ...completion, bvl };
  }

  return {
    'POST /build': accounts.signedIn((request, account) => {
      if (request.bytes.length > LONGEST_CONVERSATION) return TOO_BIG;
      const { body, headers } = request;
      if (!isChat(body)) return refuse(400, 'There is nothing to answer.');
      const chat = body;
      const player = account.username;
      const id = headers['x-bvl-request-id'];
      if (!id) return inTime(answer({ player, chat }, account), SILENT_MS);

      const stored = replies.find(account, id);
      if (stored) return ok(stored);
      const key = `${account.id} ${id}`;
      const answering = running.get(key) ?? answer({ id, player, chat }, account);
      running.set(key, answering);
      return inTime(
        answering.finally(() => running.delete(key)),
        SILENT_MS,
      );
    }),
  };
}

/** A request id is that of its Build, with the number of the step. */
function buildOf({ id = '' }: AiRequest): string {
  return id.replace(/-\d+$/, '');
}

/** The application has found mistakes in what this Build made, and asks for no more than to mend them. */
function isFixRound({ id, chat }: AiRequest): boolean {
  return (
    id !== undefined && Boolean(turnOf(chat)[0]?.content?.includes('Fix only these problems.'))
  );
}

/**
 * Whether any change has worked since the player asked for it. What a call does in Roblox Studio nobody can
 * tell, so each counts there.
 */
function hasChangedGame(chat: ChatRequest): boolean {
  const names = chat.tools?.map((tool) => tool.function.name) ?? [];
  const isInStudio = !names.includes('check_project') && !names.includes('check_page');
  return hasChanged(turnOf(chat), isInStudio ? () => true : undefined);
}

/** The newest request with all that followed, also where a reply was cut off and asked for once more. */
function turnOf({ messages }: ChatRequest): ChatRequest['messages'] {
  const start = messages.findLastIndex(
    ({ role, content }) => role === 'user' && !content?.startsWith(CUT_OFF_START),
  );
  return messages.slice(Math.max(start, 0));
}

/** The reply after which the application says "Done!": no more tools, after some have changed the game. */
function finishesBuild({ id, chat }: AiRequest, { choices }: Completion): boolean {
  const choice = choices[0];
  return (
    id !== undefined &&
    choice?.finish_reason === 'stop' &&
    !choice.message.tool_calls?.length &&
    (hasChangedGame(chat) || currentTurn(chat.messages).isSaved)
  );
}
