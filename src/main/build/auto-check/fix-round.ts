import type { GameEngine } from '../../../common/settings';
import type { RunResult } from '../../ai';
import { resultText, type ToolConnection } from '../../engines';
import type { StudioTools } from '../studio-tools';
import { ERR_LINE_MAX } from './limits';
import { linesOf } from './studio-scripts';
import { type Verification, type VerifyOptions, verify } from './verify';

/** AI steps of the one attempt to mend a game. */
const FIX_MAX_STEPS = 4;
const HOW_TO_FIX: Record<GameEngine, string> = {
  web: 'Read index.html if it does not stand above, change only what is wrong with edit_file (write_file sends the whole page again), then call check_page once.',
  godot:
    'Read only the files named above, fix them with edit_file (or small write_file calls), and in the same reply call check_project and run_game once.',
  roblox:
    'Inspect only the scripts or objects these errors point to and fix them with small execute_luau calls, then make one test run in the same reply.',
};

/** One run of the AI on the open game. */
type RunFix = (prompt: string, maxSteps: number) => Promise<RunResult>;

async function fixPrompt(
  { engine, conn }: Pick<MendOptions, 'engine' | 'conn'>,
  errors: string[],
  intro: string,
): Promise<string> {
  // Who sees the line itself often need not read the file.
  const lines =
    engine === 'roblox'
      ? await linesOf(conn, errors)
      : await Promise.all(errors.map((error) => lineOf(error, conn)));
  const withLine = (error: string, i: number) => {
    const line = lines[i]!.trim().slice(0, ERR_LINE_MAX);
    return `- ${error}${line && ` Its line: ${line}`}`;
  };
  return [
    intro,
    ...errors.map(withLine),
    `${HOW_TO_FIX[engine]} Fix only these problems. Do not add anything new and do not start over. When done, reply with one short sentence.`,
  ].join('\n');
}

async function lineOf(error: string, conn: ToolConnection | null): Promise<string> {
  const [, path, line] = /^(.+?\.\w+):(\d+) /.exec(error) ?? [];
  const file = path && (await conn?.callTool('read_file', { path }));
  return file && !file.isError ? (resultText(file).split('\n')[Number(line) - 1] ?? '') : '';
}

/** "unplayed": the mistakes show only in a playtest, and there was none since. */
type Outcome = 'fixed' | 'left' | 'unsure' | 'unplayed';

export interface Mended {
  fix?: RunResult;
  fixError?: Error;
  /** Absent when the run failed or was stopped. */
  outcome?: Outcome;
  /** What is still wrong, as far as anybody knows. */
  errors: string[];
}

export const PLAY_FIRST = 'Press Play in Studio once, then Fix my game looks again.';

export interface MendOptions
  extends Pick<VerifyOptions, 'engine' | 'conn' | 'baseline' | 'scripts'> {
  runFix: RunFix;
  /** Roblox: what the AI does in Studio. */
  studio?: Pick<StudioTools, 'playedFrom' | 'played' | 'answers' | 'left'>;
}

/**
 * One run of the AI, then the check once more, from where the first one ended. `intro` tells the AI who
 * found the mistakes.
 */
export async function mend(
  options: MendOptions,
  found: Pick<Verification, 'lines' | 'errors' | 'needsPlay'>,
  intro: string,
): Promise<Mended> {
  const mended = await runAndCheck(options, found, intro);
  const gone = mended.outcome === 'fixed' || mended.outcome === 'unplayed';
  if (options.studio) options.studio.left = gone ? [] : mended.errors;
  return mended;
}

async function runAndCheck(
  { engine, conn, baseline, scripts, runFix, studio }: MendOptions,
  { lines, errors, needsPlay }: Pick<Verification, 'lines' | 'errors' | 'needsPlay'>,
  intro: string,
): Promise<Mended> {
  const playedFrom = studio?.playedFrom;
  let fix: RunResult;
  try {
    fix = await runFix(await fixPrompt({ engine, conn }, errors, intro), FIX_MAX_STEPS);
  } catch (error) {
    return { fixError: error as Error, errors };
  }
  if (fix.stopped) return { fix, errors };
  if (fix.stats?.toolCalls === 0) return { fix, outcome: 'left', errors };

  const played = studio && studio.playedFrom !== playedFrom;
  const recheck = await verify({
    engine,
    conn,
    scripts,
    baseline: played ? studio.playedFrom : (lines ?? baseline),
    known: studio?.answers,
  });
  if (!recheck.ran) return { fix, outcome: 'unsure', errors };
  if (!recheck.ok) return { fix, outcome: 'left', errors: recheck.errors };
  if (needsPlay && !played) return { fix, outcome: 'unplayed', errors };
  return { fix, outcome: 'fixed', errors: [] };
}

export function mistakes(count: number): string {
  return count === 1 ? '1 mistake' : `${count} mistakes`;
}

export function someMistakes(count: number): string {
  return count === 1 ? 'a mistake' : mistakes(count);
}
