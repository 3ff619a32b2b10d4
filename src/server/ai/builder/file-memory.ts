import { parseRecord } from '../../../common/record';
import type { ChatMessage } from '../completion';

const NOTE =
  /^\(.+ is (?:unchanged since your earlier read_file|exactly what you wrote).*?\((\d+) characters\)/;

/**
 * The texts of files that a conversation holds. The application sends no text twice: in its place comes
 * a note that names its length.
 */
export class FileMemory {
  readonly #files: { path: unknown; text: string }[] = [];

  constructor(messages: ChatMessage[]) {
    const results = new Map(messages.map((message) => [message.tool_call_id, message.content]));
    for (const { id, function: called } of messages.flatMap(({ tool_calls }) => tool_calls ?? [])) {
      const { path, content } = parseRecord(called.arguments);
      const text = called.name === 'read_file' ? results.get(id) : content;
      if (typeof text === 'string') this.remember(path, text);
    }
  }

  remember(path: unknown, text: string): void {
    this.#files.push({ path, text });
  }

  /** The file's text behind what `read_file` answered. */
  textOf(path: unknown, answer: string): string {
    const length = Number(NOTE.exec(answer)?.[1]);
    const copy = this.#files.findLast((file) => file.path === path && file.text.length === length);
    if (!copy) this.remember(path, answer);
    return copy?.text ?? answer;
  }
}
