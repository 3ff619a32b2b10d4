import type { GameEngine } from '../../../common/settings';
import type { RunResult } from '../../ai';
import { type Verification, type VerifyOptions, verify } from './verify';

/** AI steps of the one attempt to mend a game. */
const FIX_MAX_STEPS = 4;
const HOW_TO_FIX: Record<GameEngine, string> = {
  web: 'Read index.html, fix it with write_file (keep everything that works), then call check_page once.',
  godot:
    'Read only the files named above, fix them with edit_file (or small write_file calls), then call check_project once.',
  roblox:
    'Inspect only the scripts or objects these errors point to and fix them with small execute_luau calls.',
};

/** One run of the AI on the open game. */
export type RunFix = (prompt: string, maxSteps: number) => Promise<RunResult>;

export function fixPrompt(engine: GameEngine, errors: string[], intro: string): string {
  return [
    intro,
    ...errors.map((error) => `- ${error}`),
    `${HOW_TO_FIX[engine]} Fix only these problems. Do not add anything new and do not start over. When done, reply with one short sentence.`,
  ].join('\n');
}

export interface Mended {
  fix?: RunResult;
  fixError?: Error;
  /** Absent when the run failed or was stopped. */
  recheck?: Verification;
}

/** One run of the AI, then the check once more, from where the first one ended. */
export async function mend(
  options: Pick<VerifyOptions, 'engine' | 'conn' | 'baseline'> & { runFix: RunFix },
  { lines }: Pick<Verification, 'lines'>,
  prompt: string,
): Promise<Mended> {
  const { engine, conn, baseline, runFix } = options;
  let fix: RunResult;
  try {
    fix = await runFix(prompt, FIX_MAX_STEPS);
  } catch (error) {
    return { fixError: error as Error };
  }
  if (fix.stopped) return { fix };
  return { fix, recheck: await verify({ engine, conn, baseline: lines ?? baseline }) };
}

export function textAfter(
  { ran, ok }: Verification,
  texts: Record<'fixed' | 'unsure' | 'left', string>,
): string {
  if (ok) return texts.fixed;
  return ran ? texts.left : texts.unsure;
}

export function mistakes(count: number): string {
  return count === 1 ? '1 mistake' : `${count} mistakes`;
}

export function someMistakes(count: number): string {
  return count === 1 ? 'a mistake' : mistakes(count);
}
