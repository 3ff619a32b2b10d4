import type { WalletUpdate } from '../../common/ai-run';
import { parseRecord } from '../../common/record';
import { AiError } from './ai-error';
import { aiJson } from './ai-json';
import { type Fetch, fetchText } from './fetch-text';
import {
  ERROR_TEXT_MAX,
  QUEUE_MAX_WAIT_MS,
  QUEUE_WAIT_DEFAULT_SEC,
  QUEUE_WAIT_GROWTH,
  QUEUE_WAIT_MAX_SEC,
  QUEUE_WAIT_MIN_SEC,
  REQUEST_TIMEOUT_MS,
} from './limits';
import type { AiToolCall } from './messages';
import { type NetRetry, sleep, withNetRetry } from './net-retry';
import { hideProvider } from './reply-text';

/** The AI provider's own interface, for the owner's key. */
export const DEFAULT_BASE = 'https://api.deepseek.com';

/** Where AI requests go: to the product server, or with the owner's key straight to the provider. */
export interface AiRoute {
  /** The account token, or the owner's key. */
  apiKey: string;
  /** The product server: it charges Build Credits, queues when it is full and knows request ids. */
  server?: boolean;
  baseUrl?: string;
  path?: string;
}

export interface WireOptions extends AiRoute {
  onWallet?: (update: WalletUpdate) => void;
  onStatus?: (text: string) => void;
  shouldStop?: () => boolean;
  /** How long the AI may be silent, in the middle of a reply too. */
  timeoutMs?: number;
  netRetry?: NetRetry;
  fetchImpl?: Fetch;
  sleepImpl?: (ms: number) => Promise<void>;
}

/** The AI's message as the provider sends it; a reply that was cut off may hold half a call. */
export interface ReplyMessage {
  content?: string | null;
  tool_calls?: Partial<AiToolCall>[] | null;
  reasoning_content?: string | null;
}

export interface Usage {
  prompt_tokens?: number;
  completion_tokens?: number;
  prompt_cache_hit_tokens?: number;
  prompt_tokens_details?: { cached_tokens?: number };
}

export interface AiReply {
  message: ReplyMessage;
  finish?: string;
  usage?: Usage;
  /** US dollars that the server charged for this request. */
  charged?: number;
}

/** The parts of a chat completion that we read. */
interface Completion {
  choices?: { message?: ReplyMessage; finish_reason?: string | null }[];
  usage?: Usage;
  bvl?: WalletUpdate;
  error?: unknown;
}

const NOTHING_CHARGED = 'Stopped while waiting in line. Nothing was charged.';

/** Sends one request to the AI; waits in line as long as the product server is full. */
export async function postCompletion(
  options: WireOptions,
  body: object,
  requestId?: string,
): Promise<AiReply> {
  const attempt = () => withNetRetry(options, () => postOnce(options, body, requestId));
  if (!options.server) return attempt();

  let waited = 0;
  let estimateGrowth = 1;
  while (true) {
    try {
      return await attempt();
    } catch (error) {
      if (!(error instanceof AiError && error.status === 503 && error.code === 'queued')) {
        throw error;
      }
      const estimate = (error.retryAfter ?? QUEUE_WAIT_DEFAULT_SEC) * estimateGrowth;
      const seconds = Math.min(Math.max(estimate, QUEUE_WAIT_MIN_SEC), QUEUE_WAIT_MAX_SEC);
      if ((waited + seconds) * 1000 > QUEUE_MAX_WAIT_MS) {
        throw new AiError(
          'Lots of people are building right now. Please try again in a few minutes.',
          { code: 'queue_timeout' },
        );
      }
      waited += await waitInLine(options, seconds);
      estimateGrowth *= QUEUE_WAIT_GROWTH;
    }
    options.onStatus?.('Starting...');
  }
}

/** Counts the wait down for the player; answers the seconds that it took. */
async function waitInLine(options: WireOptions, seconds: number): Promise<number> {
  const refuseWhenStopped = () => {
    if (options.shouldStop?.()) throw new AiError(NOTHING_CHARGED, { code: 'stopped_in_line' });
  };
  let ticks = 0;
  for (let left = seconds; left > 0; left -= 1) {
    refuseWhenStopped();
    const shown = Math.max(1, Math.round(left));
    options.onStatus?.(
      `You're in line, starting in about ${shown} ${shown === 1 ? 'second' : 'seconds'}.`,
    );
    await (options.sleepImpl ?? sleep)(1000);
    ticks += 1;
  }
  refuseWhenStopped();
  return ticks;
}

/** One attempt at a request. */
async function postOnce(options: WireOptions, body: object, requestId?: string): Promise<AiReply> {
  const { apiKey, server, baseUrl = DEFAULT_BASE, path = '/chat/completions' } = options;
  const reply = await fetchText(
    baseUrl.replace(/\/$/, '') + path,
    {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        Authorization: `Bearer ${apiKey}`,
        ...(server && requestId && { 'X-BVL-Request-Id': requestId }),
      },
      body: aiJson(body),
    },
    {
      timeoutMs: options.timeoutMs ?? REQUEST_TIMEOUT_MS,
      perByte: true,
      errorTextMax: ERROR_TEXT_MAX,
      fetchImpl: options.fetchImpl,
      onCancel: (cancel) => options.netRetry?.onPending?.(cancel),
    },
  );
  if (!reply.ok) throw server ? serverError(reply) : providerError(reply);

  const { bvl, usage, choices, error }: Completion = parseRecord(reply.text);
  if (bvl) options.onWallet?.(bvl);
  const choice = choices?.[0];
  // The server had begun to answer before the AI refused.
  if (server && !choice && typeof error === 'string') throw serverError({ ...reply, status: 503 });
  if (!choice?.message) throw new AiError('The AI sent back an empty answer. Please try again.');
  return {
    message: choice.message,
    finish: choice.finish_reason ?? undefined,
    usage,
    charged: typeof bvl?.charged_usd === 'number' ? bvl.charged_usd : undefined,
  };
}

interface FailedReply {
  status: number;
  headers: Headers;
  text: string;
}

function serverError({ status, headers, text }: FailedReply): AiError {
  const { error, code, retry_after_sec } = parseRecord(text);
  const retryAfter = Number(retry_after_sec ?? headers.get('retry-after') ?? Number.NaN);
  return new AiError(
    typeof error === 'string' && error
      ? hideProvider(error)
      : `The Vellumo server had a problem (${status}). Try again in a minute.`,
    {
      status,
      ...(typeof code === 'string' && { code }),
      ...(Number.isFinite(retryAfter) && { retryAfter }),
    },
  );
}

function providerError({ status, text }: FailedReply): AiError {
  const hint = status === 401 ? ' (check your API key)' : '';
  return new AiError(`AI error ${status}${hint}: ${hideProvider(text)}`);
}
