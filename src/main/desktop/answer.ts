import type { Handlers } from '../../common/bridge';
import { messageOf } from '../../common/message-of';

/** What crosses back to the page for one request. */
export type Answer = { value?: unknown } | { error: string };

/**
 * Runs the handler of one request. A failure crosses as its message alone, since each host would
 * otherwise dress it up in its own way.
 */
export async function answer(
  handlers: Handlers,
  channel: string,
  args: readonly unknown[],
): Promise<Answer> {
  try {
    if (!Object.hasOwn(handlers, channel)) throw new Error(`No such request: ${channel}`);
    const handler = handlers[channel as keyof Handlers] as (...args: readonly unknown[]) => unknown;
    return { value: await handler(...args) };
  } catch (error) {
    return { error: messageOf(error) };
  }
}
