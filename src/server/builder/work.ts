import type { ChatMessage, ToolCall } from '../completion';

/** One reply on the way: a few words for the player and the tools to use. */
export interface Step {
  say: string;
  calls: Call[];
}

export interface Call {
  name: string;
  args: Record<string, unknown>;
}

/**
 * A piece of work, written as it happens: each `yield` is one reply, and gives the results of its
 * tool calls. It returns the last words to the player.
 */
export type Work = Generator<Step, string, string[]>;

export function call(name: string, args: Record<string, unknown> = {}): Call {
  return { name, args };
}

/**
 * Goes on with the work where the conversation stands. The builder remembers nothing between two
 * requests: it runs the work from its start on the results that are there and answers its next step.
 */
export function nextStep(work: Work, messages: ChatMessage[]): Step | string {
  const replies = messages.flatMap((message, at) =>
    message.role === 'assistant' && message.tool_calls?.length
      ? [resultsOf(message.tool_calls, messages.slice(at + 1))]
      : [],
  );
  let turn = work.next();
  while (!turn.done) {
    const { say, calls } = turn.value;
    const results: string[] = [];
    // What was skipped because the player pressed Stop is asked for again.
    let open = calls.map((_, i) => i);
    while (open.length > 0) {
      const given = replies.shift();
      if (!given) return { say, calls: open.map((i) => calls[i]!) };
      open.forEach((i, n) => {
        results[i] = given[n] ?? '';
      });
      open = open.filter((i) => results[i]!.startsWith('Skipped: '));
    }
    turn = work.next(results);
  }
  return turn.value;
}

function resultsOf(calls: ToolCall[], later: ChatMessage[]): string[] {
  return calls.map(
    ({ id }) =>
      later.find((message) => message.role === 'tool' && message.tool_call_id === id)?.content ??
      '',
  );
}
