import { resultText, type ToolConnection } from '../../engines';

/** One line of Studio's Output. */
export interface OutputLine {
  text: string;
  /** As Studio names it; empty when the Output came as plain text. */
  level: string;
}

const READ_MS = 10_000;
const CONSOLE_TOOLS = [
  'get_console_output',
  'console_output',
  'get_output',
  'read_output',
  'get_output_log',
];

export function consoleTool(conn: ToolConnection): string | undefined {
  return conn.tools.find(({ name }) => CONSOLE_TOOLS.includes(name))?.name;
}

/** Studio's Output as it is now; null when it cannot be read. */
export async function readConsole(conn: ToolConnection | null): Promise<OutputLine[] | null> {
  const tool = conn?.connected ? consoleTool(conn) : undefined;
  if (!conn || !tool) return null;
  try {
    const result = await conn.callTool(tool, {}, READ_MS);
    return result.isError ? null : parseConsole(resultText(result));
  } catch {
    return null;
  }
}

/** Releases of Studio differ in how they write the Output: as records, as texts, or as one text. */
export function parseConsole(output: string): OutputLine[] {
  const text = output.replace(/^ERROR: /, '');
  const lines = listIn(text)?.map(lineOf) ?? text.split(/\r?\n/).map((text) => lineOf(text));
  return lines.filter((line) => line.text.trim() !== '');
}

function listIn(text: string): unknown[] | null {
  try {
    const value: unknown = JSON.parse(text);
    const list = Array.isArray(value)
      ? value
      : first(value, ['logs', 'entries', 'messages', 'output', 'lines']);
    return Array.isArray(list) ? list : null;
  } catch {
    return null;
  }
}

function lineOf(item: unknown): OutputLine {
  if (typeof item === 'string') return { text: item, level: '' };
  return {
    text: String(first(item, ['message', 'text', 'msg']) ?? ''),
    level: String(first(item, ['messageType', 'type', 'level', 'severity']) ?? ''),
  };
}

function first(record: unknown, names: string[]): unknown {
  const fields = (record ?? {}) as Record<string, unknown>;
  return names.map((name) => fields[name]).find((value) => value !== undefined && value !== null);
}

const NEVER = [/BrimvaleTest/i, /^\s*(?:stack end|script '.*', line \d+)\s*$/i];
const TELLS_OF_ERROR = new RegExp(
  [
    String.raw`\b(?:error|exception)\b`,
    'attempt to (?:index|call|perform|compare|concatenate)',
    'is not a valid member',
    'infinite yield possible',
    'stack begin',
    'expected .+ got',
    'syntax error',
    'unknown global',
  ].join('|'),
  'i',
);

export function isRobloxError({ text, level }: OutputLine): boolean {
  if (NEVER.some((harmless) => harmless.test(text))) return false;
  if (/error/i.test(level)) return true;
  if (/warn/i.test(level)) return /infinite yield possible/i.test(text);
  if (/info|output|print/i.test(level)) return false;
  return TELLS_OF_ERROR.test(text);
}

/** The lines that came since the baseline. One that was printed again counts again. */
export function newLines(now: OutputLine[], baseline: OutputLine[] = []): OutputLine[] {
  const idOf = ({ text, level }: OutputLine) => `${level}\n${text}`;
  const old = new Map<string, number>();
  for (const line of baseline) old.set(idOf(line), (old.get(idOf(line)) ?? 0) + 1);
  return now.filter((line) => {
    const left = old.get(idOf(line)) ?? 0;
    old.set(idOf(line), left - 1);
    return left <= 0;
  });
}

/** What an error says, without its time and its place in a script. */
function errCore(text: string): string {
  return text
    .replace(/^\s*[\d:.]+\s*(?:-\s*)?/, '')
    .replace(/^.*?:\d+:\s*/s, '')
    .trim()
    .slice(0, 80);
}

/** The AI met the error in its own tool calls, and has dealt with it. */
export function alreadySeen(text: string, known: readonly string[]): boolean {
  const core = errCore(text);
  return core.length >= 8 && known.some((result) => result.includes(core));
}
