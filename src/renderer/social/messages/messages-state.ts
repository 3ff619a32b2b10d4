import type { ReplyOf } from '../../../common/server-reply';
import type { Draft, Talk } from './talk';

export interface MessagesState {
  /** The conversation that was opened last. */
  talk: Talk | null;
  /** By conversation: typed words outlive a look at another screen. */
  drafts: Map<string, Draft>;
  /** The newest message that the player was told of; not known before the first poll. */
  lastNote?: string;
  /** The secret chat to show. */
  secretId: string | null;
  /** The server knows, or is told now, that this sign-in was made on a phone. */
  secretPhone: Promise<ReplyOf> | null;
  /** Asks for what is new in the secret chat on screen. */
  secretTimer?: ReturnType<typeof setInterval>;
}

export function messagesState(): MessagesState {
  return { talk: null, drafts: new Map(), lastNote: undefined, secretId: null, secretPhone: null };
}
