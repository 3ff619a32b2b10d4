import type { BuildCheck } from '../../../common/build';
import { fixPrompt, mend, mistakes, type RunFix, someMistakes, textAfter } from './fix-round';
import { type Skipped, type VerifyOptions, verify } from './verify';

const INTRO = 'Auto-check after the build found these problems:';

export interface AutoCheckOptions extends VerifyOptions {
  /** The player's setting. */
  enabled?: boolean;
  /** A Fast Build is checked, but not mended. */
  noFix?: boolean;
  runFix: RunFix;
  onStatus(text: string): void;
}

export interface AutoCheckResult {
  /** The game was looked at; only then is there anything to tell. */
  ran: boolean;
  skipped?: Skipped | 'off';
  /** There was nothing to mend. */
  clean: boolean;
  fixed: boolean;
  noFix?: true;
  /** What is still wrong. */
  errors: string[];
  fixReply?: string;
  fixError?: Error;
  /** For the player. */
  text: string;
}

/** Checks a finished Build, and lets the AI mend what is wrong once. Never fails. */
export async function autoCheck(options: AutoCheckOptions): Promise<AutoCheckResult> {
  const { enabled = true, engine, noFix = false, onStatus } = options;
  const nothing = { ran: false, clean: false, fixed: false, errors: [], text: '' };
  if (!enabled) return { ...nothing, skipped: 'off' };

  onStatus('Auto-check: looking for mistakes…');
  const check = await verify(options);
  if (!check.ran) return { ...nothing, skipped: check.skipped };
  if (check.ok) {
    return { ...nothing, ran: true, clean: true, text: 'Auto-check: no mistakes found ✅' };
  }
  const { errors } = check;
  const found = { ...nothing, ran: true, errors };
  if (noFix) {
    const text = `Auto-check found ${someMistakes(errors.length)}. Fast mode does not fix them by itself: press Fix my game, or turn Fast mode off and build again.`;
    return { ...found, noFix: true, text };
  }

  const them = errors.length === 1 ? 'it' : 'them';
  onStatus(`Auto-check found ${mistakes(errors.length)} – fixing ${them} once… 🔧`);
  const mended = await mend(options, check, fixPrompt(engine, errors, INTRO));
  const { fixError, fix, recheck } = mended;
  if (fixError) {
    const text = `Auto-check found a mistake but could not fix it: ${fixError.message}`;
    return { ...found, fixError, text };
  }
  if (!recheck) return { ...found, text: 'Auto-check fix stopped.' };
  return {
    ...found,
    fixed: recheck.ok,
    errors: recheck.errors,
    fixReply: fix?.reply,
    text: textAfter(recheck, {
      fixed: `Auto-check: found and fixed ${someMistakes(errors.length)} ✅`,
      unsure: 'Auto-check: tried a fix (could not re-check).',
      left: 'Auto-check: some mistakes are still there. Press Continue Build or describe the problem to fix it.',
    }),
  };
}

/** The check as the page is told of it. */
export function checkRecord(
  result: AutoCheckResult | null,
): (BuildCheck & { left: number }) | null {
  if (!result?.ran) return null;
  const { clean, fixed, text, errors } = result;
  return { clean, fixed, text, left: errors.length };
}
