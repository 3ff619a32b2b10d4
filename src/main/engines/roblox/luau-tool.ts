import { messageOf } from '../../../common/message-of';
import {
  type JsonSchema,
  resultText,
  type ToolArgs,
  type ToolConnection,
  type ToolDescriptor,
} from '../tool-connection';

const PREFERRED = [
  'execute_luau',
  'run_code',
  'run_luau',
  'execute_code',
  'run_script',
  'execute_script',
];
const CODE_KEYS = ['code', 'command', 'source', 'script', 'luau', 'lua'];

/** The one of Studio's tools that runs Luau; releases of Studio name it differently. */
export function pickLuauTool(tools: ToolDescriptor[]): ToolDescriptor | null {
  for (const name of PREFERRED) {
    const tool = tools.find((tool) => tool.name === name);
    if (tool) return tool;
  }
  return (
    tools.find(({ name }) => /(exec|run).*(luau|lua|code)/i.test(name) && !/play/i.test(name)) ??
    null
  );
}

/** The arguments that run a text in the editor, never in a playtest. */
export function buildLuauArgs(tool: ToolDescriptor, code: string): ToolArgs {
  const { properties = {}, required = [] } = tool.inputSchema;
  const isText = (name: string) => properties[name]?.type === 'string';
  const key =
    CODE_KEYS.find((name) => Object.hasOwn(properties, name)) ??
    required.find(isText) ??
    Object.keys(properties).find(isText) ??
    'code';
  const editor = Object.keys(properties).filter(
    (name) => name !== key && (/datamodel/i.test(name) || offersEdit(properties[name]!)),
  );
  return { ...Object.fromEntries(editor.map((name) => [name, 'Edit'])), [key]: code };
}

function offersEdit(schema: JsonSchema): boolean {
  return Array.isArray(schema.enum) && schema.enum.includes('Edit');
}

type LuauRun = { ok: boolean; text: string };

/** Runs a script in Studio. It never raises: what went wrong is the text. */
export async function runLuau(
  conn: ToolConnection | null,
  code: string,
  timeoutMs?: number,
): Promise<LuauRun> {
  const tool = conn?.connected ? pickLuauTool(conn.tools) : null;
  if (!conn || !tool) return { ok: false, text: 'Studio is not connected.' };
  try {
    const result = await conn.callTool(tool.name, buildLuauArgs(tool, code), timeoutMs);
    return { ok: !result.isError, text: resultText(result) };
  } catch (error) {
    return { ok: false, text: messageOf(error) };
  }
}
