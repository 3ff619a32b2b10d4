import { type KitSpec, playerMove } from '../../content';
import { ERR_LINE_MAX } from './limits';

const END = /^(?:Game printed:|Scene tree|Tree at)/i;
const NO_PROBLEM =
  /^(?:\s*$|ERRORS \(|Checked \d|Info: |Note: |\(The game window was closed|Remove that code \(|\.\.\.\[report cut off)/;
const NOT_LOADED = 'Failed to load: ';
const UNNAMED = / and (\d+) more files$/;
/** One broken script can keep a hundred scenes from loading, and the mistake itself stands below them. */
const FILES_NAMED = 5;

/** The lines of a Godot report that tell what is wrong. */
export function godotProblems(report: string): string[] {
  const problems: string[] = [];
  let inWarnings = false;
  for (const line of report.split('\n').slice(1)) {
    if (END.test(line)) break;
    if (line.startsWith('WARNINGS (')) inWarnings = true;
    if (line.startsWith('ERRORS (')) inWarnings = false;
    if (inWarnings || NO_PROBLEM.test(line)) continue;
    // Only what Godot says is ever long without need.
    problems.push(line.startsWith('- ') ? line.slice(2, 2 + ERR_LINE_MAX) : line);
  }
  return problems.flatMap((problem) =>
    problem.startsWith(NOT_LOADED) ? unexplained(problem, problems) : problem,
  );
}

/** A file that does not load is no further mistake beside the errors in it. */
function unexplained(notLoaded: string, problems: string[]): string[] {
  const [names = '', unnamed = 0] = notLoaded.slice(NOT_LOADED.length).split(UNNAMED);
  const files = names
    .split(', ')
    .filter((file) => !problems.some((problem) => problem.startsWith(`${file}:`)));
  if (files.length === 0) return [];
  const named = files.slice(0, FILES_NAMED);
  const more = files.length - named.length + Number(unnamed);
  return [NOT_LOADED + named.join(', ') + (more > 0 ? ` and ${more} more files` : '')];
}

type Kit = Pick<KitSpec, 'scene' | 'locked' | 'test' | 'minMove' | 'unit'>;

/** What a test run that held the player's movement action so long says about the locked player. */
export function movementProblems(report: string, kit: Kit, seconds: number): string[] {
  const move = playerMove(report);
  if (!move) return [];
  if ('none' in move) {
    const keep = kit.scene
      ? `Keep the built-in Player (res://${kit.scene}) in the main scene`
      : `Keep this game’s player (${kit.locked.join(', ')}) in the game, in the group "player"`;
    return [
      `The player is missing: no node in the group "player" when the game runs. ${keep}: it is the player’s character.`,
    ];
  }
  if (move.moved < kit.minMove) {
    return [
      `The player cannot move: holding ${kit.test} for ${seconds} s moved the Player only ${move.moved} ${kit.unit}. Find what blocks it (it starts inside a wall, floor or table, can_move is false, the game is paused, or a script sets its position or velocity every frame) and fix that. The player scripts are locked; do not replace them.`,
    ];
  }
  const dead = /mouse_click=(\w+):fail/.exec(report)?.[1];
  if (!dead) return [];
  return [
    `The on-screen ${dead === 'interact' ? 'USE' : 'JUMP'} button does not respond to a mouse click on a PC: a left click on it did not press "${dead}". Do not stop or eat mouse input before the built-in touch controls (no _input that calls set_input_as_handled for every click, no paused tree); the controls are locked, do not replace them.`,
  ];
}
