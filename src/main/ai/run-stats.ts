import type { BuildStats } from '../../common/ai-run';
import { CHARACTERS_PER_TOKEN } from './limits';
import type { AiMessage } from './messages';
import type { BuildSession } from './session';
import type { AiReply } from './wire';

export function newStats(maxSteps: number): BuildStats {
  return {
    rounds: 0,
    maxSteps,
    toolCalls: 0,
    toolOk: 0,
    toolFail: 0,
    changes: 0,
    changesOk: 0,
    promptTokens: 0,
    completionTokens: 0,
    cachedTokens: 0,
    estimated: false,
    chargedUsd: 0,
    knowledge: [],
    ms: 0,
    prefixBreaks: 0,
    prefixAt: -1,
    toolsChanged: false,
    parallel: 0,
  };
}

/** The part of a request that the provider's cache looks at. */
interface RequestBody {
  messages: AiMessage[];
  tools: unknown[];
}

/** A request as the prefix check remembers it. */
export interface SentRequest {
  tools: string;
  messages: string[];
}

interface PrefixCheck {
  /** The conversation's first request: nothing to keep. */
  first: boolean;
  /** The request begins byte for byte like the one before. */
  kept: boolean;
  /** The first message that differs; -1 when none does. */
  at: number;
  /** The tool list is the same. */
  tools: boolean;
}

/** Tells whether a request begins like the conversation's previous one, and remembers it. */
export function prefixCheck(session: BuildSession, body: RequestBody): PrefixCheck {
  const previous = session.lastRequest;
  const current = {
    tools: JSON.stringify(body.tools),
    messages: body.messages.map((message) => JSON.stringify(message)),
  };
  session.lastRequest = current;
  if (!previous) return { first: true, kept: true, at: -1, tools: true };

  const tools = previous.tools === current.tools;
  const at = previous.messages.findIndex((message, i) => message !== current.messages[i]);
  return { first: false, kept: tools && at < 0, at, tools };
}

export function addPrefix(stats: BuildStats, check: PrefixCheck): void {
  if (check.kept) return;
  if (stats.prefixBreaks === 0) stats.prefixAt = check.at;
  stats.prefixBreaks += 1;
  if (!check.tools) stats.toolsChanged = true;
}

export function addUsage(stats: BuildStats, reply: AiReply, body: RequestBody): void {
  const { usage, message } = reply;
  if (typeof usage?.prompt_tokens === 'number') {
    stats.promptTokens += usage.prompt_tokens;
    stats.completionTokens += usage.completion_tokens ?? 0;
    stats.cachedTokens +=
      usage.prompt_cache_hit_tokens ?? usage.prompt_tokens_details?.cached_tokens ?? 0;
  } else {
    const calls = message.tool_calls ? JSON.stringify(message.tool_calls) : '';
    stats.estimated = true;
    stats.promptTokens += tokensIn(JSON.stringify(body.messages));
    stats.completionTokens += tokensIn((message.content ?? '') + calls);
  }
  stats.chargedUsd += reply.charged ?? 0;
}

/** The one line that a run leaves in the log. */
export function debugLine(stats: BuildStats, outcome: string): string {
  const about = stats.estimated ? '~' : '';
  const batch = stats.rounds ? (stats.toolCalls / stats.rounds).toFixed(1) : '0';
  const parts = [
    `[build] ${outcome} rounds=${stats.rounds}/${stats.maxSteps} tools=${stats.toolCalls} batch=${batch}`,
    `tokens in=${about}${stats.promptTokens} (cached ${stats.cachedTokens}) out=${about}${stats.completionTokens}`,
  ];
  if (stats.chargedUsd) parts.push(`credits=$${stats.chargedUsd.toFixed(4)}`);
  if (stats.knowledge.length) parts.push(`notes=${stats.knowledge.join('+')}`);
  if (stats.parallel) parts.push(`parallel=${stats.parallel}`);
  if (stats.compacted) parts.push(`compacted=${stats.compacted}`);
  const changed = `changed@${stats.prefixAt}${stats.toolsChanged ? '+tools' : ''}`;
  parts.push(
    `prefix=${stats.prefixBreaks ? changed : 'kept'}`,
    `${Math.round(stats.ms / 100) / 10}s`,
  );
  return parts.join(' ');
}

function tokensIn(text: string): number {
  return Math.ceil(text.length / CHARACTERS_PER_TOKEN);
}
