import type { Draft, Talk } from './talk';

export interface MessagesState {
  /** The conversation that was opened last. */
  talk: Talk | null;
  /** By conversation: typed words outlive a look at another screen. */
  drafts: Map<string, Draft>;
  /** The newest message that the player was told of; not known before the first poll. */
  lastNote?: string;
}

export function messagesState(): MessagesState {
  return { talk: null, drafts: new Map(), lastNote: undefined };
}
