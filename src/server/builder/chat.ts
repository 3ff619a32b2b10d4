import type { ChatMessage } from '../completion';
import { WHO } from './talk';

export function chatAnswer(_messages: ChatMessage[]): string {
  return WHO;
}
