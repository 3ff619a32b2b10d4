import { type Bridge, events, messages, requests } from '../common/bridge';
import type { Answer } from '../main/desktop/answer';

/** What carries the bridge's calls to the main process; each desktop host has its own. */
export interface Link {
  request(channel: string, args: readonly unknown[]): Promise<Answer>;
  message(channel: string): void;
  listen(channel: string, callback: (value: unknown) => void): void;
}

/** `window.bvl`: every method forwards directly to the channel that the table gives it. */
export function makeBridge(link: Link): Bridge {
  const bridge: Record<string, unknown> = {};
  for (const [method, { channel, pack }] of Object.entries(requests)) {
    const packed = pack as (...call: unknown[]) => readonly unknown[];
    bridge[method] = async (...call: unknown[]) => {
      const answer = await link.request(channel, packed(...call));
      if ('error' in answer) throw new Error(answer.error);
      return answer.value;
    };
  }
  for (const [method, channel] of Object.entries(messages)) {
    bridge[method] = () => link.message(channel);
  }
  for (const [method, { channel, hasValue }] of Object.entries(events)) {
    bridge[method] = (callback: (value?: unknown) => void) =>
      link.listen(channel, (value) => (hasValue ? callback(value) : callback()));
  }
  return bridge as Bridge;
}
