import { cut } from '../../common/cut';
import { CHAT_VIEW_RESULT_MAX } from './limits';
import type { AiMessage } from './messages';
import { chatSystem } from './prompts';

/**
 * The conversation as Chat sends it: Build steps folded into short lines, so that it can go out
 * without any tools. The conversation itself stays as it is.
 */
export function chatView(messages: AiMessage[], engine: string, kitGuidance?: string): AiMessage[] {
  const view: AiMessage[] = [{ role: 'system', content: chatSystem(engine, kitGuidance) }];
  for (const message of messages.slice(1)) {
    const content = viewText(message);
    const last = view.at(-1)!;
    if (message.role === 'user') view.push({ role: 'user', content });
    else if (!content) continue;
    else if (last.role === 'assistant') last.content += `\n${content}`;
    else view.push({ role: 'assistant', content });
  }
  return view;
}

function viewText({ role, content, tool_calls }: AiMessage): string {
  if (role === 'tool') {
    return `[Result: ${cut(content, CHAT_VIEW_RESULT_MAX).replace(/\s+/g, ' ')}]`;
  }
  if (role === 'user' || !tool_calls?.length) return content;
  const used = tool_calls.map((call) => call.function.name).join(', ');
  return [content, `[Build step: used ${used}]`].filter(Boolean).join('\n');
}
