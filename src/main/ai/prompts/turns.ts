import { CUT_OFF_START } from '../../../common/ai-run';
import { FAST_MAX_STEPS } from '../limits';
import { prose } from './prose';

// What the application itself writes into a turn, and the replies that it gives for the AI.

export const changeRequest = (text: string) =>
  `Change: ${text}\n(Change only what is asked; do not start over.)`;

export const CUT_OFF_NOTE = prose`
${CUT_OFF_START} because it was too long. Nothing in it was done. Do it again in smaller
pieces: smaller files (write_file calls under about 150 lines each), small edit_file changes (Roblox:
several execute_luau calls; a web game: first a short page that works, then edit_file to add to it), or
build it in steps.`;

/** A Build may be stopped, or fail, before the AI has said a word to it. */
export const NEVER_BEGUN_NOTE =
  'The request before this one was ended before you began. Leave it, unless this one asks for it again.';

/** A template ended before its last stage, and Continue Build is to bring the rest. */
export const stagesAheadNote = (titles: readonly string[]) =>
  `The template has more stages, which nobody has begun: ${titles.join('; ')}. When you continue, build them, too.`;

/** The next request comes all the same. */
export const partlyBuiltNote = (text: string) => `"${text}" is only half built. Finish it, too.`;

export const GIVE_UP_TEXT =
  'The AI tried to write too much at once and got cut off twice. Press Continue Build to keep going, or ask for a smaller part first (like "just the walls").';

export const EMPTY_REPLY_TEXT = 'The AI didn’t do anything — try Continue Build or rephrase.';

/** Goes to the end of the newest tool result, so that nothing already sent changes. */
export const roundsLeftNote = (rounds: number) =>
  `\n[Vellumo: only ${rounds} rounds left in this Build. Finish the most important missing part now (batch it), then reply with what you made; the user can press Continue Build for more.]`;

export const FAST_OUT_OF_STEPS = `Fast mode used its ${FAST_MAX_STEPS} quick steps. Press Continue Build to finish it in normal mode.`;

export const FAST_BROKE_OFF =
  'This broke off half-way. Press Continue Build to finish it in normal mode.';

/** Each engine's quick-fix note begins so; where a request is listed in short, the note is cut off. */
export const QUICK_FIX_START = '[Quick fix: this is a small fix on an existing game.';

export const QUICK_FIX_NOTE = {
  roblox: prose`
${QUICK_FIX_START} Look only at the parts and scripts it concerns, make the smallest targeted change
with execute_luau, check its result once (a script: by one test run), then stop and say in one line what
changed. No rewrites, nothing that was not asked for.]`,
  godot: prose`
${QUICK_FIX_START} Read only the files it concerns (list_files / read_file), make the smallest targeted
edit_file change and, in the same reply, call check_project once and run_game, then stop and say in one
line what changed.]`,
  web: prose`
${QUICK_FIX_START} Read index.html (read_file), make the smallest targeted edit_file change, run
check_page once, then stop and say in one line what changed. No rewrites, nothing that was not asked
for.]`,
};
