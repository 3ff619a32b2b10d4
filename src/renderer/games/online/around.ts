import type { MultiplayerInfo, OnlineReply } from '../../../common/games/online-play';
import { h } from '../../elements';

/** What the cards and the payout box need of the part of the window that holds them. */
export interface Around {
  data: MultiplayerInfo;
  say(text: string, kind: 'good' | 'bad'): void;
  /** Asks the server again; what was said last stays. */
  reload(): Promise<void>;
  /** A button whose press does nothing while that of another one is under way. */
  button(text: string, action: () => Promise<unknown>, className?: string): HTMLButtonElement;
}

export function money(usd: number): string {
  return `$${usd.toFixed(2)}`;
}

/** Shows why something was refused; true when it was not. */
export function accepted<Reply extends OnlineReply>(
  reply: Reply,
  { say }: Pick<Around, 'say'>,
  otherwise = 'Something went wrong. Please try again.',
): reply is Extract<Reply, { ok: true }> {
  if (!reply.ok) say(reply.text || otherwise, 'bad');
  return reply.ok;
}

export function choice(label: string, options: [value: string, text: string][]) {
  return h(
    'select',
    { 'aria-label': label },
    options.map(([value, text]) => h('option', { value, text })),
  );
}
