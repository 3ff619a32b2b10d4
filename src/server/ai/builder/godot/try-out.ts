import { SETTINGS_FILE } from '../../../../common/games/game-settings';
import type { Settings } from '../settings';
import { type Call, call, type Part, type Step, type Work } from '../work';
import { type Depth, gameFiles, isInstalled, writeCalls } from './project';

const MENDS = 2;
export const MADE_MISTAKE = 'But Godot finds a mistake now. Press Undo to take it back.';

export const WITHOUT_PIECE =
  'But I could not bring the part for it into your project. Press “Undo last Build”, and ask for something else.';

/**
 * Makes the last changes, lets Godot check the project, writes anew what does not load, and plays the
 * game for a moment. Answers what is left to tell the player: nothing when all is well.
 */
export function* tryOut(
  settings: Settings,
  depth: Depth,
  tools: Set<string>,
  step: Step,
  play: boolean,
): Part<string> {
  const { calls } = step;
  if (!tools.has('check_project')) {
    if (calls.length > 0) yield step;
    return '';
  }
  const results = yield { ...step, calls: [...calls, call('check_project')] };
  const isWithout = lacksPiece(calls, results);
  let report = results.at(-1) ?? '';
  for (let i = 0; i < MENDS && isBroken(report); i++) {
    const repairs = repairsFor(settings, depth, report, i > 0);
    if (repairs.length === 0) break;
    report =
      (yield {
        say: 'Something does not work yet. I mend it.',
        calls: [...repairs, call('check_project')],
      }).at(-1) ?? '';
  }
  if (report.includes('not downloaded')) {
    return 'I could not test it, because Godot is not on this computer yet.';
  }
  if (isBroken(report)) return `But Godot still finds a mistake: ${firstError(report)}`;
  if (isWithout) return WITHOUT_PIECE;
  if (!play) return '';

  const looks = tools.has('screenshot') ? [call('screenshot', { seconds: 2 })] : [];
  const [run = ''] = yield {
    say: 'No mistakes! Now I play it for a moment.',
    calls: [
      call('run_game', { seconds: 2, hold: [depth === '3d' ? 'move_up' : 'move_right'] }),
      ...looks,
    ],
  };
  return isBroken(run) ? `But something went wrong while I played it: ${firstError(run)}` : '';
}

/** Changes a game that this builder did not make, and tells whether Godot still likes it. */
export function* changeAndCheck(calls: Call[], said: string[], tools: Set<string>): Work {
  const check = tools.has('check_project') ? [call('check_project')] : [];
  const results = yield { say: said[0]!, calls: [...calls, ...check] };
  if (lacksPiece(calls, results)) return WITHOUT_PIECE;
  const report = results.at(-1)!;
  // Other mistakes were there before.
  const changed = calls.flatMap(({ args }) => [args.path ?? args.names].flat());
  const isMade = isBroken(report) && changed.some((name) => report.includes(String(name)));
  return `${said.join(' ')} ${isMade ? MADE_MISTAKE : 'Press Play to try it!'}`;
}

export function lacksPiece(calls: Call[], results: string[]): boolean {
  return calls.some(({ name }, i) => name === 'get_recipe' && !isInstalled(results[i]!));
}

export function isBroken(report: string): boolean {
  return report.split('\n', 1)[0]!.includes('problems found');
}

/**
 * Only files that this builder writes itself; the player's own are not touched. Where the broken ones
 * alone do not help, the others are an earlier builder's, and all scripts are written `together`.
 */
function repairsFor(settings: Settings, depth: Depth, report: string, together: boolean): Call[] {
  const files = Object.entries(gameFiles(settings, depth)).filter(
    ([path]) => report.includes(path) || (together && path !== SETTINGS_FILE),
  );
  return writeCalls(Object.fromEntries(files));
}

function firstError(report: string): string {
  return (/^- (.+)/m.exec(report)?.[1] ?? report.split('\n')[1] ?? '').slice(0, 200);
}
