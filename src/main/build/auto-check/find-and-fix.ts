/*
 * The two halves of Fix my game as plain functions. findMistakes runs the check and words its
 * result without calling the AI; fixMistakes takes what was found, hands it to mend for one run of
 * the AI and words the outcome. Nothing is remembered here in between: the caller has to carry the
 * found errors, lines and needsPlay from the first call to the second.
 */
import { cut } from '../../../common/cut';
import type { GameEngine } from '../../../common/settings';
import type { RunResult } from '../../ai';
import { hasProject } from '../../engines';
import { type MendOptions, mend, mistakes, PLAY_FIRST, someMistakes } from './fix-round';
import { newLines } from './studio-output';
import { capErrors, type Skipped, type Verification, type VerifyOptions, verify } from './verify';

// "Fix my game" is the check after a Build in two steps: the player agrees to the cost in between.

const INTRO = 'The user pressed "Fix my game". A check of the game found these problems:';

/** Also true for whoever has played: a game that runs well may print nothing. */
const UNPLAYED = `No mistakes so far. Not played it yet? ${PLAY_FIRST}`;

interface FoundMistakes extends Verification {
  clean: boolean;
  text: string;
}

interface FindOptions extends VerifyOptions {
  /** Roblox: the game was not played since it was changed, as far as we know. */
  unplayed?: boolean;
  onStatus(text: string): void;
}

export async function findMistakes({
  onStatus,
  unplayed,
  ...options
}: FindOptions): Promise<FoundMistakes> {
  onStatus('Fix my game: looking for mistakes…');
  const { engine, conn } = options;
  // An empty folder is no mistake, and nobody should pay to have it mended.
  if (engine === 'godot' && conn?.root && !hasProject(conn.root)) {
    const text = 'There is no game here yet. Nothing was used.';
    return { ran: false, ok: false, errors: [], clean: false, text };
  }
  const check = await verify(options);
  // Comes before the test of ran, so that a check which broke off shows its own message and not a
  // general reason from whyNot.
  if (check.message) {
    return { ...check, clean: false, text: `Could not check the game: ${check.message}` };
  }
  if (!check.ran) {
    const text = `${whyNot(engine, check.skipped)} Nothing was used.`;
    return { ...check, clean: false, text };
  }
  // Without a baseline the whole Output counts as new, and without lines the game counts as
  // silent. A single new line, even a harmless print, is enough to make this false.
  const isSilent = newLines(check.lines ?? [], options.baseline ?? []).length === 0;
  if (check.ok && unplayed && isSilent) {
    // ran is turned to false although the check did run: without output since the last change,
    // finding no errors is no proof, so this must not pass for a clean result.
    return { ...check, ran: false, clean: false, text: UNPLAYED };
  }
  if (check.ok) {
    const text = 'Fix my game: no mistakes found ✅ Nothing was used.';
    return { ...check, clean: true, text };
  }
  const { errors } = check;
  const text = [
    `Found ${mistakes(errors.length)}:`,
    ...errors.map((error) => `• ${cut(error, 160)}`),
  ].join('\n');
  return { ...check, clean: false, text };
}

function whyNot(engine: GameEngine, skipped: Skipped | undefined): string {
  const isRoblox = engine === 'roblox';
  switch (skipped) {
    case 'not_connected':
      return isRoblox ? 'Connect to Studio first.' : 'Open a project folder first.';
    case 'no_tool':
      return isRoblox
        ? 'Studio’s Output cannot be read with this connection.'
        : 'The project checker is not ready.';
    case 'no_godot':
      return 'Godot is not downloaded yet, so the game cannot be test-run.';
    case 'no_output':
      return 'Studio’s Output is empty, so there is nothing to fix.';
    default:
      return 'Could not check the game.';
  }
}

interface FixOptions extends MendOptions {
  /** What the check found. */
  found: Pick<Verification, 'errors' | 'lines' | 'needsPlay'>;
  onStatus(text: string): void;
}

interface FixedMistakes {
  ran: boolean;
  /**
   * True only when the check ran again and found nothing. A fix that still waits for a playtest
   * counts as not fixed.
   */
  fixed: boolean;
  /** What is still wrong. */
  errors: string[];
  fix?: RunResult;
  fixError?: Error;
  text: string;
}

export async function fixMistakes(options: FixOptions): Promise<FixedMistakes> {
  const { found, onStatus } = options;
  const errors = capErrors(found.errors);
  if (errors.length === 0) return { ran: false, fixed: false, errors, text: 'Nothing to fix.' };

  onStatus(`Fix my game: fixing ${someMistakes(errors.length)}… 🔧`);
  // The capped errors replace those in found, while lines and needsPlay pass through: mend starts
  // its second look behind those lines, and needsPlay decides between "fixed" and "unplayed".
  const mended = await mend(options, { ...found, errors }, INTRO);
  const { fix, fixError, outcome } = mended;
  // For a run that failed or was stopped: nobody looked again, so all the errors that went in are
  // handed back as still there.
  const tried = { ran: true, fixed: false, errors };
  if (fixError) return { ...tried, fixError, text: `Could not fix it: ${fixError.message}` };
  if (!outcome) return { ...tried, fix, text: 'Fix stopped.' };
  const texts = {
    fixed: `Fixed the ${errors.length === 1 ? 'mistake' : `${errors.length} mistakes`} ✅`,
    unsure: 'Tried a fix (could not re-check).',
    unplayed: `Tried a fix. ${PLAY_FIRST}`,
    left: 'Some mistakes are still there. Try Fix my game again, or tell me what goes wrong.',
  };
  return {
    ran: true,
    fixed: outcome === 'fixed',
    errors: mended.errors,
    fix,
    text: texts[outcome],
  };
}
