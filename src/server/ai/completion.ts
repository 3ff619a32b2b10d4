import { isRecord } from '../../common/record';

/** The part of a chat completion, as OpenAI-compatible providers speak it, that this server reads. */
export interface ChatRequest {
  model?: string;
  messages: ChatMessage[];
  tools?: FunctionTool[];
  [field: string]: unknown;
}

export interface ChatMessage {
  role: 'system' | 'user' | 'assistant' | 'tool';
  content?: string | null;
  tool_calls?: ToolCall[];
  tool_call_id?: string;
}

export interface ToolCall {
  id: string;
  type: 'function';
  function: { name: string; arguments: string };
}

export interface FunctionTool {
  type: 'function';
  function: {
    name: string;
    description?: string;
    parameters?: { properties?: Record<string, { enum?: unknown[] }> };
  };
}

export interface Usage {
  prompt_tokens: number;
  completion_tokens: number;
  prompt_cache_hit_tokens?: number;
  prompt_tokens_details?: { cached_tokens?: number };
}

export interface Completion {
  choices: { message: ChatMessage; finish_reason: string | null }[];
  usage?: Usage;
  [field: string]: unknown;
}

/** Whether a request is one, as far as this server looks into it. */
export function isChat(body: Record<string, unknown>): body is ChatRequest {
  const { messages, tools } = body;
  return Array.isArray(messages) && messages.every(isMessage) && areFunctions(tools);
}

function isMessage(message: unknown): boolean {
  if (!isRecord(message)) return false;
  const { content, tool_calls: calls } = message;
  return typeof (content ?? '') === 'string' && areFunctions(calls);
}

const areFunctions = (list: unknown): boolean =>
  (list ?? null) === null ||
  (Array.isArray(list) &&
    list.every(
      (each) => isRecord(each) && isRecord(each.function) && typeof each.function.name === 'string',
    ));

export function completion(message: Omit<ChatMessage, 'role'>, finish?: string): Completion {
  return {
    choices: [
      {
        message: { role: 'assistant', ...message },
        finish_reason: finish ?? (message.tool_calls?.length ? 'tool_calls' : 'stop'),
      },
    ],
  };
}

/** Counted at four characters a token when the AI does not say. */
export function estimateUsage(request: ChatRequest, reply: Completion): Usage {
  const tokens = (value: unknown) => Math.ceil((JSON.stringify(value) ?? '').length / 4);
  const answered = request.messages.findLastIndex((message) => message.role === 'assistant');
  return {
    prompt_tokens: tokens(request.messages) + tokens(request.tools),
    prompt_cache_hit_tokens:
      answered < 0 ? 0 : tokens(request.messages.slice(0, answered)) + tokens(request.tools),
    completion_tokens: tokens(reply.choices[0]?.message),
  };
}

/** US dollars a million tokens. */
const PRICE = { cached: 0.03, fresh: 0.3, written: 1.2 };

export function priceOf(usage: Usage): number {
  const cached = usage.prompt_cache_hit_tokens ?? usage.prompt_tokens_details?.cached_tokens ?? 0;
  const fresh = Math.max(0, usage.prompt_tokens - cached);
  return (
    (cached * PRICE.cached + fresh * PRICE.fresh + usage.completion_tokens * PRICE.written) / 1e6
  );
}
