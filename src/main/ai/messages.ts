import { cut } from '../../common/cut';
import { MEMORY_HEADER } from '../../common/games/game-memory';
import { parseRecord } from '../../common/record';
import { CUT_OFF_NOTE, QUICK_FIX_START } from './prompts';

/** One message of a conversation, in the chat-completions format. */
export interface AiMessage {
  role: 'system' | 'user' | 'assistant' | 'tool';
  content: string;
  tool_calls?: AiToolCall[];
  /** On a tool message: the call that it answers. */
  tool_call_id?: string;
  reasoning_content?: string;
}

export interface AiToolCall {
  id: string;
  type: 'function';
  /** `arguments` is a JSON text, as the AI wrote it. */
  function: { name: string; arguments: string };
}

export const SUMMARY_START = '[Summary of the earlier part of this chat';
export const TRIMMED_NOTE =
  '(Earlier parts of this conversation were trimmed. Inspect the game tree if you need details.)';
/** The AI's half of a pair that the application wrote itself. */
export const ACKNOWLEDGED = 'OK.';
export const CUT_OFF_REPLY = '(reply cut off)';
/** Some providers refuse every conversation that holds an empty reply. */
const EMPTY_REPLY = '(no words)';

const DIGEST_START = '[Open game:';
const CHANGE_ONLY_LINE = '(Change only what is asked; do not start over.)';
/** What the application puts behind a request; each runs to the end of the turn. */
const ADDED_BEHIND = [
  '\n\n(Vellumo note: the project folder had no Godot project',
  '\n\n[Reference note',
];

/** What a reply says, as it may be sent back. Only one that calls tools may say nothing. */
export function replyContent(content: string, callsTools: boolean): string {
  return callsTools || content.trim() ? content : EMPTY_REPLY;
}

/** The application's own words in the AI's place. */
export function isAppReply({ content }: AiMessage): boolean {
  return [ACKNOWLEDGED, CUT_OFF_REPLY, EMPTY_REPLY].includes(content);
}

export function isSummary(message: AiMessage): boolean {
  return message.role === 'user' && message.content.startsWith(SUMMARY_START);
}

/** The application's own words in the player's place: no request, and no beginning of a turn. */
export function isAppNote(message: AiMessage): boolean {
  return (
    message.role === 'user' &&
    (message.content === TRIMMED_NOTE || message.content.startsWith(CUT_OFF_NOTE))
  );
}

export function isTurnStart(message: AiMessage): boolean {
  return message.role === 'user' && !isSummary(message) && !isAppNote(message);
}

/** The game-memory block of a user turn, without the blank line that ends it. */
export function memoryBlock(content: string): string {
  const start = content.indexOf(MEMORY_HEADER);
  return start < 0 ? '' : firstPart(content.slice(start));
}

/** The digest of the open game that a chat turn may begin with. */
export function digestOf(content: string): string {
  return content.startsWith(DIGEST_START) ? firstPart(content) : '';
}

export function withoutDigest(content: string): string {
  return content.slice(digestOf(content).length).trimStart();
}

/** A user turn without the notes that the application put behind the request. */
export function withoutNotes(content: string): string {
  return ADDED_BEHIND.reduce((text, note) => text.split(note, 1)[0]!, content);
}

/** What the player asked for in a user turn, without all that the application put around it. */
export function requestText(content: string): string {
  let text = withoutNotes(withoutDigest(content));
  const memory = memoryBlock(text);
  if (memory) text = text.replace(memory, () => '');
  const quickFix = text.indexOf(QUICK_FIX_START);
  if (quickFix >= 0) {
    text = text.slice(0, quickFix) + text.slice(quickFix + firstPart(text.slice(quickFix)).length);
  }
  return text
    .split('\n')
    .filter((line) => !line.startsWith('(Note from the app:') && line !== CHANGE_ONLY_LINE)
    .join('\n')
    .replace(/^(Change:)\s+/, '$1 ')
    .trim();
}

/** One line of at most `max` characters. */
export function clip(text: string, max: number): string {
  const line = text.replace(/\s+/g, ' ').trim();
  return line.length > max ? `${cut(line, max - 1)}…` : line;
}

/** The arguments of a tool call; anything but a JSON record counts as none. */
export function callArguments(call: AiToolCall): Record<string, unknown> {
  return parseRecord(call.function.arguments);
}

function firstPart(text: string): string {
  return text.split('\n\n', 1)[0]!;
}
