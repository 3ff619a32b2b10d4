import type { GodotRunResult } from '../../../common/godot-run';
import type { GodotProcessResult } from './godot-process';
import { LIMITS } from './limits';
import {
  cap,
  type Issues,
  issuesText,
  mergeParsed,
  type ParsedGodotOutput,
  parseOutput,
} from './output-reader';
import { fitTree } from './scene-tree';

// The reports are for the AI. Their first lines are fixed: the tool loop, the check after a Build and
// the progress lines go by them.

/** Stands in the report of a run that somebody ended: the game itself may be fine. */
export const STOPPED = 'It was stopped before it ended, so this is no mistake in the game.';

export const CLOSED_GAME = '(The game window was closed so the project could be checked.)';

/** `imported` is null when there was nothing to import. */
export function checkReport(
  imported: GodotProcessResult | null,
  checked: GodotProcessResult,
): GodotRunResult {
  const output = parseOutput(checked.out);
  const loads = output.errors.length + output.checkFails.length === 0 && output.checkDone !== null;
  const issues = mergeParsed(importIssues(imported, loads), output);
  const ok =
    issues.errors.length === 0 &&
    !imported?.timedOut &&
    !checked.timedOut &&
    output.checkFails.length === 0 &&
    output.checkDone !== null;

  const warnings = issues.warnings.length;
  const [, files, failed] = /files=(\d+) failed=(\d+)/.exec(output.checkDone ?? '') ?? [];
  const lines = [
    ok
      ? `check_project: OK, no errors.${warnings ? ` (${warnings} warnings)` : ''}`
      : 'check_project: problems found.',
    imported?.timedOut && 'Importing took too long and was stopped.',
    checked.timedOut &&
      'Loading the scripts took too long and was stopped (an endless loop in a script or autoload?).',
    files
      ? `Checked ${files} files, failed to load: ${failed}.`
      : !checked.timedOut &&
        (checked.stopped
          ? STOPPED
          : 'The script check did not finish (maybe an autoload script crashed).'),
    output.checkFails.length > 0 && notLoaded(output.checkFails),
    issuesText(issues),
    (imported?.closedOther || checked.closedOther) && CLOSED_GAME,
  ];
  return { ok, errors: issues.errors.length, warnings, text: cap(joined(lines)) };
}

/** One broken script can keep hundreds of files from loading; the mistake in it must still find room. */
function notLoaded(paths: string[]): string {
  const names = paths.map((path) => path.replace('res://', ''));
  const named = names.slice(0, 1);
  let room = LIMITS.notLoadedChars - names[0]!.length;
  for (const name of names.slice(1)) {
    room -= name.length + 2;
    if (room < 0) break;
    named.push(name);
  }
  const more = names.length - named.length;
  return `Failed to load: ${named.join(', ')}${more > 0 ? ` and ${more} more files` : ''}`;
}

/**
 * An import runs the autoloads before it has read the new pictures and sounds that they ask for. What
 * loads by now was no mistake, and only files that Godot cannot read are left.
 */
function importIssues(imported: GodotProcessResult | null, loads: boolean): Issues {
  const issues = parseOutput(imported?.out ?? '');
  if (!loads) return issues;
  return {
    ...issues,
    errors: issues.errors.filter(({ message }) => message.startsWith('Error importing')),
  };
}

interface RunFacts {
  seconds: number;
  held: string[];
  limitMs: number;
  closedOther: boolean;
}

export function runReport(
  run: GodotProcessResult,
  { seconds, held, limitMs, closedOther }: RunFacts,
): GodotRunResult {
  const output = parseOutput(run.out);
  const { errors, fail, tree } = output;
  const ok = errors.length === 0 && !run.timedOut && fail === null && tree !== null;
  const above = [
    (ok ? `run_game: ran ${seconds} s of game time with no errors.` : 'run_game: problems found.') +
      (held.length ? ` (holding: ${held.join(', ')})` : ''),
    run.timedOut &&
      `The game froze or was too slow and was stopped after ${limitMs / 1000} s (endless loop? too many nodes?).`,
    fail !== null && `Could not start: ${fail}`,
    !tree &&
      !run.timedOut &&
      fail === null &&
      (run.stopped ? STOPPED : `The game stopped before ${seconds} s (it quit or crashed early).`),
    issuesText(output),
    ...printedLines(output),
    ...(output.notes ?? []).map((note) => `Note: ${note}`),
    output.info && `Info: ${output.info}`,
  ];
  const report = (shown: string[]) =>
    joined([
      ...above,
      ...(tree ? treeLines(shown, seconds) : []),
      closedOther && '(The game window was closed so the game could be tested.)',
    ]);
  const fits = (shown: string[]) =>
    shown.length <= LIMITS.treeLines && report(shown).length <= LIMITS.runReportChars;
  const text = report(fitTree(tree ?? [], fits));
  return { ok, errors: errors.length, text: cap(text, LIMITS.runReportChars) };
}

export function shotReport(
  run: GodotProcessResult,
  { seconds, outFile }: { seconds: number; outFile: string },
): GodotRunResult {
  const output = parseOutput(run.out);
  const shot = output.shot ?? '';
  // The helper says so only when the picture is saved.
  const taken = shot.startsWith('SHOT size=');
  const lines = taken
    ? [
        `screenshot: taken after ${seconds} s. ${shot.replace('SHOT ', '')}`,
        '(brightness/contrast 0..1; contrast near 0 or top_share near 1 means the screen is almost one flat color - maybe the camera shows nothing.)',
      ]
    : [
        `screenshot: could not take a picture.${shot && ` ${shot}`}${run.timedOut ? ' (timed out)' : ''}`,
      ];
  return {
    ok: taken,
    ...(taken && { file: outFile }),
    text: cap(joined([...lines, issuesText(output)])),
  };
}

function printedLines({ prints }: ParsedGodotOutput): string[] {
  if (prints.length === 0) return [];
  return [
    'Game printed:',
    ...prints
      .slice(0, LIMITS.maxPrints)
      .map(({ text, count }) => `  ${text}${count > 1 ? `  (x${count})` : ''}`),
  ];
}

function treeLines(tree: string[], seconds: number): string[] {
  return [
    `Scene tree after ${seconds} s (name type details):`,
    ...tree.slice(0, LIMITS.treeLines),
    ...(tree.length > LIMITS.treeLines ? ['...(tree cut off)'] : []),
  ];
}

function joined(lines: (string | false | null | undefined)[]): string {
  return lines.filter((line) => line).join('\n');
}
