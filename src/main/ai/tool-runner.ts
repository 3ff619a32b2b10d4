import type { BuildStats } from '../../common/ai-run';
import { cut } from '../../common/cut';
import { changesFiles } from '../../common/file-changes';
import { messageOf } from '../../common/message-of';
import { parseRecord } from '../../common/record';
import { aiSchema, resultText, type ToolConnection, type ToolDescriptor } from '../engines';
import {
  PARALLEL_MAX,
  TOOL_DESCRIPTION_MAX,
  TOOL_NAME_MAX,
  TOOL_OUT_MAX,
  TOOL_STATUS_MAX,
} from './limits';
import { type AiMessage, type AiToolCall, callArguments } from './messages';
import { compactRepeat, normalPath } from './repeats';

/** Tools that only read, so that several may run at the same time. */
const PARALLEL_SAFE = new Set([
  'read_file',
  'list_files',
  'script_read',
  'script_search',
  'script_grep',
  'search_game_tree',
  'inspect_instance',
  'get_console_output',
  'get_studio_state',
  'get_studio_mode',
]);

const CHANGES_FILE = new Set(['write_file', 'edit_file']);

export interface FunctionTool {
  type: 'function';
  function: { name: string; description: string; parameters: Record<string, unknown> };
}

/** The tools as the AI is offered them, and the connection's own name for each of their names. */
export function toFunctionTools(descriptors: ToolDescriptor[]): {
  tools: FunctionTool[];
  nameMap: Map<string, string>;
} {
  const tools = new Map<string, FunctionTool>();
  const nameMap = new Map<string, string>();
  for (const { name: ownName, description, inputSchema } of descriptors) {
    const name = ownName.replace(/[^A-Za-z0-9_-]/g, '_').slice(0, TOOL_NAME_MAX);
    const { $schema, ...schema } = aiSchema(inputSchema ?? {});
    nameMap.set(name, ownName);
    tools.set(name, {
      type: 'function',
      function: {
        name,
        description: (description || ownName).slice(0, TOOL_DESCRIPTION_MAX),
        parameters: { ...schema, type: 'object', properties: schema.properties ?? {} },
      },
    });
  }
  return { tools: [...tools.values()], nameMap };
}

/** What running tools reads and changes of a run. */
export interface ToolRun {
  conn: ToolConnection;
  nameMap: Map<string, string>;
  messages: AiMessage[];
  stats: BuildStats;
  /** The texts of all results as they came. */
  toolTexts: string[];
  /** Set by a result that asks to pause the Build. */
  pauseText?: string | undefined;
  shouldStop(): boolean;
  onStatus(text: string): void;
}

/** Runs the calls of one AI reply in the AI's order and adds a tool message for each. */
export async function runCalls(run: ToolRun, calls: AiToolCall[]): Promise<void> {
  const changed = new Set<string>();
  const ownName = (call: AiToolCall) => run.nameMap.get(call.function.name) ?? call.function.name;
  for (const group of parallelGroups(calls.map(ownName))) {
    const members = group.map((i) => calls[i]!);
    if (members.length > 1) run.stats.parallel += members.length;
    const outputs = await Promise.all(
      members.map((call) => runCall(run, call, ownName(call), changed)),
    );
    members.forEach((call, i) => {
      run.messages.push({
        role: 'tool',
        tool_call_id: call.id,
        content: outputs[i] || '(no output)',
      });
    });
  }
}

/** Puts neighbouring calls that only read together; every other call stays alone. */
export function parallelGroups(names: string[]): number[][] {
  const groups: number[][] = [];
  let open: number[] | undefined;
  names.forEach((name, i) => {
    if (!PARALLEL_SAFE.has(name)) {
      groups.push([i]);
      open = undefined;
    } else if (open && open.length < PARALLEL_MAX) {
      open.push(i);
    } else {
      open = [i];
      groups.push(open);
    }
  });
  return groups;
}

/** `changed` holds the files that this reply has changed so far. */
async function runCall(
  run: ToolRun,
  call: AiToolCall,
  name: string,
  changed: Set<string>,
): Promise<string> {
  const { conn, stats } = run;
  const args = callArguments(call);
  const file = CHANGES_FILE.has(name) ? normalPath(args.path) : '';
  const skipped = whySkipped(run, changed.has(file));
  if (skipped) return skipped;
  if (file) changed.add(file);

  run.onStatus(conn.statusFor?.(name) || `Using ${name}...`);
  let text: string;
  let failed = true;
  try {
    const result = await conn.callTool(name, args);
    text = resultText(result);
    failed = Boolean(result?.isError);
    if (result?.stopBuild) run.pauseText = result.stopText ?? pauseText(text);
  } catch (error) {
    text = `ERROR: ${messageOf(error)}`;
  }
  stats[failed ? 'toolFail' : 'toolOk'] += 1;
  if (changesFiles(name)) {
    stats.changes += 1;
    if (!failed) stats.changesOk += 1;
  }
  run.toolTexts.push(text);
  run.onStatus(
    conn.doneStatus?.(name, text, failed) ||
      `${name}: ${cut(text.split('\n', 1)[0]!, TOOL_STATUS_MAX)}`,
  );

  const output = failed ? text : compactRepeat(name, args, text, run.messages);
  // A file cannot be read on from where it was cut, and the AI would write it back without the rest.
  if (name === 'read_file' || output.length <= TOOL_OUT_MAX) return output;
  return `${cut(output, TOOL_OUT_MAX)}\n...[truncated]`;
}

/**
 * An AI that tries out a game's end changes a number, runs the game and changes the number back: a Stop
 * in between must not leave the file half changed.
 */
function whySkipped(run: ToolRun, finishesFile: boolean): string | undefined {
  if (run.pauseText !== undefined) {
    return 'Skipped: the model tool paused this Build. Existing output is preserved.';
  }
  if (run.shouldStop() && !finishesFile) return 'Skipped: user pressed Stop.';
  if (!run.conn.connected) return 'Skipped: Studio disconnected.';
  return undefined;
}

/** What a pausing tool says to the player: the `error` of the record in its text, or all of it. */
function pauseText(text: string): string {
  const { error } = parseRecord(text.replace(/^ERROR: /, ''));
  return typeof error === 'string' ? error : text;
}
