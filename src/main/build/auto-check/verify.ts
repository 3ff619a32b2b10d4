import { messageOf } from '../../../common/message-of';
import type { GameEngine } from '../../../common/settings';
import type { KitSpec } from '../../content';
import { resultText, STOPPED, type ToolArgs, type ToolConnection } from '../../engines';
import { godotProblems, movementProblems } from './godot-problems';
import { ERR_LINE_MAX, MAX_ERR_CHARS, MAX_ERR_LINES } from './limits';
import {
  alreadySeen,
  consoleTool,
  isRobloxError,
  newLines,
  type OutputLine,
  readConsole,
} from './studio-output';
import { lookAtScripts } from './studio-scripts';

const RUN_SECONDS = 2;
/** Long enough for the countdown of a race. */
const LONGER_RUN_SECONDS = 8;

/** Why there was no check; "error" for one that could not be made. */
export type Skipped = 'not_connected' | 'no_tool' | 'no_godot' | 'no_output' | 'error';

export interface Verification {
  /** The game was really looked at. */
  ran: boolean;
  ok: boolean;
  skipped?: Skipped;
  /** What raised, of a check that ended so. */
  message?: string;
  /** What is wrong, short enough for the AI. */
  errors: string[];
  /** Roblox: Studio's whole Output, where the next check begins. */
  lines?: OutputLine[];
  /** Roblox: some of the mistakes show again only when the game is played. */
  needsPlay?: boolean;
  /** Roblox: scripts are there whose text was not there before. */
  newScripts?: boolean;
}

export interface VerifyOptions {
  engine: GameEngine;
  conn: ToolConnection | null;
  /** Roblox: Studio's Output before the Build; without it, all of it counts. */
  baseline?: OutputLine[] | null;
  /** Roblox: the scripts that were there before the Build; without them, all of them count. */
  scripts?: string;
  /** Roblox: what the AI's own calls answered. */
  known?: readonly string[];
}

/** The state that a later check compares with; only Roblox needs one. */
export async function snapshot(
  conn: ToolConnection | null,
  engine: GameEngine,
): Promise<Pick<VerifyOptions, 'baseline' | 'scripts'>> {
  if (engine !== 'roblox') return {};
  const [baseline, place] = await Promise.all([readConsole(conn), lookAtScripts(conn)]);
  return { baseline, scripts: place?.texts };
}

/** Looks for the mistakes that the engine itself reports. No AI, and never an exception. */
export async function verify(options: VerifyOptions): Promise<Verification> {
  const { engine, conn } = options;
  if (!conn?.connected) return skip('not_connected');
  try {
    if (engine === 'web') return await verifyPage(conn);
    return await (engine === 'godot' ? verifyGodot(conn) : verifyRoblox(conn, options));
  } catch (error) {
    return { ...skip('error'), message: messageOf(error) };
  }
}

async function verifyPage(conn: ToolConnection): Promise<Verification> {
  if (!has(conn, 'check_page')) return skip('no_tool');
  const report = await look(conn, 'check_page');
  if (report.failed) return skip('error');
  if (report.first.includes('OK, no errors')) return found([]);
  const problems = report.text.split('\n').filter((line) => line.startsWith('- '));
  return found(
    problems.length > 0 ? problems.map((line) => line.slice(2)) : ['check_page found problems'],
  );
}

async function verifyGodot(conn: ToolConnection): Promise<Verification> {
  if (!has(conn, 'check_project')) return skip('no_tool');
  const check = await look(conn, 'check_project');
  if (check.notDownloaded) return skip('no_godot');
  if (check.failed) return skip('error');
  if (!check.first.includes('OK, no errors')) {
    const problems = godotProblems(check.text);
    return found(problems.length > 0 ? problems : ['check_project found problems']);
  }
  if (!has(conn, 'run_game')) return found([]);

  const kit = kitOf(conn);
  const first = await testRun(conn, kit, RUN_SECONDS);
  return first.onlyMovement ? testRun(conn, kit, LONGER_RUN_SECONDS) : first;
}

/** `onlyMovement`: nothing is wrong but that the player did not get away, which may be a countdown's doing. */
async function testRun(
  conn: ToolConnection,
  kit: KitSpec | null,
  seconds: number,
): Promise<Verification & { onlyMovement?: boolean }> {
  const run = await look(conn, 'run_game', { seconds, ...(kit && { hold: [kit.test] }) });
  if (run.notDownloaded) return found([]);
  if (run.failed) return skip('error');
  const problems = run.first.includes('no errors') ? [] : godotProblems(run.text);
  if (problems.length === 0 && !run.first.includes('no errors')) problems.push(run.first);
  const movement = kit ? movementProblems(run.text, kit, seconds) : [];
  return {
    ...found([...problems, ...movement]),
    onlyMovement: problems.length === 0 && movement.length > 0,
  };
}

async function verifyRoblox(
  conn: ToolConnection,
  { baseline, scripts = '', known = [] }: VerifyOptions,
): Promise<Verification> {
  if (!consoleTool(conn)) return skip('no_tool');
  // Before the Output is read: Studio writes there why a script does not compile.
  const place = await lookAtScripts(conn, scripts);
  const lines = await readConsole(conn);
  if (!lines) return skip('no_output');
  const written = newLines(lines, baseline ?? [])
    .filter(isRobloxError)
    .map(({ text }) => text);
  const broken = place?.broken ?? [];
  const isOf = (text: string) => broken.some(({ name }) => text.includes(`${name}:`));
  const met = written.filter((text) => !isOf(text) && !alreadySeen(text, known));
  // A script that nobody could compile is not known to be free of mistakes.
  if (!place && met.length === 0) return skip('error');
  const typed = broken.map(
    ({ name, problem }) =>
      [problem, ...written].find((text) => text.includes(`${name}:`)) ?? `${name}: ${problem}`,
  );
  const errors = [...typed, ...met].map(errorLine);
  const old = scripts.split(' ');
  const newScripts = place?.texts.split(' ').some((text) => text && !old.includes(text));
  return { ...found(errors), lines, needsPlay: met.length > 0, newScripts };
}

/** How a mistake in Studio's Output is told. */
export function errorLine(text: string): string {
  return oneLine(text.slice(0, ERR_LINE_MAX));
}

function oneLine(text: string): string {
  return text.replace(/\s+/g, ' ').trim();
}

/** What the AI gets to read: enough to mend the game, and cheap. */
export function capErrors(lines: string[]): string[] {
  const taken: string[] = [];
  let room = MAX_ERR_CHARS;
  for (const line of lines) {
    // However long the first one is, some of it is told: an empty list is a clean game.
    const text = oneLine(line).slice(0, MAX_ERR_CHARS);
    if (!text || taken.includes(text)) continue;
    if (taken.length === MAX_ERR_LINES || text.length > room) break;
    taken.push(text);
    room -= text.length;
  }
  return taken;
}

interface Look {
  text: string;
  first: string;
  /** The tool could not look at the game: that is no mistake in it. */
  failed: boolean;
  notDownloaded: boolean;
}

async function look(conn: ToolConnection, tool: string, args: ToolArgs = {}): Promise<Look> {
  const result = await conn.callTool(tool, args);
  const text = resultText(result);
  const first = text.split('\n', 1)[0]!;
  const notStarted = /^(?:Could not start Godot|Godot failed to start): /.test(first);
  return {
    text,
    first,
    failed: result.isError === true || notStarted || text.includes(STOPPED),
    notDownloaded: /not downloaded/i.test(first),
  };
}

function kitOf(conn: ToolConnection): KitSpec | null {
  try {
    return (conn.kitSpec?.() as KitSpec | null | undefined) ?? null;
  } catch {
    return null;
  }
}

function has(conn: ToolConnection, tool: string): boolean {
  return conn.tools.some(({ name }) => name === tool);
}

function found(problems: string[]): Verification {
  const errors = capErrors(problems);
  return { ran: true, ok: errors.length === 0, errors };
}

function skip(skipped: Skipped): Verification {
  return { ran: false, ok: false, skipped, errors: [] };
}
