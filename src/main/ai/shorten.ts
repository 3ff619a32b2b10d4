import { cut } from '../../common/cut';
import { aiJson } from './ai-json';
import { OLD_FIND_MAX, OLD_REPLACE_MAX, OLD_TOOL_MAX, RECENT_KEEP } from './limits';
import {
  ACKNOWLEDGED,
  type AiMessage,
  type AiToolCall,
  callArguments,
  clip,
  isSummary,
  isTurnStart,
  TRIMMED_NOTE,
} from './messages';

/** Shortens long tool results and long writes of the older messages, in place. */
export function shortenOldMessages(messages: AiMessage[]): void {
  // What came after the newest reply has not been sent yet: the AI must see it whole once.
  const newestReply = messages.findLastIndex((message) => message.role === 'assistant');
  const end = Math.min(messages.length - RECENT_KEEP, newestReply);
  for (const message of messages.slice(1, Math.max(1, end))) {
    if (message.role === 'tool' && message.content.length > OLD_TOOL_MAX) {
      message.content = `${cut(message.content, OLD_TOOL_MAX)}\n...[older output trimmed]`;
    }
    // Thinking models refuse a tool call without this member; an empty text will do.
    if (message.reasoning_content) message.reasoning_content = '';
    if (message.tool_calls) message.tool_calls = message.tool_calls.map(shortenWrite);
  }
}

/** Replaces the oldest turn by a note; false when only the current turn is left. */
export function dropOldestTurn(messages: AiMessage[]): boolean {
  const start = messages[1] && isSummary(messages[1]) ? 3 : 1;
  const second = messages.flatMap((message, i) => (isTurnStart(message) ? i : []))[1];
  if (second === undefined || second <= start) return false;
  messages.splice(
    start,
    second - start,
    { role: 'user', content: TRIMMED_NOTE },
    { role: 'assistant', content: ACKNOWLEDGED },
  );
  return true;
}

function shortenWrite(call: AiToolCall): AiToolCall {
  const { name, arguments: text } = call.function;
  if (text.length <= OLD_TOOL_MAX) return call;
  const { path, content, find, replace } = callArguments(call);
  if (path === undefined) return call;
  switch (name) {
    case 'write_file':
      return withArguments(call, {
        path,
        content: `(${String(content ?? '').length} characters, now in the file)`,
      });
    case 'edit_file':
    case 'delete_file':
    case 'make_dir':
      return withArguments(call, {
        path,
        ...(typeof find === 'string' && { find: clip(find, OLD_FIND_MAX) }),
        ...(typeof replace === 'string' && { replace: clip(replace, OLD_REPLACE_MAX) }),
      });
    default:
      return call;
  }
}

function withArguments(call: AiToolCall, args: Record<string, unknown>): AiToolCall {
  return { ...call, function: { ...call.function, arguments: aiJson(args) } };
}
