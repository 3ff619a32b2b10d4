import { messageOf } from '../common/message-of';
import { refocusPrompt } from './prompt-focus';
import { change } from './state';

/** What a request that failed outright looks like: a refusal with a text, as any other. */
export interface Failure {
  ok: false;
  text: string;
}

export function orFailure<Reply>(request: Promise<Reply>): Promise<Reply | Failure> {
  return request.catch((error) => ({
    ok: false as const,
    text: `Something went wrong: ${messageOf(error)}`,
  }));
}

/**
 * Holds the page's lock while a request that changes the game, or talks to the AI, is out.
 * `background`: Chat may go on beside it. `opening`: it opens a game that needs no AI.
 */
export async function runJob<Reply>(
  request: () => Promise<Reply>,
  { background = false, opening = false } = {},
): Promise<Reply | Failure> {
  change({ running: true, buildBusy: background, opening, halfBuilt: false });
  const reply = await orFailure(request());
  change({ running: false, buildBusy: false, opening: false });
  refocusPrompt();
  return reply;
}
