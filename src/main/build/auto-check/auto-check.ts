/*
 * Runs the check on a finished Build and turns the result into one status text with the count of
 * what is left. A clean check ends there, and with noFix the errors are only reported. Otherwise
 * mend gets the errors for one run of the AI and looks again, and its outcome picks the closing
 * text.
 */
import type { BuildCheck } from '../../../common/build';
import { type MendOptions, mend, mistakes, PLAY_FIRST, someMistakes } from './fix-round';
import { type VerifyOptions, verify } from './verify';

const INTRO = 'Auto-check after the build found these problems:';

interface AutoCheckOptions extends VerifyOptions, MendOptions {
  /** A Fast Build is checked, but not mended. */
  noFix?: boolean;
  onStatus(text: string): void;
}

/** Checks a finished Build, and lets the AI mend what is wrong once. Null: there was no check. Never fails. */
export async function autoCheck(options: AutoCheckOptions): Promise<BuildCheck | null> {
  const { noFix = false, onStatus } = options;
  onStatus('Auto-check: looking for mistakes…');
  const check = await verify(options);
  if (!check.ran) return null;
  const { ok: clean, errors } = check;
  // Base of the early replies below. A fix that fails or stops proves nothing gone, so with 2
  // errors found, left stays 2.
  const found = { clean, fixed: false, left: errors.length };
  if (clean) {
    // They compile, and nobody has seen them run.
    const isUntried = check.newScripts && options.studio?.played === false;
    const text = isUntried ? `no mistakes found so far. ${PLAY_FIRST}` : 'no mistakes found ✅';
    return { ...found, text: `Auto-check: ${text}` };
  }
  if (noFix) {
    // mend would store the errors here itself, but it does not run in this branch.
    // refreshCheckBaseline reads the list so that these mistakes still count as new for Fix my
    // game.
    if (options.studio) options.studio.left = errors;
    const text = `Auto-check found ${someMistakes(errors.length)}. Fast mode does not fix them by itself: press Fix my game, or turn Fast mode off and build again.`;
    return { ...found, text };
  }

  const them = errors.length === 1 ? 'it' : 'them';
  onStatus(`Auto-check found ${mistakes(errors.length)} – fixing ${them} once… 🔧`);
  const mended = await mend(options, check, INTRO);
  const { fixError, outcome } = mended;
  if (fixError) {
    const text = `Auto-check found a mistake but could not fix it: ${fixError.message}`;
    return { ...found, text };
  }
  // No outcome and no error means that the run was stopped, so nothing was checked again.
  if (!outcome) return { ...found, text: 'Auto-check fix stopped.' };
  const texts = {
    fixed: `found and fixed ${someMistakes(errors.length)} ✅`,
    unsure: 'tried a fix (could not re-check).',
    unplayed: `tried a fix. ${PLAY_FIRST}`,
    left: 'some mistakes are still there. Press Continue Build or describe the problem to fix it.',
  };
  // clean tells about the first check, so it stays false here even after a successful fix.
  return {
    clean,
    fixed: outcome === 'fixed',
    left: mended.errors.length,
    text: `Auto-check: ${texts[outcome]}`,
  };
}
