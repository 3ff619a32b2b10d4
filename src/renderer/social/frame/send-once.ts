import { isLost, type ReplyOf } from '../../../common/server-reply';
import type { Panel } from '../panel';

/**
 * Sends words so that they arrive once. Without an answer they may have arrived all the same, so before they
 * are sent again `find` looks for them.
 */
export async function sendOnce<Reply>(
  { state }: Panel,
  words: string,
  send: () => Promise<ReplyOf<Reply>>,
  find: () => Promise<Reply | null | undefined>,
): Promise<ReplyOf<Reply>> {
  const found = state.unsure === words ? await find() : null;
  const reply = found ? { ok: true as const, status: 200, j: found } : await send();
  state.unsure = isLost(reply) ? words : null;
  return reply;
}

/**
 * The same for a conversation, which goes on meanwhile: the words go from their field as soon as they are known
 * to have arrived. `look` asks for what is new there.
 */
export function writtenIn(
  field: HTMLInputElement | HTMLTextAreaElement,
  look: () => Promise<unknown>,
) {
  /** On their way, or sent without an answer. */
  let unsure: string | null = null;
  function arrived(): void {
    // What was typed since then has not been sent.
    if (unsure !== null && field.value.startsWith(unsure)) {
      field.value = field.value.slice(unsure.length);
    }
    unsure = null;
  }

  return {
    /** To be told of every message that is new. Answers whether it was the one in doubt. */
    heard(messages: readonly { mine: boolean; text: string }[]): boolean {
      const isThere = messages.some(({ mine, text }) => mine && text === unsure?.trim());
      if (isThere) arrived();
      return isThere;
    },
    /** Null: they had arrived before. */
    async send<Reply>(
      post: (text: string) => Promise<ReplyOf<Reply>>,
    ): Promise<ReplyOf<Reply> | null> {
      const typed = field.value;
      if (unsure === typed) {
        await look();
        if (unsure === null) return null;
      }
      unsure = typed;
      const reply = await post(typed.trim());
      if (reply.ok) arrived();
      else if (!isLost(reply)) unsure = null;
      else if (unsure === null) return null;
      return reply;
    },
  };
}
