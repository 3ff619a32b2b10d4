import type { ReplyOf } from '../../../common/server-reply';
import type { Panel } from '../panel';
import { isLost } from './drawing';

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
