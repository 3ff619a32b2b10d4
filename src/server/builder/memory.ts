import type { ChatMessage, ToolCall } from '../completion';

const KEPT = 2000;
const NOTE =
  /^\(.+ is (?:unchanged since your earlier read_file|exactly what you wrote).*?\((\d+) characters\)/;

/**
 * Remembers the texts of a conversation as they first came. The application shortens old ones, and in
 * place of a file that was read or written before it sends only a note.
 */
export class Memory {
  readonly #texts = new Map<string, string>();

  /** The same conversation with every text whole. */
  restore(messages: ChatMessage[]): ChatMessage[] {
    const calls = new Map<string, ToolCall>();
    const files: { path: unknown; text: string }[] = [];
    return messages.map((message) => {
      if (message.tool_calls) {
        const tool_calls = message.tool_calls.map((call) => this.#restoreCall(call));
        for (const call of tool_calls) {
          calls.set(call.id, call);
          const { path, content } = argumentsOf(call);
          if (call.function.name === 'write_file') files.push({ path, text: String(content) });
        }
        return { ...message, tool_calls };
      }
      const call = calls.get(message.tool_call_id ?? '');
      if (call?.function.name !== 'read_file') return message;
      const { path } = argumentsOf(call);
      const length = Number(NOTE.exec(message.content ?? '')?.[1]);
      const copy = files.findLast((file) => file.path === path && file.text.length === length);
      const text = this.#first(`result ${call.id}`, copy?.text ?? message.content ?? '');
      files.push({ path, text });
      return { ...message, content: text };
    });
  }

  #restoreCall(call: ToolCall): ToolCall {
    const text = this.#first(`call ${call.id}`, call.function.arguments);
    return { ...call, function: { ...call.function, arguments: text } };
  }

  #first(key: string, text: string): string {
    const known = this.#texts.get(key);
    if (known !== undefined) return known;
    this.#texts.set(key, text);
    if (this.#texts.size > KEPT) this.#texts.delete(this.#texts.keys().next().value!);
    return text;
  }
}

function argumentsOf(call: ToolCall): Record<string, unknown> {
  try {
    return JSON.parse(call.function.arguments) as Record<string, unknown>;
  } catch {
    return {};
  }
}
