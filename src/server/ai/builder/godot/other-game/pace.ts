import { call } from '../../work';
import { lineIn, PROJECT } from './project-file';
import { type Change, type Game, isScript } from './sources';
import { isView } from './who';

// How fast the whole game goes: a script of its own says it, and no line of the game is touched.

const FILE = 'game_pace.gd';
const AUTOLOAD = `GamePace="*res://${FILE}"`;
const LEAST = 0.4;
const MOST = 2.5;

const scriptFor = (pace: number) => `extends Node
# How fast the whole game goes. 1 is as it was made.

const PACE: float = ${pace.toFixed(2)}


func _enter_tree() -> void:
	Engine.time_scale = PACE
`;

/** A game that slows down by itself, such as when somebody falls, would soon undo it. */
const SETS_IT = /\bEngine\.(?:time_scale|set_time_scale)\b/;
/** Where nothing but the view moves, nothing gets faster. */
const MOVES =
  /\b(?:velocity|linear_velocity|move_and_\w+|apply_\w*(?:force|impulse))\b|\b(?:position(?:\.\w)?|progress(?:_ratio)?)\s*[-+]=\s*[^\s\d]|tween_property\([^,\n]{1,99}, "(?:global_)?position/;
/** What goes on by a piece with each picture knows of no time that could go faster. */
const BY_PICTURE = /^\s*(?:global_)?position(?:\.\w)?\s*[-+]=\s*[a-z_]|\bmove_and_collide\(/im;
const EACH_PICTURE = /^func \w*(?:process|move)\w*[^\n]*\n((?:[ \t\r][^\n]*\n|\n)*)/gm;
const isByPicture = (script: string) =>
  [...script.matchAll(EACH_PICTURE)].some(
    ([, body = '']) => BY_PICTURE.test(body) && !/\bdelta\b/.test(body),
  );

/** The game that many times as fast as now; 0 makes it as it was at first. Null where that cannot be. */
export function paced({ sources, project }: Game, times: number, said: string): Change | null {
  const scripts = [...sources].filter(([path]) => isScript(path) && path !== FILE);
  if (scripts.some(([, text]) => SETS_IT.test(text) || isByPicture(text))) return null;
  if (!scripts.some(([path, text]) => !isView(path) && MOVES.test(text))) return null;
  const own = /^const PACE: float = ([\d.]+)/m.exec(sources.get(FILE) ?? '');
  const before = Number(own?.[1] ?? 1);
  const next = times === 0 ? 1 : Math.min(MOST, Math.max(LEAST, before * times));
  // "It is too fast", after "make it faster", leads back to where it was.
  const isUsual = Math.abs(next - 1) < 0.02;
  if (isUsual ? before === 1 : Math.abs(next - before) < 0.02) return null;
  if (isUsual) {
    const at = project.search(/\r?\nGamePace=/);
    const end = project.indexOf('\n', at + 2);
    const edits =
      at < 0 ? [] : [{ path: PROJECT, at, end: end < 0 ? project.length : end, text: '' }];
    return { calls: [call('delete_file', { path: FILE })], edits, said };
  }
  const line = { path: PROJECT, ...lineIn(project, 'autoload', AUTOLOAD) };
  return {
    calls: [call('write_file', { path: FILE, content: scriptFor(next) })],
    edits: project.includes(AUTOLOAD) ? [] : [line],
    said,
  };
}
