import { type BrokenAnswer, refuse } from '../http';
import type { Ai, AiReply, AiRequest } from './ai';
import { completion, type Usage } from './completion';

/** One reply that a test prescribes. */
export type ScriptedReply =
  | {
      text?: string;
      calls?: { name: string; args?: unknown; id?: string }[];
      /** The provider's reasoning beside the reply. */
      reasoning?: string;
      finish?: string;
      usage?: Usage;
      /** Fields of the wallet record, such as `charged_usd` or `plan_notice`. */
      wallet?: Record<string, unknown>;
    }
  | { status: number; error?: string; code?: string; retry_after_sec?: number }
  | { queued: true; retry_after_sec?: number }
  | BrokenAnswer;

/** Replies in their order, which a test may add to while it runs, or a function that decides. */
export type Script =
  ScriptedReply[] | ((request: AiRequest, index: number) => ScriptedReply | Promise<ScriptedReply>);

/** Plays a test's script and keeps every request in `requests`. */
export function scriptedAi(script: Script, requests: AiRequest[]): Ai {
  return async (request) => {
    const index = requests.push(request) - 1;
    const reply = typeof script === 'function' ? await script(request, index) : script[index];
    return reply
      ? play(reply, index)
      : { failure: refuse(500, `The script has no reply for request ${index + 1}.`) };
  };
}

function play(reply: ScriptedReply, index: number): AiReply {
  if ('broken' in reply) return { failure: reply };
  if ('queued' in reply) {
    const { retry_after_sec } = reply;
    return { failure: refuse(503, 'The line is full.', { code: 'queued', retry_after_sec }) };
  }
  if ('status' in reply) {
    const { status, error = 'Something went wrong.', ...more } = reply;
    return { failure: refuse(status, error, more) };
  }
  const { text = null, calls = [], reasoning, finish, usage, wallet } = reply;
  const message = {
    content: text,
    ...(reasoning !== undefined && { reasoning_content: reasoning }),
    ...(calls.length > 0 && {
      tool_calls: calls.map((call, n) => ({
        id: call.id ?? `call_${index + 1}_${n + 1}`,
        type: 'function' as const,
        function: {
          name: call.name,
          arguments: typeof call.args === 'string' ? call.args : JSON.stringify(call.args ?? {}),
        },
      })),
    }),
  };
  return { completion: { ...completion(message, finish), ...(usage && { usage }) }, wallet };
}
