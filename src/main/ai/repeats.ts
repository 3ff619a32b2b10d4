import { COMMON_TREE_LINES_MIN, REPEAT_MIN } from './limits';
import { type AiMessage, callArguments } from './messages';

type Args = Record<string, unknown>;

const SAME_REPORT = '(Same report';
/** The start of this note, as old conversations and new ones have it. */
const ONLY_CHANGED = ', only the lines that changed since your last ';
const TREE_HEADER = 'Scene tree after';
/** Without it, what is missing at the end would pass for gone from the game. */
const CUT_OFF = '...[report cut off]';

/** The tool calls of a conversation by their ids. */
function callIndex(messages: AiMessage[]): Map<string, { name: string; args: Args }> {
  return new Map(
    messages
      .flatMap((message) => message.tool_calls ?? [])
      .map((call) => [call.id, { name: call.function.name, args: callArguments(call) }]),
  );
}

/**
 * Gives a short pointer in place of an output that the AI already has in its conversation. A copy
 * that has been shortened since no longer matches, so nothing points to text that is gone.
 */
export function compactRepeat(
  tool: string,
  args: Args,
  output: string,
  messages: AiMessage[],
): string {
  if (output.length < REPEAT_MIN || output.startsWith('ERROR')) return output;
  if (tool === 'read_file') return repeatedRead(args, output, messages);
  if (tool === 'run_game') return repeatedRun(output, messages);
  return output;
}

function repeatedRead(args: Args, output: string, messages: AiMessage[]): string {
  const path = normalPath(args.path);
  const calls = callIndex(messages);
  for (const message of messages.slice(1).reverse()) {
    if (message.role === 'tool' && message.content.length === output.length) {
      const call = calls.get(message.tool_call_id ?? '');
      if (call?.name === 'read_file' && normalPath(call.args.path) === path) {
        // By its length nobody could tell which of the two copies is meant.
        if (message.content !== output) return output;
        return `(${path} is unchanged since your earlier read_file of it in this chat (${output.length} characters); use that copy.)`;
      }
    }
    for (const { id, function: written } of message.tool_calls ?? []) {
      const { content, path: target } = calls.get(id)?.args ?? {};
      if (written.name === 'write_file' && content === output && normalPath(target) === path) {
        return `(${path} is exactly what you wrote with write_file earlier in this chat (${output.length} characters); use that.)`;
      }
    }
  }
  return output;
}

function repeatedRun(output: string, messages: AiMessage[]): string {
  const calls = callIndex(messages);
  const previous = messages.findLast(
    ({ content, tool_call_id }) =>
      calls.get(tool_call_id ?? '')?.name === 'run_game' &&
      !content.startsWith(SAME_REPORT) &&
      !content.includes(ONLY_CHANGED),
  )?.content;
  if (previous === undefined) return output;
  if (previous === output) {
    const firstLine = output.split('\n', 1)[0];
    return `${SAME_REPORT} as your last full run_game: ${firstLine} Nothing in it changed.)`;
  }

  const before = sceneTree(previous);
  const now = sceneTree(output);
  if (!before || !now) return output;
  const known = new Set(before.lines);
  const changed = now.lines.filter((line) => !known.has(line) || line === CUT_OFF);
  const same = now.lines.length - changed.length;
  if (same < COMMON_TREE_LINES_MIN) return output;
  return [
    ...now.above,
    `${now.header.replace(/:$/, '')}${ONLY_CHANGED}full run_game (${same} unchanged lines left out):`,
    ...(changed.length ? changed : ['(no changes)']),
  ].join('\n');
}

function sceneTree(report: string) {
  const lines = report.split('\n');
  const at = lines.findIndex((line) => line.startsWith(TREE_HEADER));
  if (at < 0) return null;
  return { above: lines.slice(0, at), header: lines[at]!, lines: lines.slice(at + 1) };
}

/** One spelling for each file, however the AI writes its path. */
export function normalPath(path: unknown): string {
  return String(path ?? '')
    .trim()
    .replaceAll('\\', '/')
    .replace(/^res:\/\//, '')
    .replace(/^\.\//, '');
}
